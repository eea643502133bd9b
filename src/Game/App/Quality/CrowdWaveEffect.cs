using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.App.Quality;

/// <summary>
/// Lets a block of the crowd bob. The blocks don't move by themselves: whoever answers for the quality of the
/// pictures moves all of them together, and on weak machines less often.
/// </summary>
public sealed class CrowdWaveEffect : Component
{
    private const int Unregistered = -1;
    private static readonly List<CrowdWaveEffect> active = new(5000);
    private static readonly Dictionary<float, float> waves = [];
    private static int previousTick = -1;
    private static GraphicsQualityProfile previousQuality = GraphicsQualityProfile.Auto;

    private Renderer? cachedRenderer;
    private Vector3 initialPosition;
    private bool initialized;
    private int activeIndex = Unregistered;

    static CrowdWaveEffect() => Runtime.Starting += ResetStatics;

    /// <summary>Height of the bobbing, in the block's own measure.</summary>
    public float amplitude = 0.05f;

    /// <summary>Radians per second.</summary>
    public float frequency = 20f;

    public static void TickAll(GraphicsQualityProfile quality)
    {
        if (active.Count == 0 || GameTime.Delta <= 0f) return;
        double time = GameTime.Now;
        int tick = quality switch
        {
            GraphicsQualityProfile.Low => (int)Math.Floor(time * 15),
            GraphicsQualityProfile.Medium => (int)Math.Floor(time * 30),
            GraphicsQualityProfile.BatterySaver => (int)Math.Floor(time * 10),
            _ => GameTime.Frame,
        };
        if (quality == previousQuality && tick == previousTick) return;
        (previousQuality, previousTick) = (quality, tick);

        waves.Clear();
        foreach (var block in active)
        {
            if (block.cachedRenderer.IsAlive() && !block.cachedRenderer.IsVisible) continue;
            if (!waves.TryGetValue(block.frequency, out float wave)) waves[block.frequency] = wave = (float)Math.Sin(time * block.frequency);
            block.Transform.LocalPosition = block.initialPosition + new Vector3(0f, wave * block.amplitude, 0f);
        }
    }

    internal static void ResetStatics()
    {
        foreach (var block in active) block.activeIndex = Unregistered;
        active.Clear();
        waves.Clear();
        previousTick = -1;
    }

    protected override void OnEnable()
    {
        if (!initialized)
        {
            cachedRenderer = Get<Renderer>();
            initialPosition = Transform.LocalPosition;
            initialized = true;
        }

        if (activeIndex != Unregistered) return;
        activeIndex = active.Count;
        active.Add(this);
    }

    protected override void OnDisable()
    {
        if (activeIndex == Unregistered) return;
        active[activeIndex] = active[^1];
        active[activeIndex].activeIndex = activeIndex;
        active.RemoveAt(active.Count - 1);
        activeIndex = Unregistered;
        Transform.LocalPosition = initialPosition;
    }
}
