namespace Rewindle.Lifecycle;

/// <summary>
/// What objects are made from that come and go in a match: a function of the game's. The game makes them through a
/// provider too: only then does a recording know what they are.
/// </summary>
/// <param name="Name">What the template is called.</param>
/// <param name="PrefabIdentity">The template's number, the same in every version of the game.</param>
/// <param name="Build">Makes an object with its components; the replay object goes on it before the recorders.</param>
public sealed record ReplayPrefab(string Name, ReplayIdentity PrefabIdentity, Func<ReplayObject> Build)
{
    private static readonly Dictionary<string, Func<ReplayPrefab?>> offers = [];

    /// <summary>
    /// Offers a template under a path. What takes long to prepare goes into the function: it runs once, and maybe away from
    /// the game's thread.
    /// </summary>
    public static void Offer(string path, Func<ReplayPrefab?> load)
    {
        lock (offers) offers[path] = load;
    }

    /// <summary>None for a path that nobody has offered.</summary>
    public static ReplayPrefab? Load(string path)
    {
        Func<ReplayPrefab?>? load;
        lock (offers) load = offers.GetValueOrDefault(path);
        return load?.Invoke();
    }
}
