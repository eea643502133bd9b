/*
 * Values for MatchMemory.CurrentWeather; a new memory starts at Day, the zero.
 */
namespace Whistlemark.Match;

public enum WeatherType
{
    Day = 0,
    Night = 1,
}
