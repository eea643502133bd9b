using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.UI;

/// <summary>Draws every canvas over the scene, with as little work as the picture allows.</summary>
internal static class ScreenPainter
{
    private static readonly Atlas atlas = new();
    private static readonly LiveTexts liveTexts = new();
    private static readonly Painter painter = new(atlas, liveTexts);
    private static bool isStale;

    static ScreenPainter()
    {
        Texts.LocaleChanged += _ => isStale = true;
        // What the last scene showed makes room for the next.
        SceneManager.SceneLoaded += _ => isStale = true;
    }

    public static void Draw()
    {
        Layout.ArrangeAll();
        liveTexts.NextPicture();
        float scale = ScreenSpace.Scale;
        if (isStale || atlas.Scale != scale)
        {
            atlas.Clear(scale);
            liveTexts.Unload();
            isStale = false;
        }

        painter.Now = GameTime.RealNow - (1f - GameWindow.Interpolation) * GameTime.StepSeconds;
        var canvases = Canvas.Shown;
        Paint(canvases);
        // A full atlas is begun anew with what is on screen now, and a larger one if even that doesn't fit.
        for (int attempt = 0; atlas.IsFull && attempt < 3; attempt++)
        {
            atlas.Clear(scale, grow: attempt > 0);
            Paint(canvases);
        }

        atlas.NextPicture();
        for (int i = 0; i < canvases.Count; i++) canvases[i].Picture.Draw(canvases[i].KeepsPicture);
    }

    public static void Unload()
    {
        atlas.Unload();
        liveTexts.Unload();
        isStale = true;
    }

    private static void Paint(IReadOnlyList<Canvas> canvases)
    {
        for (int i = 0; i < canvases.Count; i++)
        {
            var canvas = canvases[i];
            painter.Begin(canvas.Picture.Next(), !canvas.KeepsPicture);
            if (canvas.Transform is not RectTransform root) continue;
            painter.PaintTree(root, RectFrame.Window);
            if (Focus.Current is { } focused && focused.Transform.IsBelow(root)) painter.PaintFocus(focused);
        }
    }
}
