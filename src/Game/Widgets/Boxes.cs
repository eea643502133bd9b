using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>The stretching boxes that panels, pages and buttons are made of.</summary>
internal static class Boxes
{
    public const float ButtonRadius = 6f;
    private const float ShadowDrop = 10f;
    private const float ShadowBlur = 28f;
    private const float ShadowReach = 38f;

    public static readonly Sprite InkPanel = Raised(8f, Look.InkPanel, Colour.White.WithOpacity(0.11f), 0.40f);
    public static readonly Sprite Page = Raised(6f, Look.Paper, Colour.White, 0.50f);

    public static readonly Sprite Button = Pressable(Look.Ink600, 0.14f, 0.27f);
    public static readonly Sprite ButtonHover = Pressable(Look.InkHover, 0.14f, 0.27f);
    public static readonly Sprite ButtonFocused = Pressable(Look.Flag, 0.44f, 0.20f);
    public static readonly Sprite ButtonPressed = Pressable(Look.FlagPressed, 0.44f, 0.20f);
    public static readonly Sprite ButtonDisabled = Outlined(ButtonRadius, Look.Ink700, Look.InkLine, 1f);
    public static readonly Sprite PaperButton = Outlined(ButtonRadius, Look.Paper2, Look.PaperEdge, 1f, lip: 0.07f);
    public static readonly Sprite PaperButtonDisabled = Outlined(ButtonRadius, Look.PaperDisabled, Look.PaperEdge, 1.5f);
    public static readonly Sprite Choices = Outlined(ButtonRadius, Look.Ink900, Look.InkLine, 1.5f);

    /// <summary>White, to be tinted.</summary>
    public static readonly Sprite Round6 = Plain(6f);

    public static readonly Sprite Round4 = Plain(4f);
    public static readonly Sprite Round3 = Plain(3f);

    /// <summary>White ring, 3 thick, around a button at a distance of 2.</summary>
    public static readonly Sprite FocusRing = new(30f, 30f, brush => brush.Outline(0f, 0f, 30f, 30f, ButtonRadius + 5f, 3f, Colour.White)) { Border = 13f };

    public static Sprite Plain(float radius)
    {
        float size = 2f * radius + 4f;
        return new Sprite(size, size, brush => brush.Box(0f, 0f, size, size, radius, Colour.White)) { Border = radius + 1f };
    }

    public static Sprite Outlined(float radius, Colour fill, Colour line, float thickness, float lip = 0f)
    {
        float size = 2f * radius + 10f;
        return new Sprite(size, size, brush =>
        {
            brush.Box(0f, 0f, size, size, radius, lip > 0f ? Colour.Lerp(fill, Colour.Black, lip) : fill);
            if (lip > 0f) brush.Box(0f, 0f, size, size - 3f, radius, fill);
            brush.Outline(0f, 0f, size, size, radius, thickness, line);
        }) { Border = radius + 4f };
    }

    /// <summary>A button's body: a light line on top and a dark lip of 3 at the bottom.</summary>
    private static Sprite Pressable(Colour fill, float light, float dark)
    {
        const float size = 24f;
        return new Sprite(size, size, brush =>
        {
            brush.Box(0f, 0f, size, size / 2f, ButtonRadius, Colour.Lerp(fill, Colour.White, light));
            brush.Box(0f, size / 2f, size, size / 2f, ButtonRadius, Colour.Lerp(fill, Colour.Black, dark));
            brush.Box(0f, 1f, size, size - 4f, ButtonRadius, fill);
        }) { Border = 10f };
    }

    /// <summary>A panel that stands above the pitch.</summary>
    private static Sprite Raised(float radius, Colour fill, Colour top, float shadow)
    {
        const float size = 72f;
        return new Sprite(size, size, brush =>
        {
            brush.Shadow(0f, 0f, size, size, radius, ShadowDrop, ShadowBlur, Look.Shadow.WithOpacity(shadow));
            brush.Outline(-1f, -1f, size + 2f, size + 2f, radius + 1f, 1f, Look.Shadow.WithOpacity(shadow));
            brush.Box(0f, 0f, size, size, radius, fill);
            brush.Box(radius, 0f, size - 2f * radius, 1f, 0f, top);
        }) { Border = 34f, Margin = ShadowReach };
    }
}
