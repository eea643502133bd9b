using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Match;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>
/// Lets an assistant say what he saw when the ball went out. Now and then he saw nothing, and now and then he is wrong:
/// the referee decides.
/// </summary>
public sealed class AssistantHints : Component
{
    private Sequence? hiding;

    public AssistantRefereeController? homeSideAssistantReferee;
    public AssistantRefereeController? awaySideAssistantReferee;
    public AssistantBubble? bubble;
    public bool assistantRefHintsEnabled = true;

    /// <summary>Real seconds.</summary>
    public float assistantRefHintDuration = 3.2f;

    /// <param name="type">What the ball asks.</param>
    /// <param name="lastTouch">Who had it last, as the log names teams.</param>
    public void TryShow(DecisionType type, string lastTouch)
    {
        if (!assistantRefHintsEnabled || type is not (DecisionType.ThrowIn or DecisionType.GoalA_Corner or DecisionType.GoalB_Corner)) return;
        if (SelectAssistant(lastTouch) is not { } assistant) return;
        bool isSure = !assistant.ShouldBeUncertain() && lastTouch != TeamLabels.Unknown;
        var saw = lastTouch == TeamLabels.Home ? TeamLabels.HomeSide : TeamLabels.AwaySide;
        if (isSure && !assistant.ShouldJudgeCorrectly()) saw = saw.Opposite();
        Show(assistant, !isSure ? Say("assistant_ref_uncertain", "I could not see it clearly. Your call.")
            : type == DecisionType.ThrowIn ? CallThrowIn(assistant, saw) : CallGoalLine(assistant, type, saw));
    }

    protected override void OnCreate() => bubble?.Owner.SetActive(false);

    private AssistantRefereeController? SelectAssistant(string lastTouch)
    {
        var (home, away) = (homeSideAssistantReferee.OrNone(), awaySideAssistantReferee.OrNone());
        if (lastTouch == TeamLabels.Home && home is not null) return home;
        if (lastTouch == TeamLabels.Away && away is not null) return away;
        return home is null || away is null ? home ?? away : Chance.Value < 0.5f ? home : away;
    }

    private static string CallThrowIn(AssistantRefereeController assistant, TeamSide lastTouch)
    {
        assistant.PointTowards(lastTouch.Opposite());
        return lastTouch == TeamLabels.HomeSide
            ? Say("assistant_ref_throw_last_touch_home", "I think it came off the home side.", Clubs.Shown(MatchDataTransfer.HomeTeam))
            : Say("assistant_ref_throw_last_touch_away", "I think away touched it last.", Clubs.Shown(MatchDataTransfer.AwayTeam));
    }

    private static string CallGoalLine(AssistantRefereeController assistant, DecisionType type, TeamSide lastTouch)
    {
        var defending = type == DecisionType.GoalA_Corner ? TeamSide.A : TeamSide.B;
        bool isCorner = lastTouch == defending;
        if (isCorner) assistant.PointTowards(defending.Opposite(), atCorner: true);
        else assistant.Signal("flagGoalKick");
        return isCorner
            ? Say("assistant_ref_corner_call_corner", "I think it's a corner.")
            : Say("assistant_ref_corner_call_goalkick", "I think it's a goal kick.");
    }

    private static string Say(string key, string otherwise, string? team = null) =>
        Texts.Find("UITexts", key, team) is { } text && !string.IsNullOrWhiteSpace(text) ? text : otherwise;

    private void Show(AssistantRefereeController assistant, string message)
    {
        Log.Debug($"[AssistantRefHint] {message}", this);
        if (!bubble.IsAlive()) return;
        bubble.Speak(assistant.Transform, Texts.Get("UITexts", "assistant"), message);
        bubble.Owner.SetActive(true);
        StopSequence(hiding);
        hiding = StartSequence(HideLater());
    }

    private IEnumerator<Wait> HideLater()
    {
        yield return Wait.RealSeconds(assistantRefHintDuration);
        bubble.OrNone()?.Owner.SetActive(false);
    }
}
