using System.Text.RegularExpressions;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Tests;

public sealed partial class TextTableTests
{
    public static TheoryData<string> Tables =>
        [.. Directory.GetDirectories(Path.Combine(Resources.Root, "Texts")).Select(folder => Path.GetFileName(folder)!).Order(StringComparer.Ordinal)];

    /// <summary>Lists what translators still owe: languages without a text, places for arguments that got lost.</summary>
    [Theory]
    [MemberData(nameof(Tables))]
    public void Every_language_says_everything(string name)
    {
        var table = Texts.Table(name);
        var gaps = new List<string>(table.Faults);
        foreach (string key in table.Keys)
        {
            string places = Places(table.Find(key, "en"));
            string missing = string.Join(" ", Texts.Locales.Where(locale => table.Find(key, locale.Code) is null).Select(locale => locale.Code));
            string differing = string.Join(" ", Texts.Locales.Where(locale => table.Find(key, locale.Code) is { } text && Places(text) != places)
                .Select(locale => locale.Code));
            if (missing != "") gaps.Add($"{key}: missing in {missing}");
            if (differing != "") gaps.Add($"{key}: other arguments in {differing}");
            gaps.AddRange(table.Languages(key).Where(code => Texts.Locales.All(locale => locale.Code != code))
                .Select(code => $"{key}: unknown language {code}"));
        }

        Assert.True(gaps.Count == 0, string.Join("\n", gaps));
    }

    [Theory]
    [MemberData(nameof(Tables))]
    public void Words_that_follow_a_number_have_every_form_of_their_language(string name)
    {
        var table = Texts.Table(name);
        var wrong =
            from key in table.Keys
            from locale in Texts.Locales
            from System.Text.RegularExpressions.Match word in Word().Matches(table.Find(key, locale.Code) ?? "")
            where word.Value.Split('|').Length != Plural.FormsIn(locale.Code)
            select $"{key}, {locale.Code}: {word.Value}";
        Assert.Empty(wrong);
    }

    [Theory]
    [InlineData("en", "0 coins, 1 coin, 2 coins, 5 coins, 11 coins, 21 coins, 1,000 coins")]
    [InlineData("fr", "0 pièce, 1 pièce, 2 pièces, 5 pièces, 11 pièces, 21 pièces, 1\u202F000 pièces")]
    [InlineData("ru", "0 монет, 1 монета, 2 монеты, 5 монет, 11 монет, 21 монета, 1\u00A0000 монет")]
    [InlineData("ar", "لا عملات, عملة واحدة, عملتان, 5 عملات, 11 عملة, 21 عملة, 1,000 عملة")]
    [InlineData("tr", "0 jeton, 1 jeton, 2 jeton, 5 jeton, 11 jeton, 21 jeton, 1.000 jeton")]
    public void Coins_are_counted_as_people_count(string language, string expected)
    {
        var before = Texts.Selected;
        Texts.Selected = Texts.FindLocale(language)!;
        string counted = string.Join(", ", new[] { 0, 1, 2, 5, 11, 21, 1000 }.Select(static coins => Texts.Get("UITexts", "currencyLabel", coins)));
        Texts.Selected = before;
        Assert.Equal(expected, counted);
    }

    private static string Places(string? text) =>
        string.Join(",", Place().Matches(text ?? "").Select(match => match.Groups[1].Value).Distinct().Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\{\d+:[^}]*\|[^}]*\}")]
    private static partial Regex Word();

    [GeneratedRegex(@"\{(\d+)[^}]*\}")]
    private static partial Regex Place();
}
