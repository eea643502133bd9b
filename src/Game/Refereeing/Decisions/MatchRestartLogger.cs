using System.Globalization;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>
/// Remembers who touched the ball last, for the assistants and for the log, where each call of the referee stands
/// beside what really happened.
/// </summary>
public sealed class MatchRestartLogger(TeamAIManager? teams, LastTouch? lastTouch = null)
{
    private AIPlayerController? lastCarrier;
    private SceneObject? lastTouched;
    private string lastTouchTeam = TeamLabels.Unknown;
    private string lastTouchPlayer = TeamLabels.Unknown;

    // As it was when the question came up: the ball may have been touched since.
    private (string Team, string Player)? decisionSnapshot;

    public enum EventType
    {
        ThrowIn = 0,
        Corner = 1,
        Goal = 2,
        GoalKick = 3,
        Foul = 4,
    }

    public void TrackLastBallCarrier()
    {
        if (!teams.IsAlive()) return;
        var carrier = FindCarrier(teams.teamA) ?? FindCarrier(teams.teamB) ?? teams.currentPossessor ?? lastCarrier;
        // Who has kicked it is still its carrier for a moment, while it already comes off somebody else.
        if (IsValid(carrier) && (carrier != lastCarrier || carrier.divereKick is { HasBallPossession: true })) Note(carrier.Owner);
        lastCarrier = carrier;
        if (lastTouch.OrNone()?.Take() is { } touched) Note(touched);
    }

    /// <summary>Writes down that a question has come up.</summary>
    public void Log(EventType eventType, string panelType)
    {
        TrackLastBallCarrier();
        decisionSnapshot = (lastTouchTeam, lastTouchPlayer);
        Engine.Diagnostics.Log.Debug($"[MatchRestart] time={GetMatchClock()} eventType={eventType} lastTouchTeam={lastTouchTeam} "
            + $"panelType={panelType} lastTouchPlayer={lastTouchPlayer}");
    }

    /// <summary>Writes down the answer beside what had happened.</summary>
    public void LogDecisionForSide(EventType eventType, string panelType, TeamSide side, string decisionTag)
    {
        if (decisionSnapshot is null) TrackLastBallCarrier();
        var (team, player) = decisionSnapshot ?? (lastTouchTeam, lastTouchPlayer);
        decisionSnapshot = null;
        string awarded = TeamLabels.TeamSideToHomeAway(side), half = TeamSetup.isSecondHalf ? "2" : "1";
        Engine.Diagnostics.Log.Debug($"[MatchRestartDecision] time={GetMatchClock()} half={half} eventType={eventType} panelType={panelType} "
            + $"ballOutBy={team} refereeAwardedTo={awarded} relation={GetDecisionRelation(team, awarded)} lastTouchPlayer={player} decisionTag={decisionTag}");
    }

    /// <param name="preferDecisionSnapshot">As it was when the open question came up.</param>
    public string GetLastTouchTeam(bool preferDecisionSnapshot) => preferDecisionSnapshot ? decisionSnapshot?.Team ?? lastTouchTeam : lastTouchTeam;

    /// <param name="preferDecisionSnapshot">As it was when the open question came up.</param>
    public string GetLastTouchPlayer(bool preferDecisionSnapshot) => preferDecisionSnapshot ? decisionSnapshot?.Player ?? lastTouchPlayer : lastTouchPlayer;

    public static string GetDecisionRelation(string lastTouch, string awarded) =>
        lastTouch == TeamLabels.Unknown || awarded == TeamLabels.Unknown ? TeamLabels.Unknown : lastTouch == awarded ? "SameTeam" : "OppositeTeam";

    public static string GetMatchClock()
    {
        int second = Math.Max(0, (int)MathF.Floor(TimerController.Instance?.currentTime ?? 0f));
        return string.Format(CultureInfo.InvariantCulture, "{0:00}:{1:00}", second / 60, second % 60);
    }

    private void Note(SceneObject person)
    {
        if (person == lastTouched || SideOf(person) is not { } side) return;
        lastTouched = person;
        lastTouchTeam = TeamLabels.TeamSideToHomeAway(side);
        lastTouchPlayer = person.Get<AIPlayerController>() is { } player ? NameOf(player) : person.Name;
    }

    private TeamSide? SideOf(SceneObject person) =>
        person == teams!.goalkeeperA || teams.teamA.Exists(player => player.Owner == person) ? TeamSide.A
        : person == teams.goalkeeperB || teams.teamB.Exists(player => player.Owner == person) ? TeamSide.B : null;

    private static AIPlayerController? FindCarrier(List<AIPlayerController> players)
    {
        foreach (var player in players)
            if (player.role == AIPlayerController.AIRole.BallCarrier && IsValid(player)) return player;
        return null;
    }

    private static bool IsValid([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] AIPlayerController? player) => player is { IsActiveAndEnabled: true };

    private static string NameOf(AIPlayerController player)
    {
        string? name = player.soccerNameLabel.IsAlive() ? player.soccerNameLabel.Text.Trim() : null;
        return string.IsNullOrEmpty(name) ? player.Name : name;
    }
}
