namespace Rewindle;

public readonly partial struct ReplayIdentity
{
    private const int MaxGenerateAttempts = 512;

    private static readonly List<uint> usedIds = [];
    private static Random rand = NewDraw();

    // Every load of a scene draws the same numbers: a recording kept in a file still fits the scene tomorrow.
    static ReplayIdentity()
    {
        Runtime.Starting += static () => rand = NewDraw();
        SceneManager.SceneUnloading += static _ => rand = NewDraw();
    }

    /// <summary>Draws a number that nothing uses, and registers it.</summary>
    public static ReplayIdentity Generate()
    {
        for (int attempt = 0; attempt <= MaxGenerateAttempts; attempt++)
        {
            uint number = (uint)rand.Next((int)MaxValue + 1);
            if (number == 0 || usedIds.Contains(number)) continue;
            usedIds.Add(number);
            return new ReplayIdentity(number);
        }

        throw new OperationCanceledException("Attempting to find a unique replay id took too long. The operation was canceled to prevent a "
            + "long or infinite loop");
    }

    public static void RegisterIdentity(ReplayIdentity identity)
    {
        if (identity.IsValid) usedIds.Add(identity.id);
    }

    public static void UnregisterIdentity(ReplayIdentity identity) => usedIds.Remove(identity.id);

    public static bool IsIdentityUnique(ReplayIdentity identity) => !usedIds.Contains(identity.id);

    public static void LogAllUsed() => Log.Debug(string.Join(", ", usedIds));

    private static Random NewDraw() => new(1);
}
