namespace Whistlemark.App.Advertising;

/// <summary>
/// The game's one door to advertising. It asks for consent, starts the service and keeps an advertisement of each
/// kind at hand. What the game shows, and what it gives for it, is in the other half of this type.
/// </summary>
public sealed partial class AdsManager : Component
{
    private const float ConnectivityCheckSeconds = 2f;
    private const double ReloadCooldownSeconds = 5;

    private readonly IAd?[] held = new IAd?[3];
    private bool consentRunning;
    private bool consentKnown;
    private bool startRequested;
    private bool initialLoadsStarted;
    private bool interstitialLoading;
    private double lastReload;

    /// <summary>Raised whenever the player's consent may have changed.</summary>
    public event Action? ConsentStateChanged;

    /// <summary>The one manager, or none.</summary>
    public static AdsManager? I => Single<AdsManager>.Existing;

    /// <summary>Who provides the advertisements.</summary>
    public static IAdService Service { get; set; } = new SponsorBreaks();

    public bool IsInitialized { get; private set; }

    public bool HasInternet() => Service.IsReachable;

    public bool CanLoadAds() => IsInitialized && Service.CanRequestAds;

    public bool IsPrivacyOptionsRequired() => consentKnown && Service.CanRequestAds && Service.ArePrivacyOptionsRequired;

    /// <summary>Puts an answer that came on any thread into the game's next frame. Nothing happens once the manager is gone.</summary>
    public static void RunOnMainThread(Action? action)
    {
        if (action is null) return;
        MainThread.Post(() =>
        {
            if (I is not null) action();
        });
    }

    /// <summary>Consent first, then the service. Harmless to call at any time; what was postponed is tried again.</summary>
    public void Init()
    {
        if (IsInitialized || startRequested || consentRunning) return;
        consentRunning = true;
        consentKnown = false;
        Service.UpdateConsent(error => RunOnMainThread(() =>
        {
            if (error is not null)
            {
                Log.Warn($"[Ads] Consent update failed: {error}");
                EndConsent();
                return;
            }

            consentKnown = true;
            NotifyConsentStateChanged();
            Service.ShowConsentFormIfRequired(formError => RunOnMainThread(() =>
            {
                if (formError is not null) Log.Warn($"[Ads] Consent form load/show failed: {formError}");
                EndConsent();
            }));
        }));
    }

    /// <summary>Lets the player change his consent; calls back when the form is closed or was never needed.</summary>
    public void ShowPrivacyOptionsForm(Action? onComplete = null)
    {
        if (!IsPrivacyOptionsRequired())
        {
            Log.Debug("[Ads] Privacy options entry point not required for this user.");
            onComplete?.Invoke();
            return;
        }

        Service.ShowPrivacyOptionsForm(error => RunOnMainThread(() =>
        {
            if (error is not null) Log.Warn($"[Ads] Privacy options form error: {error}");
            else TryReloadAds("privacy_options_updated");
            NotifyConsentStateChanged();
            onComplete?.Invoke();
        }));
    }

    /// <summary>Fills the gaps on the shelf, at most every few seconds.</summary>
    public void TryReloadAds(string reason)
    {
        if (!IsInitialized)
        {
            Init();
            return;
        }

        if (GameTime.RealNow - lastReload < ReloadCooldownSeconds) return;
        lastReload = GameTime.RealNow;
        foreach (var kind in Enum.GetValues<AdKind>())
            if (!IsReady(kind)) Load(kind);
        Log.Debug($"[Ads] Reloading ads ({reason}).");
    }

    protected override void OnCreate()
    {
        if (Single<AdsManager>.Claim(this)) SceneManager.KeepAcrossLoads(Owner);
    }

    protected override void OnFirstFrame()
    {
        Init();
        StartSequence(CoWatchInternet());
    }

    protected override void OnDestroy()
    {
        foreach (var kind in Enum.GetValues<AdKind>())
            if (TakeFromShelf(kind) is { } ad) DestroyAd(ad, $"{kind} loaded");
    }

    private void EndConsent()
    {
        consentRunning = false;
        NotifyConsentStateChanged();
        if (!Service.CanRequestAds) Log.Debug("[Ads] Consent not ready. Ads SDK init postponed.");
        else if (!startRequested) StartSequence(CoStartService());
    }

    private IEnumerator<Wait> CoStartService()
    {
        startRequested = true;
        yield return Wait.Frame;
        try
        {
            Service.Start(networks => RunOnMainThread(() => OnStarted(networks)));
        }
        catch (Exception error)
        {
            startRequested = false;
            Log.Error($"[Ads] The service did not start: {error.Message}");
        }
    }

    private void OnStarted(IReadOnlyDictionary<string, bool>? networks)
    {
        IsInitialized = true;
        if (networks is null) Log.Warn("[AdsManager] No state was reported for any network.");
        else
            foreach (var (name, ready) in networks)
                Log.Debug($"[AdsManager] {name} is {(ready ? "initialised and ready" : "not ready")}.");
        if (initialLoadsStarted) return;
        initialLoadsStarted = true;
        foreach (var kind in Enum.GetValues<AdKind>()) Load(kind);
        Log.Debug("[Ads] Initialized + initial loads started.");
    }

    private IEnumerator<Wait> CoWatchInternet()
    {
        bool wasReachable = HasInternet();
        while (true)
        {
            bool reachable = HasInternet();
            if (reachable && !wasReachable) TryReloadAds("internet_restored");
            wasReachable = reachable;
            yield return Wait.RealSeconds(ConnectivityCheckSeconds);
        }
    }

    private void NotifyConsentStateChanged()
    {
        try
        {
            ConsentStateChanged?.Invoke();
        }
        catch (Exception error)
        {
            Log.Warn($"[Ads] ConsentStateChanged callback failed: {error.Message}");
        }
    }

    private bool IsReady(AdKind kind) => held[(int)kind] is { CanShow: true };

    private void Load(AdKind kind)
    {
        if (!CanLoadAds() || (kind == AdKind.Interstitial && interstitialLoading)) return;
        if (kind == AdKind.Interstitial) interstitialLoading = true;
        try
        {
            Service.Load(kind, (ad, error) => RunOnMainThread(() => OnLoaded(kind, ad, error)));
        }
        catch (Exception error)
        {
            OnLoaded(kind, null, error.Message);
        }
    }

    private void OnLoaded(AdKind kind, IAd? ad, string? error)
    {
        if (kind == AdKind.Interstitial) interstitialLoading = false;
        if (ad is null || error is not null)
        {
            Log.Error($"[Ads] {kind} load failed: {error}");
            return;
        }

        if (TakeFromShelf(kind) is { } older && older != ad) DestroyAd(older, $"{kind} replaced");
        held[(int)kind] = ad;
        Log.Debug($"[Ads] {kind} loaded.");
    }

    /// <summary>An advertisement leaves the shelf before it is shown, so that none is ever shown twice.</summary>
    private IAd? TakeFromShelf(AdKind kind)
    {
        var ad = held[(int)kind];
        held[(int)kind] = null;
        return ad;
    }

    private static void DestroyAd(IAd ad, string tag)
    {
        try
        {
            ad.Destroy();
            Log.Debug($"[Ads] Destroyed {tag} ad.");
        }
        catch (Exception error)
        {
            Log.Warn($"[Ads] Failed to destroy {tag} ad: {error.Message}");
        }
    }
}
