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
        foreach (var emitter in emitters)
        {
            if (emitter.Fades) emitter.Colour = Colour.Lerp(club?.Kit.Shirt ?? Colour.White, Colour.White, 0.25f).WithOpacity(Haze);
            emitter.Play();
        }

        After(seconds, () =>
        {
            foreach (var emitter in emitters) emitter.Stop();
        });
    }
}
