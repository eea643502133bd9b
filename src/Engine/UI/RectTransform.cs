using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>
/// The place of something flat: a rectangle that hangs on anchors in its parent's rectangle. Lengths are
/// canvas units, y goes up. <see cref="Place(float, float, float, float, Corner)"/> takes the measures of a
/// drawing instead, with y down from the top.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 half = new(0.5f);

    /// <summary>Bottom left anchor, as a share of the parent's rectangle.</summary>
    public Vector2 AnchorMin { get; set; } = half;

    /// <summary>Top right anchor. Where the two anchors differ, the rectangle stretches with its parent.</summary>
    public Vector2 AnchorMax { get; set; } = half;

    /// <summary>The point of the rectangle, as a share of it, that is placed, turned and scaled about.</summary>
    public Vector2 Pivot { get; set; } = half;

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition { get; set; }

    /// <summary>Width and height, on top of what the anchors span.</summary>
    public Vector2 Size { get; set; }

    /// <summary>Below here positions are not mirrored for languages that are read from right to left.</summary>
    public bool KeepsDirection { get; set; }

    /// <summary>Width and height as they result from the parent.</summary>
    public Vector2 ActualSize => Frame.Size;

    /// <summary>Middle of the rectangle on the screen, in pixels from the bottom left.</summary>
    public Vector2 ScreenCentre
    {
        get
        {
            var frame = Frame;
            return Vector2.Transform((half - Pivot) * frame.Size, frame.ToScreen);
        }
    }

    /// <summary>Pixels from the middle of the rectangle to the middle of its upper edge.</summary>
    public float ScreenRadius()
    {
        var frame = Frame;
        return Vector2.TransformNormal(new Vector2(0f, frame.Size.Y / 2f), frame.ToScreen).Length();
    }

    /// <summary>Where the rectangle lies, worked out from the window down to here.</summary>
    internal RectFrame Frame => FrameIn(Parent is RectTransform parent ? parent.Frame : RectFrame.Window);

    /// <summary>
    /// Places the rectangle like a drawing does: its distance from a corner of the parent, and its size. From a
    /// right or bottom corner the distances count inwards; from a middle they count right and down.
    /// </summary>
    public RectTransform Place(float x, float y, float width, float height, Corner corner = Corner.TopLeft)
    {
        AnchorMin = AnchorMax = corner.ToAnchor();
        Size = new Vector2(width, height);
        float right = AnchorMin.X < 1f ? x : -x, up = AnchorMin.Y > 0f ? -y : y;
        AnchoredPosition = new Vector2(right, up) + (Pivot - AnchorMin) * Size;
        return this;
    }

    /// <summary>Fills the parent's rectangle, less a margin.</summary>
    public RectTransform Stretch(float margin = 0f)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        Size = new Vector2(-2f * margin);
        AnchoredPosition = (Pivot - half) * Size;
        return this;
    }

    /// <summary>Changes the size and leaves the corner that the rectangle hangs on where it is.</summary>
    public void Resize(float width, float height)
    {
        var size = new Vector2(width, height);
        if (size == Size) return;
        AnchoredPosition += (Pivot - AnchorMin) * (size - Size);
        Size = size;
    }

    /// <summary>A point of the screen as seen from the pivot, in canvas units.</summary>
    public Vector2 ToLocal(Vector2 screenPoint) =>
        Matrix3x2.Invert(Frame.ToScreen, out var inverse) ? Vector2.Transform(screenPoint, inverse) : Vector2.Zero;

    public bool Contains(Vector2 screenPoint) => Frame.Contains(screenPoint);

    internal RectFrame FrameIn(in RectFrame parent)
    {
        var size = Size + (AnchorMax - AnchorMin) * parent.Size;
        var place = (AnchorMin + (AnchorMax - AnchorMin) * Pivot) * parent.Size + AnchoredPosition;
        if (parent.Mirrored) place.X = parent.Size.X - place.X + (2f * Pivot.X - 1f) * size.X;
        place -= parent.Pivot * parent.Size;

        var scale = LocalScale;
        var turn = LocalRotation;
        var toParent = Matrix3x2.CreateTranslation(place);
        if (scale != Vector3.One) toParent = Matrix3x2.CreateScale(scale.X, scale.Y) * toParent;
        if (!turn.IsIdentity)
        {
            // What is tilted out of the screen looks narrower.
            var seen = Matrix4x4.CreateFromQuaternion(turn);
            float sideways = parent.Mirrored ? -1f : 1f;
            toParent = new Matrix3x2(seen.M11, sideways * seen.M12, sideways * seen.M21, seen.M22, 0f, 0f) * toParent;
        }

        return new RectFrame(size, Pivot, toParent * parent.ToScreen, parent.Mirrored && !KeepsDirection);
    }
}

/// <summary>A rectangle worked out: its size, and the way from its pivot to pixels of the screen.</summary>
internal readonly record struct RectFrame(Vector2 Size, Vector2 Pivot, Matrix3x2 ToScreen, bool Mirrored)
{
    public bool Contains(Vector2 screenPoint)
    {
        if (!Matrix3x2.Invert(ToScreen, out var inverse)) return false;
        var place = Vector2.Transform(screenPoint, inverse) + Pivot * Size;
        return place.X >= 0f && place.Y >= 0f && place.X <= Size.X && place.Y <= Size.Y;
    }

    public static RectFrame Window =>
        new(ScreenSpace.CanvasSize, Vector2.Zero, Matrix3x2.CreateScale(ScreenSpace.Scale), ScreenSpace.RightToLeft);
}
