using Whistlemark.Catalogue;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.UI;
using KnockoutMatchPhase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Match;

/// <summary>
/// Ends the match, once, whoever asks for it: the referee's last whistle, a clock that has run too far, a
/// shoot-out or a forfeit. A drawn knockout tie goes on instead.
/// </summary>
public sealed partial class MatchEndManager : Component
{
    private const int RegulationLimit = 106;
    private const int ExtraTimeFirstHalfLimit = 120;
    private const int ExtraTimeSecondHalfLimit = 135;
    private bool hasEnded;

    public SceneObject? contentYellow;
    public SceneObject? contentRed;
    public Canvas? resultCanvas;
    public Canvas? gameCanvas;
    public Button? endMatchButton;

    /// <summary>Copied for each name in the lists of cards.</summary>
    public Label? textTemplate;

    public ITextLabel? teamInfoText;
    public AudioSource? finalWhistle;

    /// <summary>Whistles and has everybody walk off to the dressing room; without it the room is there at once.</summary>
    public Action? LeavePitch { get; set; }

    /// <summary>Ends play behind the report, where it would still be heard.</summary>
    public Action? WalkOff { get; set; }

    /// <summary>Until the video review is over the clock ends nothing.</summary>
    public Func<bool>? IsReviewUnderWay { get; set; }

    /// <summary>One of the teams had too few men to go on.</summary>
    public bool WasForfeited { get; private set; }

    public void EndMatch()
    {
        if (hasEnded) return;
        MatchDataTransfer.ExpireSecondHalfFoulInterstitialBreakpoint();
        IStopsWithTheMatch.StopAll();
        if (SceneManager.Find<IShootout>()?.TryStartFromMatchEnd() == true) return;
        if (TryRedirectDrawnRegulationKnockoutToExtraTimeOnManualEnd()) return;

        hasEnded = isMatchEnded = true;
        if (TimerController.Instance is { } clock) clock.isMatchStarted = false;
        finalWhistle.OrNone()?.Play();
        WalkOff?.Invoke();
        gameCanvas.OrNone()?.Owner.SetActive(false);
        resultCanvas.OrNone()?.Owner.SetActive(true);
        DisplayYellowCards();
        DisplayRedCards();
        UpdateTeamInfo();
        UpdateRefereeData();
    }

    /// <summary>Three goals to none for the others, whatever the score was and whatever is still being judged.</summary>
    public void Forfeit(bool homeLoses)
    {
        WasForfeited = true;
        IStopsWithTheMatch.StopAll();
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = homeLoses ? (0, 3) : (3, 0);
        EndMatch();
    }

    /// <summary>Leaves the pitch for the dressing room; the match goes on there with the next phase.</summary>
    public void SendToLockerRoom(KnockoutMatchPhase nextPhase)
    {
        IStopsWithTheMatch.StopAll();
        MatchDataTransfer.PendingKnockoutPhase = nextPhase;
        isMatchEnded = true;
        if (LeavePitch is { } leave) leave();
        else SceneManager.Load("HalftimeRoom");
    }

    public bool TryHandleAutomaticKnockoutTransitions(int currentMinutes)
    {
        if (isMatchEnded || !IsWorldCupKnockoutMatch() || IsShootoutUnderWay()) return false;
        switch (MatchDataTransfer.CurrentKnockoutPhase)
        {
            case KnockoutMatchPhase.RegulationSecondHalf when currentMinutes > RegulationLimit && IsCurrentScoreDraw():
                // A goal that nobody has judged yet counts first, and may decide it.
                EndMatch();
                return true;
            case KnockoutMatchPhase.ExtraTimeFirstHalf when currentMinutes > ExtraTimeFirstHalfLimit:
                SendToLockerRoom(KnockoutMatchPhase.ExtraTimeSecondHalf);
                return true;
            default:
                return false;
        }
    }

    /// <summary>The last minute that the clock may show before the match ends by itself.</summary>
    public int GetAutoEndMinute() => !IsWorldCupKnockoutMatch() ? RegulationLimit : MatchDataTransfer.CurrentKnockoutPhase switch
    {
        KnockoutMatchPhase.ExtraTimeFirstHalf => ExtraTimeFirstHalfLimit,
        KnockoutMatchPhase.ExtraTimeSecondHalf => ExtraTimeSecondHalfLimit,
        _ => RegulationLimit,
    };

    public bool TryRedirectDrawnRegulationKnockoutToExtraTimeOnManualEnd()
    {
        if (!IsWorldCupKnockoutMatch() || !IsCurrentScoreDraw()) return false;
        if (MatchDataTransfer.CurrentKnockoutPhase != KnockoutMatchPhase.RegulationSecondHalf) return false;
        SendToLockerRoom(KnockoutMatchPhase.ExtraTimeFirstHalf);
        return true;
    }

    public static bool IsWorldCupKnockoutMatch() => MatchDataTransfer.IsWorldCupKnockoutMatch;

    public static bool IsCurrentScoreDraw() => FirstHalfData.HomeTeamGoals == FirstHalfData.AwayTeamGoals;

    public void DisplayYellowCards() => ListNames(contentYellow, FirstHalfData.YellowCards);

    public void DisplayRedCards() => ListNames(contentRed, FirstHalfData.RedCards);

    public void UpdateTeamInfo()
    {
        if (!teamInfoText.IsAlive()) return;
        string home = Clubs.Shown(MatchDataTransfer.HomeTeam), away = Clubs.Shown(MatchDataTransfer.AwayTeam);
        teamInfoText.Text = $"{home} ({FirstHalfData.HomeTeamGoals}) - ({FirstHalfData.AwayTeamGoals}) {away}";
    }

    protected override void OnFirstFrame()
    {
        isMatchEnded = false;
        if (endMatchButton.IsAlive()) endMatchButton.Click.Add(EndMatch);
        else Log.Error("End Match button is not assigned!", this);
    }

    protected override void OnUpdate()
    {
        if (isMatchEnded || TimerController.Instance is not { } clock || IsShootoutUnderWay() || IsReviewUnderWay?.Invoke() == true) return;
        int minutes = clock.Minutes;
        // However long a review has drawn out a first half, it ends with the half-time whistle.
        if (!TryHandleAutomaticKnockoutTransitions(minutes) && TeamSetup.isSecondHalf && minutes > GetAutoEndMinute()) EndMatch();
    }

    private static bool IsShootoutUnderWay() => MatchDataTransfer.IsPenaltyShootoutActive;

    private void ListNames(SceneObject? content, List<string> names)
    {
        if (!content.IsAlive() || !textTemplate.IsAlive()) return;
        while (content.Transform.Children.Count > 0)
        {
            var old = content.Transform.Children[^1];
            old.SetParent(null, keepWorld: false);
            old.Owner.Destroy();
        }

        foreach (string name in names.Distinct(StringComparer.Ordinal))
        {
            var row = textTemplate.Owner.Copy(content.Transform).Get<Label>()!;
            row.Text = name;
            row.Enabled = true;
            // As wide as the name from the first picture on: the names stand side by side.
            row.Rect.Resize(MathF.Ceiling(Painter.Measure(name, row.Style)) + 1f, row.Rect.Size.Y);
            row.Owner.SetActive(true);
        }
    }
}
