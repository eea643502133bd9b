using System.Globalization;

namespace Whistlemark.Engine.Localization;

/// <summary>
/// Lets a text follow its numbers: "{0:# coin|# coins}" is "1 coin" and "5 coins". The forms stand in the order in which
/// grammars name them, "#" is the number itself, and a language has as many forms as it needs:
/// <list type="bullet">
/// <item>Indonesian, Japanese: one, and so no need for this</item>
/// <item>Russian: one (1, 21), few (2 to 4, 22), many</item>
/// <item>Arabic: zero, one, two, few (3 to 10), many (11 to 99), other (100)</item>
/// <item>all others: one, other; the French and the Portuguese count nothing as one</item>
/// </list>
/// Numbers are written as the language writes them: 1,000.5 is 1.000,5 in Turkish and 1 000,5 in Russian.
/// </summary>
public sealed class Plural(string language) : IFormatProvider, ICustomFormatter
{
    private static readonly Dictionary<string, Plural> languages = [];
    // The Arabic separators belong to the Arabic digits, which the game doesn't write.
    private readonly NumberFormatInfo numbers = language == "ar" ? NumberFormatInfo.InvariantInfo : CultureInfo.GetCultureInfo(language).NumberFormat;

    public static Plural Of(string language)
    {
        lock (languages) return languages.TryGetValue(language, out var known) ? known : languages[language] = new Plural(language);
    }

    /// <summary>How many forms a word has in a language.</summary>
    public static int FormsIn(string language) => language switch
    {
        "id" or "ja" => 1,
        "ru" => 3,
        "ar" => 6,
        _ => 2,
    };

    /// <summary>Which of a language's forms goes with a number.</summary>
    public static int FormOf(string language, int number)
    {
        long count = Math.Abs((long)number), tens = count % 100, ones = count % 10;
        return language switch
        {
            "id" or "ja" => 0,
            "fr" or "pt" => count > 1 ? 1 : 0,
            "ru" => tens is >= 11 and <= 14 ? 2 : ones == 1 ? 0 : ones is >= 2 and <= 4 ? 1 : 2,
            "ar" => count < 3 ? (int)count : tens is >= 3 and <= 10 ? 3 : tens >= 11 ? 4 : 5,
            _ => count == 1 ? 0 : 1,
        };
    }

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this
        : formatType == typeof(NumberFormatInfo) ? numbers : CultureInfo.InvariantCulture.GetFormat(formatType!);

    public string Format(string? format, object? argument, IFormatProvider? provider)
    {
        if (argument is not int number || format?.Contains('|') != true)
            return argument is IFormattable value ? value.ToString(format, numbers) : argument?.ToString() ?? "";
        string[] forms = format.Split('|');
        return forms[Math.Min(FormOf(language, number), forms.Length - 1)].Replace("#", number.ToString("N0", numbers));
    }
}
