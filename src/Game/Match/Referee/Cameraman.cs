using System.Numerics;

namespace Whistlemark.Match;

/// <summary>
/// Works the camera of a television platform: stands in his place before the stand, turns after the referee and zooms,
/// so that he stays about equally large.
/// </summary>
public sealed class Cameraman : Component
{
    public required BroadcastTVCameraFollow Rig { get; init; }

    public required Vector3 Platform { get; init; }

    /// <summary>Widens the picture for what else must be in it.</summary>
    public PlayInView? Play { get; init; }

    /// <summary>How far he walks along with the play, as a share of its way.</summary>
    public float walks = 0.55f;

    /// <summary>Metres from the lower to the upper edge of the picture, where the referee is.</summary>
    public float pictureHeight = 15f;

    protected override void OnCreate()
    {
        Aim();
        Rig.height = 0f;
    }

    protected override void OnUpdate() => Aim();

    private void Aim()
    {
        if (Rig.target is not { Owner.IsDestroyed: false } target) return;
        var subject = target.Position + Rig.targetOffset;
        var way = subject - Platform.WithZ(Platform.Z + (subject.Z - Platform.Z) * walks);
        Rig.distance = way.Length();
        Rig.yaw = MathF.Atan2(way.X, way.Z) * Rotations.ToDegrees;
        Rig.pitch = MathF.Asin(-way.Y / Rig.distance) * Rotations.ToDegrees;
        Rig.fieldOfView = 2f * MathF.Atan(MathF.Max(pictureHeight, (Play?.Apart ?? 0f) * 0.8f) / 2f / Rig.distance) * Rotations.ToDegrees;
    }
}
