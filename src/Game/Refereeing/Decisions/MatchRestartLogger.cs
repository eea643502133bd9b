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
public sealed class MatchRestartLogger(TeamAIManager? teams)
{
    private AIPlayerController? _lastCarrier;
    private string _lastTouchTeam = TeamLabels.Unknown;
    private string _lastTouchPlayer = TeamLabels.Unknown;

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
        var carrier = FindCarrier(teams.teamA) ?? FindCarrier(teams.teamB) ?? teams.currentPossessor ?? _lastCarrier;
        if (!IsValid(carrier)) return;
        bool isNew = carrier != _lastCarrier;
        _lastCarrier = carrier;
        _lastTouchTeam = teams.teamA.Contains(carrier) ? TeamLabels.TeamSideToHomeAway(TeamSide.A)
            : teams.teamB.Contains(carrier) ? TeamLabels.TeamSideToHomeAway(TeamSide.B) : _lastTouchTeam;
        if (isNew) _lastTouchPlayer = NameOf(carrier);
    }

    /// <summary>Writes down that a question has come up.</summary>
    public void Log(EventType eventType, string panelType)
    {
        TrackLastBallCarrier();
        decisionSnapshot = (_lastTouchTeam, _lastTouchPlayer);
        Engine.Diagnostics.Log.Debug($"[MatchRestart] time={GetMatchClock()} eventType={eventType} lastTouchTeam={_lastTouchTeam} panelType={panelType} lastTouchPlayer={_lastTouchPlayer}");
    }

    /// <summary>Writes down the answer beside what had happened.</summary>
    public void LogDecisionForSide(EventType eventType, string panelType, TeamSide side, string decisionTag)
    {
        if (decisionSnapshot is null) TrackLastBallCarrier();
        var (team, player) = decisionSnapshot ?? (_lastTouchTeam, _lastTouchPlayer);
        decisionSnapshot = null;
        string awarded = TeamLabels.TeamSideToHomeAway(side), half = TeamSetup.isSecondHalf ? "2" : "1";
        Engine.Diagnostics.Log.Debug($"[MatchRestartDecision] time={GetMatchClock()} half={half} eventType={eventType} panelType={panelType} ballOutBy={team} refereeAwardedTo={awarded} relation={GetDecisionRelation(team, awarded)} lastTouchPlayer={player} decisionTag={decisionTag}");
    }

    /// <param name="preferDecisionSnapshot">As it was when the open question came up.</param>
    public string GetLastTouchTeam(bool preferDecisionSnapshot) => preferDecisionSnapshot ? decisionSnapshot?.Team ?? _lastTouchTeam : _lastTouchTeam;

    public static string GetDecisionRelation(string lastTouch, string awarded) =>
        lastTouch == TeamLabels.Unknown || awarded == TeamLabels.Unknown ? TeamLabels.Unknown : lastTouch == awarded ? "SameTeam" : "OppositeTeam";

    public static string GetMatchClock()
    {
        int second = Math.Max(0, (int)MathF.Floor(TimerController.Instance?.currentTime ?? 0f));
        return string.Format(CultureInfo.InvariantCulture, "{0:00}:{1:00}", second / 60, second % 60);
    }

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
