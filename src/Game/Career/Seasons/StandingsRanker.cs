namespace Whistlemark.Career;

public static class StandingsRanker
{
    /// <summary>Points, then goal difference, then goals scored, then the name. Equal rows keep their order.</summary>
    public static Team[] Sort(IEnumerable<Team>? teams) =>
    [
        .. (teams ?? [])
            .OrderByDescending(static team => team.points)
            .ThenByDescending(static team => team.goalDifference)
            .ThenByDescending(static team => team.goalsFor)
            .ThenBy(static team => team.name, StringComparer.InvariantCulture),
    ];
}
