using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>The torches that the home crowd lights under its banner. They burn out by themselves; their smoke wears its colour.</summary>
public sealed class Flares : Component
{
    private const float Haze = 0.40f;
    private readonly List<ParticleEmitter> emitters = [];

    public void Burn(float seconds)
    {
        emitters.Clear();
        Owner.GetAllInChildren(emitters, includeInactive: true);
        var club = Clubs.Find(MatchDataTransfer.HomeTeam ?? "");
        // Smoke has no light of its own: at night it is darker.
        float light = MathF.Min(1f, 0.42f + Atmosphere.Current.SkyLight.Y);
        var smoke = Colour.Lerp(Colour.Black, Colour.Lerp(Brighter(club?.Kit), Colour.White, 0.25f), light).WithOpacity(Haze);
        foreach (var emitter in emitters)
        {
            if (emitter.Fades) emitter.Colour = smoke;
            emitter.Play();
        }

        After(seconds, () =>
        {
            foreach (var emitter in emitters) emitter.Stop();
        });

        static Colour Brighter(Kit? kit) => kit is null ? Colour.White : kit.Shirt.G + kit.Shirt.R < 0.5f ? kit.Second : kit.Shirt;
    }
}
