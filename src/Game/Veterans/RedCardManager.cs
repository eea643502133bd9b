using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>Ends an older match that a team can't go on with: six men are too few, and the others win 3-0.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class RedCardManager : Component
{
    private const int TooFew = 6;
    private bool matchEnded;

    public required MatchEndManager MatchEnd { get; init; }

    protected override void OnUpdate()
    {
        // At half time all of them leave the pitch.
        if (!matchEnded && TimerController.IsMatchOn) CountPlayers();
    }

    private void CountPlayers()
    {
        int home = 0, away = 0;
        foreach (var player in SoccerPlayer.All)
        {
            if (player.isHomeTeamPlayer) home++;
            else away++;
        }

        if (home > TooFew && away > TooFew) return;
        matchEnded = true;
        MatchEnd.Forfeit(homeLoses: away <= TooFew == TeamSetup.isSecondHalf);
    }
}
