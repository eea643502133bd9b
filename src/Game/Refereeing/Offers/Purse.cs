using Whistlemark.Profile;

namespace Whistlemark.Refereeing;

/// <summary>The referee's coins, as they are spent during a match.</summary>
public static class Purse
{
    private static int? counted;

    static Purse()
    {
        SceneManager.SceneUnloading += static _ => counted = null;
        RefereeData.Saved += static profile => counted = profile.cash;
    }

    /// <summary>Counted when a scene first asks, and then kept in mind: nobody waits for the disk during play.</summary>
    public static int Coins => counted ??= RefereeData.Load().cash;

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
