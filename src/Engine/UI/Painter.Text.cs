using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.UI;

/// <summary>How the painter writes: figures from single digits, everything else as one picture to a text.</summary>
public sealed partial class Painter
{
    private const string FigureSigns = "0123456789:.,+-−/% ×'";
    private static readonly string[] singles = BuildSingles();
    private static readonly Dictionary<(string Text, TextStyle Style), float> widths = [];

    /// <summary>Width of a text on one line, in canvas units.</summary>
    public static float Measure(string text, TextStyle style)
    {
        if (text.Length == 0) return 0f;
        if (widths.TryGetValue((text, style), out float known)) return known;
        if (widths.Count > 4000) widths.Clear();
        return widths[(text, style)] = TypesetText.Measure(text, style);
    }

    /// <summary>
    /// Writes into a box. A line that is too long shrinks to 85 % at the least and then ends in "…"; one that
    /// wraps gets as many lines as it needs.
    /// </summary>
    public void Text(string text, TextStyle style, Colour colour, float x, float y, float width, float height,
        TextAlign align = TextAlign.Start, VerticalAlign vertical = VerticalAlign.Middle, bool wraps = false)
    {
        if (text.Length == 0 || colour.A <= 0f) return;
        if (proofreader is not null)
        {
            proofreader.Check(text, style, width, height, wraps);
            return;
        }

        if (style.Face == Face.Number && !wraps && IsFigures(text))
        {
            Figures(text, style, colour, x, y, width, height, align, vertical);
            return;
        }

        if (IsMirrored) align = TextAlign.End - (int)align;
        float room = width * Scale;
        bool fits = !wraps && (width <= 0f || Measure(text, style) <= width + 0.5f);
        var written = Written(new TextKey(text, style, fits ? 0 : (int)room, wraps, wraps ? align : TextAlign.Start));
        var box = ToPixels(x, y, width, height);
        float left = MathF.Round(Aligned(box, written.Width, align)) - written.Overhang;
        float top = MathF.Round(Aligned(box, written.Height, vertical)) - written.Overhang;
        var region = written.Region;
        Emit(new ClipBox(left, top, left + region.Width, top + region.Height), region, colour);
    }

    /// <summary>A clock or a score changes all the time: it is put together from digits that are painted once.</summary>
    private void Figures(string text, TextStyle style, Colour colour, float x, float y, float width, float height, TextAlign align, VerticalAlign vertical)
    {
        float total = 0f;
        foreach (char sign in text) total += Measure(singles[sign & 0xFF], style);
        if (IsMirrored) align = TextAlign.End - (int)align;
        var box = ToPixels(x, y, width, height);
        float left = Aligned(box, total * Scale, align);
        foreach (char sign in text)
        {
            string single = singles[sign & 0xFF];
            float advance = Measure(single, style) * Scale;
            if (sign != ' ')
            {
                var key = new TextKey(single, style, 0, false, TextAlign.Start);
                if (!atlas.TryFind(key, out var written)) written = atlas.Add(key);
                float from = MathF.Round(left) - written.Overhang, top = MathF.Round(Aligned(box, written.Height, vertical)) - written.Overhang;
                Emit(new ClipBox(from, top, from + written.Region.Width, top + written.Region.Height), written.Region, colour);
            }

            left += advance;
        }
    }

    private PaintedText Written(in TextKey key)
    {
        if (atlas.TryFind(key, out var known)) return known;
        return inPlay && atlas.Age > 2 ? liveTexts.Get(key, Scale) : atlas.Add(key);
    }

    private static float Aligned(in ClipBox box, float width, TextAlign align) => align switch
    {
        TextAlign.Start => box.Left,
        TextAlign.End => box.Right - width,
        _ => box.Left + (box.Width - width) / 2f,
    };

    private static float Aligned(in ClipBox box, float height, VerticalAlign align) => align switch
    {
        VerticalAlign.Top => box.Top,
        VerticalAlign.Bottom => box.Bottom - height,
        _ => box.Top + (box.Height - height) / 2f,
    };

    private static bool IsFigures(string text)
    {
        foreach (char sign in text)
            if (!FigureSigns.Contains(sign)) return false;
        return true;
    }

    // By the low byte of the sign: the few that are used don't share one.
    private static string[] BuildSingles()
    {
        var table = new string[256];
        Array.Fill(table, " ");
        foreach (char sign in FigureSigns) table[sign & 0xFF] = sign.ToString();
        return table;
    }
}
