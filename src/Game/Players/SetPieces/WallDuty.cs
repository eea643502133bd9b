using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Match;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>Stands in the wall against a free kick, and jumps once. A jump that goes wrong never keeps him there.</summary>
internal sealed class WallDuty(AIPlayerController player)
{
    private const string Pose = "WallIdle", Jump = "WallJump";
    private const float Fade = 0.08f;

    private Sequence? jump;
    private bool isPosed;
    private float standingHeight;
    private Vector3? slot;

    public bool IsJumping { get; private set; }

    private float HeadHeight => player.animator!.BoneMatrices[(int)Bone.Head].Translation.Y;

    public bool BeginPose()
    {
        if (IsJumping) return false;
        if (isPosed) return true;
        if (!Has(Pose)) return false;
        isPosed = true;
        player.animator!.CrossFade(Pose, Fade);
        return true;
    }

    public void EndPose()
    {
        if (!isPosed) return;
        isPosed = false;
        if (!IsJumping) player.ReturnToLocomotion(Fade);
    }

    public bool BeginJump()
    {
        if (IsJumping) return true;
        if (!Has(Jump))
        {
            EndPose();
            return false;
        }

        isPosed = false;
        IsJumping = true;
        standingHeight = HeadHeight;
        player.animator!.CrossFade(Jump, Fade);
        jump = player.StartSequence(AwaitLanding());
        return true;
    }

    /// <summary>While he jumps he does nothing else.</summary>
    public bool TryHold()
    {
        if (!IsJumping) return false;
        BodyShapes.Raise(player.Owner, MathF.Max(0f, HeadHeight - standingHeight));
        if (player.HasBall) player.SetIsDribbling(false);
        player.Halt();
        player.UpdateAnimatorVelParams(Vector3.Zero);
        return true;
    }

    public void Cancel(bool returnToLocomotion)
    {
        player.StopSequence(jump);
        bool wasBusy = isPosed || IsJumping;
        if (IsJumping) BodyShapes.Raise(player.Owner, 0f);
        isPosed = IsJumping = false;
        if (!wasBusy) return;
        if (player.CanWalk) player.agent.IsStopped = false;
        if (returnToLocomotion) player.ReturnToLocomotion(Fade);
    }

    /// <summary>A place that he goes to and keeps by himself.</summary>
    public void TakeSlot(Vector3 place)
    {
        slot = place;
        player.SetRole(AIRole.WallRun, player.anchorPoint, player.markTarget);
    }

    public void LeaveSlot()
    {
        slot = null;
        player.SetRole(AIRole.Support, player.anchorPoint, player.markTarget);
    }

    public void UpdateSlot()
    {
        const float Near = 0.25f;
        if (slot is not { } place)
        {
            player.SetRole(AIRole.Idle);
            return;
        }

        bool isHolding = player.role == AIRole.WallHold;
        if (Vectors.FlatDistance(player.Position, place) > (isHolding ? 1.25f * Near : Near)) player.WalkUpTo(place);
        else
        {
            player.Halt();
            if (!isHolding) player.SetRole(AIRole.WallHold, player.anchorPoint, player.markTarget);
        }

        player.Face(player.ball.OrNone()?.Transform.Position ?? place);
    }

    /// <summary>In real time: a conversation that slows the match down doesn't keep anybody in the air.</summary>
    private IEnumerator<Wait> AwaitLanding()
    {
        double latest = GameTime.PlayNow + 1;
        var animator = player.animator!;
        yield return Wait.Frame;
        while (!animator.CurrentState().Is(Jump) && GameTime.PlayNow < latest) yield return Wait.Frame;
        var state = animator.CurrentState();
        if (state.Is(Jump)) latest = GameTime.PlayNow + Math.Max(0.5, 2 * state.Length / Math.Max(MathF.Abs(state.Speed * state.SpeedMultiplier), 0.05) + 0.25);
        while (animator.IsAlive() && animator.CurrentState() is var now && now.Is(Jump) && now.NormalizedTime < 1f && GameTime.PlayNow < latest)
            yield return Wait.Frame;
        IsJumping = false;
        BodyShapes.Raise(player.Owner, 0f);
        if (player.CanWalk) player.agent.IsStopped = false;
        player.ReturnToLocomotion(Fade);
    }

    private bool Has(string state)
    {
        if (player.animator is { IsDestroyed: false } animator && animator.HasState(0, state)) return true;
        Log.Warn($"{player.Name} can't play {state} in the wall.", player);
        return false;
    }
}
