using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>Counts the players on the pitch. A team of fewer than seven has lost 3-0, whatever the score was.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class RedCardManagerNew : Component, IStopsWithTheMatch
{
    private const int Fewest = 7;
    private double? belowSince;
    private double nextCheck;
    private double ignoreUntil;

    public required TeamAIManager teamAIManager { get; init; }

    public required MatchEndManager matchEndManager { get; init; }

    /// <summary>During a review people are where a recording puts them.</summary>
    public SceneObject? varCanvas;

    /// <summary>Real seconds: after a review nobody is counted, and a team must stay too small for so long.</summary>
    public float ignoreAfterVarSeconds = 0.8f, below7HoldSeconds = 0.8f;

    public float checkInterval = 0.5f;

    public bool matchEnded { get; private set; }

    /// <summary>Who walks off after the whistle isn't missing; the next half counts anew.</summary>
    public void StopForMatchEnding() => Enabled = false;

    protected override void OnUpdate()
    {
        if (matchEnded || MatchDataTransfer.IsPenaltyShootoutActive) return;
        if (varCanvas is { IsDestroyed: false, ActiveInHierarchy: true }) ignoreUntil = GameTime.PlayNow + ignoreAfterVarSeconds;
        if (GameTime.PlayNow < ignoreUntil)
        {
            belowSince = null;
            return;
        }

        if (GameTime.Now < nextCheck) return;
        nextCheck = GameTime.Now + checkInterval;
        Count();
    }

    private void Count()
    {
        int a = CountSide(teamAIManager.teamA, teamAIManager.goalkeeperA), b = CountSide(teamAIManager.teamB, teamAIManager.goalkeeperB);
        if (a >= Fewest && b >= Fewest)
        {
            belowSince = null;
            return;
        }

        belowSince ??= GameTime.PlayNow;
        if (GameTime.PlayNow - belowSince < below7HoldSeconds) return;
        matchEnded = true;
        matchEndManager.Forfeit(homeLoses: (b < Fewest ? TeamSide.B : TeamSide.A) == TeamLabels.HomeSide);
    }

    private static int CountSide(List<AIPlayerController> players, SceneObject? goalkeeper)
    {
        int count = goalkeeper is { IsDestroyed: false, ActiveInHierarchy: true } ? 1 : 0;
        foreach (var player in players)
            if (player.IsActiveAndEnabled && player.Owner != goalkeeper) count++;
        return count;
    }
}
