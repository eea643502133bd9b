/*
 * Keeps the line signs of the interface as path strings and turns them into sprites on demand.
 * Callers take one of the shared static icons and ask At for a size; the first request for that
 * size builds the sprite and stores it, and later ones get the same sprite back. Strokes are
 * white, so one sprite serves whatever colour the caller paints it with.
 */
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>A sign of the interface: round strokes on a grid of 24, painted white and tinted where it is used.</summary>
public sealed class Icon(string path)
{
    /// <summary>
    /// Sprites by exact size, one dictionary per icon. Nothing is removed, so keep to a few fixed
    /// sizes: an icon whose size is animated would add an entry for each new value.
    /// </summary>
    private readonly Dictionary<float, Sprite> sizes = [];

    /// <summary>
    /// In path syntax an arc that ends where it starts draws nothing, so a full circle ends 0.01
    /// beside its start: a2.8 2.8 0 1 0 .01 0 from 10.2,11.5 runs round the centre 10.2,14.3.
    /// </summary>
    public static readonly Icon Whistle =
        new("M3 8.5h9.5l3-2.5h5.5v4h-4.2A6.3 6.3 0 1 1 4.3 12.5L3 11.5zM10.2 11.5a2.8 2.8 0 1 0 .01 0M7.5 2v2.8M11.5 2.5l-1 2.5M3.5 2.5l1 2.5");
    public static readonly Icon Flag = new("M5 22V3M5 3.5h14v10H5M12 3.5v10M5 8.5h14");
    public static readonly Icon Notebook = new("M5 6h14v16H5zM5 10h14M8 3v5M12 3v5M16 3v5M8 14h8M8 18h5");
    public static readonly Icon Watch = new("M12 5.5a7.5 7.5 0 1 0 .01 0M12 9v4l2.5 2M9 2h6M12 2v3.5");
    public static readonly Icon Coin = new("M12 3a9 9 0 1 0 .01 0M12 7l1.6 3.3 3.6.5-2.6 2.5.6 3.6-3.2-1.7-3.2 1.7.6-3.6L6.8 10.8l3.6-.5z");
    /// <summary>
    /// h.01 is a stroke of almost no length; its round ends make it a dot.
    /// </summary>
    public static readonly Icon Talk = new("M3 4h18v12h-9l-5 5v-5H3zM7.5 10h.01M12 10h.01M16.5 10h.01");
    public static readonly Icon Authority = new("M12 2.5l8 3v6c0 5-3.5 8.5-8 10.5-4.5-2-8-5.5-8-10.5v-6zM8.5 12l2.5 2.5 4.5-5");
    public static readonly Icon Respect = new("M2 8l5-3 5 2 5-2 5 3v7l-4 1-6 4.5L6 16l-4-1zM12 7l-3.5 4 2 1.5L14 11l4 4");
    public static readonly Icon Speed = new("M3 16c2 0 3-2 3-7l4 .5 2.5 4.5 7 1.5c1.5.5 1.5 3 1.5 3.5H3zM10.5 12l2-1M2 21.5h8");
    public static readonly Icon Vision = new("M2 12c3-5 6.5-7 10-7s7 2 10 7c-3 5-6.5 7-10 7s-7-2-10-7zM12 9a3 3 0 1 0 .01 0");
    public static readonly Icon Energy = new("M13.5 2L5 13.5h6L10 22l9-12h-6z");
    public static readonly Icon Envelope = new("M2.5 5h19v14h-19zM2.5 5.5l9.5 8 9.5-8");
    public static readonly Icon Lock = new("M5 10.5h14V21H5zM8 10.5V7a4 4 0 0 1 8 0v3.5M12 14.5v2.5");
    public static readonly Icon Monitor = new("M2.5 4h19v13h-19zM8 21h8M12 17v4M10 7.5l5 3-5 3z");
    public static readonly Icon Camera = new("M2.5 7h4l2-2.5h7l2 2.5h4v12.5h-19zM12 9.5a3.5 3.5 0 1 0 .01 0");
    public static readonly Icon Medics = new("M9 3h6v6h6v6h-6v6H9v-6H3V9h6z");
    public static readonly Icon Spray = new("M8 9h7v13H8zM9.5 9V6h4v3M13.5 5h-2M17 3.5l3-1M17.5 6h3.5M17 8.5l3 1.5");
    public static readonly Icon More = new("M4.5 10.5h2v3h-2zM11 10.5h2v3h-2zM17.5 10.5h2v3h-2z");
    public static readonly Icon Ball =
        new("M12 2.5a9.5 9.5 0 1 0 .01 0M12 8l4 3-1.5 4.5h-5L8 11zM12 8V3M16 11l5-1.5M14.5 15.5l3 4.5M9.5 15.5l-3 4.5M8 11L3 9.5");
    public static readonly Icon Cup = new("M7 3h10v6a5 5 0 0 1-10 0zM7 5H3c0 4 1.5 5.5 4.5 6M17 5h4c0 4-1.5 5.5-4.5 6M12 14v4M8 21h8");
    public static readonly Icon Globe = new("M12 2.5a9.5 9.5 0 1 0 .01 0M2.5 12h19M12 2.5c-5 5-5 14 0 19M12 2.5c5 5 5 14 0 19");
    public static readonly Icon Settings =
        new("M12 8.5a3.5 3.5 0 1 0 .01 0M12 2v4M12 18v4M2 12h4M18 12h4M5 5l2.7 2.7M16.3 16.3L19 19M5 19l2.7-2.7M16.3 7.7L19 5");
    /// <summary>
    /// Left and Right mirror each other about x = 12 (15 to 8, 9 to 16), so change them together.
    /// </summary>
    public static readonly Icon Left = new("M15 5l-7 7 7 7");
    public static readonly Icon Right = new("M9 5l7 7-7 7");
    public static readonly Icon Cross = new("M5 5l14 14M19 5L5 19");
    public static readonly Icon Tick = new("M4 12.5l5.5 5.5L20 6");
    public static readonly Icon Play = new("M7 4l13 8-13 8z");
    public static readonly Icon Door = new("M4 22V3h11v19M2 22h20M12 12h.01M18 8l4 4-4 4");
    public static readonly Icon Undo = new("M9 5L4 10l5 5M4 10h10a5.5 5.5 0 0 1 0 11h-3");
    public static readonly Icon Warning = new("M12 3l10 18H2zM12 10v5M12 18h.01");
    public static readonly Icon Home = new("M3 11l9-8 9 8M6 9v12h12V9");
    public static readonly Icon Substitution = new("M7 20V5M3 9l4-4 4 4M17 4v15M13 15l4 4 4-4");
    public static readonly Icon Net = new("M2.5 20V5h19v15M7 5v13M12 5v13M17 5v13M2.5 10h19M2.5 15h19");

    /// <summary>The sign at a size in canvas units.</summary>
    public Sprite At(float size) => sizes.TryGetValue(size, out var sprite) ? sprite : sizes[size] = Build(size);

    /// <summary>
    /// Scales the grid of 24 to the size asked for: at 15 the factor is 0.625, so x = 20 lands on
    /// 12.5. Coordinates must stay within 0..24, or strokes leave the sprite's square.
    /// </summary>
    private Sprite Build(float size) => new(size, size, brush => brush.Trace(path, 0f, 0f, size / 24f, 2f, Colour.White));
}
