namespace Whistlemark.Profile;

/// <summary>Where coins become levels.</summary>
public static class UpgradeShop
{
    /// <summary>Buys the next level with the coins as they are saved now; false when they don't suffice.</summary>
    public static bool TryBuy(string type, int baseCost, out RefereeData profile)
    {
        profile = RefereeData.Load();
        int price = profile.upgrades.PriceOf(type, baseCost);
        if (profile.upgrades.LevelOf(type) >= Upgrades.HighestLevel) return false;
        if (profile.cash < price)
        {
            Log.Debug("Yetersiz bakiye!");
            return false;
        }

        profile.cash -= price;
        profile.upgrades.Raise(type);
        profile.Save();
        Log.Debug($"{type} seviyesi {profile.upgrades.LevelOf(type)} oldu.");
        return true;
    }
}
