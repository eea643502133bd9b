using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Match;

namespace Whistlemark.Players;

// A goalkeeper gathers the ball up, holds it for a moment and sends it far up the field.
public sealed partial class AIDivereKick
{
    /// <summary>Where the ball lies in the right hand.</summary>
    private static readonly Vector3 inHand = new(0.075f, 0.128f, 0.1f);

    /// <summary>The ball falls a little on its way from the hands to the foot.</summary>
    private const float Drop = 0.15f;

    /// <summary>Seconds until the hands have closed round the ball.</summary>
    private const float Closes = 0.2f;

    private SceneObject? holdPoint;

    public HandThrowValues handThrowValues = new();

    /// <summary>False when there is no ball before him or nobody to throw to.</summary>
    public bool TryPerformGoalkeeperHandThrow()
    {
        if (!IsBallWithin(Reach) || PickThrowTarget() is not { } mate) return false;
        CancelGoalkeeperAction();
        // His own hands and feet don't push the ball away while he reaches for it.
        ReleaseOwnershipBeforeKick(handThrowValues.goalkeeperScoopReleaseDelay + handThrowValues.goalkeeperHandThrowAgentHoldExtra);
        goalkeeperAction = StartSequence(ThrowTo(mate));
        return true;
    }

    /// <summary>Holds a ball that has come to his hands, and throws it on once he has seen to whom.</summary>
    public bool TryCatch(float getsUp)
    {
        if (divereComponents?.divereAnimator.OrNone() is not { } animator || Ball is not { IsKinematic: false }) return false;
        CancelGoalkeeperAction();
        ReleaseOwnershipBeforeKick(handThrowValues.HoldSeconds + getsUp + 1.5f);
        TakeInHands(animator);
        goalkeeperAction = StartSequence(ThrowCaught(animator, getsUp));
        return true;
    }

    /// <summary>A save with his hands, after which the ball is out of the way of his own body.</summary>
    public void Push(Vector3 velocity) => Launch(velocity, blockSeconds: 1f);

    private IEnumerator<Wait> ThrowCaught(Animator animator, float getsUp)
    {
        double until = GameTime.Now + handThrowValues.HoldSeconds + getsUp;
        yield return Wait.While(() => GameTime.Now < until && HoldsBall);
        // The second half of picking it up: from here on he stands with the ball before him.
        const float Standing = 1.9f / 2.9f;
        animator.Speed = handThrowValues.goalkeeperScoopAnimatorSpeed;
        animator.CrossFade("Goalkeeper Scoop", 0.3f, 0, Standing);
        float left = (2.56f - 1.9f) / handThrowValues.goalkeeperScoopAnimatorSpeed;
        var rest = KickFromHands(animator, GameTime.Now + left - Drop, PickThrowTarget());
        while (rest.MoveNext()) yield return rest.Current;
    }

    /// <summary>The referee may take it from him and put it down elsewhere.</summary>
    private bool HoldsBall => Ball is { } ball && HangsOnHand(ball.Transform) && ball.Transform.LocalPosition == Vector3.Zero;

    private IEnumerator<Wait> ThrowTo(SceneObject mate)
    {
        var values = handThrowValues;
        if (divereComponents?.divereAnimator.OrNone() is not { } animator) yield break;
        animator.SetTrigger("GoalkeeperScoop");
        animator.Speed = values.goalkeeperScoopAnimatorSpeed;
        if (Ball is { } loose && loose.Velocity.Length() > values.RollsFrom && loose.Position.Y < values.HighestForFoot)
            _ = new KickingFoot(animator, loose, isRight: true, values.StopSeconds);
        double taken = GameTime.Now + values.goalkeeperScoopAttachDelay;
        yield return Wait.While(() => GameTime.Now < taken && TryStopBall());
        // Somebody may have been faster.
        if (GameTime.Now >= taken && IsBallWithin(Reach)) TakeInHands(animator);
        else
        {
            StraightenUp();
            yield break;
        }

        var rest = KickFromHands(animator, GameTime.Now + values.goalkeeperScoopReleaseDelay - values.goalkeeperScoopAttachDelay - Drop, mate);
        while (rest.MoveNext()) yield return rest.Current;
    }

    /// <summary>A ball that still rolls comes to rest where his hands will be. False when it got away or play has stopped.</summary>
    private bool TryStopBall()
    {
        if (!IsBallWithin(Reach) || Ball is not { IsKinematic: false } ball) return false;
        if (selfCtrl!.teamAIManager is { IsDestroyed: false, IsBallInPlay: false }) return false;
        var values = handThrowValues;
        var way = (selfCtrl.Position + Forward * values.ScoopAhead - ball.Position).Flat();
        var rolls = Vectors.MoveTowards(ball.Velocity.Flat(), way * values.DrawsBall, values.StopsBall * GameTime.Delta);
        ball.Velocity = rolls.WithY(MathF.Min(ball.Velocity.Y, 0f));
        return true;
    }

