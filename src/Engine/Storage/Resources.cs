namespace Whistlemark.Engine.Storage;

/// <summary>The game's read-only data, found by a path without an ending. "Missing" is a normal answer.</summary>
public static class Resources
{
    private static readonly string[] textEndings = [".json", ".txt", ".tsv", ".clips"];

    public static string Root { get; set; } = Path.Combine(AppContext.BaseDirectory, "Resources");

    public static string? Text(string path)
    {
        foreach (string ending in textEndings)
        {
            string file = Path.Combine(Root, path + ending);
            if (File.Exists(file)) return File.ReadAllText(file);
        }

        return null;
    }

    /// <summary>The files of a folder, in the order of their names; none when there is no such folder.</summary>
    public static IReadOnlyList<string> Files(string folder)
    {
        string path = Path.Combine(Root, folder);
        if (!Directory.Exists(path)) return [];
        string[] files = Directory.GetFiles(path);
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }
}
