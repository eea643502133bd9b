namespace Whistlemark.Engine.UI;

/// <summary>Something that paints itself into its rectangle.</summary>
public abstract class Graphic : Component
{
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>True for panels: the pointer doesn't reach through to what lies behind.</summary>
    public bool BlocksPointer { get; set; }

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>Called for each picture. Reads the game's state and writes none.</summary>
    protected internal abstract void Paint(Painter painter);

    /// <summary>The highlight of a focused control, painted over everything else on its canvas.</summary>
    protected internal virtual void PaintFocus(Painter painter) { }
}
