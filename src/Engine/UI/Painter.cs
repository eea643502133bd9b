using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.UI;

/// <summary>
/// What a <see cref="Graphic"/> paints itself with: sprites, fills and texts in its own rectangle, in canvas units
/// from its top left. For languages read from right to left the measures are mirrored by themselves.
/// </summary>
public sealed partial class Painter
{
    private readonly Atlas atlas;
    private readonly LiveTexts liveTexts;
    private readonly Proofreader? proofreader;
    private QuadList quads = new();
    private Vector2 origin;
    private Matrix3x2 fromFlat;
    private bool isUpright;
    private bool inPlay;
    private float alpha;
    private ClipBox clip;

    internal Painter(Atlas atlas, LiveTexts liveTexts)
    {
        this.atlas = atlas;
        this.liveTexts = liveTexts;
    }

    /// <summary>Paints nothing and hands every text to a reader.</summary>
    internal Painter(Proofreader proofreader) : this(Atlas.Blind(), new LiveTexts()) => this.proofreader = proofreader;

    /// <summary>Only the room for texts is looked at: what comes and goes counts as if it were there.</summary>
    public bool IsProofreading => proofreader is not null;

    /// <summary>Of the rectangle that is painted.</summary>
    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>True where the layout runs from right to left.</summary>
    public bool IsMirrored { get; private set; }

    /// <summary>Real time of this picture, between two steps of logic: what moves on the screen follows it.</summary>
    public double Now { get; internal set; }

    /// <summary>Pixels to a canvas unit, for hairlines.</summary>
    public float Scale => atlas.Scale;

    public void Fill(float x, float y, float width, float height, Colour colour)
    {
        var box = ToPixels(x, y, width, height);
        Emit(box, atlas.White, colour);
    }

    /// <summary>Draws a sprite into a box. Without a stretching middle it keeps its own size where the two nearly agree.</summary>
    public void Sprite(Sprite sprite, float x, float y, float width, float height, Colour colour)
    {
        var region = atlas.Of(sprite);
        if (region.Width == 0) return;
        float margin = sprite.Margin;
        var box = ToPixels(x - margin, y - margin, width + 2f * margin, height + 2f * margin);
        if (sprite.Border > 0f)
        {
            EmitStretched(box, region, MathF.Round((sprite.Border + margin) * Scale), colour);
            return;
        }

        if (MathF.Abs(box.Width - region.Width) < 2f && MathF.Abs(box.Height - region.Height) < 2f)
            box = box with { Right = box.Left + region.Width, Bottom = box.Top + region.Height };
        Emit(box, region, colour, turned: sprite.Mirrors && IsMirrored);
    }

    public void Sprite(Sprite sprite, float x, float y, Colour colour) => Sprite(sprite, x, y, sprite.Width, sprite.Height, colour);

    /// <summary>Draws a sprite turned over sideways, upside down, or both.</summary>
    public void Flipped(Sprite sprite, float x, float y, bool sideways, bool upsideDown, Colour colour)
    {
        var region = atlas.Of(sprite);
        if (region.Width == 0) return;
        var box = ToPixels(x, y, sprite.Width, sprite.Height);
        Emit(box with { Right = box.Left + region.Width, Bottom = box.Top + region.Height }, region, colour, upsideDown, sideways);
    }

    /// <summary>The part of a sprite that a clock's hand has passed, clockwise from the top.</summary>
    public void Wedge(Sprite sprite, float x, float y, float width, float height, float share, Colour colour)
    {
        var region = atlas.Of(sprite);
        if (region.Width == 0) return;
        var box = ToPixels(x, y, width, height);
        float end = Scalars.Clamp01(share) * 8f;
        // Eighths of a turn: each ends at a corner or in the middle of an edge of the box.
        for (int eighth = 0; eighth < end; eighth++)
            EmitSlice(box, region, eighth, MathF.Min(eighth + 1f, end), colour);
    }

    public void Picture(Texture texture, float x, float y, float width, float height, Colour colour)
    {
        if (proofreader is not null) return;
        // What a camera has drawn changes by itself.
        quads.IsLive |= texture is RenderTexture;
        var region = new Region(texture.GpuId, 1f, 1f, 0, 0, 1, 1);
        Emit(ToPixels(x, y, width, height), region, colour);
    }

