using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>A ball in somebody's hand, for throw-ins and goalkeepers.</summary>
internal static class BallHandling
{
    private const float PickedUpIn = 0.3f;

    /// <summary>Where the ball lies in the right hand.</summary>
    private static readonly Vector3 inHand = new(0.1f, 0.13f, 0.1f);

    public static IEnumerator<Wait> TakeInHand(this RigidBody ball, Animator animator, Bone hand)
    {
        ball.IsKinematic = true;
        var holder = animator.BoneTransform(hand);
        var hold = hand == Bone.RightHand ? inHand : inHand with { X = -inHand.X };
        for (float done = 0f; done < 1f; done += GameTime.Delta / PickedUpIn)
        {
            ball.Position = Vectors.Blend(ball.Position, holder.ToWorldPoint(hold), done);
            yield return Wait.Frame;
        }

        ball.Transform.SetParent(holder);
        ball.Transform.LocalPosition = hold;
    }

    /// <summary>Leaves the ball where it is, free to fall; harmless when nobody holds it.</summary>
    public static void LetGo(this RigidBody ball)
    {
        ball.Transform.LeaveHands(OldGround.BallScale);
        ball.IsKinematic = false;
    }
}
