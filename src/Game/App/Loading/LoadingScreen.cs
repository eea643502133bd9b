using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Loading;

/// <summary>How the loading screen looks: a tip from the notebook, and the touchline that is drawn below it.</summary>
public static class LoadingScreen
{
    private const int OverEverything = 900;

    public static void Create()
    {
        var owner = new SceneObject("AsyncLoader");
        var canvas = new SceneObject("LoadingScreen", owner.Transform, new RectTransform().Stretch()).Add(new Canvas { Order = OverEverything });
        var group = canvas.Owner.Add(new CanvasGroup { Alpha = 0f });
        Backdrop.AddTo(canvas);
        // Nobody should press what he doesn't see.
        canvas.Owner.Add(new FocusArea { Modal = true });
        var frame = canvas.AddFrame();
        var page = frame.AddPage("Tip", 320f, 216f, 640f, 204f);
        page.AddText("Title", "", Lettering.Label, 32f, 44f, 576f, 24f, colour: Look.Pen2).InTheirLanguage("loading_tip_title");
        var tip = page.AddParagraph("Text", "", new TextStyle(Face.Body, 20f, 28f), 32f, 76f, 576f, 112f);
        var whereTo = frame.AddText("Loading", "", Lettering.Heading, 72f, 560f, 800f, 32f);
        var percent = frame.AddText("Percent", "0%", Lettering.Number(26f), 1008f, 560f, 200f, 32f, TextAlign.End);
        var line = frame.AddRect("Line", 72f, 604f, 1136f, 24f).Add(new ProgressLine());

        owner.Add(new AsyncLoader
        {
            loadingScreen = canvas.Owner,
            group = group,
            line = line,
            percentText = percent,
            tipText = tip,
            whereToText = whereTo,
            // The bar must not be slower than what it reports.
            fillSpeed = 4f,
            catchUpSpeed = 3f,
            completeFillTime = 0.2f,
        });
    }
}
