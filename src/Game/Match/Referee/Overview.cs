using System.Numerics;

namespace Whistlemark.Match;

/// <summary>Takes a camera that looks down on the pitch as high and as far back as the referee and the ball need, above the questions.</summary>
public sealed class Overview : Component
{
    /// <summary>Nothing that is nearer than this share of the distance is shown: it could only be a stand or its roof.</summary>
    private const float RoofsAway = 0.6f;

    private float closest;

    public required BroadcastTVCameraFollow Rig { get; init; }

    public required PlayInView Play { get; init; }

    protected override void OnCreate() => closest = Rig.useOrthographic ? Rig.orthographicSize : Rig.distance;

    protected override void OnEnable() => Aim(atOnce: true);

    protected override void OnUpdate() => Aim(atOnce: false);

    private void Aim(bool atOnce)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, Rotations.Euler(0f, Rig.yaw, 0f));
        float depth = MathF.Abs(Vector3.Dot(Play.Span, ahead)), width = (Play.Span - ahead * Vector3.Dot(Play.Span, ahead)).Length();
        var (near, far) = (Reach(ClearPicture.Bottom), Reach(ClearPicture.Top));
        float scale = MathF.Max(closest, MathF.Max(depth / (far - near), width / Breadth()));
        // A distance is followed softly by the rig, a lens isn't.
        if (Rig.useOrthographic) Rig.orthographicSize = scale = Scalars.Blend(Rig.orthographicSize, scale, atOnce ? 1f : 1f - MathF.Exp(-Rig.positionDamping * GameTime.Delta));
        else (Rig.distance, Rig.perspectiveNearClip) = (scale, scale * RoofsAway);
        // Play lies in the middle, unless its nearer end would come too low.
        Rig.worldOffset = ahead * -MathF.Max(0f, near * scale + depth / 2f);
    }

    /// <summary>From the middle of the picture to a height in it, on the ground, as a share of the distance or size.</summary>
    private float Reach(float height)
    {
        float down = Rig.pitch * Rotations.ToRadians;
        if (Rig.useOrthographic) return (2f * height - 1f) / MathF.Sin(down);
        float look = down - ClearPicture.AngleTo(height, Rig.fieldOfView) * Rotations.ToRadians;
        return MathF.Sin(down) / MathF.Tan(look) - MathF.Cos(down);
    }

    /// <summary>From side to side at the lower edge of play, as such a share.</summary>
    private float Breadth()
    {
        const float Shown = 2f * ClearPicture.Side * 16f / 9f;
        if (Rig.useOrthographic) return Shown;
        float down = Rig.pitch * Rotations.ToRadians;
        return Shown * MathF.Tan(Rig.fieldOfView / 2f * Rotations.ToRadians) * (1f + Reach(ClearPicture.Bottom) * MathF.Cos(down));
    }
}
