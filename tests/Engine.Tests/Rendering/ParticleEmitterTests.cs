using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Rendering;

public sealed class ParticleEmitterTests
{
    public ParticleEmitterTests() => Runtime.Start(seed: 1);

    [Fact]
    public void Particles_come_at_their_rate_and_go_after_their_life()
    {
        var rain = Add(new ParticleEmitter { RateOverTime = 100f, Lifetime = 0.5f, Duration = 1f, Loops = false });

        rain.Simulate(0.4f, restart: true);
        Assert.InRange(rain.Count, 39, 41);
        rain.Simulate(0.4f, restart: false);
        Assert.InRange(rain.Count, 49, 51);
        rain.Simulate(1f, restart: false);
        Assert.False(rain.IsPlaying);
    }

    [Fact]
    public void Stopped_it_lets_its_particles_fly_on_unless_they_are_cleared()
    {
        var rain = Add(new ParticleEmitter { RateOverTime = 100f });
        rain.Simulate(0.5f, restart: true);

        rain.Stop();
        Assert.True(rain is { IsEmitting: false, IsPlaying: true });
        rain.Stop(clear: true);
        Assert.Equal(0, rain.Count);
    }

    private static ParticleEmitter Add(ParticleEmitter emitter) => new SceneObject("Rain").Add(emitter);
}
