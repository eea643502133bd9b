/*
 * Turns the text resource into one two-sided banner material for each nation, when All is first
 * read. Read splits a line into the nation's name and a list of things, and the texture's callback
 * hands that list to Draw. Draw works in cloth units and paints the things in order, so a later
 * one covers an earlier one. Stripes go to DrawBands and other kinds to DrawShape; both use Draw's
 * single paint, so neither may leave it in a state the next thing doesn't expect.
 */
using System.Globalization;
using SkiaSharp;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// The flags of the nations in the world cup, drawn from the resource "flags": a line for each, with its name and
/// then what is painted, one thing over the other, on a cloth of 100 by 60.
/// </summary>
public static class NationFlags
{
    private const int Width = 500, Height = 300;
    /// <summary>
    /// Lazy runs Read once, even if several threads ask together, and keeps an exception: after a
    /// faulty line, later reads of All throw it again. Without the resource the page is empty, and
    /// so is the dictionary.
    /// </summary>
    private static readonly Lazy<IReadOnlyDictionary<string, Material>> all = new(static () => Read(Resources.Text("flags") ?? ""));

    public static IReadOnlyDictionary<string, Material> All => all.Value;

    private static Dictionary<string, Material> Read(string page)
    {
        var flags = new Dictionary<string, Material>();
        foreach (string line in page.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            // Blank lines were dropped by the split, so there is a first character to look at.
            if (line[0] == '#') continue;
            // Splits at the first colon only. A line without one throws at parts[1], and a name
            // that comes twice throws in Add.
            string[] parts = line.Split(':', 2, StringSplitOptions.TrimEntries);
            string[] things = parts[1].Split(';', StringSplitOptions.TrimEntries);
            flags.Add(parts[0], new Material("Flag " + parts[0], StadiumShaders.Banner)
            {
                MainTexture = Painting.Draw(parts[0], Width, Height, canvas => Draw(canvas, things)), Faces = Faces.Both,
            });
        }

        return flags;
    }

    private static void Draw(SKCanvas canvas, string[] things)
    {
        // Both factors are 5, which keeps discs round; a new size has to stay at 5 to 3.
        canvas.Scale(Width / 100f, Height / 60f);
        using var paint = new SKPaint { IsAntialias = true };
        foreach (string thing in things)
        {
            string[] words = thing.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            switch (words[0])
            {
                case "rows" or "columns":
                    DrawBands(canvas, paint, words[1..], upright: words[0] == "columns");
                    continue;
                default:
                    paint.Color = Colour.Hex(words[1]).ToSkia();
                    // "disc #FF0000 50 30 12" arrives as kind "disc" with the numbers 50, 30 and
                    // 12. The invariant culture reads a point as the decimal sign whatever the
                    // player's language.
                    DrawShape(canvas, paint, words[0], Array.ConvertAll(words[2..], static word => float.Parse(word, CultureInfo.InvariantCulture)));
                    continue;
            }
        }
    }

    /// <summary>Colours side by side; one may be followed by how many parts it takes.</summary>
    private static void DrawBands(SKCanvas canvas, SKPaint paint, string[] words, bool upright)
    {
        var bands = new List<(SKColor Colour, float Share)>();
        foreach (string word in words)
        {
            // A number replaces the share of the colour before it, so a list can't begin with one.
            // "#FF0000 #FFFFFF 2 #FF0000" gives the shares 1, 2 and 1, which as rows are 15, 30
            // and 15 high.
            if (word[0] == '#') bands.Add((Colour.Hex(word).ToSkia(), 1f));
            else bands[^1] = (bands[^1].Colour, float.Parse(word, CultureInfo.InvariantCulture));
        }

        float length = upright ? 100f : 60f, sum = bands.Sum(static band => band.Share), at = 0f;
        foreach (var (colour, share) in bands)
        {
            float size = share / sum * length;
            paint.Color = colour;
            // The extra 0.1 reaches under the next band, so that no smoothed seam shows between
            // them; the position moves on without it.
            canvas.DrawRect(upright ? new SKRect(at, 0, at + size + 0.1f, 60) : new SKRect(0, at, 100, at + size + 0.1f), paint);
            at += size;
        }
    }

    private static void DrawShape(SKCanvas canvas, SKPaint paint, string kind, float[] n)
    {
        switch (kind)
        {
            case "box":
                canvas.DrawRect(n[0], n[1], n[2], n[3], paint);
                break;
            case "disc":
                canvas.DrawCircle(n[0], n[1], n[2], paint);
                break;
            case "star":
                DrawPolygon(canvas, paint, StarCorners(n[0], n[1], n[2], n.Length > 3 ? (int)n[3] : 5));
                break;
            case "shape":
                // Takes the numbers in pairs, x then y; an odd one at the end is ignored.
                DrawPolygon(canvas, paint, [.. Enumerable.Range(0, n.Length / 2).Select(i => new SKPoint(n[i * 2], n[i * 2 + 1]))]);
                break;
            case "line":
                (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, n[4]);
                canvas.DrawLine(n[0], n[1], n[2], n[3], paint);
                // The things that follow use the same paint and expect it to fill.
                paint.Style = SKPaintStyle.Fill;
                break;
            default:
                throw new FormatException($"A flag has no '{kind}'.");
        }
    }

    /// <summary>
    /// Goes round in half steps, from a tip straight up (y grows downwards) to a notch at 0.4 of
    /// the size, and so on: five tips make ten corners, 36 degrees apart.
    /// </summary>
    private static SKPoint[] StarCorners(float x, float y, float size, int tips) => [.. Enumerable.Range(0, tips * 2).Select(i =>
    {
        var (sine, cosine) = MathF.SinCos(i * MathF.PI / tips);
        float reach = i % 2 == 0 ? size : size * 0.4f;
        return new SKPoint(x + sine * reach, y - cosine * reach);
    })];

    private static void DrawPolygon(SKCanvas canvas, SKPaint paint, SKPoint[] corners)
    {
        using var shape = new SKPathBuilder();
        shape.AddPoly(corners, true);
        using var path = shape.Detach();
        canvas.DrawPath(path, paint);
    }
}
