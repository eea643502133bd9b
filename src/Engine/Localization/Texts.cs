using System.Collections.Concurrent;
using System.Globalization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Engine.Localization;

/// <summary>
/// What the game says, by table and key, in the language that the player has chosen. Where that language lacks
/// an entry the first language of the list speaks for it. Texts may hold places for arguments, "{0}",
/// and words that follow a number: see <see cref="Plural"/>.
/// </summary>
public static class Texts
{
    private static readonly ConcurrentDictionary<string, Lazy<TextTable>> tables = new();
    private static readonly ConcurrentDictionary<string, bool> reported = new();
    private static Locale[]? locales;
    private static Locale? selected;

    /// <summary>Raised once for each real change of language; every visible text follows it.</summary>
    public static event Action<Locale>? LocaleChanged;

    /// <summary>Every language of the game, in the order in which the player steps through them.</summary>
    public static IReadOnlyList<Locale> Locales => locales ??= ReadLocales();

    /// <summary>The language now spoken: at first the machine's own where the game knows it.</summary>
    public static Locale Selected
    {
        get => selected ??= FindLocale(CultureInfo.CurrentUICulture.Name) ?? Locales[0];
        set
        {
            if (value == Selected) return;
            selected = value;
            LocaleChanged?.Invoke(value);
        }
    }

    /// <summary>How the language now spoken writes numbers.</summary>
    public static IFormatProvider Numbers => Plural.Of(Selected.Code);

    /// <summary>A language by its code; "pt" finds "pt-BR" and "en-GB" finds "en" where nothing matches exactly.</summary>
    public static Locale? FindLocale(string? code)
    {
        if (string.IsNullOrWhiteSpace(code)) return null;
        string wanted = code.Trim().ToLowerInvariant();
        return Locales.FirstOrDefault(locale => locale.Code.ToLowerInvariant() == wanted)
            ?? Locales.FirstOrDefault(locale => AreKin(locale.Code.ToLowerInvariant(), wanted));
    }

    /// <summary>Whether one of two codes is the other's plain language, as "pt" is that of "pt-br".</summary>
    public static bool AreKin(string a, string b) =>
        a.StartsWith(b + "-", StringComparison.Ordinal) || b.StartsWith(a + "-", StringComparison.Ordinal);

    /// <summary>The text, or null when no language has it: the caller then says what he would say instead.</summary>
    public static string? Find(string table, string key, params ReadOnlySpan<object?> arguments)
    {
        var entries = Table(table);
        string language = Selected.Code;
        if (entries.Find(key, language) is not { } text) text = entries.Find(key, language = Locales[0].Code);
        if (string.IsNullOrWhiteSpace(text)) return null;
        if (arguments.IsEmpty) return text;
        try
        {
            return string.Format(Plural.Of(language), text, arguments);
        }
        catch (FormatException)
        {
            Log.Error($"The text {table}/{key} asks for more than it is given: {text}");
            return text;
        }
    }

    /// <summary>The text, or its key when it is missing, so that the gap can be seen.</summary>
    public static string Get(string table, string key, params ReadOnlySpan<object?> arguments)
    {
        if (Find(table, key, arguments) is { } text) return text;
        if (reported.TryAdd($"{table}/{key}", true)) Log.Warn($"There is no text {table}/{key}.");
        return key;
    }

    /// <summary>The same as <see cref="Find"/> without ever holding up a frame. The result is null on failure.</summary>
    public static async Task<string?> FindAsync(string table, string key, params object?[] arguments)
    {
        await Task.Run(() => Table(table));
        return Find(table, key, arguments);
    }

    /// <summary>Forgets everything read, for tests and for those who edit texts while the game runs.</summary>
    public static void Reload()
    {
        tables.Clear();
        locales = null;
        selected = null;
    }

    public static TextTable Table(string name) => tables.GetOrAdd(name, static name => new Lazy<TextTable>(() => TextTable.Load(name))).Value;

    private static Locale[] ReadLocales()
    {
        const string rightToLeft = " right-to-left";
        var found = new List<Locale>();
        foreach (string line in (Resources.Text("Texts/languages") ?? "en English").Split('\n', StringSplitOptions.TrimEntries))
        {
            int gap = line.IndexOf(' ');
            if (gap > 0 && line[0] != '#')
                found.Add(new Locale(line[..gap], line[gap..].Replace(rightToLeft, "").Trim(), line.EndsWith(rightToLeft, StringComparison.Ordinal)));
        }

        return [.. found];
    }
}
