namespace Whistlemark.Match;

/// <summary>Something that must come to its end before a match or a half does, such as a video review.</summary>
public interface IStopsWithTheMatch : IMortal
{
    void StopForMatchEnding();
}
