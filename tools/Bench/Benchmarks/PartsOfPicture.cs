/*
 * Finds what parts of the visible scene cost by timing the whole picture, taking one part away,
 * timing again and putting it back. Renderers are grouped by shader name; shadows and glow are
 * switched as parts of their own. The results are printed with the dearest over all cores first.
 */
using System.Globalization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Bench.Benchmarks;

/// <summary>What each kind of surface adds to the picture that stands: it is drawn with and without, in turns.</summary>
internal static class PartsOfPicture
{
    /// <summary>
    /// Odd, so that there is one middle value: index 15 of 0..30.
    /// </summary>
    private const int Rounds = 31;

    public static void Measure()
    {
        // ToArray fixes the groups before the first is hidden; a query run again later could
        // choose differently.
        var parts = SceneManager.FindAll<Renderer>().Where(static renderer => renderer is { IsVisible: true, SharedMaterial: not null })
            .GroupBy(static renderer => renderer.SharedMaterial!.Shader.Name).ToArray();
        var gains = new List<(string Name, (double Main, double AllCores) Milliseconds)>();
        foreach (var part in parts) gains.Add((part.Key, Gain(() => Hide(part, true), () => Hide(part, false))));
        bool shadows = RenderQuality.Shadows;
        gains.Add(("(shadows)", Gain(static () => RenderQuality.Shadows = false, () => RenderQuality.Shadows = shadows)));
        if (SceneManager.Find<Glow>() is { Enabled: true } glow) gains.Add(("(glow)", Gain(() => glow.Enabled = false, () => glow.Enabled = true)));
        foreach (var (name, milliseconds) in gains.OrderByDescending(static gain => gain.Milliseconds.AllCores))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"    {name,-30} {milliseconds.Main,6:F1} ms on the main thread, {milliseconds.AllCores,6:F1} over all cores"));
    }

    private static void Hide(IEnumerable<Renderer> renderers, bool hidden)
    {
        foreach (var renderer in renderers) renderer.ForcedOff = hidden;
    }

    private static (double Main, double AllCores) Gain(Action without, Action with)
    {
        var (main, all) = (new double[Rounds], new double[Rounds]);
        for (int i = 0; i < Rounds; i++)
        {
            var whole = Speed.Picture();
            without();
            var rest = Speed.Picture();
            with();
            (main[i], all[i]) = (whole.Main - rest.Main, whole.AllCores - rest.AllCores);
        }

        // The median ignores single slow rounds. The lists are sorted apart, so the two results
        // may come from different rounds.
        Array.Sort(main);
        Array.Sort(all);
        return (main[Rounds / 2], all[Rounds / 2]);
    }
}
