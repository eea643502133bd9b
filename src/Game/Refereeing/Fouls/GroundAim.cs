using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Refereeing;

/// <summary>Moves a mark over the grass to where the referee looks, as long as it is shown.</summary>
public sealed class GroundAim : Component
{
    private const float AboveGrass = 0.02f;

    /// <summary>Filmed from outside, he doesn't see where he looks: the mark then lies before his feet.</summary>
    private const float BeforeFeet = 2.5f;

    private const float Farthest = 45f;

    /// <summary>The height in the picture at which he aims: the middle of it lies near the horizon.</summary>
    private const float AimHeight = 0.42f;

    /// <summary>Degrees by which he must look away before the mark leaves the place that was suggested.</summary>
    private const float LooksAway = 7f;

    private const float FromLine = 0.5f;

    private Vector3? suggested;
    private Vector3 lookedAlong;

    public required Transform Referee { get; init; }

    public required CameraSwitcher Cameras { get; init; }

    /// <summary>Set, the mark lies across the way from here, like a wall before the ball.</summary>
    public Func<Vector3>? FacesAwayFrom { get; set; }

    /// <summary>Where the mark lies at first.</summary>
    public Func<Vector3>? Suggests { get; set; }

    protected override void OnEnable()
    {
        suggested = Suggests?.Invoke();
        lookedAlong = Look;
        Follow();
    }

    protected override void OnAfterFrame() => Follow();

    private bool IsFromOutside => Cameras.CurrentMode == CameraMode.BroadcastTV;

    /// <summary>A camera outside turns without him.</summary>
    private Vector3 Look => IsFromOutside ? Referee.Forward : Cameras.CurrentCameraTransform?.Forward ?? Referee.Forward;

    private void Follow()
    {
        if (Vectors.Angle(Look, lookedAlong) > LooksAway) suggested = null;
        var place = suggested ?? (IsFromOutside || Cameras.CurrentCamera is not { } camera
            ? Referee.Position + Referee.Forward * BeforeFeet
            : OnGround(camera));
        place = new Vector3(
            Math.Clamp(place.X, Pitch.Left + FromLine, Pitch.Right - FromLine), PitchGround.Height + AboveGrass,
            Math.Clamp(place.Z, Pitch.GoalLineA + FromLine, Pitch.GoalLineB - FromLine));
        Transform.Position = place;
        if (FacesAwayFrom is not null) Transform.Rotation = Rotations.Look((place - FacesAwayFrom()).Flat());
    }

    private static Vector3 OnGround(Camera camera)
    {
        var (eye, look) = camera.ViewportToRay(new Vector2(0.5f, AimHeight));
        // Near the horizon a little look goes a long way.
        return eye + look * (look.Y < -0.02f ? MathF.Min((PitchGround.Height - eye.Y) / look.Y, Farthest) : Farthest);
    }
}
