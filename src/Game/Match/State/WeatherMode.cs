/*
 * Values for MatchMemory.SelectedWeather; a new memory starts at Clear, the zero.
 */
namespace Whistlemark.Match;

public enum WeatherMode
{
    Clear = 0,
    Rain = 1,
    Snow = 2,
}
