using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>What lies behind a menu: the dark of the dressing room with a pitch drawn on the wall.</summary>
public sealed class Backdrop : Graphic
{
    private const float Circle = 300f, Thickness = 3f;

    private static readonly Colour line = Colour.Hex("#142027");
    private static readonly Sprite circle =
        new(Circle, Circle, static brush => brush.Ring(Circle / 2f, Circle / 2f, Circle / 2f - Thickness, Thickness, Colour.White));

    public Backdrop() => BlocksPointer = true;

    /// <summary>Fills the window behind a screen, however wide it is.</summary>
    public static void AddTo(Canvas canvas) => canvas.Transform.AddStretched("Backdrop").Add(new Backdrop());

    protected override void Paint(Painter painter)
    {
        float width = painter.Width, height = painter.Height, middle = width / 2f;
        painter.Fill(0f, 0f, width, height, Look.Ink900);
        painter.Fill(middle - Thickness / 2f, 0f, Thickness, height, line);
        painter.Sprite(circle, middle - Circle / 2f, (height - Circle) / 2f, line);
        for (int side = -1; side <= 1; side += 2)
        {
            float box = middle + side * 450f;
            painter.Fill(box - Thickness / 2f, height / 2f - 190f, Thickness, 380f, line);
            float edge = side < 0 ? 0f : box;
            float reach = side < 0 ? box : width - box;
            painter.Fill(edge, height / 2f - 190f, reach, Thickness, line);
            painter.Fill(edge, height / 2f + 190f, reach, Thickness, line);
        }
    }
}
