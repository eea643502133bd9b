/*
 * Steers the referee's controller by what the current camera shows of the ball. Each Act queues
 * the ball's position, or null when it isn't visible, and works with the entry from 24 steps
 * earlier, so it must be called once per step. The last known place gives the way to go: seen from
 * outside he runs relative to the camera, otherwise he turns towards it and runs forward. Sees
 * keeps no state and serves other watchers too.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Bench.Matches;

/// <summary>
/// Walks the referee as somebody would who sees only the picture: runs after the ball, turns to it a little late, and
/// looks round for it once it has left the picture.
/// </summary>
internal sealed class PlayersEye
{
    /// <summary>
    /// Within NearEnough he stands, beyond Far he runs, and between them he goes without running.
    /// MostTurn and Search are degrees per second.
    /// </summary>
    private const float NearEnough = 13f, Far = 19f, MostTurn = 110f, Search = 90f;
    private const int LateSteps = 24;

    private readonly DivereFPSController legs = SceneManager.Find<DivereFPSController>()!;
    private readonly CameraSwitcher cameras = SceneManager.Find<CameraSwitcher>()!;
    private readonly Transform ball = SceneManager.FindByTag("Ball")!.Transform;
    private readonly Queue<Vector3?> seen = [];
    private Vector3 known;
    private double knownAt;
    private float turning = 1f;

    public PlayersEye()
    {
        // His hands are these here.
        SceneManager.Find<MobileInputNew>()!.Enabled = SceneManager.Find<SprintKey>()!.Enabled = false;
        // Gives him a place to head for until the first sighting has come through the queue.
        known = ball.Position;
    }

    /// <summary>In the picture, and at least so many pixels tall in one of 720 lines.</summary>
    public static bool Sees(Camera camera, Vector3 feet, float height, float pixels)
    {
        Vector3 low = camera.WorldToViewport(feet), high = camera.WorldToViewport(feet + camera.Transform.Up * height);
        // Viewport heights are shares of the picture, so 2.5 pixels of 720 are about 0.0035. A
        // positive Z keeps out what lies behind the camera.
        return low.Z > 0f && low.X is > 0.01f and < 0.99f && low.Y > 0f && high.Y < 1f && (high.Y - low.Y) * 720f >= pixels;
    }

    public void Act()
    {
        var camera = cameras.CurrentCamera!;
        seen.Enqueue(Sees(camera, ball.Position, 0.22f, 2.5f) ? ball.Position : null);
        // The first 24 calls only fill the queue; after that one entry goes in and one comes out,
        // a delay of 0.4 seconds at 60 steps a second.
        if (seen.Count <= LateSteps) return;
        // A null leaves the old place and its time standing, and the age of that time tells below
        // whether the ball is lost.
        if (seen.Dequeue() is { } place) (known, knownAt) = (place, GameTime.Now);
        var way = (known - legs.Transform.Position).Flat();
        bool fromOutside = cameras.CurrentMode == CameraMode.BroadcastTV;
        legs.SetBroadcastMode(fromOutside, camera.Transform);
        legs.useAutoRun = false;
        if (way.Length() > Far) legs.StartRun();
        else legs.StopRun();
        legs.LookAxis = Vector2.Zero;
        bool goes = way.Length() > NearEnough;
        if (fromOutside)
        {
            Vector3 ahead = camera.Transform.Forward.Flat().NormalizedOrZero(), right = camera.Transform.Right.Flat().NormalizedOrZero();
            var to = way.NormalizedOrZero();
            legs.RunAxis = goes ? new Vector2(Vector3.Dot(to, right), Vector3.Dot(to, ahead)) : Vector2.Zero;
            return;
        }

        // DeltaAngle brings the difference back to the shorter way round: a bearing of 170 seen
        // from a heading of -170 gives 340, which becomes -20.
        float off = Scalars.DeltaAngle(0f, (MathF.Atan2(way.X, way.Z) - MathF.Atan2(legs.Transform.Forward.X, legs.Transform.Forward.Z)) * Rotations.ToDegrees);
        // If he already faces the place and sees nothing for 0.8 seconds, the ball isn't there; if
        // he is still turning he gets 2 seconds.
        bool isLost = GameTime.Now - knownAt > 0.8 && MathF.Abs(off) < 15f || GameTime.Now - knownAt > 2;
        // Remembers the side he last turned to, so that a search goes on that way round.
        if (!isLost && MathF.Abs(off) > 5f) turning = MathF.Sign(off);
        // An error of 10 degrees turns him at 50 a second, and from 22 degrees on the limit of 110
        // holds.
        float rate = isLost ? turning * Search : Math.Clamp(off * 5f, -MostTurn, MostTurn);
        legs.LookAxis = new Vector2(rate * GameTime.Delta / legs.lookSpeed, 0f);
        legs.RunAxis = goes && !isLost ? Vector2.UnitY : Vector2.Zero;
    }
}
