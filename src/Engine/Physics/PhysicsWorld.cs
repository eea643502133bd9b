using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>Moves the balls, reports what they touch and answers questions about shapes.</summary>
public static class PhysicsWorld
{
    /// <summary>Metres between a ray and a skin that count as none.</summary>
    private const float Touching = 0.0005f;

    /// <summary>Metres; nothing but the ground lies further off.</summary>
    private const float FurthestRay = 1e5f;

    private static readonly List<Collider> colliders = [];
    private static readonly List<SphereCollider> balls = [];
    private static readonly List<RigidBody> bodies = [];
    private static readonly List<RigidBody> stepping = [];
    private static readonly BallSolver solver = new();

    public static Vector3 Gravity { get; set; } = new(0f, -9.81f, 0f);

    /// <summary>The ground that balls roll on; the latest to appear.</summary>
    public static GroundCollider? Ground { get; private set; }

    internal static List<Collider> Colliders => colliders;

    /// <summary>Grows with every round shape that appears: a body without one need only look again then.</summary>
    internal static int BallsJoined { get; private set; }

    /// <summary>How much of the time to the next physics step has passed, 0 to 1.</summary>
    internal static float ShareOfNextStep { get; set; }

    /// <summary>
    /// The nearest thing that a ray meets, triggers never. A shape that the ray starts in is passed over.
    /// </summary>
    /// <param name="passes">What the ray goes through, on whatever layer it lies.</param>
    public static bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, out RayHit hit,
        int layerMask = Layers.DefaultRayMask, Predicate<Collider>? passes = null)
    {
        direction = direction.NormalizedOrZero();
        hit = default;
        float nearest = maxDistance;
        var end = origin + direction * MathF.Min(maxDistance, FurthestRay);
        var way = new Bounds(Vector3.Min(origin, end), Vector3.Max(origin, end)).Grown(Touching);
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger || !Layers.IsIn(layerMask, collider.Owner.Layer) || !collider.MayMeet(way)) continue;
            if (passes?.Invoke(collider) == true) continue;
            if (Walk(collider, origin, direction, nearest) is not { } found) continue;
            hit = found;
            nearest = found.Distance;
        }

        return hit.Collider is not null;
    }

    /// <summary>Everything within a distance of a point, added to <paramref name="into"/> in the order in which it appeared.</summary>
    public static void OverlapSphere(Vector3 center, float radius, List<Collider> into, int layerMask = Layers.AllMask, bool triggers = false)
    {
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger && !triggers || !Layers.IsIn(layerMask, collider.Owner.Layer)) continue;
            if (collider.DistanceTo(center, out _) <= radius) into.Add(collider);
        }
    }

    /// <summary>
    /// To be told when an object is put elsewhere by a short way: its shapes are then there at once instead of
    /// rushing along and shooting away a ball. A long way is noticed without it.
    /// </summary>
    public static void NoteWarp(SceneObject target)
    {
        foreach (var collider in colliders)
            if (collider.Transform.IsBelow(target.Transform)) collider.Warp();
    }

    internal static bool HasBallWithin(float distance, Vector3 place)
    {
        foreach (var ball in balls)
            if (Vector3.DistanceSquared(ball.Transform.Position, place) < distance * distance) return true;
        return false;
    }

    internal static void Join(Collider collider)
    {
        colliders.Add(collider);
        if (collider is GroundCollider ground) Ground = ground;
        if (collider is not SphereCollider ball) return;
        balls.Add(ball);
        BallsJoined++;
    }

    internal static void Leave(Collider collider)
    {
        colliders.Remove(collider);
        if (collider is SphereCollider ball) balls.Remove(ball);
        if (collider == Ground) Ground = colliders.OfType<GroundCollider>().LastOrDefault();
    }

    internal static void Join(RigidBody body) => bodies.Add(body);

    internal static void Leave(RigidBody body) => bodies.Remove(body);

    /// <summary>Once a frame, before its physics steps: all shapes learn where their objects have gone.</summary>
    internal static void BeginFrame(float frameSeconds)
    {
        foreach (var collider in colliders) collider.FollowObject(frameSeconds);
    }

    /// <param name="seconds">Length of the step.</param>
    /// <param name="shareOfFrame">How far into the frame the step ends, 0 to 1.</param>
    internal static void Step(float seconds, float shareOfFrame)
    {
        foreach (var collider in colliders) collider.FollowStep(shareOfFrame);

        // A copy, because the calls that follow may switch bodies on and off. Most are players, who are moved by their legs.
        stepping.Clear();
        foreach (var body in bodies)
            if (!body.IsKinematic || body.Ball is not null || body.Shape is not null) stepping.Add(body);
        foreach (var body in stepping) Move(body, seconds);
        foreach (var body in stepping)
            if (body.Running) body.Touches.Report();
    }

    private static void Move(RigidBody body, float seconds)
    {
        body.Touches.BeginStep();
        if (body.Ball is not { } ball)
        {
            if (!body.IsKinematic) body.Move(body.Velocity * seconds, body.Velocity, body.AngularVelocity, seconds);
            return;
        }

        if (!body.IsKinematic) solver.Move(body, ball, seconds);
        var center = ball.MeasureCore().A;
        float radius = ball.WorldRadius;
        foreach (var trigger in colliders)
            if (trigger.IsTrigger && trigger.Bounds.Grown(radius).Contains(center) && trigger.DistanceTo(center, out _) < radius)
                body.Touches.Note(trigger, center, Vector3.Zero, body.Velocity, body.Velocity);
    }

    /// <summary>Goes along the ray by the distance to the shape until there is none left.</summary>
    private static RayHit? Walk(Collider collider, Vector3 origin, Vector3 direction, float maxDistance)
    {
        float distance = 0f;
        for (int i = 0; i < 128 && distance <= maxDistance; i++)
        {
            var point = origin + direction * distance;
            float gap = collider.DistanceTo(point, out var normal);
            if (gap < Touching) return distance == 0f && gap < 0f ? null : new RayHit(collider, point, normal, distance);
            distance += gap;
        }

        return null;
    }
}
