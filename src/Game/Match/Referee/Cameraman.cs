using System.Numerics;

namespace Whistlemark.Match;

/// <summary>
/// Works the camera of a television platform: stands in his place before the stand, turns after the referee and zooms,
/// so that he stays about equally large. Behind the play there is always something of the stand to be seen.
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

    /// <summary>Degrees below level that the upper edge of the picture looks at most: just over the boards on the far side.</summary>
    public float horizon = 7.5f;

    /// <summary>How near to the lower edge play may come, as a share of the picture's height.</summary>
    public float lowestPlay = 0.38f;

    /// <summary>Degrees to which he zooms out for the far side; beyond that the rows below him would come into the picture.</summary>
    public float widest = 44f;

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
        float distance = way.Length(), apart = Play?.Apart ?? 0f;
        float down = MathF.Asin(-way.Y / distance) * Rotations.ToDegrees;
        // When play is near he aims above it, but not so far that the questions at the lower edge cover it.
        float fromTop = MathF.Max((down - horizon) / (1f - lowestPlay), down - horizon + AngleOf(apart * 0.45f, distance));
        Rig.fieldOfView = MathF.Max(2f * AngleOf(MathF.Max(pictureHeight, apart * 0.8f) / 2f, distance), MathF.Min(fromTop, widest));
        Rig.pitch = Math.Clamp(horizon + Rig.fieldOfView / 2f, down - Rig.fieldOfView * (0.5f - lowestPlay), down);
        Rig.yaw = MathF.Atan2(way.X, way.Z) * Rotations.ToDegrees;
        Rig.distance = distance;
        // The rig stands straight behind its target: here it has to stay on the platform.
        Rig.worldOffset = Vector3.Transform(Vector3.UnitZ, Rotations.Euler(Rig.pitch, Rig.yaw, 0f)) * distance - way;
    }

    private static float AngleOf(float metres, float distance) => MathF.Atan(metres / distance) * Rotations.ToDegrees;
}
