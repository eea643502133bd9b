using Whistlemark.Engine.Storage;

namespace Whistlemark.Career;

/// <summary>
/// The files of the competitions: the player's own copy, or, as long as there is none that can be read, the one
/// that came with the game.
/// </summary>
internal static class CareerFile
{
    public static T? Load<T>(string name) where T : class => LoadOwn<T>(name) ?? LoadShipped<T>(name);

    /// <summary>Like <see cref="Load{T}"/>, and from then on the player has a copy.</summary>
    public static T? Open<T>(string name) where T : class
    {
        if (LoadOwn<T>(name) is { } own) return own;
        // Without room for it the shipped one still serves: nothing is written in it yet.
        if (Resources.Text(name) is { } shipped) SafeFile.Try(() => SafeFile.Write(PathOf(name), shipped));
        return LoadShipped<T>(name);
    }

    public static void Save<T>(string name, T content) => SafeFile.Write(PathOf(name), Json.Write(content));

    public static bool Exists(string name) => SafeFile.Exists(PathOf(name));

    public static string PathOf(string name) => DataFolder.PathOf(name + ".json");

    private static T? LoadOwn<T>(string name) where T : class => SafeFile.TryRead(PathOf(name), Understand<T>, out var own) ? own : null;

    private static T? Understand<T>(string text) where T : class =>
        Json.ReadWhole<T>(text) is { } content && content is not ISeasonFile { IsWhole: false } ? content : null;

    private static T? LoadShipped<T>(string name) where T : class => Resources.Text(name) is { } text ? Json.Read<T>(text) : null;
}
