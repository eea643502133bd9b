using SkiaSharp;
using Topten.RichTextKit;
using Whistlemark.Engine.Localization;

namespace Whistlemark.Engine.Text;

/// <summary>
/// The faces of the game and, for each, the chain of companions that writes what it can't: Arabic, then Japanese,
/// Korean and Chinese, then whatever the system has.
/// </summary>
internal static class Fonts
{
    private const string Noto = "/usr/share/fonts/truetype/noto/";
    private const string Cjk = "/usr/share/fonts/opentype/noto/NotoSansCJK-";
    private const string Sample = "Referees: Whistle, 0123456789 & FREE KICK";

    // Faces live as long as the program: text that was shaped with them may be painted at any time.
    private static readonly Dictionary<Face, SKTypeface> faces = [];
    private static readonly Dictionary<Face, float> sizes = [];
    private static readonly Dictionary<string, SKTypeface?> files = [];
    private static readonly Dictionary<(int Character, bool Bold), SKTypeface?> companions = [];

    public static SKTypeface Of(Face face)
    {
        if (faces.TryGetValue(face, out var known)) return known;
        var (file, weight, slant) = face switch
        {
            Face.Heading => ("NotoSans-SemiCondensedBlackItalic", 900, SKFontStyleSlant.Italic),
            Face.Number => ("NotoSans-SemiCondensedBlack", 900, SKFontStyleSlant.Upright),
            Face.Bold => ("NotoSans-SemiCondensedBold", 700, SKFontStyleSlant.Upright),
            _ => ("NotoSans-SemiCondensedMedium", 500, SKFontStyleSlant.Upright),
        };
        return faces[face] = Load($"{Noto}{file}.ttf") ?? SystemFaces.Find(weight, slant);
    }

    /// <summary>Texts have the room that they take in our own faces: a wider one of the system is written so much smaller, 0..1.</summary>
    public static float SizeOf(Face face)
    {
        if (sizes.TryGetValue(face, out float known)) return known;
        float letter = face switch
        {
            Face.Heading => 0.48f,
            Face.Number => 0.5f,
            Face.Bold => 0.48f,
            _ => 0.46f,
        };
        // Small letters would be measured in whole pixels.
        using var font = Of(face).ToFont(1000f);
        return sizes[face] = MathF.Min(1f, letter * font.Size * Sample.Length / font.MeasureText(Sample));
    }

    public static void Install()
    {
        if (FontMapper.Default is Mapper) return;
        // Chinese, Japanese and Korean share characters that each draws in its own way.
        Texts.LocaleChanged += _ => companions.Clear();
        FontMapper.Default = new Mapper();
        FontFallback.CharacterMatcher = new Companions();
    }

    private static SKTypeface? Load(string file, int index = 0)
    {
        string key = $"{file}#{index}";
        if (!files.TryGetValue(key, out var face)) files[key] = face = File.Exists(file) ? SKTypeface.FromFile(file, index) : null;
        return face;
    }

    private static SKTypeface? Companion(int character, bool bold)
    {
        if (companions.TryGetValue((character, bold), out var known)) return known;
        string weight = bold ? "Bold" : "Medium";
        string cjk = $"{Cjk}{(bold ? "Bold" : "Regular")}.ttc";
        string language = Texts.Selected.Code;
        // The collection holds the same characters drawn for Japan, Korea, and China with short and long forms.
        int east = language switch
        {
            "ko" => 1,
            "zh-TW" or "zh-HK" or "zh-Hant" => 3,
            _ when language.StartsWith("zh", StringComparison.Ordinal) => 2,
            _ => 0,
        };
        var face = Having(Load($"{Noto}NotoSansArabic-{weight}.ttf"))
            ?? Having(Load(cjk, east))
            ?? Having(Load($"{Noto}NotoSans-{weight}.ttf"))
            ?? SKFontManager.Default.MatchCharacter(null, bold ? SKFontStyle.Bold : SKFontStyle.Normal, [language], character);
        return companions[(character, bold)] = face;

        SKTypeface? Having(SKTypeface? candidate)
        {
            using var font = candidate?.ToFont();
            return font is not null && font.ContainsGlyph(character) ? candidate : null;
        }
    }

    private sealed class Mapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Of(Enum.Parse<Face>(style.FontFamily));
    }

    private sealed class Companions : ICharacterMatcher
    {
        public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) =>
            Companion(character, weight >= 600);
    }
}
