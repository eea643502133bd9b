using System.Globalization;
using Whistlemark.App.Options;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>
/// The match clock. A half of 45 minutes passes in the few real minutes that the player chose, except while
/// somebody holds the clock at real speed: a substitution, a treatment, the video review.
/// </summary>
[RunOrder(MatchOrder.Clock)]
public sealed class TimerController : Component
{
    public const string InjuryMedicalTreatmentTimerSource = "InjuryMedicalTreatment";

    private static readonly float[] phaseStarts = [0f, 2700f, 5400f, 6300f];

    /// <summary>Every match shows the same times, and most of them only for a few steps.</summary>
    private static readonly Dictionary<int, string> texts = [];

    private readonly HashSet<string> temporaryNormalSpeedSources = [];
    private int lastDisplayedSecond = -1;
    private float timeScale = 1f;
    private float normalTimeScale = 1f;

    public ITextLabel? timerText;
    public readonly List<ITextLabel> additionalTimerTexts = [];

    /// <summary>Game seconds of the two regular halves.</summary>
    public float totalTime = 90f;

    /// <summary>Game seconds on the clock.</summary>
    public float currentTime;

    /// <summary>The clock runs only while this is set, from the referee's first whistle on.</summary>
    public bool isMatchStarted;

    /// <summary>The scene's clock, or none.</summary>
    public static TimerController? Instance => Single<TimerController>.Existing;

    /// <summary>Between the whistles of a half. Where the ball rolls before and after is nobody's business.</summary>
    public static bool IsMatchOn => Instance is { isMatchStarted: true };

    public int Minutes => (int)MathF.Floor(currentTime / 60f);

    public float GetCurrentTime() => currentTime;

    public float GetNormalTimeScale() => normalTimeScale;

    public void ApplyHalfDurationMinutes(int halfDurationMinutes)
    {
        float wholeMatch = MatchTimeSettings.Clamp(halfDurationMinutes) * 2f * 60f;
        normalTimeScale = totalTime / wholeMatch;
        ApplySpeed();
    }

    public void RequestTemporaryNormalSpeed(string? source)
    {
        if (string.IsNullOrEmpty(source)) return;
        temporaryNormalSpeedSources.Add(source);
        ApplySpeed();
    }

    public void ReleaseTemporaryNormalSpeed(string? source)
    {
        if (string.IsNullOrEmpty(source)) return;
        temporaryNormalSpeedSources.Remove(source);
        ApplySpeed();
    }

    public void ReleaseInjuryMedicalTreatmentSpeedLock() => ReleaseTemporaryNormalSpeed(InjuryMedicalTreatmentTimerSource);

    public void RegisterAdditionalTimerText(ITextLabel? label, bool syncImmediately)
    {
        if (!label.IsAlive()) return;
        if (!additionalTimerTexts.Contains(label)) additionalTimerTexts.Add(label);
        if (syncImmediately) UpdateTimerText(force: true);
    }

    public void UnregisterAdditionalTimerText(ITextLabel? label)
    {
        if (label is not null) additionalTimerTexts.Remove(label);
    }

    protected override void OnCreate()
    {
        if (Single<TimerController>.Claim(this)) ApplyHalfDurationMinutes(MatchTimeSettings.GetHalfDurationMinutes());
    }

    protected override void OnEnable() => MatchTimeSettings.Changed += ApplyHalfDurationMinutes;

    protected override void OnDisable() => MatchTimeSettings.Changed -= ApplyHalfDurationMinutes;

    protected override void OnFirstFrame()
    {
        currentTime = GetInitialMatchTimeSeconds();
        UpdateTimerText(force: true);
    }

    protected override void OnUpdate()
    {
        if (!isMatchStarted) return;
        currentTime += GameTime.Delta * timeScale;
        UpdateTimerText(force: false);
    }

    private static float GetInitialMatchTimeSeconds()
    {
        if (MatchDataTransfer.HasKnockoutPhase) return phaseStarts[(int)MatchDataTransfer.CurrentKnockoutPhase - 1];
        return TeamSetup.isSecondHalf ? 2700f : 0f;
    }

    private void ApplySpeed() => timeScale = temporaryNormalSpeedSources.Count > 0 ? 1f : normalTimeScale;

    private void UpdateTimerText(bool force)
    {
        int second = (int)MathF.Floor(currentTime);
        if (!force && second == lastDisplayedSecond) return;
        lastDisplayedSecond = second;
        if (!texts.TryGetValue(second, out string? text))
            texts[second] = text = string.Create(CultureInfo.InvariantCulture, $"{second / 60:00}:{second % 60:00}");
        if (timerText.IsAlive()) timerText.Text = text;
        foreach (var label in additionalTimerTexts)
            if (label.IsAlive()) label.Text = text;
    }
}
