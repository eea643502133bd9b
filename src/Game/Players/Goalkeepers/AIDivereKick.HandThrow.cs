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

    /// <summary>The referee may take it from him and put it down elsewhere.</summary>
    private bool HoldsBall => Ball is { } ball && HangsOnHand(ball.Transform) && ball.Transform.LocalPosition == Vector3.Zero;

    private IEnumerator<Wait> ThrowTo(SceneObject mate)
    {
        var values = handThrowValues;
        if (divereComponents?.divereAnimator.OrNone() is not { } animator) yield break;
        animator.SetTrigger("GoalkeeperScoop");
        animator.Speed = values.goalkeeperScoopAnimatorSpeed;
        yield return Wait.Seconds(values.goalkeeperScoopAttachDelay);
        // Somebody may have been faster.
        if (IsBallWithin(Reach)) TakeInHands(animator);
        else
        {
            EndScoop();
            yield break;
        }

        double dropAt = GameTime.Now + values.goalkeeperScoopReleaseDelay - values.goalkeeperScoopAttachDelay - Drop;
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
        yield return Wait.Seconds(values.goalkeeperHandThrowAgentHoldExtra);
    }

    private void TakeInHands(Animator animator)
    {
        if (!holdPoint.IsAlive())
        {
            holdPoint = new SceneObject("Ball hold point", animator.BoneTransform(Bone.RightHand));
            holdPoint.Transform.LocalPosition = inHand;
        }

        var ball = Ball!;
        ball.IsKinematic = true;
        ball.Transform.SetParent(holdPoint.Transform, keepWorld: false);
        ball.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        MatchDataTransfer.InvalidateGoalScorer();
    }

    private void LetGo()
    {
        if (Ball is not { } ball || !HangsOnHand(ball.Transform)) return;
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
    }

    private void Throw(SceneObject mate)
    {
        var values = handThrowValues;
        var ball = Ball!;
        var way = (mate.Transform.Position - ball.Position).Flat();
        float far = Scalars.ShareOf(values.ShortDistance, values.goalkeeperHandThrowMaxDistance, way.Length());
        float speed = Scalars.Blend(values.goalkeeperHandThrowSpeed, values.goalkeeperHandThrowSpeedMax, far);
        float lift = Scalars.Blend(values.goalkeeperHandThrowLift, values.goalkeeperHandThrowLiftMax, far);
        // To where the receiver will be by then.
        way += VelocityOf(mate).Flat() * (way.Length() / speed);
        ball.Velocity = way.NormalizedOrZero() * speed + Vector3.UnitY * lift;
        Expect(mate, ball.Position + way);
        PlayKick();
    }

    private bool HangsOnHand(Transform ball) => holdPoint.IsAlive() && ball.Parent == holdPoint.Transform;

    private void EndScoop() => divereComponents?.divereAnimator.OrNone()?.Speed = 1f;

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
