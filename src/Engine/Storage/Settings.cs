using System.Globalization;

namespace Whistlemark.Engine.Storage;

/// <summary>The player's settings: small values under fixed keys. Changes are kept once <see cref="Save"/> is called.</summary>
public static class Settings
{
    private const string FileName = "settings.json";
    private static Dictionary<string, string>? values;

    private static Dictionary<string, string> Values => values ??= Load();

    public static bool Has(string key) => Values.ContainsKey(key);

    public static string GetText(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    public static int GetNumber(string key, int otherwise = 0) =>
        Values.TryGetValue(key, out string? text) && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)
            ? number
            : otherwise;

    public static void Set(string key, string value) => Values[key] = value;

    public static void Set(string key, int value) => Values[key] = value.ToString(CultureInfo.InvariantCulture);

    public static void Delete(string key) => Values.Remove(key);

    /// <summary>Writes them down. When the disk refuses they hold until the game is closed.</summary>
    public static void Save() => SafeFile.Try(static () => SafeFile.Write(DataFolder.PathOf(FileName), Json.Write(Values)));

    /// <summary>Forgets what is in memory, so that the next reader sees what was saved.</summary>
    public static void Reload() => values = null;

    private static Dictionary<string, string> Load() =>
        SafeFile.TryRead(DataFolder.PathOf(FileName), Json.Read<Dictionary<string, string>>, out var stored) ? stored : [];
}
