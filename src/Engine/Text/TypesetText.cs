using SkiaSharp;
using Topten.RichTextKit;
using Whistlemark.Engine.Localization;

namespace Whistlemark.Engine.Text;

/// <summary>A text that is shaped, broken into lines and ready to be painted, in pixels.</summary>
internal sealed class TypesetText
{
    /// <summary>A line that is too long becomes so much smaller at the most, before it is cut.</summary>
    public const float LeastShrink = 0.85f;

    // Of the Latin faces. Companions sit on the same lines, however tall they think they are.
    private const float Ascent = 1.069f;
    private const float Descent = 0.293f;

    private static readonly TextPaintOptions smooth = new()
    {
        Edging = SKFontEdging.Antialias,
        SubpixelPositioning = true,
        Hinting = SKFontHinting.None,
    };

    private readonly List<TextBlock> lines = [];
    private readonly TextAlign align;
    private readonly float lineHeight;
    private readonly float size;
    private readonly SKColor ink;
    private readonly SKColor halo;
    private readonly float haloWidth;

    /// <param name="scale">Pixels to a canvas unit.</param>
    /// <param name="room">Width in pixels that the text may take; 0 for any.</param>
    public TypesetText(string text, TextStyle style, float scale, float room = 0f, bool wraps = false, TextAlign align = TextAlign.Start)
        : this(text, style, scale, SKColors.White, SKColors.Empty, 0f, room, wraps, align)
    {
    }

    /// <summary>In a colour of its own, with a halo around its letters.</summary>
    public TypesetText(string text, TextStyle style, float scale, SKColor ink, SKColor halo, float haloWidth,
        float room = 0f, bool wraps = false, TextAlign align = TextAlign.Start)
    {
        (this.align, this.ink, this.halo, this.haloWidth) = (align, ink, halo, haloWidth);
        size = style.Size * scale;
        if (wraps) Break(text, style.Face, room);
        else Squeeze(text, style.Face, room);
        lineHeight = style.LineHeight > 0f ? style.LineHeight * scale : size * (Ascent + Descent);
        foreach (var line in lines) Width = MathF.Max(Width, line.MeasuredWidth);
        // Slanted letters and accents reach out of their line.
        Overhang = MathF.Ceiling(size * 0.25f) + 1f;
    }

    public float Width { get; }

    public float Height => lineHeight * lines.Count;

    /// <summary>Room that is needed around the text for what reaches out of it.</summary>
    public float Overhang { get; }

    /// <summary>Width of a text on one line, in the units of the style.</summary>
    public static float Measure(string text, TextStyle style) => new TypesetText(text, style, 1f).Width;

    public void Paint(SKCanvas canvas, float x, float y)
    {
        float baseline = y + (lineHeight - (Ascent + Descent) * size) / 2f + Ascent * size;
        foreach (var line in lines)
        {
            float start = align switch
            {
                TextAlign.Centre => (Width - line.MeasuredWidth) / 2f,
                TextAlign.End => Width - line.MeasuredWidth,
                _ => 0f,
            };
            // An empty line only takes its room.
            if (line.Lines.Count > 0) line.Paint(canvas, new SKPoint(x + start, MathF.Round(baseline) - line.Lines[0].BaseLine), smooth);
            baseline += lineHeight;
        }
    }

    private void Squeeze(string text, Face face, float room)
    {
        var direction = DirectionOf(text);
        var line = Shape(text, face, size, direction);
        if (room > 0f && line.MeasuredWidth > room)
        {
            float shrink = MathF.Max(LeastShrink, room / line.MeasuredWidth * 0.995f);
            line = Shape(text, face, size * shrink, direction);
            if (line.MeasuredWidth > room + 0.5f)
            {
                line.MaxWidth = room;
                line.MaxLines = 1;
                line.EllipsisEnabled = true;
            }
        }

        lines.Add(line);
    }

    private void Break(string text, Face face, float room)
    {
        // Only the places of the breaks are taken: each line is then set for itself, on even lines in every script.
        foreach (string paragraph in text.Split('\n'))
        {
            var direction = DirectionOf(paragraph);
            var whole = Shape(paragraph, face, size, direction);
            if (room > 0f) whole.MaxWidth = room;
            if (whole.Lines.Count <= 1)
            {
                lines.Add(whole);
                whole.MaxWidth = null;
                continue;
            }

            var letters = new Topten.RichTextKit.Utils.Utf32Buffer(paragraph);
            foreach (var line in whole.Lines)
                lines.Add(Shape(letters.GetString(line.Start, line.Length).TrimEnd(), face, size, direction));
        }
    }

    /// <summary>The first letter decides; in a language read from right to left, any letter of such a script.</summary>
    private static TextDirection DirectionOf(string text)
    {
        foreach (char letter in text)
        {
            bool rightToLeft = letter is (>= '\u0590' and <= '\u08FF') or (>= '\uFB1D' and <= '\uFEFC');
            if (rightToLeft) return TextDirection.RTL;
            if (char.IsLetter(letter) && !Texts.Selected.RightToLeft) return TextDirection.LTR;
        }

        return TextDirection.LTR;
    }

    private TextBlock Shape(string text, Face face, float size, TextDirection direction)
    {
        Fonts.Install();
        var block = new TextBlock { BaseDirection = direction };
        block.AddText(text, new Style
        {
            FontFamily = face.ToString(),
            FontSize = size * Fonts.SizeOf(face),
            FontWeight = face == Face.Body ? 500 : 700,
            TextColor = ink,
            HaloColor = halo,
            HaloWidth = haloWidth,
        });
        return block;
    }
}
