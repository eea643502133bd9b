using Whistlemark.Engine.Audio;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>Two clubs have a friend at the stadium's microphone, who now and then greets them early in a half.</summary>
public sealed class EasterEggAnnouncer : Component
{
    private const float Earliest = 30f, Latest = 90f, Probability = 0.85f;

    public AudioSource? effectSource;
    public AudioClip? kadikoyAnnouncement;
    public AudioClip? kartallarAnnouncement;

    protected override void OnFirstFrame()
    {
        bool isKadikoy = Plays("Kadıköy SK"), isKartallar = Plays("Kartallar SK");
        if (isKadikoy || isKartallar) StartSequence(PlayRandomEasterEgg(isKadikoy, isKartallar));

        static bool Plays(string club) => MatchDataTransfer.HomeTeam == club || MatchDataTransfer.AwayTeam == club;
    }

    private IEnumerator<Wait> PlayRandomEasterEgg(bool isKadikoy, bool isKartallar)
    {
        yield return Wait.Seconds(Chance.Range(Earliest, Latest));
        if (Chance.Value >= Probability) yield break;
        var greeting = isKadikoy && kadikoyAnnouncement is not null ? kadikoyAnnouncement : isKartallar ? kartallarAnnouncement : null;
        effectSource.OrNone()?.PlayOneShot(greeting);
    }
}
