namespace Whistlemark.App.Advertising;

/// <summary>One sponsor's card, and what became of it.</summary>
internal sealed class SponsorAd(AdKind kind) : IAd
{
    private SponsorCard? card;

    public bool CanShow => card is null;

    public bool IsOnScreen => card.IsAlive();

    public event Action? Closed;

    public event Action<string>? FailedToShow;

    public void Show(Action<AdReward>? earned)
    {
        try
        {
            card = SponsorCard.Open(kind != AdKind.Interstitial);
            card.Seen += () => MainThread.Post(() => earned?.Invoke(new AdReward("coins", 1)));
            card.Closed += () => MainThread.Post(() => Closed?.Invoke());
        }
        catch (Exception error)
        {
            FailedToShow?.Invoke(error.Message);
        }
    }

    public void Destroy()
    {
        if (card.IsAlive()) card.Owner.Destroy();
    }
}
