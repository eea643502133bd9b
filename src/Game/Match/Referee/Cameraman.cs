using System.Numerics;

namespace Whistlemark.Match;

/// <summary>
/// Works the camera of a television platform: stands in his place before the stand, turns after play and zooms, so that
/// people stay about equally large. Play lies above the referee's questions, and above it there is a little of the stand.
/// </summary>
public sealed class Cameraman : Component
{
    public required BroadcastTVCameraFollow Rig { get; init; }

    public required Vector3 Platform { get; init; }

    public required PlayInView Play { get; init; }

    /// <summary>How far he walks along with the play, as a share of its way. With much less he would film his own stand at the near corners.</summary>
    public float walks = 0.9f;

    /// <summary>Metres from the lower to the upper edge of the picture, where play is.</summary>
    public float pictureHeight = 15f;

    /// <summary>Degrees below level that the upper edge of the picture looks at most: just over the boards on the far side.</summary>
    public float horizon = 7.5f;

    /// <summary>Degrees below level that the lower edge looks at most, if play allows: below are the rows before him.</summary>
    public float rows = 54f;

    /// <summary>Where the middle of play lies at most, as a share of the picture's height: people need room above them for what they say.</summary>
    public float highest = 0.56f;

    /// <summary>Degrees to which he zooms out for the far side.</summary>
    public float widest = 44f;

    /// <summary>How fast he turns the lens, as the rig's dampings.</summary>
    public float zoomDamping = 5f;

    // He holds the camera himself: it stands where he stands and looks where he looks.
    protected override void OnCreate() => (Rig.height, Rig.distance, Rig.returnRate) = (0f, 0f, float.MaxValue);

    /// <summary>Who looks through his camera again doesn't see him turn the lens from where it was when he last filmed.</summary>
    protected override void OnEnable() => Aim(atOnce: true);

    protected override void OnUpdate() => Aim(atOnce: false);

    private void Aim(bool atOnce)
    {
        if (Rig.target is not { Owner.IsDestroyed: false } target) return;
        var subject = target.Position + Rig.targetOffset;
        var place = Platform.WithZ(Platform.Z + (subject.Z - Platform.Z) * walks);
        var way = subject - place;
        float distance = way.Length();
        var (one, other) = (Look(Play.Span / 2f), Look(Play.Span / -2f));
        float near = MathF.Max(one.Down, other.Down), far = MathF.Min(one.Down, other.Down);

        float lens = 2f * AngleOf(pictureHeight / 2f, distance);
        lens = MathF.Max(lens, (near - far) / (ClearPicture.Top - ClearPicture.Bottom));
        lens = MathF.Max(lens, 2f * AngleOf(MathF.Max(one.Aside, other.Aside), ClearPicture.Side * 16f / 9f));
        lens = MathF.Max(lens, MathF.Min((near - horizon) / (1f - ClearPicture.Bottom), widest));
        Rig.fieldOfView = atOnce ? lens : Scalars.Blend(Rig.fieldOfView, lens, 1f - MathF.Exp(-zoomDamping * GameTime.Delta));

        float least = near + AngleTo(ClearPicture.Bottom), most = MathF.Min(far + AngleTo(ClearPicture.Top), (near + far) / 2f + AngleTo(highest));
        float wanted = MathF.Min(horizon + Rig.fieldOfView / 2f, rows - Rig.fieldOfView / 2f);
        Rig.pitch = MathF.Max(least, MathF.Min(wanted, most));
        Rig.yaw = MathF.Atan2(way.X, way.Z) * Rotations.ToDegrees;
        Rig.worldOffset = -way;

        float AngleTo(float height) => ClearPicture.AngleTo(height, Rig.fieldOfView);

        // Degrees below level, and how far beside the middle of the picture for each metre away.
        (float Down, float Aside) Look(Vector3 fromSubject)
        {
            var ahead = way.Flat().NormalizedOrZero();
            var to = target.Position + fromSubject - place;
            float depth = MathF.Max(Vector3.Dot(to, ahead), 1f);
            return (AngleOf(-to.Y, depth), (to.Flat() - ahead * depth).Length() / new Vector2(depth, to.Y).Length());
        }
    }

    private static float AngleOf(float metres, float distance) => MathF.Atan(metres / distance) * Rotations.ToDegrees;
}
