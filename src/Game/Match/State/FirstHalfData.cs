namespace Whistlemark.Match;

/// <summary>Score and cards of the whole match so far. They outlive the scene loads between its halves.</summary>
public static class FirstHalfData
{
    public static ref int HomeTeamGoals => ref MatchMemory.Current.HomeTeamGoals;

    public static ref int AwayTeamGoals => ref MatchMemory.Current.AwayTeamGoals;

    /// <summary>Names as they stand on the players' labels, in order; a name may repeat.</summary>
    public static List<string> YellowCards => MatchMemory.Current.YellowCards;

    public static List<string> RedCards => MatchMemory.Current.RedCards;

    public static ref string HomeGoalkeeperReplacementPlayer => ref MatchMemory.Current.HomeGoalkeeperReplacementPlayer;

    public static ref string AwayGoalkeeperReplacementPlayer => ref MatchMemory.Current.AwayGoalkeeperReplacementPlayer;
}
