using System.Diagnostics.CodeAnalysis;
using System.Text;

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

    /// <summary>Does something that writes files; false when the disk refuses, and the log says why.</summary>
    public static bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The disk refuses: {error.Message}");
            return false;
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
        // Without room for it the last good copy goes on serving from where it is; and what only can't be read now stays.
        if (restored && !File.Exists(path)) Try(() => Replace(path, File.ReadAllText(path + LastGood)));
        if (aside is not null) KeptAside?.Invoke(aside, restored);
        return restored;
    }

    /// <summary>Whether there is something to read: the file, or the last good copy where the file was damaged.</summary>
    public static bool Exists(string path) => File.Exists(path) || File.Exists(path + LastGood);

    /// <summary>Deletes a file together with its last good copy.</summary>
    public static void Delete(string path)
    {
        // In this order: a copy left alone would come back as the file.
        File.Delete(path + LastGood);
        File.Delete(path);
    }

    private static void Replace(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporary = path + ".new";
        try
        {
            using var stream = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None);
            stream.Write(Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            // Half a file would only take the room that the next attempt needs.
            File.Delete(temporary);
            throw;
        }

        // The old file becomes the last good copy by its name alone: on a small disk there is no room for a third.
        if (File.Exists(path)) File.Replace(temporary, path, path + LastGood);
        else File.Move(temporary, path);
    }

    private static string? KeepAside(string path)
    {
        if (!File.Exists(path)) return null;
        string aside = $"{path}.unreadable-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        if (!Try(() => File.Move(path, aside, overwrite: true))) return null;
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
        catch (Exception error) when (error is System.Text.Json.JsonException or FormatException or NotSupportedException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path}: {error.Message}");
        }

        return content is not null;
    }
}
