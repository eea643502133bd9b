/*
 * Stands in for the advertising service and its ads, answering within the call itself so that
 * tests need no waiting for it. Each Load hands out a new FakeAd, and the ad enters itself as Last
 * when it is shown. A test then takes Last and tells it through Do what should happen.
 */
using Whistlemark.App.Advertising;

namespace Whistlemark.Tests.App;

/// <summary>Advertising that does exactly what a test asks for, at once.</summary>
internal sealed class FakeService : IAdService
{
    public FakeAd? Last { get; set; }
    public int Loads { get; set; }
    public bool ThrowsOnShow { get; set; }
    public bool IsReachable { get; set; } = true;
    public bool CanRequestAds { get; set; } = true;
    public bool ArePrivacyOptionsRequired => false;

    public void UpdateConsent(Action<string?> answer) => answer(null);

    public void ShowConsentFormIfRequired(Action<string?> answer) => answer(null);

    public void ShowPrivacyOptionsForm(Action<string?> answer) => answer(null);

    public void Start(Action<IReadOnlyDictionary<string, bool>?> answer) => answer(null);

    public void Load(AdKind kind, Action<IAd?, string?> answer)
    {
        Loads++;
        answer(new FakeAd(this), null);
    }
}

internal sealed class FakeAd(FakeService service) : IAd
{
    private Action<AdReward>? earned;

    public event Action? Closed;

    public event Action<string>? FailedToShow;

    public bool CanShow => true;

    public bool IsOnScreen { get; private set; }

    public void Show(Action<AdReward>? onEarned)
    {
        // Throws before Last is set, so after a failed request Last still holds the ad shown
        // before, or null.
        if (service.ThrowsOnShow) throw new InvalidOperationException("no screen");
        // Showing doesn't put the ad on screen. Only the word watch does, which lets a test play
        // an ad that never appears.
        service.Last = this;
        earned = onEarned;
    }

    public void Destroy() => IsOnScreen = false;

    /// <summary>
    /// Any word but watch, earn and close counts as a failure, a misspelt one too. Earning before
    /// Show, or without a callback, does nothing.
    /// </summary>
    public void Do(string what)
    {
        if (what == "watch") IsOnScreen = true;
        else if (what == "earn") earned?.Invoke(new AdReward("coins", 1));
        else if (what == "close") Closed?.Invoke();
        else FailedToShow?.Invoke("broken");
    }
}
