using Rewindle.Formatters;
using Whistlemark.Engine.Rendering;

namespace Rewindle.Recorders;

/// <summary>Records particles by their seed and time. The replay makes the same particles again for every moment it shows.</summary>
public sealed class ReplayParticleSystem : ReplayRecordableBehaviour
{
    private static readonly ReplayParticleSystemFormatter formatter = new();

    private float lastTime, targetTime;
    private uint randomSeed;
    private bool isPlaying;

    /// <summary>The particles to record; without a choice, those of the same object.</summary>
    public ParticleEmitter? ObservedParticleSystem { get; set; }

    public bool LowPrecision { get; set; }

    /// <summary>Moves between two snapshots; otherwise the particles jump to each of them.</summary>
    public bool Interpolate { get; set; } = true;

    public override ReplayFormatter Formatter => formatter;

    private ParticleEmitter? Particles => Observed(ObservedParticleSystem);

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Particles is not { } particles) return;
        formatter.UpdateFromParticleSystem(particles, LowPrecision);
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        OnReplayReset();
        formatter.OnReplayDeserialize(state);
        (randomSeed, targetTime, isPlaying) = (formatter.RandomSeed, formatter.SimulationTime, formatter.IsPlaying);
        if (!Interpolate) Show(targetTime);
    }

    protected override void OnFirstFrame()
    {
        if (Particles is null)
            Log.Warn($"Replay particle system '{this}' will not record or replay because the observed particle system has not been assigned", this);
    }

    protected internal override void OnReplayUpdate(float t)
    {
        // A loop that began anew has no way back to its start.
        if (Interpolate) Show(targetTime < lastTime ? targetTime : Scalars.Blend(lastTime, targetTime, t));
    }

    protected internal override void OnReplayReset() => lastTime = targetTime;

    private void Show(float time)
    {
        if (Particles is not { } particles) return;
        if (!isPlaying)
        {
            particles.Stop();
            return;
        }

        particles.Stop(clear: true);
        particles.RandomSeed = randomSeed;
        if (time < particles.Duration) particles.Simulate(time, restart: true);
    }
}
