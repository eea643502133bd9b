namespace Whistlemark.App.Advertising;

/// <summary>
/// The game's own advertising: cards of sponsors who exist only around its pitches. They come with the game, so
/// they need neither a network nor anybody's consent. Answers come later, as from a service far away, but by the game's
/// own clock: whether a sponsor was ready must not change how a match goes.
/// </summary>
public sealed class SponsorBreaks : IAdService
{
    private const double LoadSeconds = 0.6;

    public bool IsReachable => true;

    public bool CanRequestAds => true;

    public bool ArePrivacyOptionsRequired => false;

    public void UpdateConsent(Action<string?> answer) => MainThread.Post(() => answer(null));

    public void ShowConsentFormIfRequired(Action<string?> answer) => MainThread.Post(() => answer(null));

    public void ShowPrivacyOptionsForm(Action<string?> answer) => MainThread.Post(() => answer(null));

    public void Start(Action<IReadOnlyDictionary<string, bool>?> answer) =>
        MainThread.Post(() => answer(new Dictionary<string, bool> { ["Sponsor breaks"] = true }));

    public void Load(AdKind kind, Action<IAd?, string?> answer) => AnswerAt(GameTime.RealNow + LoadSeconds, () => answer(new SponsorAd(kind), null));

    private static void AnswerAt(double moment, Action answer) => MainThread.Post(() =>
    {
        if (GameTime.RealNow >= moment) answer();
        else AnswerAt(moment, answer);
    });
}
