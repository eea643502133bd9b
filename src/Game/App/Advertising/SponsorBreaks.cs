namespace Whistlemark.App.Advertising;

/// <summary>
/// The game's own advertising: cards of sponsors who exist only around its pitches. They come with the game, so
/// they need neither a network nor anybody's consent; in all else they behave like a service far away.
/// </summary>
public sealed class SponsorBreaks : IAdService
{
    private static readonly TimeSpan loadTime = TimeSpan.FromSeconds(0.6);

    public bool IsReachable => true;

    public bool CanRequestAds => true;

    public bool ArePrivacyOptionsRequired => false;

    public void UpdateConsent(Action<string?> answer) => Task.Run(() => answer(null));

    public void ShowConsentFormIfRequired(Action<string?> answer) => Task.Run(() => answer(null));

    public void ShowPrivacyOptionsForm(Action<string?> answer) => Task.Run(() => answer(null));

    public void Start(Action<IReadOnlyDictionary<string, bool>?> answer) =>
        Task.Run(() => answer(new Dictionary<string, bool> { ["Sponsor breaks"] = true }));

    public void Load(AdKind kind, Action<IAd?, string?> answer) => Task.Run(async () =>
    {
        await Task.Delay(loadTime);
        answer(new SponsorAd(kind), null);
    });
}
