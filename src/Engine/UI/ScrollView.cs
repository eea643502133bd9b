using System.Numerics;
using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>Shows a part of something taller than itself: by wheel, by dragging, and by following the focus.</summary>
public sealed class ScrollView : Component, IPointerHandler
{
    private const float WheelStep = 48f;
    private float offset;
    private float grabbed;

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>What is scrolled: anchored to the top of this rectangle, with a height of its own.</summary>
    public RectTransform? Content { get; set; }

    /// <summary>How far down the content is pushed through, in canvas units.</summary>
    public float Offset
    {
        get => offset;
        set
        {
            if (Content is not { Owner.IsDestroyed: false }) return;
            offset = Math.Clamp(value, 0f, Range);
            Content.AnchoredPosition = Content.AnchoredPosition with { Y = offset - (1f - Content.Pivot.Y) * Content.Size.Y };
        }
    }

    /// <summary>1 at the top, 0 at the end.</summary>
    public float Position
    {
        get => Range > 0f ? 1f - offset / Range : 1f;
        set => Offset = (1f - value) * Range;
    }

    public float Range => Content is { Owner.IsDestroyed: false } ? MathF.Max(0f, Content.Size.Y - Rect.ActualSize.Y) : 0f;

    public void ScrollBy(float notches) => Offset -= notches * WheelStep;

    /// <summary>Scrolls just so far that a rectangle inside is seen whole.</summary>
    public void Reveal(RectTransform inside)
    {
        var height = Rect.ActualSize.Y;
        var centre = Rect.ToLocal(inside.ScreenCentre) + (Rect.Pivot - new Vector2(0.5f)) * Rect.ActualSize;
        float over = centre.Y + inside.ActualSize.Y / 2f - height / 2f, under = -height / 2f - (centre.Y - inside.ActualSize.Y / 2f);
        if (over > 0f) Offset -= over;
        else if (under > 0f) Offset += under;
    }

    void IPointerHandler.OnPointerDown(PointerEvent pointer) => grabbed = pointer.Position.Y / ScreenSpace.Scale - offset;

    void IPointerHandler.OnPointerDrag(PointerEvent pointer) => Offset = pointer.Position.Y / ScreenSpace.Scale - grabbed;

    void IPointerHandler.OnPointerUp(PointerEvent pointer) { }
}
