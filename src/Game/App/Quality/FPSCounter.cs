using System.Diagnostics;
using System.Globalization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Quality;

/// <summary>Pictures a second, in a corner of the screen.</summary>
public sealed class FPSCounter : Component
{
    private const int OverAll = 990;

    public float refreshInterval = 0.25f;

    private readonly Stopwatch sinceRefresh = Stopwatch.StartNew();
    private Label label = null!;
    private int pictures;

    /// <summary>Builds the counter, hidden.</summary>
    public static SceneObject Create()
    {
        var canvas = Canvas.Create("FPSCounter", OverAll);
        var panel = canvas.Transform.AddInkPanel("Panel", 0f, 4f, 190f, 32f, Corner.Top);
        canvas.Owner.Add(new FPSCounter { label = panel.AddText("Text", "FPS: --", Lettering.StrongNote, 12f, 0f, 170f, 32f) });
        SceneManager.KeepAcrossLoads(canvas.Owner);
        canvas.Owner.SetActive(false);
        return canvas.Owner;
    }

    protected override void OnEnable() => GameWindow.DrawScreen += Count;

    protected override void OnDisable() => GameWindow.DrawScreen -= Count;

    protected override void OnUpdate()
    {
        double seconds = sinceRefresh.Elapsed.TotalSeconds;
        if (seconds < refreshInterval || pictures == 0) return;
        label.Text = string.Create(CultureInfo.InvariantCulture, $"{pictures / seconds:0} FPS  ({seconds / pictures * 1000:0.0} ms)");
        pictures = 0;
        sinceRefresh.Restart();
    }

    private void Count() => pictures++;
}
