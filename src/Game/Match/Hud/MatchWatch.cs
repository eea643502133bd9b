using Whistlemark.Engine.Localization;
using KnockoutMatchPhase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Match;

/// <summary>Tells a <see cref="WatchFace"/> which half is played and how much of it is over.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class MatchWatch : Component
{
    private WatchFace? face;
    private bool namesPenalties;

    /// <summary>Start and length of the period being played, in game seconds.</summary>
    public static (float Start, float Length) Period => MatchDataTransfer.HasKnockoutPhase ? MatchDataTransfer.CurrentKnockoutPhase switch
    {
        KnockoutMatchPhase.ExtraTimeSecondHalf => (6300f, 900f),
        KnockoutMatchPhase.ExtraTimeFirstHalf => (5400f, 900f),
        KnockoutMatchPhase.RegulationSecondHalf => (2700f, 2700f),
        _ => (0f, 2700f),
    } : (TeamSetup.isSecondHalf ? 2700f : 0f, 2700f);

    public static bool IsExtraTime => Period.Start >= 5400f;

    protected override void OnCreate() => face = Get<WatchFace>();

    protected override void OnFirstFrame() => TimerController.Instance?.RegisterAdditionalTimerText(face, syncImmediately: true);

    protected override void OnEnable()
    {
        Texts.LocaleChanged += OnLocaleChanged;
        OnLocaleChanged(Texts.Selected);
    }

    protected override void OnDestroy() => TimerController.Instance?.UnregisterAdditionalTimerText(face);

    protected override void OnDisable() => Texts.LocaleChanged -= OnLocaleChanged;

    protected override void OnUpdate()
    {
        if (namesPenalties != MatchDataTransfer.IsPenaltyShootoutActive) OnLocaleChanged(Texts.Selected);
        if (face is null || TimerController.Instance is not { } clock) return;
        var (start, length) = Period;
        face.Share = Scalars.Clamp01((clock.currentTime - start) / length);
    }

    private void OnLocaleChanged(Locale locale)
    {
        namesPenalties = MatchDataTransfer.IsPenaltyShootoutActive;
        if (face is null) return;
        string key = namesPenalties ? "match_penalties" : IsExtraTime ? "match_extra_time" : Period.Start > 0f ? "match_second_half" : "match_first_half";
        face.Caption = Texts.Get("UITexts", key);
    }
}
