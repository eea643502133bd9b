using System.Globalization;

namespace Whistlemark.Bench;

/// <summary>One thing that the bench can do.</summary>
internal sealed record Verb(string Name, string Help, Func<Arguments, int> Run)
{
    /// <summary>Another verb runs it as a process of its own and tells it where careers are kept.</summary>
    public bool IsGivenFolder { get; init; }
}

/// <summary>The words after the verb: plain ones by place, and options such as "--seed 7" by name.</summary>
internal sealed class Arguments
{
    private readonly List<string> plain = [];
    private readonly Dictionary<string, string> options = [];

    public Arguments(string[] words)
    {
        for (int i = 0; i < words.Length; i++)
        {
            if (!words[i].StartsWith("--", StringComparison.Ordinal)) plain.Add(words[i]);
            else if (i + 1 < words.Length && !words[i + 1].StartsWith("--", StringComparison.Ordinal)) options[words[i][2..]] = words[++i];
            else options[words[i][2..]] = "";
        }
    }

    public string? this[int place] => place < plain.Count ? plain[place] : null;

    public bool Has(string option) => options.ContainsKey(option);

    public string Text(string option, string otherwise) => options.GetValueOrDefault(option, otherwise);

    public double Number(string option, double otherwise) =>
        options.TryGetValue(option, out string? text) ? double.Parse(text, CultureInfo.InvariantCulture) : otherwise;
}
