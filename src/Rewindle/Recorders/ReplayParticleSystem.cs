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
    private float shown;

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
        if (!Interpolate && Particles is { } particles) formatter.SyncParticleSystem(particles);
    }

    protected override void OnFirstFrame()
    {
        if (Particles is null)
            Log.Warn($"Replay particle system '{this}' will not record or replay because the observed particle system has not been assigned", this);
    }

    /// <summary>Particles fly by themselves, and must not while everybody else stands still.</summary>
    protected override void OnUpdate()
    {
        if (IsPlaybackPaused && IsInMoment) OnReplayUpdate(shown);
    }

    protected internal override void OnReplayUpdate(float t)
    {
        shown = t;
        if (!Interpolate || Particles is not { } particles) return;
        // A loop that began anew has no way back to its start.
        float time = targetTime < lastTime ? targetTime : Scalars.Blend(lastTime, targetTime, t);
        ReplayParticleSystemFormatter.Show(particles, randomSeed, time, isPlaying);
    }

    protected internal override void OnReplayReset() => lastTime = targetTime;
}
