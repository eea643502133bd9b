namespace Whistlemark.Profile;

/// <summary>The referee's profile as the hub shows it. Whoever changes coins or levels elsewhere calls <see cref="UpdateUI"/>.</summary>
public sealed class RefereeManager : Component
{
    private const int CoinsPerLevel = 50;

    /// <summary>The profile that was last shown or paid from; none before the hub was seen.</summary>
    public static RefereeData? currentData;

    /// <summary>The profile was read anew: whatever shows a part of it follows.</summary>
    public event Action<RefereeData>? Updated;

    public void UpdateUI()
    {
        currentData = RefereeData.Load();
        Updated?.Invoke(currentData);
    }

    public void OnNameChanged(string newName) => Change(profile => profile.refereeName = newName);

    /// <summary>Also without a hub: a sponsor's reward comes a moment after his break, when it may have been left.</summary>
    public static void AddCash(int amount) => Change(profile => profile.Earn(amount, experience: 0));

    /// <summary>Experience from elsewhere than a match; here every new level is worth coins.</summary>
    public void AddXP(int xpEarned) => Change(profile => profile.Earn(coins: 0, xpEarned, CoinsPerLevel));

    /// <summary>Experience as a match brings it: levels, but no coins for them.</summary>
    public void AddMatchXP(int earnedXP) => Change(profile => profile.Earn(coins: 0, earnedXP));

    protected override void OnFirstFrame() => UpdateUI();

    private static void Change(Action<RefereeData> change)
    {
        var profile = RefereeData.Load();
        change(profile);
        profile.Save();
        SceneManager.Find<RefereeManager>()?.UpdateUI();
    }
}
