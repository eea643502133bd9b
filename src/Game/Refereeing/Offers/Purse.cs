using Whistlemark.Profile;

namespace Whistlemark.Refereeing;

/// <summary>The referee's coins, as they are spent during a match.</summary>
public static class Purse
{
    private static int? counted;

    static Purse() => SceneManager.SceneUnloading += static _ => counted = null;

    /// <summary>As they were counted when the scene first asked, less what was spent since.</summary>
    public static int Coins => counted ??= RefereeData.Load().cash;

    /// <summary>Pays at once and for good; false, with nothing spent, when there are too few coins.</summary>
    public static bool TrySpend(int coins)
    {
        var profile = RefereeData.Load();
        counted = profile.cash;
        if (profile.cash < coins) return false;
        profile.cash -= coins;
        profile.Save();
        counted = profile.cash;
        SceneManager.Find<RefereeManager>()?.UpdateUI();
        return true;
    }
}
