using Whistlemark.Engine.Audio;

namespace Whistlemark.Presentation;

// Thousands of voices take a moment to make. That happens before they are wanted, never in the middle of play.
public sealed partial class TeamAudioManager
{
    private readonly HashSet<AudioClip> runtimeSkipLogged = [];

    /// <summary>Set once the crowd is heard.</summary>
    private bool startupGuardEnabled;

    public bool prewarmSpecialClipsOnStart = true;

    /// <summary>After the start a sound that is not there is left out.</summary>
    public bool avoidRuntimeClipLoad = true;

    /// <summary>Real seconds between two sounds that are made beside the match.</summary>
    public float prewarmSpacing = 0.04f;

    private IEnumerator<Wait> PrewarmStartupThenPlay()
    {
        foreach (var clip in (AudioClip?[])[defaultClip, HomeChant])
            while (clip is not null && IsOnItsWay(clip)) yield return Wait.Frame;
        ResumeCrowdAmbience();
        startupGuardEnabled = true;
        if (!prewarmSpecialClipsOnStart) yield break;
        foreach (var clip in (AudioClip?[])[goalScoredClip, awayGoalBooClip, awayLeadingByTwoClip])
        {
            clip?.Load();
            while (clip?.LoadState == ClipLoadState.Loading) yield return Wait.Frame;
            if (prewarmSpacing > 0f) yield return Wait.RealSeconds(prewarmSpacing);
        }
    }

    /// <summary>Asks for a sound where that is still allowed; true while it is worth waiting for.</summary>
    private bool IsOnItsWay(AudioClip clip)
    {
        if (!startupGuardEnabled || !avoidRuntimeClipLoad) clip.Load();
        return clip.LoadState == ClipLoadState.Loading;
    }

    private void LogRuntimeSkipOnce(AudioClip clip, string context)
    {
        if (runtimeSkipLogged.Add(clip)) Log.Warn($"[TeamAudioManager] Runtime load blocked for '{clip.Name}' ({context}).", this);
    }
}
