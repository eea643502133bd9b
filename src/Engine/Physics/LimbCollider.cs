using Whistlemark.Engine.Animation;

namespace Whistlemark.Engine.Physics;

/// <summary>A capsule along the bones of an animated body, so that an arm stops the ball where it is seen to be.</summary>
public sealed class LimbCollider : CapsuleCollider
{
    /// <summary>Metres; the fastest ball needs several frames for them.</summary>
    private const float BallComesNear = 6f;

    /// <summary>Metres from where a body stands, however far it dives.</summary>
    private const float FurthestLimb = 4f;

    public required Animator Animator { get; init; }

    /// <summary>The limb lies between the beginnings of two bones.</summary>
    public required Bone From { get; init; }

    public required Bone To { get; init; }

    /// <summary>How much further than the second bone's beginning it reaches: for a hand, the palm.</summary>
    public float Beyond { get; init; }

    /// <summary>The pose is new in every frame.</summary>
    protected override int PoseVersion => GameTime.Frame;

    protected override bool IsOutOfPlay => !PhysicsWorld.HasBallWithin(BallComesNear, Animator.Transform.Position);

    protected override bool KeepsShape => false;

    protected override float WorldRadius => Radius * Animator.Transform.Scale.Y;

    internal override bool MayMeet(in Bounds space) =>
        space.Grown(FurthestLimb).Contains(Animator.Transform.Position) && base.MayMeet(space);

    internal override Core MeasureCore()
    {
        var bones = Animator.BoneMatrices;
        var (start, end) = (bones[(int)From].Translation, bones[(int)To].Translation);
        end += (end - start).NormalizedOrZero() * Beyond;
        return new Core(Animator.Transform.ToWorldPoint(start), Animator.Transform.ToWorldPoint(end));
    }
}
