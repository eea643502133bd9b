namespace Whistlemark.Match;

/// <summary>Something that must come to its end before a match or a half does, such as a video review.</summary>
public interface IStopsWithTheMatch : IMortal
{
    void StopForMatchEnding();

    /// <summary>Whoever whistles the end calls it first.</summary>
    static void StopAll()
    {
        foreach (var running in SceneManager.FindAll<IStopsWithTheMatch>()) running.StopForMatchEnding();
    }
}
