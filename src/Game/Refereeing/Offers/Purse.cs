using Whistlemark.Profile;

namespace Whistlemark.Refereeing;

/// <summary>The referee's coins, as they are spent during a match.</summary>
public static class Purse
{
    public static int Coins => RefereeData.Load().cash;

    /// <summary>Pays at once and for good; false, with nothing spent, when there are too few coins.</summary>
    public static bool TrySpend(int coins)
    {
        var profile = RefereeData.Load();
        if (profile.cash < coins) return false;
        profile.cash -= coins;
        profile.Save();
        SceneManager.Find<RefereeManager>()?.UpdateUI();
        return true;
    }
}
