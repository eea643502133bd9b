using Whistlemark.Career;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;

namespace Whistlemark.Bench.Season;

/// <summary>
/// A folder for careers that nobody will miss; the player's own one stays untouched. It begins in English with the usual
/// settings, and what was played in it is forgotten with it.
/// </summary>
internal sealed class CareerFolder : IDisposable
{
    private readonly string before = DataFolder.Root;

    public CareerFolder()
    {
        // Nobody should wait for the same body again and again.
        DataFolder.Cache = Path.Combine(AppContext.BaseDirectory, "cache");
        DataFolder.Root = Directory.CreateTempSubdirectory("whistlemark-career-").FullName;
        Settings.Reload();
        Texts.Selected = Texts.Locales[0];
    }

    public void Dispose()
    {
        Directory.Delete(DataFolder.Root, recursive: true);
        DataFolder.Root = before;
        Settings.Reload();
        MatchSelection.Clear();
    }
}
