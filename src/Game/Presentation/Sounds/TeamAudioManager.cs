using Whistlemark.Engine.Audio;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>
/// The home crowd's voice: its club's song, the murmur of a full ground, a cheer, a boo, and a sullen bowl while the
/// visitors lead by two. One of them at a time, chosen by the score.
/// </summary>
public sealed partial class TeamAudioManager : Component
{
    /// <summary>Seconds for which the next sound begins before the last has ended.</summary>
    public const float Overlap = 0.9f;

    private Dictionary<string, AudioClip?> teamAudioMap = [];
    private float baseSourceVolume;
    private int lastHomeGoals, lastAwayGoals;
    private bool temporarySpecialSoundPlaying;
    private bool awayLeadingSoundPlaying;
    private Sequence? switchRoutine;

    public AudioSource? audioSource;
    public float kadikoyVolumeMultiplier = 1f;
    public AudioClip? kadikoyClip, aslanlarClip, kartallarClip;
    public AudioClip? defaultClip;
    public AudioClip? awayLeadingByTwoClip;
    public AudioClip? goalScoredClip;
    public AudioClip? awayGoalBooClip;

    private static bool AwayLeadsByTwo => FirstHalfData.AwayTeamGoals - FirstHalfData.HomeTeamGoals > 1;

    private AudioClip? HomeChant => teamAudioMap.GetValueOrDefault(MatchDataTransfer.HomeTeam ?? "");

    protected override void OnCreate() => baseSourceVolume = audioSource?.Volume ?? 1f;

    protected override void OnFirstFrame()
    {
        teamAudioMap = new() { ["Kadıköy SK"] = kadikoyClip, ["Aslanlar SK"] = aslanlarClip, ["Kartallar SK"] = kartallarClip };
        (lastHomeGoals, lastAwayGoals) = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        StartSequence(PrewarmStartupThenPlay());
    }

    protected override void OnUpdate()
    {
        CheckScoreChange();
        // A cheer or a boo is heard to its end; only then the score chooses again.
        if (startupGuardEnabled && !temporarySpecialSoundPlaying && AwayLeadsByTwo != awayLeadingSoundPlaying) ResumeCrowdAmbience();
    }

    private void CheckScoreChange()
    {
        var (home, away) = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        if (!temporarySpecialSoundPlaying)
        {
            if (home > lastHomeGoals) StartSequence(PlayTemporaryClip(goalScoredClip));
            else if (away > lastAwayGoals) StartSequence(PlayTemporaryClip(awayGoalBooClip));
        }

        (lastHomeGoals, lastAwayGoals) = (home, away);
    }

    private void ResumeCrowdAmbience()
    {
        if (temporarySpecialSoundPlaying) return;
        StopSequence(switchRoutine);
        awayLeadingSoundPlaying = AwayLeadsByTwo;
        switchRoutine = StartSequence(awayLeadingSoundPlaying && awayLeadingByTwoClip is not null ? PlayAwayLeading(awayLeadingByTwoClip) : PlayTeamAudio());
    }

    /// <summary>The club's song once, if it has one, and then the murmur.</summary>
    private IEnumerator<Wait> PlayTeamAudio()
    {
        if (HomeChant is { } chant)
        {
            while (IsOnItsWay(chant)) yield return Wait.Frame;
            if (TryPlay(chant, "team")) yield return Wait.RealSeconds(chant.Length - Overlap);
        }

        if (defaultClip is null) yield break;
        while (IsOnItsWay(defaultClip)) yield return Wait.Frame;
        TryPlay(defaultClip, "default", loop: true);
    }

    private IEnumerator<Wait> PlayAwayLeading(AudioClip clip)
    {
        while (IsOnItsWay(clip)) yield return Wait.Frame;
        TryPlay(clip, "loop", loop: true);
    }

    private IEnumerator<Wait> PlayTemporaryClip(AudioClip? clip)
    {
        if (clip is null) yield break;
        StopSequence(switchRoutine);
        temporarySpecialSoundPlaying = true;
        while (IsOnItsWay(clip)) yield return Wait.Frame;
        // In real time: a conversation slows the match, not the people in the stands.
        if (TryPlay(clip, "temporary")) yield return Wait.RealSeconds(clip.Length - Overlap);
        temporarySpecialSoundPlaying = false;
        ResumeCrowdAmbience();
    }

    private bool TryPlay(AudioClip clip, string context, bool loop = false)
    {
        if (clip.LoadState != ClipLoadState.Loaded)
        {
            LogRuntimeSkipOnce(clip, context);
            return false;
        }

        if (!audioSource.IsAlive()) return true;
        audioSource.Clip = clip;
        audioSource.Volume = baseSourceVolume * (clip == kadikoyClip ? kadikoyVolumeMultiplier : 1f);
        audioSource.Loop = loop;
        audioSource.Play();
        return true;
    }
}
