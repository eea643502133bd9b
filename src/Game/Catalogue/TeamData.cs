namespace Whistlemark.Catalogue;

/// <summary>One club's people, as the roster file lists them.</summary>
public sealed class TeamData
{
    public string teamName = "";
    public string coach = "";

    /// <summary>Eleven names; the first is the goalkeeper.</summary>
    public string[] startingPlayers = [];

    public string[] benchPlayers = [];
    public int[] startingNumbers = [];
    public int[] benchNumbers = [];

    /// <summary>Shirt numbers used where the first list has none.</summary>
    public int[] startingPlayerNumbers = [];

    public int[] benchPlayerNumbers = [];

    public bool Has(string person) => coach == person || startingPlayers.Contains(person) || benchPlayers.Contains(person);
}
