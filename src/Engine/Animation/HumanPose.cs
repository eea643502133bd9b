using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>A body's pose apart from any motion: where it is, how it is turned, and the angle of each of its joints.</summary>
public sealed class HumanPose
{
    /// <summary>The back, the head and the limbs, from <see cref="Channel.bend"/> on.</summary>
    public const int MuscleCount = Channels.Count - (int)Channel.bend;

    /// <summary>The hips, seen from the object.</summary>
    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public float[] Muscles { get; } = new float[MuscleCount];

    public void CopyFrom(HumanPose other)
    {
        (Position, Rotation) = (other.Position, other.Rotation);
        other.Muscles.CopyTo(Muscles, 0);
    }
}
