using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>The assistant's flag at the focused control, with a ring around it. It travels from the one before.</summary>
internal static class FocusFlag
{
    private const float TravelSeconds = 0.09f;
    private static readonly Sprite onInk = Build(Look.Chalk);
    private static readonly Sprite onPaper = Build(Look.Pen);

    public static void Paint(Painter painter, bool paper)
    {
        var colour = paper ? Look.Pen : Look.Chalk;
        painter.Sprite(Boxes.FocusRing, -5f, -5f, painter.Width + 10f, painter.Height + 10f, colour);
        var (x, y) = Travel(painter);
        painter.Fill(x - 5f, y + 4f, 3f, painter.Height + 1f, colour);
        painter.Sprite(paper ? onPaper : onInk, x - 26f, y - 18f, Colour.White);
    }

    /// <summary>The flag alone, as a mark on a way: its staff stands at a place and flies to the left.</summary>
    public static void PaintMarker(Painter painter, float x, float foot, float height, bool paper = false)
    {
        painter.Fill(x - 1.5f, foot - height, 3f, height, paper ? Look.Pen : Look.Chalk);
        painter.Sprite(paper ? onPaper : onInk, x - 22.5f, foot - height - 2f, Colour.White);
    }

    /// <summary>How far the flag still is from its place.</summary>
    private static (float X, float Y) Travel(Painter painter)
    {
        float left = Motion.Remaining(painter.Now, Focus.ChangedAt, TravelSeconds);
        if (left <= 0f || Focus.Current is not { } now || Focus.Previous is not { } before || !before.IsActiveAndEnabled) return (0f, 0f);
        var way = (before.Rect.ScreenCentre - now.Rect.ScreenCentre) / painter.Scale;
        float wider = (now.Rect.ActualSize.X - before.Rect.ActualSize.X) / 2f, higher = (now.Rect.ActualSize.Y - before.Rect.ActualSize.Y) / 2f;
        return (((painter.IsMirrored ? -way.X : way.X) + wider) * left, (higher - way.Y) * left);
    }

    private static Sprite Build(Colour staff) => new(26f, 26f, brush =>
    {
        var dark = Look.Ink900;
        brush.Line(22.5f, 3f, 22.5f, 20f, 5.5f, dark);
        brush.Shape("M21 3.5L1 2v17.5l20 1.5z", 0f, 0f, 1f, dark);
        brush.Trace("M21 3.5L1 2v17.5l20 1.5z", 0f, 0f, 1f, 3f, dark);
        brush.Shape("M21 3.5l-10-.75v9L21 12.25z", 0f, 0f, 1f, Look.Flag);
        brush.Shape("M11 2.75L1 2v8.75l10 1z", 0f, 0f, 1f, Look.Chalk);
        brush.Shape("M21 12.25l-10-.5v8.5l10 .75z", 0f, 0f, 1f, Look.Chalk);
        brush.Shape("M11 11.75L1 10.75v8.75l10 .75z", 0f, 0f, 1f, Look.Flag);
        brush.Line(22.5f, 1.5f, 22.5f, 26f, 3f, staff);
    }) { Mirrors = true };
}
