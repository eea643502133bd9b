using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Notices;

/// <summary>
/// A short word to the player that fades in, stays a moment and fades out, whatever scene comes meanwhile.
/// There is one at a time: a newer one takes the older one's place.
/// </summary>
public sealed class Notice : Component
{
    private const int OverMenus = 800;
    private const float FadePerSecond = 1.5f, LeastSeconds = 1.5f, SecondsPerLetter = 0.045f, Height = 56f;

    private static Notice? current;
    private CanvasGroup group = null!;
    private Label label = null!;
    private double leavesAt;

    /// <summary>The text that stands on the screen, or none.</summary>
    public static string? Shown => current.IsAlive() && current.Owner.ActiveSelf ? current.label.Text : null;

    public static void Show(string text)
    {
        var notice = current.IsAlive() ? current : current = Create();
        notice.label.Text = text;
        float width = Math.Clamp(Painter.Measure(text, Lettering.Strong) + 64f, 240f, 1100f);
        ((RectTransform)notice.label.Transform.Parent!).Place(0f, 96f, width, Height, Corner.Bottom);
        notice.leavesAt = GameTime.RealNow + 1f / FadePerSecond + MathF.Max(LeastSeconds, text.Length * SecondsPerLetter);
        notice.Owner.SetActive(true);
    }

    protected override void OnUpdate()
    {
        float step = GameTime.RealDelta * FadePerSecond;
        bool leaves = GameTime.RealNow >= leavesAt;
        group.Alpha = Scalars.Clamp01(group.Alpha + (leaves ? -step : step));
        if (leaves && group.Alpha <= 0f) Owner.SetActive(false);
    }

    private static Notice Create()
    {
        var canvas = Canvas.Create("Notice", OverMenus);
        var group = canvas.Owner.Add(new CanvasGroup { Alpha = 0f, BlocksPointer = false });
        var panel = canvas.Transform.AddInkPanel("Panel", 0f, 96f, 400f, Height, Corner.Bottom);
        var label = panel.AddStretched("Text", 12f).Add(new Label { Style = Lettering.Strong, Align = TextAlign.Centre, Colour = Look.Chalk });
        SceneManager.KeepAcrossLoads(canvas.Owner);
        return canvas.Owner.Add(new Notice { group = group, label = label });
    }
}
