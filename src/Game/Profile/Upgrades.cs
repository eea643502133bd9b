namespace Whistlemark.Profile;

/// <summary>What the referee has bought. A level of 0 counts as the first one.</summary>
public sealed class Upgrades
{
    public const int HighestLevel = 100;

    public int speedLevel;
    public int visionLevel;
    public int energyLevel;
    public int incomePerMatchLevel;
    public int bribeChanceLevel;
    public int authorityLevel;

    /// <summary>The stored level of "speed", "vision", "energy", "income", "bribe" or "authority"; 1 for anything else.</summary>
    public int LevelOf(string type) => type switch
    {
        "speed" => speedLevel,
        "vision" => visionLevel,
        "energy" => energyLevel,
        "income" => incomePerMatchLevel,
        "bribe" => bribeChanceLevel,
        "authority" => authorityLevel,
        _ => 1,
    };

    /// <summary>What the next level costs.</summary>
    public int PriceOf(string type, int baseCost) => baseCost * Math.Max(LevelOf(type), 1);

    public void Raise(string type)
    {
        switch (type)
        {
            case "speed": speedLevel++; break;
            case "vision": visionLevel++; break;
            case "energy": energyLevel++; break;
            case "income": incomePerMatchLevel++; break;
            case "bribe": bribeChanceLevel++; break;
            case "authority": authorityLevel++; break;
        }
    }
}
