/*
 * Selects rain, snow or neither for MatchSceneWeather's effects and sound.
 */
namespace Whistlemark.Presentation;

public enum WeatherMode
{
    Clear = 0,
    Rain = 1,
    Snow = 2,
}
