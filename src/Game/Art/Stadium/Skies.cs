/*
 * Holds a day and a night sky as shared materials, built by one helper on the same shader, so that
 * they differ only in name, colours and stars.
 */
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>The skies over the match.</summary>
public static class Skies
{
    /// <summary>
    /// The clouds' red, green and blue go above 1 here, and "_Stars" stays at 0.
    /// </summary>
    public static readonly Material Day =
        Sky("Day sky", new Colour(0.08f, 0.24f, 0.62f), new Colour(0.62f, 0.78f, 0.95f), new Colour(1.25f, 1.22f, 1.18f, 0.42f));

    public static readonly Material Night =
        Sky("Night sky", new Colour(0.004f, 0.010f, 0.030f), new Colour(0.045f, 0.060f, 0.105f), new Colour(0.05f, 0.06f, 0.10f, 0.30f), stars: 0.9f);

    private static Material Sky(string name, Colour zenith, Colour horizon, Colour clouds, float stars = 0f) => new(name, StadiumShaders.Sky)
    {
        Queue = RenderQueue.Sky, Faces = Faces.Both,
        ["_Zenith"] = zenith, ["_Horizon"] = horizon, ["_Clouds"] = clouds, ["_Stars"] = stars,
    };
}
