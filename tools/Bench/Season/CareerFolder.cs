using Whistlemark.Engine.Diagnostics;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Bench.Season;

/// <summary>A folder for careers that nobody will miss; the player's own one stays untouched.</summary>
internal sealed class CareerFolder : IDisposable
{
    private readonly string before = DataFolder.Root;
    private readonly LogLevel logBefore = Log.Least;

    public CareerFolder()
    {
        // Nobody should wait for the same body again and again.
        DataFolder.Cache = Path.Combine(AppContext.BaseDirectory, "cache");
        DataFolder.Root = Directory.CreateTempSubdirectory("whistlemark-career-").FullName;
        // Whoever asked for every line gets them.
        if (Log.Least != LogLevel.Debug) Log.Least = LogLevel.Warning;
    }

    public void Dispose()
    {
        Directory.Delete(DataFolder.Root, recursive: true);
        DataFolder.Root = before;
        Log.Least = logBefore;
    }
}
