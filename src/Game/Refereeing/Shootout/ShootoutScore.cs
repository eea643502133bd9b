namespace Whistlemark.Refereeing;

/// <summary>The kicks of a shoot-out so far, and who has won it by them.</summary>
public sealed class ShootoutScore
{
    /// <summary>Kicks of each team before one goal more is enough.</summary>
    public const int Regular = 5;

    private readonly List<bool> home = [], away = [];

    /// <summary>True for each kick that counted as a goal, in their order.</summary>
    public IReadOnlyList<bool> KicksOf(bool isHome) => isHome ? home : away;

    public int GoalsOf(bool isHome) => KicksOf(isHome).Count(static scored => scored);

    public void Add(bool isHome, bool scored) => (isHome ? home : away).Add(scored);

    /// <summary>The first kick on a board with room for so many of each team: the last place is for the pair being taken, if there is another one.</summary>
    public int FirstShown(int room)
    {
        int pairs = Math.Min(home.Count, away.Count);
        return Math.Max(0, pairs - room + (TryResolveWinner(out _) ? 0 : 1));
    }

    public bool TryResolveWinner(out bool homeWon)
    {
        int homeGoals = GoalsOf(true), awayGoals = GoalsOf(false);
        homeWon = homeGoals > awayGoals;
        if (home.Count >= Regular && away.Count >= Regular) return home.Count == away.Count && homeGoals != awayGoals;
        return homeGoals > awayGoals + Left(away) || awayGoals > homeGoals + Left(home);

        static int Left(List<bool> kicks) => Math.Max(0, Regular - kicks.Count);
    }
}
