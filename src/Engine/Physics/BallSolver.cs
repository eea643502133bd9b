using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>
/// Moves one ball through one physics step: exact flight, exact moment of the bounce, and steps so small that
/// nothing is jumped over, be it a post at 35 m/s.
/// </summary>
internal sealed class BallSolver
{
    /// <summary>Slower than this onto the ground, a ball stays down and rolls.</summary>
    private const float SoftLanding = 0.5f;

    /// <summary>Slower than this against a body or a post, it doesn't spring back.</summary>
    private const float SoftTouch = 0.8f;

    /// <summary>The most that friction takes from a sliding ball: by then it rolls along the surface.</summary>
    private const float RollingShare = 2f / 7f;

    private const float Nearly = 0.001f;
    private const float SpinFade = 0.3f;

    private readonly List<Collider> near = [];
    private RigidBody ball = null!;
    private GroundCollider? ground;
    private Vector3 position, velocity, spin;
    private float radius, gravity, restHeight;

    /// <summary>On the ground and not about to leave it.</summary>
    private bool Rolls => position.Y <= restHeight + Nearly && velocity.Y is <= 0f and > -SoftLanding;

    public void Move(RigidBody body, SphereCollider shape, float seconds)
    {
        ball = body;
        radius = shape.WorldRadius;
        var start = shape.MeasureCore().A;
        position = start;
        velocity = body.Velocity * MathF.Exp(-body.LinearDamping * seconds);
        spin = body.AngularVelocity;
        gravity = body.UseGravity ? PhysicsWorld.Gravity.Y : 0f;
        ground = PhysicsWorld.Ground;
        restHeight = ground is null ? float.NegativeInfinity : ground.Height + radius;

        float fastest = FindNear(shape, seconds);
        int steps = near.Count == 0 ? 1 : Math.Clamp((int)MathF.Ceiling(fastest * seconds / (radius * 0.5f)), 1, 32);
        for (int i = 1; i <= steps; i++)
        {
            Travel(seconds / steps);
            foreach (var thing in near) Meet(thing, (float)i / steps, seconds);
            if (position.Y < restHeight) position.Y = restHeight;
        }

        if (Rolls && ground is not null) NoteGround(velocity);
        Spin(seconds);
        body.Touches.KeepNear(position, radius);
        body.Move(position - start, velocity, spin, seconds);
    }

    /// <summary>Collects what the ball may meet in this step and gives the highest speed at which it may do so.</summary>
    private float FindNear(SphereCollider shape, float seconds)
    {
        near.Clear();
        var end = position + velocity * seconds;
        var path = new Bounds(Vector3.Min(position, end), Vector3.Max(position, end)).Grown(radius + 0.05f);
        float speed = velocity.Length(), fastest = speed;
        foreach (var thing in PhysicsWorld.Colliders)
        {
            if (thing.IsTrigger || thing == shape || thing is GroundCollider || !thing.StepBounds.Meets(path)) continue;
            if (ball.CollidesWith is { } collides && !collides(thing)) continue;
            near.Add(thing);
            fastest = MathF.Max(fastest, speed + thing.StepEnd.DistanceTo(thing.StepStart) / seconds);
        }

        return fastest;
    }

    private void Travel(float time)
    {
        if (Rolls) Roll(time);
        else if (restHeight > float.NegativeInfinity && position.Y + (velocity.Y + 0.5f * gravity * time) * time < restHeight
            && velocity.Y + gravity * time < 0f) Land(time);
        else Fly(time);
    }

    private void Fly(float time)
    {
        position += velocity * time + new Vector3(0f, 0.5f * gravity * time * time, 0f);
        velocity.Y += gravity * time;
    }

    private void Roll(float time)
    {
        var old = velocity.Flat();
        float speed = old.Length();
        float left = MathF.Max(0f, speed - (ground!.RollingLoss + ground.RollingDrag * speed) * time);
        velocity = speed > 1e-6f ? old * (left / speed) : Vector3.Zero;
        position += (old + velocity) * (0.5f * time);
        position.Y = restHeight;
    }

    /// <summary>Flies until the ground, bounces and goes on for the rest of the time.</summary>
    private void Land(float time)
    {
        float impact = MathF.Sqrt(MathF.Max(0f, velocity.Y * velocity.Y - 2f * gravity * (position.Y - restHeight)));
        float flight = gravity < 0f ? (velocity.Y + impact) / -gravity : (position.Y - restHeight) / impact;
        flight = Math.Clamp(flight, 0f, time);
        var before = velocity.WithY(-impact);
        position = (position + velocity * flight).WithY(restHeight);

        var surface = ground!.Surface;
        velocity = velocity.Flat() * (1f - FrictionShare(surface, impact, velocity.Flat().Length()));
        velocity.Y = impact > SoftLanding ? impact * surface.Bounce : 0f;
        spin = Vector3.Lerp(spin, RollingSpin, 0.5f);
        NoteGround(before);

        if (velocity.Y > 0f) Fly(time - flight);
        else Roll(time - flight);
    }

    private void Meet(Collider thing, float shareOfStep, float stepSeconds)
    {
        var core = Core.Blend(thing.StepStart, thing.StepEnd, shareOfStep);
        float gap = thing.Distance(core, position, out var normal) - radius;
        if (gap >= 0f) return;

        // A rolling ball is pushed along the ground, not into it or up a shin.
        if (Rolls && MathF.Abs(normal.Y) < 0.7f) normal = normal.Flat().NormalizedOrZero();
        position -= normal * gap;

        float along = core.Nearest(position);
        var push = (thing.StepEnd.At(along) - thing.StepStart.At(along)) / stepSeconds;
        var relative = velocity - push;
        float approach = -Vector3.Dot(relative, normal);
        var before = velocity;
        if (approach > 0f)
        {
            var surface = thing.Surface;
            var sliding = relative + normal * approach;
            float back = approach > SoftTouch ? approach * surface.Bounce : 0f;
            velocity = push + sliding * (1f - FrictionShare(surface, approach, sliding.Length())) + normal * back;
            velocity = Vectors.ClampLength(velocity, MathF.Max(before.Length(), surface.FastestPush));
        }

        ball.Touches.Note(thing, position - normal * radius, normal, before, velocity);
    }

    private static float FrictionShare(Surface surface, float impact, float slidingSpeed) =>
        slidingSpeed < 1e-5f ? 0f : MathF.Min(surface.Friction * (1f + surface.Bounce) * impact / slidingSpeed, RollingShare);

    private void NoteGround(Vector3 before) =>
        ball.Touches.Note(ground!, position - new Vector3(0f, radius, 0f), Vector3.UnitY, before, velocity);

    private Vector3 RollingSpin => Vector3.Cross(Vector3.UnitY, velocity) / radius;

    private void Spin(float seconds) =>
        spin = Rolls ? Vector3.Lerp(spin, RollingSpin, MathF.Min(1f, 10f * seconds)) : spin * MathF.Exp(-SpinFade * seconds);
}
