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
            string differing = string.Join(" ", Texts.Locales.Where(locale => table.Find(key, locale.Code) is { } text && Places(text) != places).Select(locale => locale.Code));
            if (missing != "") gaps.Add($"{key}: missing in {missing}");
            if (differing != "") gaps.Add($"{key}: other arguments in {differing}");
            gaps.AddRange(table.Languages(key).Where(code => Texts.Locales.All(locale => locale.Code != code)).Select(code => $"{key}: unknown language {code}"));
        }

        Assert.True(gaps.Count == 0, string.Join("\n", gaps));
    }

    private static string Places(string? text) =>
        string.Join(",", Place().Matches(text ?? "").Select(match => match.Groups[1].Value).Distinct().Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\{(\d+)[^}]*\}")]
    private static partial Regex Place();
}
