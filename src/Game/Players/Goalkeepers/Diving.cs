using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Players;

/// <summary>
/// Sees a shot coming, sets himself and jumps for it in time. Whether he stops it is between the ball and his limbs.
/// </summary>
internal sealed class Diving(AIGoalkeeperController keeper)
{
    private double lastDiveTime = -10;
    private Quaternion lockRotation;

    public bool IsDiving { get; private set; }

    private DiveValues Values => keeper.values.Dives;

    /// <summary>True when he goes for the ball, and has no time for anything else.</summary>
    public bool TryDiveOrJump()
    {
        if (IsDiving || !keeper.animator.IsAlive()) return false;
        if (GameTime.Now - lastDiveTime < Values.diveCooldown || keeper.IsBallBehind() || !IsShot() || Foresee(keeper.Facing.Rotation) is null) return false;
        keeper.StartSequence(DoDive(keeper.animator));
        return true;
    }

    /// <summary>Keeps his body as it was when he set himself. False when he isn't diving.</summary>
    public bool Hold()
    {
        if (!IsDiving) return false;
        keeper.Facing.Rotation = lockRotation;
        keeper.ShowMovement(Vector3.Zero);
        return true;
    }

    private bool IsShot()
    {
        var toKeeper = (keeper.Position - keeper.Ball).Flat();
        var velocity = keeper.BallVelocity;
        var way = velocity.Flat();
        if (way.Length() < 0.05f || velocity.Length() < Values.minBallSpeedForDive) return false;
        if (Vector3.Dot(way.NormalizedOrZero(), toKeeper.NormalizedOrZero()) < -0.05f) return false;
        float ahead = Math.Clamp(Vector3.Dot(toKeeper, way) / way.LengthSquared(), 0f, Values.divePredictionTime);
        return MathF.Min(toKeeper.Length(), (toKeeper - way * ahead).Length()) <= Values.diveRange;
    }

    /// <summary>None for a ball that he can't reach or needn't.</summary>
    private BallArrival? Foresee(Quaternion facing) =>
        BallArrival.Foresee(keeper.Ball, keeper.BallVelocity, keeper.Position, facing) is { } arrival && MathF.Abs(arrival.Aside) <= Values.WidestReach ? arrival : null;

    private IEnumerator<Wait> DoDive(Animator animator)
    {
        IsDiving = true;
        lockRotation = keeper.Facing.Rotation;
        keeper.Halt();
        var arrival = Foresee(lockRotation);
        while (arrival is { } waited && waited.Seconds > Values.StretchSeconds)
        {
            yield return Wait.Frame;
            arrival = Foresee(lockRotation);
        }

        if (arrival is { } ball)
        {
            var (trigger, state) = Choose(ball);
            animator.SetTrigger(trigger);
            yield return Wait.For(keeper.StartSequence(WaitForDiveAnimation(animator, state)));
            lastDiveTime = GameTime.Now;
        }

        IsDiving = false;
    }

    private (string Trigger, string State) Choose(BallArrival ball)
    {
        if (ball.Height >= Values.highBallY && MathF.Abs(ball.Aside) < Values.sideThreshold) return ("UpperDive", "Upper Dive");
        return ball.Aside >= 0f ? ("DiveRight", "Right Dive") : ("DiveLeft", "Left Dive");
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
