using System.Numerics;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>One segment of a <see cref="CircleSelector"/>: its colours, what it does, and whether it can be chosen.</summary>
public class Button : Graphic
{
    public string id { get; set; } = "";

    /// <summary>Runs when the segment is confirmed.</summary>
    public WiredEvent action { get; } = new();

    public Sprite? image { get; set; }

    /// <summary>A locked segment is dimmed and only closes the menu.</summary>
    public bool unlocked { get; set; }

    public bool useCustomColor { get; set; }

    /// <summary>In place of the ring's accent.</summary>
    public Colour customColor { get; set; }

    public bool useHoverColor { get; set; }

    /// <summary>What the segment fades to while it is pointed at.</summary>
    public Colour hoverColor { get; set; } = Colour.White;

    public Colour currentColor => Colour;

    protected CircleSelector Ring { get; private set; } = null!;

    /// <summary>Place in the ring, clockwise from the top.</summary>
    protected int Index { get; private set; }

    /// <summary>From the middle of the ring to the segment, as a picture counts: y down.</summary>
    protected Vector2 Direction { get; private set; }

    public void SetColor(Colour colour) => Colour = colour;

    public virtual void ExecuteAction() => action.Raise();

    internal void Join(CircleSelector ring, int index, float angle)
    {
        (Ring, Index) = (ring, index);
        var (sine, cosine) = MathF.SinCos(angle * Rotations.ToRadians);
        Direction = new Vector2(sine, -cosine);
        Rect.AnchorMin = Rect.AnchorMax = new Vector2(0.5f);
        Rect.AnchoredPosition = new Vector2(sine, cosine) * ring.radius;
        Rect.LocalScale = Vector3.One;
    }

    /// <summary>Called in each frame of the open ring, before anything is pointed at.</summary>
    protected internal virtual void RefreshLock() { }

    protected override void Paint(Painter painter)
    {
        if (image is not null) painter.Sprite(image, 0f, 0f, painter.Width, painter.Height, Colour);
    }
}
