using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Rain, snow and sparks. Where a particle flies follows from the seed and its number alone, so any moment can be
/// shown again.
/// </summary>
public sealed class ParticleEmitter : Renderer
{
    /// <summary>Metres from the camera within which weather looks no larger than here.</summary>
    private const float NearestSize = 4f;

    private readonly Queue<Particle> particles = new();
    private float clock, owed;
    private int emitted;
    private Vector3? lastPlace;

    /// <summary>New particles each second, and for each metre that the emitter moves.</summary>
    public float RateOverTime { get; set; } = 10f;

    public float RateOverDistance { get; set; }

    public int MaxParticles { get; set; } = 1000;

    /// <summary>Seconds for which it emits; an emitter that loops goes on after them.</summary>
    public float Duration { get; set; } = 5f;

    public bool Loops { get; set; } = true;

    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Seconds that each particle lives.</summary>
    public float Lifetime { get; set; } = 2f;

    /// <summary>The box in which particles begin, around the object.</summary>
    public Vector3 Volume { get; set; }

    public Vector3 Velocity { get; set; } = new(0f, 1f, 0f);

    /// <summary>How far each particle's velocity may lie beside the common one.</summary>
    public Vector3 VelocitySpread { get; set; }

    public Vector3 Acceleration { get; set; }

    /// <summary>Metres by which particles drift to and fro while they fly.</summary>
    public float Sway { get; set; }

    /// <summary>Width, and length along the flight.</summary>
    public Vector2 Size { get; set; } = new(0.05f, 0.05f);

    /// <summary>How many times its first size a particle has grown by at the end.</summary>
    public float Growth { get; set; }

    /// <summary>Whether particles come and go softly, as smoke does.</summary>
    public bool Fades { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>The volume is always around the camera, as weather is. Nobody sees where it ends.</summary>
    public bool SurroundsCamera { get; set; }

    public uint RandomSeed { get; set; } = 1;

    /// <summary>Seconds since the start, beginning anew with each loop.</summary>
    public float Time { get; private set; }

    /// <summary>Whether new particles come.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>Whether there is anything to see or still to come.</summary>
    public bool IsPlaying => IsEmitting || particles.Count > 0;

    public int Count => particles.Count;

    public override Bounds Bounds => Bounds.Around(Transform.Position, Volume * 0.5f + Vector3.Abs(Velocity) * Lifetime + Vector3.One);

    public void Play() => IsEmitting = true;

    /// <summary>No new particles; those in the air fly on unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsEmitting = false;
        if (clear) Restart();
    }

    /// <summary>Moves on by some seconds at once, from the beginning if asked to.</summary>
    public void Simulate(float seconds, bool restart)
    {
        if (restart)
        {
            Restart();
            IsEmitting = true;
        }

        for (float left = seconds; left > 0f; left -= GameTime.StepSeconds) Advance(MathF.Min(left, GameTime.StepSeconds));
    }

    protected internal override void OnCreate() => IsEmitting |= PlaysAtOnce;

    protected internal override void OnUpdate() => Advance(GameTime.Delta);

    internal override bool IsSeenBy(in CameraView view) => particles.Count > 0 && (SurroundsCamera || base.IsSeenBy(view));

    internal override void AddTo(Picture picture)
    {
        var material = SharedMaterial.OrNone() ?? WorldMaterials.Dot;
        var corners = picture.AddQuads(material, OverridesOrNone, particles.Count, SurroundsCamera ? picture.View.Eye : Transform.Position);
        var (r, g, b, a) = Colour.ToBytes();
        int at = 0;
        foreach (var particle in particles)
        {
            if (at + 4 > corners.Length) break;
            var (place, motion) = Where(particle, picture.View.Eye);
            var along = motion.NormalizedOrZero();
            // Weather right before the lens would be a bar across the picture.
            float size = SurroundsCamera ? MathF.Min(1f, Vector3.Distance(place, picture.View.Eye) / NearestSize) * 0.5f : 0.5f;
            float age = (clock - particle.Born) / Lifetime;
            size *= 1f + Growth * age;
            byte opacity = Fades ? (byte)(a * Scalars.Clamp01(4f * age * (1f - age))) : a;
            var across = Vector3.Cross(along, picture.View.Eye - place).NormalizedOrZero() * (Size.X * size);
            along *= Size.Y * size;
            corners[at++] = Corner(place - across - along, 0f, 0f, opacity);
            corners[at++] = Corner(place + across - along, 1f, 0f, opacity);
            corners[at++] = Corner(place + across + along, 1f, 1f, opacity);
            corners[at++] = Corner(place - across + along, 0f, 1f, opacity);
        }

        MeshVertex Corner(Vector3 position, float u, float v, byte opacity) =>
            new() { Position = position, Normal = Vector3.UnitY, Uv = new Vector2(u, v), R = r, G = g, B = b, A = opacity };
    }

    private void Restart()
    {
        particles.Clear();
        Time = clock = owed = 0f;
        emitted = 0;
    }

    private void Advance(float seconds)
    {
        var place = Transform.Position;
        float moved = Vector3.Distance(lastPlace ?? place, place);
        lastPlace = place;
        clock += seconds;
        while (particles.TryPeek(out var oldest) && clock - oldest.Born > Lifetime) particles.Dequeue();
        if (!IsEmitting) return;

        Time += seconds;
        if (Time >= Duration)
        {
            if (Loops) Time %= Duration;
            else IsEmitting = false;
        }

        owed += RateOverTime * seconds + RateOverDistance * moved;
        for (; owed >= 1f; owed--)
            if (particles.Count < MaxParticles) particles.Enqueue(new Particle(emitted++, clock, place));
    }

    private (Vector3 Place, Vector3 Motion) Where(in Particle particle, Vector3 eye)
    {
        float age = clock - particle.Born;
        var begin = new Vector3(Dice(particle.Number, 0), Dice(particle.Number, 1), Dice(particle.Number, 2)) * Volume * 0.5f;
        var spread = new Vector3(Dice(particle.Number, 3), Dice(particle.Number, 4), Dice(particle.Number, 5)) * VelocitySpread;
        var motion = Velocity + spread + Acceleration * age;
        var path = begin + (Velocity + spread) * age + Acceleration * (0.5f * age * age);
        if (Sway > 0f)
        {
            var (x, z) = MathF.SinCos(age * 1.7f + particle.Number);
            path += new Vector3(x, 0f, z) * Sway;
        }

        return (SurroundsCamera ? eye + Wrapped(particle.Origin + path - eye) : particle.Origin + path, motion);
    }

    private Vector3 Wrapped(Vector3 away) => new(
        Scalars.Repeat(away.X + Volume.X * 0.5f, Volume.X) - Volume.X * 0.5f,
        Scalars.Repeat(away.Y + Volume.Y * 0.5f, Volume.Y) - Volume.Y * 0.5f,
        Scalars.Repeat(away.Z + Volume.Z * 0.5f, Volume.Z) - Volume.Z * 0.5f);

    /// <summary>The same number from -1 to 1 for the same seed, particle and purpose.</summary>
    private float Dice(int number, uint purpose)
    {
        uint bits = (uint)number * 747796405u + RandomSeed * 2891336453u + purpose * 277803737u;
        bits = ((bits >> (int)((bits >> 28) + 4)) ^ bits) * 277803737u;
        bits = (bits >> 22) ^ bits;
        return bits * (2f / uint.MaxValue) - 1f;
    }

    private readonly record struct Particle(int Number, float Born, Vector3 Origin);
}
