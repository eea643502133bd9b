using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>Whoever runs a corner: says whether the cross that bends is still the business of that corner.</summary>
public interface ICornerCurveOwner : IMortal
{
    /// <summary>The corner of that token is still going on.</summary>
    bool IsCornerCurveContextActive(int token);

    /// <summary>And nobody has won the ball yet.</summary>
    bool IsCornerCurveSessionActive(int token);
}

/// <summary>
/// Bends a corner kick: a push to the side that swells and fades over the flight, until something touches the
/// ball. The kicker's own foot and the grass at the corner don't count while the ball is still leaving the spot.
/// </summary>
public sealed class CornerBallCurveForce : Component
{
    private const float ReleaseHorizontalDistance = 0.65f;
    private const float ReleaseHeight = 0.3f;
    private const float ReleaseProtectionMaximumTime = 0.45f;
    private const float LevelGround = 0.55f;

    private RigidBody? ball;
    private ICornerCurveOwner? owner;
    private int sessionToken;
    private SceneObject? releaseSource;
    private Vector3 launchPosition, curveDirection;
    private float acceleration, startDelay, duration, collisionGrace;
    private double startTime;
    private bool releaseProtectionActive, releaseSourceContactSeen, releaseSourceSeparated;

    public bool IsActive { get; private set; }

    private float Elapsed => (float)(GameTime.Now - startTime);

    public void BeginCornerFlight(
        ICornerCurveOwner? owner, int sessionToken, SceneObject? releaseSource, Vector3 launchPosition,
        Vector3 curveDirection, float acceleration, float duration, float startDelay, float collisionGrace)
    {
        ball = ball.OrNone() ?? Get<RigidBody>();
        (this.owner, this.sessionToken, this.releaseSource, this.launchPosition) = (owner, sessionToken, releaseSource, launchPosition);
        var flat = curveDirection.Flat();
        this.curveDirection = flat.LengthSquared() > 0.0001f ? Vector3.Normalize(flat) : Vector3.Zero;
        this.acceleration = MathF.Max(0f, acceleration);
        this.duration = MathF.Max(0.05f, duration);
        this.startDelay = MathF.Max(0f, startDelay);
        this.collisionGrace = MathF.Max(0f, collisionGrace);
        startTime = GameTime.Now;
        IsActive = owner.IsAlive() && ball.IsAlive() && this.curveDirection != Vector3.Zero && this.acceleration > 0f;
        releaseProtectionActive = IsActive;
        releaseSourceContactSeen = releaseSourceSeparated = false;
        Log.Debug($"[CornerCurve] stage=activation token={sessionToken} active={IsActive} direction={this.curveDirection:F3} "
            + $"acceleration={this.acceleration:F2} duration={this.duration:F2} startDelay={this.startDelay:F2} "
            + $"releaseMinTime={this.collisionGrace:F2} launchPosition={launchPosition:F3} releaseSource={releaseSource?.Name ?? "none"}");
    }

    /// <summary>Metres by which the push brings the ball aside in a flight of so many seconds, which outlasts it.</summary>
    public float DriftAfter(float seconds)
    {
        // Half a sine wave; after it the ball keeps the speed that it got.
        float push = acceleration * duration / MathF.PI, after = seconds - startDelay - duration;
        return push * (duration + 2f * MathF.Max(0f, after));
    }

    public void StopCornerFlight(string reason)
    {
        if (IsActive) Log.Debug($"[CornerCurve] stage=stopped token={sessionToken} reason={reason} elapsed={Elapsed:F3}");
        IsActive = releaseProtectionActive = false;
        owner = null;
        releaseSource = null;
        sessionToken = 0;
    }

    protected override void OnPhysicsStep()
    {
        if (!IsActive) return;
        if (ReasonToStop() is { } reason)
        {
            StopCornerFlight(reason);
            return;
        }

        UpdateReleaseProtection();
        float progress = (Elapsed - startDelay) / duration;
        if (progress >= 0f) ball!.AddForce(curveDirection * (acceleration * MathF.Sin(MathF.PI * MathF.Min(progress, 1f))), ForceMode.Acceleration);
    }

    protected override void OnCollisionEnter(Collision collision) => Touched(collision);

    protected override void OnCollisionStay(Collision collision) => Touched(collision);

    protected override void OnCollisionExit(Collision collision)
    {
        if (!IsActive || !IsReleaseSource(collision.Object)) return;
        releaseSourceSeparated = true;
        UpdateReleaseProtection();
    }

    protected override void OnDisable() => StopCornerFlight("component disabled");

    private string? ReasonToStop()
    {
        if (!owner.IsAlive() || !owner.IsCornerCurveContextActive(sessionToken)) return "session invalid";
        if (!owner.IsCornerCurveSessionActive(sessionToken)) return "possession";
        if (!ball.IsAlive() || ball.IsKinematic) return "rigidbody unavailable";
        return Elapsed >= startDelay + duration ? "duration" : null;
    }

    private void Touched(in Collision collision)
    {
        if (!IsActive) return;
        if (IsReleaseSource(collision.Object))
        {
            releaseSourceContactSeen = true;
            if (releaseProtectionActive) return;
        }
        else if (releaseProtectionActive && IsLaunchSurface(collision))
        {
            return;
        }

        StopCornerFlight("collision:" + (collision.Other.Name.Length > 0 ? collision.Other.Name : "unknown"));
    }

    private void UpdateReleaseProtection()
    {
        if (!releaseProtectionActive || !ball.IsAlive() || Elapsed < collisionGrace) return;
        float distance = Vectors.FlatDistance(ball.Position, launchPosition);
        float height = ball.Position.Y - launchPosition.Y;
        bool atSpot = distance < ReleaseHorizontalDistance && height < ReleaseHeight;
        bool atFoot = releaseSourceContactSeen && !releaseSourceSeparated && Elapsed < ReleaseProtectionMaximumTime;
        if (atSpot || atFoot) return;

        releaseProtectionActive = false;
        Log.Debug($"[CornerCurve] stage=release-protection-ended token={sessionToken} elapsed={Elapsed:F3} horizontalDistance={distance:F3} "
            + $"height={height:F3} releaseSourceContactSeen={releaseSourceContactSeen} releaseSourceSeparated={releaseSourceSeparated}");
    }

    private bool IsLaunchSurface(in Collision collision) =>
        Vectors.FlatDistance(collision.Point, launchPosition) <= ReleaseHorizontalDistance && MathF.Abs(collision.Normal.Y) >= LevelGround;

    private bool IsReleaseSource(SceneObject other) =>
        releaseSource.IsAlive() && (other.Transform.IsBelow(releaseSource.Transform) || releaseSource.Transform.IsBelow(other.Transform));
}
