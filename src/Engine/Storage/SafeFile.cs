using System.Diagnostics.CodeAnalysis;

namespace Whistlemark.Engine.Storage;

/// <summary>
/// Files that are never half written: the new text goes to a temporary file, reaches the disk and only then
/// takes the old one's place, which stays beside it as the last good copy.
/// </summary>
public static class SafeFile
{
    private const string LastGood = ".last";

    /// <summary>
    /// Raised when a file could not be read: where it is kept now, and whether the last good copy took its place.
    /// </summary>
    public static event Action<string, bool>? KeptAside;

    /// <summary>Raised when a file could not be written, before the writer hears of it.</summary>
    public static event Action<string>? NotWritten;

    public static void Write(string path, string text)
    {
        try
        {
            Replace(path, text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            NotWritten?.Invoke(path);
            throw;
        }
    }

    /// <summary>
    /// Reads a file and what it means. One that can't be understood is kept aside under a name of its own and
    /// the last good copy is tried; false when neither gives anything.
    /// </summary>
    public static bool TryRead<T>(string path, Func<string, T?> understand, [NotNullWhen(true)] out T? content) where T : class
    {
        if (TryUnderstand(path, understand, out content)) return true;
        string? aside = KeepAside(path);
        bool restored = TryUnderstand(path + LastGood, understand, out content);
        if (restored) File.Copy(path + LastGood, path, overwrite: true);
        if (aside is not null) KeptAside?.Invoke(aside, restored);
        return restored;
    }

    /// <summary>Deletes a file together with its last good copy.</summary>
    public static void Delete(string path)
    {
        File.Delete(path);
        File.Delete(path + LastGood);
    }

    private static void Replace(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporary = path + ".new";
        using (var stream = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            using (var writer = new StreamWriter(stream, leaveOpen: true)) writer.Write(text);
            stream.Flush(flushToDisk: true);
        }

        if (File.Exists(path)) File.Copy(path, path + LastGood, overwrite: true);
        File.Move(temporary, path, overwrite: true);
    }

    private static string? KeepAside(string path)
    {
        if (!File.Exists(path)) return null;
        string aside = $"{path}.unreadable-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        File.Move(path, aside, overwrite: true);
        Log.Error($"{path} could not be read and was kept as {aside}.");
        return aside;
    }

    private static bool TryUnderstand<T>(string path, Func<string, T?> understand, [NotNullWhen(true)] out T? content) where T : class
    {
        content = null;
        if (!File.Exists(path)) return false;
        try
        {
            content = understand(File.ReadAllText(path));
        }
        catch (Exception error) when (error is System.Text.Json.JsonException or FormatException or NotSupportedException)
        {
            Log.Warn($"{path}: {error.Message}");
        }

        return content is not null;
    }
}
