namespace Whistlemark.Engine.Animation;

/// <summary>
/// What a body shows on one layer at one moment: a state and the place in it, and, during a fade, the state that is
/// taking over. Exact but for a fade that was called off half way.
/// </summary>
/// <param name="State">Hash of the state's full path; 0 for a layer without states.</param>
/// <param name="Place">Passes played of it.</param>
/// <param name="Weight">How far the layer shows.</param>
/// <param name="NextState">0 when there is no fade.</param>
/// <param name="NextPlace">Passes played of the state that is taking over.</param>
/// <param name="Fade">Share of the fade that is over, 0..1.</param>
/// <param name="FadeSeconds">How long the whole fade takes.</param>
public readonly record struct LayerMoment(
    int State, float Place, float Weight = 1f, int NextState = 0, float NextPlace = 0f, float Fade = 0f, float FadeSeconds = 0f);
