using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>
/// Puts the active children in order, whenever the screen is drawn or pointed at. Children keep their own size
/// unless they stretch.
/// </summary>
public abstract class Layout : Component
{
    private static readonly List<Layout> live = [];
    private int depth;

    public float Gap { get; set; }

    public float Padding { get; set; }

    /// <summary>True makes the rectangle as large as its content.</summary>
    public bool FitsContent { get; set; }

    protected RectTransform Rect => (RectTransform)Transform;

    /// <summary>Arranges the children now instead of before the next picture.</summary>
    public void Arrange()
    {
        if (FitsContent) Fit();
        Place();
    }

    internal static void ArrangeAll()
    {
        if (live.Count == 0) return;
        // Sizes grow from the innermost outwards, places follow from the outermost inwards.
        for (int i = live.Count - 1; i >= 0; i--)
            if (live[i].FitsContent) live[i].Fit();
        foreach (var layout in live) layout.Place();
    }

    protected abstract void Fit();

    protected abstract void Place();

    protected static bool Takes(Transform child) => child.Owner.ActiveSelf && child is RectTransform;

    protected internal override void OnEnable()
    {
        depth = 0;
        for (var above = Transform.Parent; above is not null; above = above.Parent) depth++;
        int place = live.Count;
        while (place > 0 && live[place - 1].depth > depth) place--;
        live.Insert(place, this);
    }

    protected internal override void OnDisable() => live.Remove(this);
}

/// <summary>One row or column.</summary>
public sealed class Stack : Layout
{
    /// <summary>True lays the children side by side, false one below the other.</summary>
    public bool Sideways { get; set; }

    /// <summary>True makes the children as high as a row or as wide as a column.</summary>
    public bool Stretches { get; set; }

    protected override void Fit()
    {
        float along = -Gap, across = 0f;
        for (int i = 0; i < Rect.Children.Count; i++)
        {
            var child = Rect.Children[i];
            if (!Takes(child)) continue;
            var size = ((RectTransform)child).Size;
            along += Gap + (Sideways ? size.X : size.Y);
            across = MathF.Max(across, Sideways ? size.Y : size.X);
        }

        along = MathF.Max(0f, along) + 2f * Padding;
        across = Stretches ? (Sideways ? Rect.Size.Y : Rect.Size.X) : across + 2f * Padding;
        Rect.Resize(Sideways ? along : across, Sideways ? across : along);
    }

    protected override void Place()
    {
        float place = Padding;
        var room = Rect.ActualSize - new Vector2(2f * Padding);
        for (int i = 0; i < Rect.Children.Count; i++)
        {
            var child = Rect.Children[i];
            if (!Takes(child)) continue;
            var rect = (RectTransform)child;
            var size = rect.Size;
            if (Stretches) size = Sideways ? size with { Y = room.Y } : size with { X = room.X };
            if (Sideways) rect.Place(place, Padding + (room.Y - size.Y) / 2f, size.X, size.Y);
            else rect.Place(Padding, place, size.X, size.Y);
            place += Gap + (Sideways ? size.X : size.Y);
        }
    }
}
