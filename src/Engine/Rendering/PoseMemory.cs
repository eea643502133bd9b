using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Where something stood before the last step of logic, for pictures that fall between two steps. What jumps is not
/// dragged across the pitch.
/// </summary>
internal struct PoseMemory
{
    private const float JumpMetres = 2f, JumpDegrees = 40f;
    private Vector3 position, scale;
    private Quaternion rotation;
    private int version;
    private bool known;

    public void Remember(Transform transform)
    {
        if (known && version == transform.Version) return;
        (position, rotation, scale) = (transform.Position, transform.Rotation, transform.Scale);
        version = transform.Version;
        known = true;
    }

    /// <summary>The place at a share of the way from the remembered one to where it stands now.</summary>
    public readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale) Between(Transform transform, float share)
    {
        var now = (transform.Position, transform.Rotation, transform.Scale);
        if (!known || share >= 1f || version == transform.Version) return now;
        if (Vector3.DistanceSquared(position, now.Position) > JumpMetres * JumpMetres || Rotations.AngleBetween(rotation, now.Rotation) > JumpDegrees)
            return now;
        return (Vector3.Lerp(position, now.Position, share), Quaternion.Slerp(rotation, now.Rotation, share), Vector3.Lerp(scale, now.Scale, share));
    }
}
