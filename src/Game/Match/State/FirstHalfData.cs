namespace Whistlemark.Match;

/// <summary>Score and cards of the whole match so far. They outlive the scene loads between its halves.</summary>
public static class FirstHalfData
{
    public static int HomeTeamGoals;
    public static int AwayTeamGoals;

    /// <summary>Names as they stand on the players' labels, in order; a name may repeat.</summary>
    public static readonly List<string> YellowCards = [];

    public static readonly List<string> RedCards = [];
    public static string HomeGoalkeeperReplacementPlayer = "";
    public static string AwayGoalkeeperReplacementPlayer = "";

    public static void ResetData()
    {
        HomeTeamGoals = AwayTeamGoals = 0;
        YellowCards.Clear();
        RedCards.Clear();
        CardBook.Clear();
        HomeGoalkeeperReplacementPlayer = AwayGoalkeeperReplacementPlayer = "";
    }
}
