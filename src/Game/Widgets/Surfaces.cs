using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>What widgets lie on: it decides how they look.</summary>
public abstract class Surface : Graphic
{
    protected Surface() => BlocksPointer = true;

    public abstract bool IsPaper { get; }

    internal static bool IsPaperUnder(Component widget) => widget.Owner.GetInParents<Surface>(includeInactive: true) is { IsPaper: true };
}

/// <summary>A dark panel for live controls and everything over the pitch.</summary>
public sealed class InkPanel : Surface
{
    public override bool IsPaper => false;

    protected override void Paint(Painter painter) => painter.Sprite(Boxes.InkPanel, 0f, 0f, painter.Width, painter.Height, Colour);
}

/// <summary>A page of the referee's notebook, punched at the top edge: what is written down and what people say.</summary>
public sealed class Page : Surface
{
    public const float Band = 22f;
    private const float HoleEvery = 18f;
    private static readonly Sprite band = new(20f, Band, brush => brush.Box(0f, 0f, 20f, Band + 10f, 4f, Look.PaperBand)) { Border = 5f };
    private static readonly Sprite hole = new(8f, 8f, brush => brush.Circle(4f, 4f, 3.5f, Colour.Hex("#0D1519")));

    public override bool IsPaper => true;

    protected override void Paint(Painter painter)
    {
        float width = painter.Width;
        painter.Sprite(Boxes.Page, 0f, 0f, width, painter.Height, Colour);
        painter.Sprite(band, 0f, 0f, width, Band, Colour);
        // Spread evenly, so that both edges end on a whole hole.
        int holes = (int)(width / HoleEvery);
        float step = holes > 1 ? (width - HoleEvery) / (holes - 1) : 0f;
        for (int i = 0; i < holes; i++) painter.Sprite(hole, HoleEvery / 2f - 4f + i * step, Band / 2f - 4f, Colour);
    }
}
