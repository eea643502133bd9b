using System.Globalization;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Advertising;

/// <summary>
/// A sponsor's full-screen card. A rewarded one counts down to the reward and may be left before; any other can
/// be closed after a moment.
/// </summary>
public sealed class SponsorCard : Component
{
    private const int OverTheGame = 700;
    private const float RewardedSeconds = 8f, PlainSeconds = 3f;

    private bool isRewarded;
    private double ends;
    private bool seen;
    private int shownSeconds = -1;
    private Label countdown = null!;
    private Button close = null!;

    /// <summary>Raised once, when the card was looked at long enough.</summary>
    public event Action? Seen;

    public event Action? Closed;

    public static SponsorCard Open(bool isRewarded)
    {
        var canvas = Canvas.Create("SponsorCard", OverTheGame);
        canvas.Owner.Add(new FocusArea { Modal = true, StopsPlay = true });
        var card = new SponsorCard { isRewarded = isRewarded };
        SponsorPoster.Random().Build(canvas);
        var frame = canvas.AddFrame();
        frame.AddText("Kind", "", Lettering.Note, 40f, 28f, 500f, 24f, colour: Look.Ash).InTheirLanguage("sponsor_break");
        card.countdown = frame.AddText("Countdown", "", Lettering.Strong, 640f, 28f, 600f, 24f, TextAlign.End);
        card.close = frame.AddButton("Close", "", 810f, 632f, 430f, icon: Icon.Cross);
        (card.close.Shortcut, card.close.PadShortcut) = (Key.Space, PadButton.South);
        SceneManager.KeepAcrossLoads(canvas.Owner);
        return canvas.Owner.Add(card);
    }

    protected override void OnCreate()
    {
        ends = GameTime.RealNow + (isRewarded ? RewardedSeconds : PlainSeconds);
        close.Click.Add(Close);
        Get<FocusArea>()!.Back.Add(() =>
        {
            if (close.HoldSeconds <= 0f) Close();
        });
        Refresh();
    }

    protected override void OnUpdate() => Refresh();

    private void Refresh()
    {
        int left = Math.Max(0, (int)Math.Ceiling(ends - GameTime.RealNow));
        if (left == shownSeconds) return;
        shownSeconds = left;
        if (left == 0 && !seen)
        {
            seen = true;
            Seen?.Invoke();
        }

        close.Interactable = isRewarded || seen;
        // Nobody should lose a reward to a key pressed too soon.
        close.HoldSeconds = seen ? 0f : 0.5f;
        string seconds = left.ToString(CultureInfo.InvariantCulture);
        countdown.Text = Texts.Get("UITexts", (isRewarded, seen) switch
        {
            (true, false) => "sponsor_reward_in",
            (true, true) => "sponsor_reward_earned",
            (false, false) => "sponsor_close_in",
            _ => "sponsor_thanks",
        }, seconds);
        close.Get<ButtonFace>()!.Text = Texts.Get("UITexts", isRewarded && !seen ? "sponsor_leave" : "close");
    }

    private void Close()
    {
        if (!close.CanUse) return;
        Owner.Destroy();
        Closed?.Invoke();
    }
}
