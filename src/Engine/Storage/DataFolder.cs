namespace Whistlemark.Engine.Storage;

/// <summary>The folder in which the game keeps what must survive a restart.</summary>
public static class DataFolder
{
    /// <summary>WHISTLEMARK_DATA when set, else the user's own data folder. Tests and simulations set one of their own.</summary>
    public static string Root { get; set; } = Environment.GetEnvironmentVariable("WHISTLEMARK_DATA") is { Length: > 0 } set
        ? set
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "whistlemark");

    public static string PathOf(string file) => Path.Combine(Root, file);
}
