using System.Numerics;
using Whistlemark.Engine.Animation;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

// From the fall to the last limp. Stopping the course ends it at any step.
internal sealed partial class Injury
{
    private const float LongestWalk = 35f;

    private static readonly (PlayerInjuryState State, string Motion, float Fade)[] goingDown =
    [
        (PlayerInjuryState.StartingInjury, "IdleInjured", 0.24f),
        (PlayerInjuryState.GoingToKneel, "GoToKneelInjured", 0.18f),
        (PlayerInjuryState.WaitingOnKneel, "IdleKneelInjured", 0.18f),
        (PlayerInjuryState.GoingToSit, "GoToSitInjured", 0.22f),
    ];

    private IEnumerator<Wait> Run()
    {
        if (player.animator.OrNone() is not { } animator)
        {
            Log.Warn("Injury animation skipped because Animator is missing.", player);
            Recover();
            yield break;
        }

        foreach (var (state, motion, fade) in goingDown)
        {
            State = state;
            animator.CrossFade(motion + group, fade);
            yield return Wait.Frame;
            yield return Passed(state == PlayerInjuryState.WaitingOnKneel ? 0.55f : 0.95f * LengthOf(animator));
        }

        State = PlayerInjuryState.SittingInjured;
        animator.CrossFade("IdleSitInjured" + group, 0.22f);
        yield return Wait.Until(() => isToldToGetUp || isTreated);

        State = PlayerInjuryState.GettingUp;
        animator.CrossFade("SitToIdleInjured" + group, 0.22f);
        yield return Wait.Frame;
        yield return Passed(0.95f * LengthOf(animator));

        animator.CrossFade("WalkInjured" + group, 0.18f);
        if (isTreated)
        {
            State = PlayerInjuryState.LeavingFieldInjured;
            // A replay takes him off his way.
            for (bool isOnWay = true; isOnWay;)
            {
                Limp(new Vector3(NearestSideline(), 0f, player.Position.Z), Values.injuredExitWalkSpeed);
                double latest = GameTime.Now + LongestWalk;
                yield return Wait.Until(() => player.IsReplayPaused || HasArrived() || GameTime.Now > latest);
                isOnWay = player.IsReplayPaused;
                yield return Wait.While(() => player.IsReplayPaused);
            }

            State = PlayerInjuryState.WaitingForReentry;
            animator.CrossFade("IdleInjured" + group, 0.22f);
            atSideline?.Invoke(player);
            yield return Wait.Until(() => mayReturn);
            State = PlayerInjuryState.Reentering;
        }
        else
        {
            State = PlayerInjuryState.WalkingInjured;
            float speed = player.jogSpeed * Values.injuredWalkSpeedMultiplier;
            Limp(player.Position + player.Forward * (speed * Values.injuredWalkDuration), speed);
            yield return Passed(Values.injuredWalkDuration);
        }

        Recover();
    }

    private void Recover()
    {
        State = PlayerInjuryState.Recovered;
        if (Values.keepReducedSpeedAfterInjury) SpeedFactor = Math.Clamp(Values.injuredWalkSpeedMultiplier, 0.1f, 1f);
        player.Resume();
        player.ReturnToLocomotion(0.18f);
        if (player.role == AIRole.FoulVictim) player.SetRole(AIRole.Support, player.anchorPoint, player.markTarget);
    }

    /// <summary>Time of play: while a replay is shown his pain doesn't pass.</summary>
    private Wait Passed(float seconds) => Wait.Until(() => (seconds -= player.IsReplayPaused ? 0f : GameTime.Delta) <= 0f);

    private static float LengthOf(Animator animator) => (animator.NextState() is { Exists: true } next ? next : animator.CurrentState()).Length;

    private void Limp(Vector3 target, float speed)
    {
        if (!player.CanWalk) return;
        player.TryFindGround(target, 5f, out var place);
        player.agent.Speed = speed;
        player.agent.IsStopped = false;
        player.SetDestinationSmart(place, force: true);
    }

    private bool HasArrived() => !player.CanWalk || player.agent.RemainingDistance <= player.agent.StoppingDistance + 0.12f;

    private float NearestSideline() =>
        MathF.Abs(player.Position.X - Values.leftSidelineX) <= MathF.Abs(player.Position.X - Values.rightSidelineX)
            ? Values.leftSidelineX : Values.rightSidelineX;
}
