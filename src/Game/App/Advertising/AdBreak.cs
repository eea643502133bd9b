namespace Whistlemark.App.Advertising;

/// <summary>
/// One advertisement on its way from the screen to exactly one outcome for the caller. Closed, failed, closed
/// twice or never heard of again: whoever comes first decides, and the rest is ignored.
/// </summary>
internal sealed class AdBreak(string tag, IAd ad, Action? onGood, Action? onBad)
{
    public string Tag => tag;

    public IAd Ad => ad;

    public bool IsOver { get; private set; }

    /// <summary>The advertisement is gone and the reward may still be on its way.</summary>
    public bool IsClosing { get; set; }

    public bool RewardEarned { get; set; }

    /// <summary>Ends the break; the caller hears of it after everything is tidied up, so he may start another one.</summary>
    public void End(bool good, Action tidyUp)
    {
        if (IsOver) return;
        IsOver = true;
        tidyUp();
        (good ? onGood : onBad)?.Invoke();
    }
}
