/*
 * Animates the images below "AmbientEffects" by rewriting their opacity, scale, turn or position
 * on each update. Enabling the component gathers the images into pulses, sparkles and one optional
 * shine, and OnUpdate then hands each of them the time and the shared intensity. The helpers
 * record an image's resting look when they are built and compute each frame from that record, so
 * changes never pile up. They must therefore be built before the image is first animated.
 */
using System.Numerics;
using Whistlemark.Engine.UI;

namespace Whistlemark.Menus.Home;

/// <summary>
/// Small lights that keep the first screen awake: blooms that breathe, flashes in the stands and a gleam along the
/// line under the title. It finds them by their names below "AmbientEffects" and moves nothing else.
/// </summary>
public sealed class LoginSceneAmbientEffects : Component
{
    private const string GlowName = "TitleUnderlineWarmGlow";

    private static readonly string[] blooms = ["CenterLightBloom", "LeftTribuneLightBloom", "RightTribuneLightBloomA", "RightTribuneLightBloomB", GlowName];

    public float intensity = 1f;
    public float shineLoopSeconds = 3.6f;
    public float lightPulseSpeed = 0.75f;
    public float sparkleSpeed = 1.55f;

    private readonly List<Pulse> pulses = [];
    private readonly List<Sparkle> sparkles = [];
    private (RectTransform Track, Gleam Sweep, Gleam Spark)? shine;

    protected override void OnEnable()
    {
        // Once a bloom is held, enabling again skips the search; otherwise half-faded colours and
        // swollen scales would be recorded as resting values.
        if (pulses.Count == 0 && Owner.Child("AmbientEffects") is { } root) Find(root);
    }

    protected override void OnUpdate()
    {
        float time = (float)GameTime.RealNow;
        foreach (var pulse in pulses) pulse.Show(time * MathF.Max(0f, lightPulseSpeed), intensity);
        foreach (var sparkle in sparkles) sparkle.Show(time * MathF.Max(0f, sparkleSpeed), intensity);
        if (shine is not { } line) return;

        // The floor of 0.1 keeps the division away from zero. With a loop of 3.6 seconds, time 9
        // leaves 1.8, so way is 0.5.
        float loop = MathF.Max(shineLoopSeconds, 0.1f), way = time % loop / loop;
        // Runs from minus half the track's width to plus half, slow at both ends; at way 0.5 it is
        // 0, the middle.
        float width = MathF.Max(line.Track.ActualSize.X, 1f), x = width * (Scalars.SmoothStep(0f, 1f, way) - 0.5f);
        // The sine is zero at both ends of the way, which hides the jump back to the start.
        line.Sweep.Show(x, MathF.Sin(MathF.PI * way) * intensity);
        line.Spark.Show(x, MathF.Sin(MathF.PI * way) * intensity);
    }

    private void Find(SceneObject root)
    {
        // The index is passed on even when an earlier name is missing, so the remaining blooms
        // keep their rhythm.
        for (int i = 0; i < blooms.Length; i++)
            if (root.Descendant(blooms[i])?.Get<Image>() is { } image) pulses.Add(new Pulse(image, i, blooms[i] == GlowName));
        foreach (var image in root.GetAllInChildren<Image>(includeInactive: true))
            if (image.Name.Contains("Sparkle", StringComparison.Ordinal)) sparkles.Add(new Sparkle(image, sparkles.Count));
        // The shine needs track, sweep and spark together; if one is missing it stays null and
        // OnUpdate leaves it out.
        if (root.Descendant("TitleUnderlineShineTrack")?.Transform is RectTransform track
            && root.Descendant("TitleUnderlineShineSweep")?.Get<Image>() is { } sweep
            && root.Descendant("TitleUnderlineShineSpark")?.Get<Image>() is { } spark) shine = (track, new Gleam(sweep), new Gleam(spark));
    }

    /// <summary>A light that swells slowly; the glow under the title less in size and more in strength.</summary>
    private sealed class Pulse(Image image, int place, bool isGlow)
    {
        private readonly Colour colour = image.Colour;
        private readonly Vector3 scale = image.Transform.LocalScale;
        /// <summary>
        /// Places 0, 1 and 2 get 0.9, 1.08 and 1.26, then the speeds repeat.
        /// </summary>
        private readonly float speed = isGlow ? 1.35f : 0.9f + 0.18f * (place % 3);

        public void Show(float time, float intensity)
        {
            // Swell stays between 0 and 1, and the offset per place keeps the blooms from
            // breathing in step.
            float swell = 0.5f + 0.5f * MathF.Sin(time * speed + 0.7f + 1.37f * place);
            // At full intensity the glow's opacity moves between 58% and 100% of its own, the
            // others' between 66% and 100%.
            float depth = isGlow ? 0.42f : 0.34f, size = 1f + swell * (isGlow ? 0.025f : 0.055f);
            image.Colour = colour.WithOpacity(Scalars.Clamp01(intensity * colour.A * (1f - depth + swell * depth)));
            image.Transform.LocalScale = new Vector3(scale.X * size, scale.Y * size, scale.Z);
        }
    }

    /// <summary>A point that is faint nearly always and bright for a moment; rays turn a little as well.</summary>
    private sealed class Sparkle(Image image, int place)
    {
        private readonly Colour colour = image.Colour;
        private readonly Vector3 scale = image.Transform.LocalScale, turn = image.Transform.LocalEulerAngles;
        private readonly bool isRay = image.Name.Contains("Ray", StringComparison.Ordinal);
        private readonly float phase = 0.45f + 0.83f * place;

        public void Show(float time, float intensity)
        {
            float own = time * (isRay ? 1.08f + 0.13f * (place % 4) : 1.35f + 0.16f * (place % 3));
            // The power flattens the wave except near its peak: halfway up, 0.5 becomes about
            // 0.11. The weaker, faster wave adds a flicker, and the two weights sum to 1.
            float flash = Scalars.Clamp01(0.78f * MathF.Pow(0.5f + 0.5f * MathF.Sin(own + phase), 3.2f)
                + 0.22f * (0.5f + 0.5f * MathF.Sin(2.7f * own + 1.9f * phase)));
            float size = 1f + flash * (isRay ? 0.24f : 0.36f);
            image.Colour = colour.WithOpacity(Scalars.Clamp01((0.22f + 0.78f * flash) * colour.A * intensity));
            image.Transform.LocalScale = new Vector3(scale.X * size, scale.Y * size, scale.Z);
            // Swings around the recorded angle, by at most 5.5 degrees for rays and 2.5 for the
            // rest.
            image.Transform.LocalEulerAngles = turn with { Z = turn.Z + (isRay ? 5.5f : 2.5f) * MathF.Sin(phase + 0.65f * own) };
        }
    }

    /// <summary>
    /// Slides an image sideways at its recorded height and fades it by the given strength.
    /// </summary>
    private sealed class Gleam(Image image)
    {
        private readonly Colour colour = image.Colour;
        private readonly float y = image.Rect.AnchoredPosition.Y;

        public void Show(float x, float strength)
        {
            // Anchored to the middle, because OnUpdate measures x from the centre of the track.
            image.Rect.AnchorMin = image.Rect.AnchorMax = new Vector2(0.5f);
            image.Rect.AnchoredPosition = new Vector2(x, y);
            image.Colour = colour.WithOpacity(Scalars.Clamp01(strength * colour.A));
        }
    }
}
