using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;
using Whistlemark.Match;
using Whistlemark.TeamAI;

namespace Whistlemark.Players;

/// <summary>
/// Sees a shot coming, sets himself and jumps for it in time. Whether he stops it is between the ball and his limbs.
/// </summary>
internal sealed class Diving(AIGoalkeeperController keeper)
{
    private double lastDiveTime = -10, penaltySeenAt = -10;
    private Quaternion lockRotation;

    /// <summary>None out of play.</summary>
    private PenaltyGuess? guess;

    public bool IsDiving { get; private set; }

    /// <summary>He is in the air, or not yet back on his feet.</summary>
    public bool HasJumped { get; private set; }

    /// <summary>He is on his feet, and has been for a moment.</summary>
    public bool IsReady => !IsDiving && GameTime.Now - lastDiveTime >= Values.diveCooldown;

    private DiveValues Values => keeper.values.Dives;

    /// <summary>True when he goes for the ball, and has no time for anything else.</summary>
    public bool TryDiveOrJump()
    {
        if (keeper.teamAIManager is { IsDestroyed: false, CurrentRestartPhase: TeamAIManager.RestartPhase.PenaltyPlay }) penaltySeenAt = GameTime.Now;
        if (!IsReady || !keeper.animator.IsAlive() || keeper.IsBallBehind() || !IsComing() || !IsForGoal())
            return false;
        keeper.StartSequence(DoDive(keeper.animator));
        return true;
    }

    /// <summary>Keeps him looking where he looked when he set himself. False when he isn't diving.</summary>
    public bool Hold()
    {
        if (!IsDiving) return false;
        keeper.Facing.Rotation = lockRotation;
        if (HasJumped) keeper.ShowMovement(Vector3.Zero);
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
        HasJumped = false;
        lockRotation = keeper.Facing.Rotation;
        keeper.Halt();
        // Play is live again as soon as a penalty is struck.
        guess = GameTime.Now - penaltySeenAt < 0.3 ? new PenaltyGuess(Values) : null;
        double ready = GameTime.Now + (guess?.ReactionSeconds ?? Values.ReactionSeconds);
        while (IsForGoal() && Foresee() is { } coming)
        {
            coming = guess?.See(coming) ?? coming;
            if (coming.Seconds > Dive.StretchSeconds || GameTime.Now < ready)
            {
                Shuffle(coming.Aside);
                yield return Wait.Frame;
                continue;
            }

            HasJumped = true;
            keeper.Halt();
            float lunge = LungeFor(coming);
            string state = Jump(animator, coming with { Place = coming.Place - Vector3.UnitX * (lunge * coming.Seconds) });
            yield return Wait.For(keeper.StartSequence(Reach(animator, coming, state, lunge)));
            if (keeper.IsHoldingBall) break;

            yield return Wait.For(keeper.StartSequence(WaitForDiveAnimation(animator, state)));
            lastDiveTime = GameTime.Now;
            break;
        }

        IsDiving = HasJumped = false;
        keeper.Resume();
    }

    /// <summary>
    /// Before a penalty he is on his way already, and flies on where he can't reach at full length: metres a second to his right.
    /// </summary>
    private float LungeFor(BallArrival ball)
    {
        if (guess is not { ChoseCorner: true }) return 0f;
        float missing = MathF.Abs(ball.Aside) - Values.FullLength;
        return MathF.CopySign(Math.Clamp(missing / MathF.Max(ball.Seconds, 0.1f), 0f, Values.PenaltyLunge), ball.Aside);
    }

    private void Shuffle(float aside)
    {
        Slide(Math.Clamp(aside / Dive.StretchSeconds, -Values.ShuffleSpeed, Values.ShuffleSpeed));
        keeper.agent.OrNone()?.IsStopped = false;
    }

    /// <summary>Moves him aside for a frame. With nowhere to go his legs brake, which must come on top.</summary>
    private void Slide(float speed)
    {
        if (!keeper.CanWalk) return;
        float braked = MathF.Abs(speed) + keeper.agent.Acceleration * GameTime.Delta;
        keeper.agent.Velocity = speed == 0f ? Vector3.Zero : Vector3.Transform(Vector3.UnitX * MathF.CopySign(braked, speed), lockRotation).Flat();
    }

    /// <summary>Takes the ball out of the air if it isn't too hard, with his trunk on its line when he stays on his feet.</summary>
    private IEnumerator<Wait> Reach(Animator animator, BallArrival ball, string state, float lunge)
    {
        bool stands = state == Dive.Block;
        float effort = stands ? 1f : Values.FlyingCatch;
        bool holds = Chance.Value >= Scalars.ShareOf(Values.SureCatch, Values.NoCatch, keeper.BallVelocity.Length() * effort);
        double start = GameTime.Now;
        float seconds = MathF.Max(ball.Seconds, 0.1f);
        float aside = stands ? ball.Aside / seconds : lunge;
        while (GameTime.Now - start < seconds + 0.15)
        {
            Slide(GameTime.Now - start < seconds ? aside : 0f);
            if (IsAtHands(animator, stands ? Values.HandReach : Values.FlyingReach))
            {
                keeper.ball!.Get<LastTouch>()?.Note(keeper.Owner);
                if (!holds || !keeper.TakeShot(stands ? 0f : Values.GetsUpAfter)) PushRoundPost();
                yield break;
            }

            yield return Wait.Frame;
        }
    }

    /// <summary>What he can't hold he turns past the post that is nearer.</summary>
    private void PushRoundPost()
    {
        var facing = keeper.HomeFacingDirection;
        var right = new Vector3(facing.Z, 0f, -facing.X);
        var goal = keeper.ownGoal!.Transform.Position;
        float side = Vector3.Dot(keeper.Ball - goal, right) >= 0f ? 1f : -1f;
        var place = goal + facing * Values.LineBeforeGoal + right * (side * Values.PastPost);
        keeper.aiDivereKick.OrNone()?.Push((place.WithY(keeper.Ball.Y + 0.5f) - keeper.Ball).NormalizedOrZero() * Values.PushSpeed);
    }

    /// <summary>The ball gets to his hands before the next frame.</summary>
    private bool IsAtHands(Animator animator, float reach)
    {
        var bones = animator.BoneMatrices;
        var hands = animator.Transform.ToWorldPoint((bones[(int)Bone.LeftHand].Translation + bones[(int)Bone.RightHand].Translation) / 2f);
        var next = keeper.BallVelocity * GameTime.Delta;
        float along = next.LengthSquared() < 1e-6f ? 0f : Math.Clamp(Vector3.Dot(hands - keeper.Ball, next) / next.LengthSquared(), 0f, 1.5f);
        return Vector3.Distance(keeper.Ball + next * along, hands) <= reach;
    }

    private string Jump(Animator animator, BallArrival ball)
    {
        if (MathF.Abs(ball.Aside) <= Values.BlockAside && ball.Height <= Values.BlockHeight)
        {
            Aim(animator, Dive.Block, ball);
            animator.SetTrigger("BlockShot");
            return Dive.Block;
        }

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
        float most = (guess is null ? Values.Misjudgement : Values.PenaltyMisjudgement) * keeper.BallVelocity.Length() * (1f + MathF.Abs(ball.Aside));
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
