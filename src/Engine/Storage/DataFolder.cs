namespace Whistlemark.Engine.Storage;

/// <summary>The folder in which the game keeps what must survive a restart.</summary>
public static class DataFolder
{
    private static FileStream? claim;

    /// <summary>WHISTLEMARK_DATA when set, else the user's own data folder. Tests and simulations set one of their own.</summary>
    public static string Root { get; set; } = Environment.GetEnvironmentVariable("WHISTLEMARK_DATA") is { Length: > 0 } set
        ? set
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "whistlemark");

    /// <summary>For what can be made anew, but takes time: below <see cref="Root"/> unless set.</summary>
    public static string Cache { get => field ?? PathOf("cache"); set; }

    /// <summary>
    /// Keeps every other game out of the folder until this process ends, however it ends. False while another one
    /// is in it: two of them would pay with the same coins and overwrite each other's matches.
    /// </summary>
    public static bool TryClaim()
    {
        string path = PathOf("in-use");
        try
        {
            Directory.CreateDirectory(Root);
            claim ??= new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            // On a full disk the file can't be made at all, and then nobody has it.
            return !File.Exists(path);
        }
        catch (UnauthorizedAccessException)
        {
            // Who may not write here can't do any harm.
            return true;
        }
    }

    /// <summary>Lets others in again.</summary>
    public static void Release()
    {
        claim?.Dispose();
        claim = null;
    }

    public static string PathOf(string file) => Path.Combine(Root, file);
}
