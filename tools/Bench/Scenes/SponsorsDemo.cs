using Whistlemark.App.Advertising;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Bench.Scenes;

/// <summary>Every kind of sponsor break at the press of a button.</summary>
internal static class SponsorsDemo
{
    public static readonly SceneDefinition Definition = new("Sponsors", static _ =>
    {
        var canvas = Canvas.Create("SponsorsCanvas", keepsPicture: true);
        Backdrop.AddTo(canvas);
        var frame = canvas.AddFrame();
        frame.Add(new FocusArea());
        frame.Add(new AdButtons
        {
            interstitialBtn = frame.AddButton("Interstitial", "A break", 440f, 230f, 400f),
            rewardedCoinBtn = frame.AddButton("Rewarded", "A break that pays", 440f, 300f, 400f),
            matchEndBonusBtn = frame.AddButton("MatchEnd", "The double reward", 440f, 370f, 400f),
        });
    });
}
