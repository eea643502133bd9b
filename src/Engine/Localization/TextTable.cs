using Whistlemark.Engine.Storage;

namespace Whistlemark.Engine.Localization;

/// <summary>
/// One table of texts, read from all files of its folder. An entry is its key on a line of its own, then one
/// indented line for each language: the code, blanks, the text. "\n" breaks a line, "#" starts a remark.
/// </summary>
public sealed class TextTable
{
    private readonly Dictionary<string, Dictionary<string, string>> entries = [];

    /// <summary>The keys in the order in which they were written.</summary>
    public IReadOnlyCollection<string> Keys => entries.Keys;

    /// <summary>What is wrong with the files: lines without a sense, keys or languages given twice.</summary>
    public List<string> Faults { get; } = [];

    public static TextTable Load(string name)
    {
        var table = new TextTable();
        foreach (string file in Resources.Files($"Texts/{name}")) table.Read(File.ReadLines(file), Path.GetFileName(file));
        foreach (string fault in table.Faults) Log.Warn($"Texts, {name}: {fault}");
        return table;
    }

    public string? Find(string key, string language) => entries.GetValueOrDefault(key)?.GetValueOrDefault(language);

    /// <summary>The codes of the languages that have a text for a key.</summary>
    public IEnumerable<string> Languages(string key) => entries.GetValueOrDefault(key)?.Keys ?? Enumerable.Empty<string>();

    public void Read(IEnumerable<string> lines, string source)
    {
        Dictionary<string, string>? entry = null;
        int number = 0;
        foreach (string line in lines)
        {
            number++;
            string content = line.Trim();
            if (content.Length == 0 || content[0] == '#') continue;
            if (!char.IsWhiteSpace(line[0]))
            {
                entry = [];
                if (!entries.TryAdd(content, entry)) Faults.Add($"{source}, line {number}: {content} is there twice");
                continue;
            }

            int gap = content.IndexOf(' ');
            if (entry is null || gap < 0) Faults.Add($"{source}, line {number}: no text");
            else if (!entry.TryAdd(content[..gap], content[gap..].TrimStart().Replace("\\n", "\n")))
                Faults.Add($"{source}, line {number}: a second {content[..gap]}");
        }
    }
}
