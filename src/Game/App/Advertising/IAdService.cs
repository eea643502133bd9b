namespace Whistlemark.App.Advertising;

public enum AdKind
{
    Interstitial,
    Rewarded,
    RewardedInterstitial,
}

public readonly record struct AdReward(string Type, double Amount);

/// <summary>
/// Where advertisements, and the player's consent to them, come from. Answers may arrive on any thread; each is
/// given once, with an error text when something went wrong.
/// </summary>
public interface IAdService
{
    /// <summary>False while no advertisement could come through.</summary>
    bool IsReachable { get; }

    bool CanRequestAds { get; }

    /// <summary>Whether the law gives this player a form to change his mind with.</summary>
    bool ArePrivacyOptionsRequired { get; }

    void UpdateConsent(Action<string?> answer);

    void ShowConsentFormIfRequired(Action<string?> answer);

    void ShowPrivacyOptionsForm(Action<string?> answer);

    /// <summary>Answers with the networks behind the service, and whether each is ready.</summary>
    void Start(Action<IReadOnlyDictionary<string, bool>?> answer);

    void Load(AdKind kind, Action<IAd?, string?> answer);
}

/// <summary>One advertisement that can be shown once.</summary>
public interface IAd
{
    bool CanShow { get; }

    /// <summary>True while the player has it before him.</summary>
    bool IsOnScreen { get; }

    event Action? Closed;

    event Action<string>? FailedToShow;

    /// <summary>Puts it on the screen. Only the rewarded kinds ever report a reward, before or after they close.</summary>
    void Show(Action<AdReward>? earned);

    void Destroy();
}
