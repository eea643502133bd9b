namespace Whistlemark.Catalogue;

/// <summary>The competition being played, by its league index; -1 while none is chosen.</summary>
public static class SelectedLeague
{
    public static int currentLeagueIndex = -1;

    public static League Current => Leagues.Of(currentLeagueIndex);

    public static bool IsWorldCup => currentLeagueIndex == Leagues.WorldCupIndex;
}
