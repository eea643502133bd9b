using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>
/// Looks over the referee's shoulder where he looks. Turns at once with him, follows his steps softly, and comes closer
/// rather than go through a stand or a net.
/// </summary>
public sealed class ShoulderCamera : Component
{
    private const float Margin = 0.25f;

    /// <summary>People step in and out all the time; who stands in the lens is taken out of the picture instead.</summary>
    private static readonly Predicate<Collider> isPerson = static collider => collider is CapsuleCollider or LimbCollider or CharacterController;

    private Vector3 followed;
    private float reach = 1f;
    private bool isFollowing;

    public required DivereFPSController Referee { get; init; }

    /// <summary>Above his feet: the point that the view turns about.</summary>
    public float pivotHeight = 1.55f;

    /// <summary>From there to the camera, as he sees it.</summary>
    public Vector3 offset = new(1.3f, 1.75f, -5.4f);

    /// <summary>Degrees by which the picture looks down while he looks ahead.</summary>
    public float tilt = 9f;

    public float mostDown = 50f;
    public float mostUp = 22f;

    /// <summary>1/s.</summary>
    public float followRate = 14f;

    /// <summary>What the camera doesn't go through.</summary>
    public int solidLayers = Layers.DefaultRayMask;

    protected override void OnEnable()
    {
        (isFollowing, reach) = (false, 1f);
        Follow();
    }

    protected override void OnAfterFrame()
    {
        Follow();
        isFollowing = true;
    }

    private void Follow()
    {
        var body = Referee.Transform;
        var ahead = isFollowing ? Vector3.Lerp(followed, body.Position, 1f - MathF.Exp(-followRate * GameTime.Delta)) : body.Position;
        // Who is put somewhere else is not chased across the pitch.
        followed = Vector3.DistanceSquared(ahead, body.Position) > 4f ? body.Position : ahead;

        float yaw = MathF.Atan2(body.Forward.X, body.Forward.Z) * Rotations.ToDegrees;
        float pitch = Math.Clamp(Referee.Pitch, -mostUp, mostDown);
        var pivot = followed + Vector3.UnitY * pivotHeight;
        var way = Vector3.Transform(offset, Rotations.Euler(pitch, yaw, 0f));
        float free = FreeShare(pivot, way);
        reach = free < reach ? free : Scalars.Blend(reach, free, 4f * GameTime.Delta);
        Transform.SetPose(pivot + way * reach, Rotations.Euler(pitch + tilt, yaw, 0f));
    }

    private float FreeShare(Vector3 pivot, Vector3 way)
    {
        float length = way.Length();
        if (!PhysicsWorld.Raycast(pivot, way, length + Margin, out var hit, solidLayers, isPerson)) return 1f;
        return Scalars.Clamp01((hit.Distance - Margin) / length);
    }
}
