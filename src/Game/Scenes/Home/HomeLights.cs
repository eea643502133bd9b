using Whistlemark.Engine.UI;
using Whistlemark.Menus.Home;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Home;

/// <summary>The small lights of the first screen: floodlight haze, cameras that flash in the stands, a gleam under the title.</summary>
internal static class HomeLights
{
    private static readonly Sprite haze = new(120f, 120f, static brush => brush.Shadow(34f, 34f, 52f, 52f, 26f, 0f, 56f, Colour.White));
    private static readonly Sprite flash = new(20f, 20f, static brush =>
    {
        brush.Shadow(7f, 7f, 6f, 6f, 3f, 0f, 8f, Colour.White);
        brush.Circle(10f, 10f, 1.8f, Colour.White);
    });

    private static readonly Sprite ray =
        new(26f, 26f, static brush => brush.Shape("M12 0l.8 11.2L24 12l-11.2.8L12 24l-.8-11.2L0 12l11.2-.8z", 1f, 1f, 1f, Colour.White));

    /// <summary>Where people take pictures, in the measures of the drawing.</summary>
    private static readonly (float X, float Y)[] cameras =
        [(598f, 176f), (700f, 232f), (792f, 158f), (868f, 262f), (1058f, 196f), (1122f, 288f), (1196f, 168f), (1240f, 246f), (660f, 292f), (1010f, 142f)];

    public static void AddTo(RectTransform frame)
    {
        var holder = frame.AddStretched("Lights");
        var root = holder.AddStretched("AmbientEffects");
        Add("CenterLightBloom", haze, 760f, -60f, 300f, Look.Chalk.WithOpacity(0.20f));
        Add("LeftTribuneLightBloom", haze, 520f, -40f, 220f, Look.Chalk.WithOpacity(0.14f));
        Add("RightTribuneLightBloomA", haze, 980f, -70f, 260f, Look.Chalk.WithOpacity(0.18f));
        Add("RightTribuneLightBloomB", haze, 1140f, -50f, 240f, Look.Chalk.WithOpacity(0.16f));
        for (int i = 0; i < cameras.Length; i++)
        {
            var (x, y) = cameras[i];
            Add($"Sparkle {i + 1}", flash, x - 10f, y - 10f, 20f, Colour.White.WithOpacity(0.85f));
            if (i % 3 == 0) Add($"Sparkle {i + 1} Ray", ray, x - 13f, y - 13f, 26f, Colour.White.WithOpacity(0.5f));
        }

        var glow = root.AddRect("TitleUnderlineWarmGlow", 60f, 232f, 428f, 44f);
        glow.Add(new Image { Sprite = haze, Colour = Look.Flag.WithOpacity(0.28f) });
        var track = root.AddRect("TitleUnderlineShineTrack", 74f, 252f, 404f, 3f);
        track.AddRect("TitleUnderlineShineSweep", 0f, -5f, 90f, 13f).Add(new Image { Sprite = haze, Colour = Look.Flag });
        track.AddRect("TitleUnderlineShineSpark", 0f, -7f, 17f, 17f).Add(new Image { Sprite = flash, Colour = Colour.White });
        holder.Add(new LoginSceneAmbientEffects());

        void Add(string name, Sprite sprite, float x, float y, float size, Colour colour) =>
            root.AddRect(name, x, y, size, size).Add(new Image { Sprite = sprite, Colour = colour });
    }
}
