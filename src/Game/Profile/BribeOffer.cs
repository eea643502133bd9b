namespace Whistlemark.Profile;

/// <summary>Coins for a certain course of the coming match; paid when the match ends as wished.</summary>
public sealed class BribeOffer
{
    public const string WinMatch = "winMatch";
    public const string GiveYellowCard = "giveYellowCard";
    public const string GiveRedCard = "giveRedCard";

    /// <summary>What the target team must do or suffer: one of the three names above.</summary>
    public string type = "";

    public string targetTeam = "";
    public int reward;
    public bool accepted;
    public bool completed;
}
