using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Whistlemark.Art.Kits;

/// <summary>Paints a player's name and numbers.</summary>
internal static class JerseyPrint
{
    /// <summary>Longer names are pressed together to fit between the shoulders.</summary>
    private const float WidestName = 0.205f, WidestNumber = 0.24f, WidestShortsNumber = 0.10f;

    /// <summary>Puts them where they belong on a kit's picture of that size.</summary>
    public static void Paint(SKCanvas canvas, int size, string name, int number, JerseyTextStyle style, string? team)
    {
        string digits = number.ToString(CultureInfo.InvariantCulture);
        Print(name, style.NameFontSize, style.NamePosition, style.GetNameColor(team), WidestName, 0f);
        Print(digits, style.NumberFontSize, style.NumberPosition, style.GetNumberColor(team), WidestNumber, 0f);
        if (style.EnableShortsNumber)
            Print(digits, style.ShortsNumberFontSize, style.ShortsNumberPosition, style.GetNumberColor(team), WidestShortsNumber, -style.ShortsNumberRotationZ);

        void Print(string text, float letters, Vector2 position, Colour ink, float widest, float turn)
        {
            var place = PlaceOf(position, style.PositionMode);
            KitLettering.Print(canvas, size, text, place.X, place.Y, MathF.Max(0.01f, letters), widest, turn, ink, EdgeFor(ink, style.OutlineColor),
                MathF.Max(0f, style.OutlineWidth), style.FontAsset);
        }
    }

    /// <summary>The place on the kit's picture, 0..1 from the lower left.</summary>
    internal static Vector2 PlaceOf(Vector2 position, JerseyTextPositionMode mode)
    {
        bool onPicture = position == Vector2.Clamp(position, Vector2.Zero, Vector2.One);
        bool isUv = mode == JerseyTextPositionMode.NormalizedUv || (mode == JerseyTextPositionMode.Auto && onPicture);
        return isUv ? Vector2.Clamp(position, Vector2.Zero, Vector2.One) : Vector2.Clamp(position, new Vector2(-0.5f), new Vector2(0.5f)) + new Vector2(0.5f);
    }

    /// <summary>An outline in the letters' own colour would only make them fat; then it takes the opposite one.</summary>
    private static Colour EdgeFor(Colour ink, Colour outline)
    {
        float difference = MathF.Abs(ink.R - outline.R) + MathF.Abs(ink.G - outline.G) + MathF.Abs(ink.B - outline.B);
        return difference > 0.6f ? outline : outline.R + outline.G + outline.B > 1.5f ? Colour.Black : Colour.White;
    }
}
