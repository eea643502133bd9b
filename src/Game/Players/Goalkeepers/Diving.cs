using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Players;

/// <summary>
/// Sees a shot coming, sets himself and jumps for it in time. Whether he stops it is between the ball and his limbs.
/// </summary>
internal sealed class Diving(AIGoalkeeperController keeper)
{
    private double lastDiveTime = -10;
    private Quaternion lockRotation;
    private bool hasJumped;

    public bool IsDiving { get; private set; }

    private DiveValues Values => keeper.values.Dives;

    /// <summary>True when he goes for the ball, and has no time for anything else.</summary>
    public bool TryDiveOrJump()
    {
        if (IsDiving || GameTime.Now - lastDiveTime < Values.diveCooldown || !keeper.animator.IsAlive() || keeper.IsBallBehind() || !IsComing() || !IsForGoal()) return false;
        keeper.StartSequence(DoDive(keeper.animator));
        return true;
    }

    /// <summary>Keeps him looking where he looked when he set himself. False when he isn't diving.</summary>
    public bool Hold()
    {
        if (!IsDiving) return false;
        keeper.Facing.Rotation = lockRotation;
        if (hasJumped) keeper.ShowMovement(Vector3.Zero);
        else keeper.ShowMovement();
        return true;
    }

    private bool IsComing()
    {
        var toKeeper = (keeper.Position - keeper.Ball).Flat();
        var velocity = keeper.BallVelocity;
        var way = velocity.Flat();
        if (way.Length() < 0.05f || velocity.Length() < Values.minBallSpeedForDive) return false;
        if (Vector3.Dot(way.NormalizedOrZero(), toKeeper.NormalizedOrZero()) < -0.05f) return false;
        float ahead = Math.Clamp(Vector3.Dot(toKeeper, way) / way.LengthSquared(), 0f, Values.divePredictionTime);
        return MathF.Min(toKeeper.Length(), (toKeeper - way * ahead).Length()) <= Values.diveRange;
    }

    private bool IsForGoal() =>
        BallArrival.Foresee(keeper.Ball, keeper.BallVelocity, keeper.HomePosition, Rotations.Look(keeper.HomeFacingDirection)) is { } arrival
        && MathF.Abs(arrival.Aside) <= Values.WidestShot && arrival.Height <= Values.HighestShot;

    private BallArrival? Foresee() => BallArrival.Foresee(keeper.Ball, keeper.BallVelocity, keeper.Position, lockRotation);

    private IEnumerator<Wait> DoDive(Animator animator)
    {
        IsDiving = true;
        hasJumped = false;
        lockRotation = keeper.Facing.Rotation;
        keeper.Halt();
        double ready = GameTime.Now + Values.ReactionSeconds;
        while (IsForGoal() && Foresee() is { } coming)
        {
            if (coming.Seconds > Dive.StretchSeconds || GameTime.Now < ready)
            {
                Shuffle(coming.Aside);
                yield return Wait.Frame;
                continue;
            }

            hasJumped = true;
            keeper.Halt();
            string state = Jump(animator, coming);
            yield return Wait.For(keeper.StartSequence(WaitForDiveAnimation(animator, state)));
            lastDiveTime = GameTime.Now;
            break;
        }

        IsDiving = false;
        keeper.Resume();
    }

    private void Shuffle(float aside)
    {
        if (!keeper.CanWalk) return;
        var way = Vector3.Transform(Vector3.UnitX * aside, lockRotation).Flat();
        keeper.agent.Velocity = way.NormalizedOrZero() * MathF.Min(Values.ShuffleSpeed, way.Length() / Dive.StretchSeconds);
        keeper.agent.IsStopped = false;
    }

    private string Jump(Animator animator, BallArrival ball)
    {
        if (ball.Height >= Values.highBallY && MathF.Abs(ball.Aside) < Values.sideThreshold)
        {
            animator.SetTrigger("UpperDive");
            return "Upper Dive";
        }

        string side = ball.Aside >= 0f ? "Right" : "Left";
        Aim(animator, side + " Dive", ball);
        animator.SetTrigger("Dive" + side);
        return side + " Dive";
    }

    /// <summary>Leads his hands to where he thinks that the ball will be.</summary>
    private void Aim(Animator animator, string state, BallArrival ball)
    {
        if (animator.Controller?.Layers[0].Find(NameHash.Of(state))?.Motion is not Dive dive) return;
        float most = Values.Misjudgement * keeper.BallVelocity.Length() * (1f + MathF.Abs(ball.Aside));
        var mistake = new Vector3(Chance.Range(-most, most), Chance.Range(-most, most), 0f);
        var share = dive.Aim((ball.Place + mistake) / animator.Transform.Scale.Y, ball.Course);
        animator.SetFloat(Dive.Far, share.X);
        animator.SetFloat(Dive.High, share.Y);
    }

    /// <summary>Until he is back on his feet. A body that knows no such dive keeps him for a moment only.</summary>
    private IEnumerator<Wait> WaitForDiveAnimation(Animator animator, string state)
    {
        double start = GameTime.Now;
        while (!animator.CurrentState().Is(state) && GameTime.Now - start < Values.diveStateEnterTimeout) yield return Wait.Frame;
        bool entered = animator.CurrentState().Is(state);
        yield return Wait.Seconds(Values.diveFreezeTime - (float)(GameTime.Now - start));
        while (entered && GameTime.Now - start < Values.maxDiveLockTime)
        {
            var now = animator.CurrentState();
            if (now.Is(state) ? now.NormalizedTime >= Values.diveLandingNormalizedTime : !animator.IsInTransition()) yield break;
            yield return Wait.Frame;
        }
    }
}