    private IEnumerator<Wait> KickFromHands(Animator animator, double dropAt, SceneObject? mate)
    {
        yield return Wait.While(() => GameTime.Now < dropAt && HoldsBall);
        bool isHis = HoldsBall;
        LetGo();
        yield return Wait.Seconds(isHis ? Drop : 0f);
        EndScoop();
        if (!isHis) yield break;
        animator.CrossFade("Soccer Pass", 0.02f);
        PlayKickGesture();
        yield return Wait.Seconds(Swing);
        if (IsBallWithin(Reach)) Throw(mate);
        yield return Wait.Seconds(handThrowValues.goalkeeperHandThrowAgentHoldExtra);
    }

    private void TakeInHands(Animator animator)
    {
        if (!holdPoint.IsAlive())
        {
            holdPoint = new SceneObject("Ball hold point", animator.BoneTransform(Bone.RightHand));
            holdPoint.Transform.LocalPosition = inHand;
        }

        var ball = Ball!;
        StartSequence(CloseHands(holdPoint.Transform, holdPoint.Transform.Parent!.ToLocalPoint(ball.Position)));
        ball.IsKinematic = true;
        ball.Transform.SetParent(holdPoint.Transform, keepWorld: false);
        ball.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        MatchDataTransfer.InvalidateGoalScorer();
    }

    /// <summary>The ball doesn't leap into them from where they got hold of it.</summary>
    private static IEnumerator<Wait> CloseHands(Transform hold, Vector3 from)
    {
        double begun = GameTime.Now;
        for (float share = 0f; share < 1f && hold.Owner.IsAlive(); share = (float)(GameTime.Now - begun) / Closes)
        {
            hold.LocalPosition = Vector3.Lerp(from, inHand, share);
            yield return Wait.Frame;
        }

        if (hold.Owner.IsAlive()) hold.LocalPosition = inHand;
    }

    private void LetGo()
    {
        if (Ball is not { } ball || !HangsOnHand(ball.Transform)) return;
        ball.Transform.LeaveHands();
        ball.IsKinematic = false;
    }

    /// <summary>With nobody to throw it to, he sends it far away.</summary>
    private void Throw(SceneObject? mate)
    {
        var values = handThrowValues;
        var ball = Ball!;
        var way = mate.IsAlive() ? (mate.Transform.Position - ball.Position).Flat() : Forward * values.goalkeeperHandThrowIdealTargetDistance;
        float far = Scalars.ShareOf(values.ShortDistance, values.goalkeeperHandThrowMaxDistance, way.Length());
        float speed = Scalars.Blend(values.goalkeeperHandThrowSpeed, values.goalkeeperHandThrowSpeedMax, far);
        float lift = Scalars.Blend(values.goalkeeperHandThrowLift, values.goalkeeperHandThrowLiftMax, far);
        // To where the receiver will be by then. Who is only on his way home turns round as soon as the ball is in play.
        if (mate.OrNone()?.Get<AIPlayerController>() is { role: <= AIPlayerController.AIRole.Attacker })
            way += VelocityOf(mate!).Flat() * (way.Length() / speed);
        ball.Velocity = way.NormalizedOrZero() * speed + Vector3.UnitY * lift;
        if (mate.IsAlive()) Expect(mate, ball.Position + way);
        PlayKick();
    }

    private bool HangsOnHand(Transform ball) => holdPoint.IsAlive() && ball.Parent == holdPoint.Transform;

    private void EndScoop() => divereComponents?.divereAnimator.OrNone()?.Speed = 1f;

    /// <summary>Nothing comes of it. He would run home bent down, with his hands at the grass.</summary>
    private void StraightenUp()
    {
        EndScoop();
        if (divereComponents?.divereAnimator.OrNone() is { } animator && animator.CurrentState().Is("Goalkeeper Scoop") && !animator.IsInTransition())
            animator.CrossFade(AIPlayerController.LocomotionState, 0.25f);
    }

    private SceneObject? PickThrowTarget()
    {
        var values = handThrowValues;
        float near = values.goalkeeperHandThrowPreferredMinTargetDistance, most = values.goalkeeperHandThrowPreferredMaxTargetDistance;
        var axis = targetGoal.IsAlive() ? (targetGoal.Transform.Position - Transform.Position).Flat().NormalizedOrZero() : Forward;
        return PickReceiver(axis, Rate);

        float Rate(SceneObject mate, float distance, float ahead)
        {
            if (ahead <= -0.1f) return float.NegativeInfinity;
            float run = MathF.Max(0f, Vector3.Dot(VelocityOf(mate).NormalizedOrZero(), axis));
            float score = values.goalkeeperHandThrowRunForwardScoreWeight * run + values.goalkeeperHandThrowForwardScoreWeight * MathF.Max(0f, ahead);
            if (distance < near || distance > most || ahead <= 0f)
                return score + values.goalkeeperHandThrowDistanceScoreWeight * Scalars.ShareOf(6f, near, distance);
            // Anybody at a good distance comes before all others.
            float off = MathF.Abs(distance - values.goalkeeperHandThrowIdealTargetDistance) / (most - near);
            return 100f + score + values.goalkeeperHandThrowDistanceScoreWeight * (1f - off);
        }
    }
}