    internal void Begin(QuadList into, bool isInPlay)
    {
        quads = into;
        quads.Clear();
        inPlay = isInPlay;
        alpha = 1f;
        clip = ClipBox.Everything;
    }

    /// <summary>Paints an object and what hangs below it.</summary>
    internal void PaintTree(RectTransform rect, in RectFrame parent)
    {
        var owner = rect.Owner;
        var entrance = owner.Get<Entrance>();
        if (!owner.ActiveSelf && entrance?.IsLeaving(Now) != true) return;
        var frame = rect.FrameIn(parent);
        var (alphaBefore, clipBefore) = (alpha, clip);
        if (entrance is not null)
        {
            frame = entrance.Move(frame, Now);
            alpha *= entrance.Alpha(Now);
        }

        bool entered = false;
        // Lists are walked by index here: this runs for every object of every picture and must leave no garbage.
        for (int i = 0; i < owner.Components.Count; i++)
        {
            var component = owner.Components[i];
            if (!component.Enabled) continue;
            switch (component)
            {
                case CanvasGroup group:
                    alpha *= Scalars.Clamp01(group.Alpha);
                    break;
                case ScrollView:
                    clip = clip.Within(Enter(frame));
                    entered = true;
                    break;
                case Graphic graphic when alpha > 0f:
                    if (!entered) Enter(frame);
                    entered = true;
                    if (proofreader is not null) proofreader.Reading = owner;
                    graphic.Paint(this);
                    break;
            }
        }

        for (int i = 0; i < rect.Children.Count && alpha > 0f; i++)
            if (rect.Children[i] is RectTransform below) PaintTree(below, frame);
        (alpha, clip) = (alphaBefore, clipBefore);
    }

    internal void PaintFocus(Control control)
    {
        (alpha, clip) = (CanvasGroup.AlphaOf(control.Transform), ClipBox.Everything);
        if (alpha <= 0f || control.Owner.GetInParents<Entrance>() is { } entrance && entrance.IsComing(Now)) return;
        Enter(control.Rect.Frame);
        var components = control.Owner.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Graphic { Enabled: true } graphic) graphic.PaintFocus(this);
    }

    /// <summary>Makes a rectangle the one that is painted; gives its place in pixels.</summary>
    private ClipBox Enter(in RectFrame frame)
    {
        var size = frame.Size;
        (Width, Height, IsMirrored) = (size.X, size.Y, frame.Mirrored);
        var fromTopLeft = new Matrix3x2(1f, 0f, 0f, -1f, -frame.Pivot.X * size.X, (1f - frame.Pivot.Y) * size.Y);
        var toWindow = new Matrix3x2(1f, 0f, 0f, -1f, 0f, ScreenSpace.Size.Y);
        var whole = fromTopLeft * frame.ToScreen * toWindow;
        isUpright = whole.M12 == 0f && whole.M21 == 0f && MathF.Abs(whole.M11 - Scale) < 1e-4f && MathF.Abs(whole.M22 - Scale) < 1e-4f;
        origin = isUpright ? whole.Translation : Vector2.Zero;
        fromFlat = Matrix3x2.CreateScale(1f / Scale) * whole;
        if (isUpright) return ToPixels(0f, 0f, size.X, size.Y);
        var (a, c) = (Vector2.Transform(Vector2.Zero, whole), Vector2.Transform(size, whole));
        return new ClipBox(MathF.Min(a.X, c.X), MathF.Min(a.Y, c.Y), MathF.Max(a.X, c.X), MathF.Max(a.Y, c.Y));
    }

    private ClipBox ToPixels(float x, float y, float width, float height)
    {
        if (IsMirrored) x = Width - x - width;
        return new ClipBox(
            MathF.Round(origin.X + x * Scale),
            MathF.Round(origin.Y + y * Scale),
            MathF.Round(origin.X + (x + width) * Scale),
            MathF.Round(origin.Y + (y + height) * Scale));
    }
}

/// <summary>A box in pixels from the top left.</summary>
internal readonly record struct ClipBox(float Left, float Top, float Right, float Bottom)
{
    public static readonly ClipBox Everything = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    public float Width => Right - Left;

    public float Height => Bottom - Top;

    public ClipBox Within(in ClipBox other) =>
        new(MathF.Max(Left, other.Left), MathF.Max(Top, other.Top), MathF.Min(Right, other.Right), MathF.Min(Bottom, other.Bottom));
}
