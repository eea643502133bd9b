using Whistlemark.Career;
using Whistlemark.Match;

namespace Whistlemark.Bench;

/// <summary>A match out of no season, for scenes that need one.</summary>
internal static class Friendly
{
    public static void Select()
    {
        var clubs = Clubs.Of(0).ToArray();
        MatchSelection.Select(new MatchData { homeTeam = clubs[0].Name, awayTeam = clubs[1].Name }, weekIndex: 0, matchIndex: 0);
    }
}
