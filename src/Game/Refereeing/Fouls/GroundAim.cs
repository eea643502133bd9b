using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Refereeing;

/// <summary>
/// Moves a mark over the grass to where the referee looks, as long as it is shown. Filmed from outside, what would turn
/// his head moves the mark through the picture, and a click puts it there.
/// </summary>
public sealed class GroundAim : Component
{
    private const float AboveGrass = 0.02f;

    /// <summary>Where a line lies at first that is to be moved from outside.</summary>
    private const float FromBall = 2.5f;

    /// <summary>Metres for each pixel of drag.</summary>
    private const float Pace = 0.0055f;

    /// <summary>Metres that he looks, and that somebody sees from the stand.</summary>
    private const float Farthest = 45f, Beyond = 300f;

    /// <summary>The height in the picture at which he aims: the middle of it lies near the horizon.</summary>
    private const float AimHeight = 0.42f;

    /// <summary>Degrees by which he must look away before the mark leaves the place that was suggested.</summary>
    private const float LooksAway = 7f;

    private const float FromLine = 0.5f;

    private Vector3? suggested;
    private Vector3 lookedAlong;

    public required Transform Referee { get; init; }

    public required CameraModeInputRouter Router { get; init; }

    /// <summary>Set, the mark lies across the way from here, like a wall before the ball.</summary>
    public Func<Vector3>? FacesAwayFrom { get; set; }

    /// <summary>Where the mark lies at first.</summary>
    public Func<Vector3>? Suggests { get; set; }

    protected override void OnEnable()
    {
        suggested = Suggests?.Invoke();
        lookedAlong = Camera.Transform.Forward;
        var ball = FacesAwayFrom?.Invoke() ?? Referee.Position;
        Transform.Position = suggested ?? ball + (Referee.Position - ball).Flat().NormalizedOrZero() * FromBall;
        Follow();
    }

    protected override void OnDisable() => Router.IsAiming = false;

    protected override void OnAfterFrame()
    {
        // Who still runs with the arrows runs on until he lets go of them.
        Router.IsAiming |= UserInput.Axis(Bindings.Turn) == 0f && UserInput.Axis(Bindings.Tilt) == 0f;
        Follow();
    }

    private Camera Camera => Router.cameraSwitcher!.CurrentCamera!;

    private void Follow()
    {
        var place = Router.IsBroadcastMode ? Moved() : LookedAt();
        place = new Vector3(
            Math.Clamp(place.X, Pitch.Left + FromLine, Pitch.Right - FromLine), PitchGround.Height + AboveGrass,
            Math.Clamp(place.Z, Pitch.GoalLineA + FromLine, Pitch.GoalLineB - FromLine));
        Transform.Position = place;
        if (FacesAwayFrom is not null) Transform.Rotation = Rotations.Look((place - FacesAwayFrom()).Flat());
    }

    private Vector3 LookedAt()
    {
        if (Vectors.Angle(Camera.Transform.Forward, lookedAlong) > LooksAway) suggested = null;
        // Near the horizon a little look goes a long way.
        return suggested ?? OnGround(new Vector2(0.5f, AimHeight), Farthest);
    }

    private Vector3 Moved() => Router.touchField switch
    {
        { Pressed: true } field => OnGround(field.PointerOld / ScreenSpace.Size, Beyond),
        { } field when Router.IsAiming => Transform.Position + Camera.Transform.IntoPicture(field.TouchDist) * Pace,
        _ => Transform.Position,
    };

    private Vector3 OnGround(Vector2 seenAt, float farthest)
    {
        var (eye, look) = Camera.ViewportToRay(seenAt);
        return eye + look * (look.Y < -0.02f ? MathF.Min((PitchGround.Height - eye.Y) / look.Y, farthest) : farthest);
    }
}
