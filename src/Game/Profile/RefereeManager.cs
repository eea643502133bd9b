namespace Whistlemark.Profile;

/// <summary>The referee's profile as the hub shows it. Whoever changes coins or levels elsewhere calls <see cref="UpdateUI"/>.</summary>
public sealed class RefereeManager : Component
{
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

    public void AddCash(int amount) => Change(profile => profile.Earn(amount, experience: 0));

    protected override void OnFirstFrame() => UpdateUI();

    private void Change(Action<RefereeData> change)
    {
        var profile = RefereeData.Load();
        change(profile);
        profile.Save();
        UpdateUI();
    }
}
