namespace Whistlemark.Profile;

/// <summary>What one team did under this referee, over all matches.</summary>
public sealed class TeamStatEntry
{
    public string teamName = "";
    public PerTeamStats stats = new();
}

public sealed class PerTeamStats
{
    public int yellowCards;
    public int redCards;
    public int goalsGiven;
}
