/*
 * Stores the seed, the time and whether an emitter was running, instead of the particles
 * themselves. UpdateFromParticleSystem takes these from an emitter and OnReplaySerialize writes
 * them after the flags; OnReplayDeserialize reads them in the same order, and SyncParticleSystem
 * hands them to Show. Show rebuilds the picture by simulating from the start up to the recorded
 * time, for the emitter and those below it.
 */
using Whistlemark.Engine.Rendering;

namespace Rewindle.Formatters;

/// <summary>From which seed and for how long particles have been flying: enough to make them all again.</summary>
public sealed class ReplayParticleSystemFormatter : ReplayFormatter
{
    [Flags]
    public enum ReplayParticleSystemSerializeFlags : byte
    {
        None = 0,
        LowPrecision = 2,
    }

    [ReplayTokenSerialize("Serialize Flags")]
    public ReplayParticleSystemSerializeFlags SerializeFlags { get; private set; }

    [ReplayTokenSerialize("Random Seed")]
    public uint RandomSeed { get; private set; }

    [ReplayTokenSerialize("Simulation Time")]
    public float SimulationTime { get; private set; }

    [ReplayTokenSerialize("Is Playing")]
    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Derived from the flags, so reading must set SerializeFlags before it comes to the time.
    /// </summary>
    private bool IsHalf => (SerializeFlags & ReplayParticleSystemSerializeFlags.LowPrecision) != 0;

    public static ReplayParticleSystemSerializeFlags GetSerializeFlags(bool lowPrecision) =>
        lowPrecision ? ReplayParticleSystemSerializeFlags.LowPrecision : ReplayParticleSystemSerializeFlags.None;

    public void UpdateFromParticleSystem(ParticleEmitter from, bool lowPrecision) => UpdateFromParticleSystem(from, GetSerializeFlags(lowPrecision));

    public void UpdateFromParticleSystem(ParticleEmitter from, ReplayParticleSystemSerializeFlags flags)
    {
        SerializeFlags = flags;
        RandomSeed = from.RandomSeed;
        SimulationTime = from.Time;
        IsPlaying = from.IsEmitting;
    }

    public void SyncParticleSystem(ParticleEmitter sync) => Show(sync, RandomSeed, SimulationTime, IsPlaying);

    public override void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        state.Write(RandomSeed);
        // Only the time follows the precision flag; the seed is written whole, as another seed
        // would give other particles.
        Axes.Write(state, SimulationTime, IsHalf);
        state.Write(IsPlaying);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        SerializeFlags = (ReplayParticleSystemSerializeFlags)state.ReadByte();
        RandomSeed = state.ReadUInt32();
        SimulationTime = Axes.Read(state, IsHalf);
        IsPlaying = state.ReadBool();
    }

    /// <summary>Makes the particles of a moment again.</summary>
    internal static void Show(ParticleEmitter particles, uint seed, float time, bool isPlaying)
    {
        // The seed is set before the simulation below, which has to start from it.
        if (isPlaying) particles.RandomSeed = seed;
        foreach (var emitter in Effect(particles))
        {
            // An emitter that was playing is cleared, since its particles are made anew; one that
            // was not is only stopped, without asking for its particles to be removed.
            emitter.Stop(clear: isPlaying);
            // Each emitter is measured by its own duration. At time 3, one lasting 5 is simulated
            // up to 3, while one lasting 2 stays cleared and stopped.
            if (isPlaying && time < emitter.Duration) emitter.Simulate(time, restart: true);
        }
    }

    /// <summary>An emitter with those that hang below it: smoke and its sparks are one.</summary>
    internal static List<ParticleEmitter> Effect(ParticleEmitter particles) => particles.Owner.GetAllInChildren<ParticleEmitter>(includeInactive: true);
}
