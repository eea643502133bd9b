using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The stands and the stadium's loudspeakers.</summary>
internal static class SoundPart
{
    /// <summary>Begins to make what the first minutes need, beside everything else: a kick can't wait for its sound.</summary>
    public static void Prepare()
    {
        foreach (var clip in (AudioClip[])[GameSounds.Crowd, .. GameSounds.Pitch]) clip.Load();
    }

    public static void Build()
    {
        Prepare();
        var stands = new SceneObject("Crowd's voice");
        stands.Add(new TeamAudioManager
        {
            audioSource = stands.Add(new AudioSource { Volume = 0.8f, Fade = TeamAudioManager.Overlap }),
            kadikoyClip = GameSounds.ChantKadikoy,
            aslanlarClip = GameSounds.ChantAslanlar,
            kartallarClip = GameSounds.ChantKartallar,
            defaultClip = GameSounds.Crowd,
            awayLeadingByTwoClip = GameSounds.AwayLeading,
            goalScoredClip = GameSounds.Cheer,
            awayGoalBooClip = GameSounds.Boo,
        });
        var loudspeakers = new SceneObject("Loudspeakers");
        loudspeakers.Add(new EasterEggAnnouncer
        {
            effectSource = loudspeakers.Add(new AudioSource { Volume = 0.5f, ReverbMix = 0.4f }),
            kadikoyAnnouncement = GameSounds.JingleKadikoy,
            kartallarAnnouncement = GameSounds.JingleKartallar,
        });
    }
}
