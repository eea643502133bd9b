using System.Globalization;

namespace Whistlemark.Engine.Maths;

/// <summary>A colour as light, each part 0..1, not multiplied by its opacity.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1f)
{
    public static readonly Colour White = new(1f, 1f, 1f);
    public static readonly Colour Black = new(0f, 0f, 0f);
    public static readonly Colour Clear = new(0f, 0f, 0f, 0f);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA"; false for anything else.</summary>
    public static bool TryParse(string text, out Colour colour)
    {
        colour = White;
        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        if (!uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits)) return false;
        if (text.Length == 7) bits = (bits << 8) | 0xFF;
        colour = FromBytes((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    /// <summary>A colour written in the code; raises a <see cref="FormatException"/> for a misspelt one.</summary>
    public static Colour Hex(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is no colour such as #1A2B3C.");

    public static Colour FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static Colour Lerp(Colour from, Colour to, float amount) => new(
        from.R + (to.R - from.R) * amount,
        from.G + (to.G - from.G) * amount,
        from.B + (to.B - from.B) * amount,
        from.A + (to.A - from.A) * amount);

    public (byte R, byte G, byte B, byte A) ToBytes()
    {
        return (Part(R), Part(G), Part(B), Part(A));

        static byte Part(float value) => (byte)MathF.Round(Math.Clamp(value, 0f, 1f) * 255f);
    }

    /// <summary>Hue, as a share of the full circle from red, saturation and value; each 0..1.</summary>
    public (float Hue, float Saturation, float Value) ToHsv()
    {
        float high = MathF.Max(R, MathF.Max(G, B)), range = high - MathF.Min(R, MathF.Min(G, B));
        if (range <= 0f) return (0f, 0f, high);
        float sixths = high == R ? (G - B) / range : high == G ? 2f + (B - R) / range : 4f + (R - G) / range;
        return ((sixths + 6f) % 6f / 6f, range / high, high);
    }

    public Colour WithOpacity(float opacity) => this with { A = opacity };

    /// <summary>Whether somebody who sees them one after the other takes them for the same.</summary>
    public bool IsNear(Colour other)
    {
        const float Slack = 0.06f;
        return MathF.Abs(R - other.R) <= Slack && MathF.Abs(G - other.G) <= Slack && MathF.Abs(B - other.B) <= Slack && MathF.Abs(A - other.A) <= Slack;
    }
}
