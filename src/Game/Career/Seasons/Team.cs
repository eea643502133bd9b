/*
 * Holds one team's running totals and the file that keeps such rows. Book gives the same result to
 * both sides with the goals swapped, and each row adds it to what it has. Nothing remembers which
 * matches were booked, so a recount must start from new or reset rows.
 */
namespace Whistlemark.Career;

/// <summary>A row of a table.</summary>
public sealed class Team
{
    public string name = "";
    public int played;
    public int wins;
    public int draws;
    public int losses;
    public int goalsFor;
    public int goalsAgainst;
    public int goalDifference;
    public int points;

    /// <summary>Books one result on both rows.</summary>
    public static void Book(Team home, Team away, int homeGoals, int awayGoals)
    {
        home.Book(homeGoals, awayGoals);
        away.Book(awayGoals, homeGoals);
    }

    public void ResetStandings() => played = wins = draws = losses = goalsFor = goalsAgainst = goalDifference = points = 0;

    private void Book(int scored, int conceded)
    {
        played++;
        goalsFor += scored;
        goalsAgainst += conceded;
        goalDifference = goalsFor - goalsAgainst;
        if (scored > conceded) (wins, points) = (wins + 1, points + 3);
        else if (scored == conceded) (draws, points) = (draws + 1, points + 1);
        else losses++;
    }
}

/// <summary>A league's table as it is kept.</summary>
public sealed class TeamsFile : ISeasonFile
{
    public Team[] teams = [];

    /// <summary>
    /// CareerFile takes an own table without rows as unreadable and loads the shipped one instead.
    /// </summary>
    public bool IsWhole => teams.Length > 0;
}
