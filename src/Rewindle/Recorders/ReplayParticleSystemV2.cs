using Rewindle.Formatters;
using Whistlemark.Engine.Rendering;

namespace Rewindle.Recorders;

/// <summary>
/// Records only how long particles have been flying. The replay lets them fly by themselves and makes them again when
/// they have drifted from the recording: cheaper than <see cref="ReplayParticleSystem"/>, and less exact.
/// </summary>
public sealed class ReplayParticleSystemV2 : ReplayRecordableBehaviour
{
    private const float MostDrift = 0.2f;
    private bool wasPlaying;

    /// <summary>The particles to record; without a choice, those of the same object.</summary>
    public ParticleEmitter? ObservedParticleSystem { get; set; }

    private ParticleEmitter? Particles => Observed(ObservedParticleSystem);

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Particles is not { } particles) return;
        state.Write(particles.Time);
        state.Write(particles.IsEmitting);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        if (Particles is not { } particles) return;
        float time = Axes.Read(state, half: false);
        bool played = state.ReadBool();
        if (played && particles.IsEmitting && MathF.Abs(time - particles.Time) <= MostDrift) return;
        foreach (var emitter in ReplayParticleSystemFormatter.Effect(particles))
        {
            if (!played) emitter.Stop();
            else if (time < emitter.Duration) emitter.Simulate(time, restart: true);
        }
    }

    protected override void OnFirstFrame()
    {
        if (Particles is null)
            Log.Warn($"Replay particle system '{this}' will not record or replay because the observed particle system has not been assigned", this);
    }

    protected internal override void OnReplayStart() => wasPlaying = Particles is { IsEmitting: true };

    protected internal override void OnReplayEnd()
    {
        if (Particles is not { } particles) return;
        foreach (var emitter in ReplayParticleSystemFormatter.Effect(particles))
        {
            emitter.Stop(clear: true);
            if (wasPlaying) emitter.Play();
        }
    }
}
