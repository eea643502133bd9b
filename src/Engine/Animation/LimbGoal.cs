using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>The ends of the limbs that can be led to a place in the world.</summary>
public enum Limb
{
    LeftFoot, RightFoot, LeftHand, RightHand,
}

/// <summary>Where a limb is to end, and how far that counts against the motion, 0..1.</summary>
public record struct LimbGoal(Vector3 Position, Quaternion Rotation, float PositionWeight = 0f, float RotationWeight = 0f);
