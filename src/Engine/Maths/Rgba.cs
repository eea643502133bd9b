namespace Whistlemark.Engine.Maths;

/// <summary>A colour in 0..1, kept unrounded: some colours carry meaning and are compared exactly.</summary>
public readonly record struct Rgba(float R, float G, float B, float A = 1f)
{
    public static readonly Rgba White = new(1f, 1f, 1f);
    public static readonly Rgba Black = new(0f, 0f, 0f);
    public static readonly Rgba Clear = new(0f, 0f, 0f, 0f);

    /// <summary>From a hexadecimal text: RRGGBB or RRGGBBAA, with or without a leading #.</summary>
    public static Rgba Hex(string text)
    {
        var digits = text.AsSpan().TrimStart('#');
        return new Rgba(Part(digits, 0), Part(digits, 2), Part(digits, 4), digits.Length >= 8 ? Part(digits, 6) : 1f);

        static float Part(ReadOnlySpan<char> digits, int at) =>
            byte.Parse(digits.Slice(at, 2), System.Globalization.NumberStyles.HexNumber, System.Globalization.CultureInfo.InvariantCulture) / 255f;
    }

    public static Rgba Blend(Rgba a, Rgba b, float share)
    {
        share = Scalars.Clamp01(share);
        return new Rgba(a.R + (b.R - a.R) * share, a.G + (b.G - a.G) * share, a.B + (b.B - a.B) * share, a.A + (b.A - a.A) * share);
    }

    public Rgba WithAlpha(float alpha) => this with { A = alpha };
}
