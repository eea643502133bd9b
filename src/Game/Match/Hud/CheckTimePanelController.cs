using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Shows the referee's watch for a few seconds when he looks at it.</summary>
public sealed class CheckTimePanelController : Component
{
    private Sequence? playRoutine;

    public RectTransform? checkTimePanel { get; set; }

    /// <summary>The panel makes room for this button while it is shown.</summary>
    public SceneObject? kickOffButtonObject { get; set; }

    public float yWhenKickOffActive { get; set; } = 65f;
    public float yWhenKickOffInactive { get; set; } = 145f;
    public float visibleDuration { get; set; } = 5f;
    public bool useUnscaledTime { get; set; } = true;

    public void ShowTimer()
    {
        if (ResolvePanel() is not { } panel)
        {
            Log.Warn("CheckTimePanelController: CheckTimePanel reference is missing.", this);
            return;
        }

        StopSequence(playRoutine);
        bool kickOff = kickOffButtonObject.IsAlive() && kickOffButtonObject.ActiveInHierarchy;
        panel.AnchoredPosition = panel.AnchoredPosition with { Y = kickOff ? yWhenKickOffActive : yWhenKickOffInactive };
        panel.Owner.SetActive(true);
        playRoutine = StartSequence(HideLater(panel));
    }

    public void HideTimer()
    {
        if (ResolvePanel() is not { } panel) return;
        StopSequence(playRoutine);
        playRoutine = null;
        panel.Owner.SetActive(false);
    }

    protected override void OnCreate() => ResolvePanel()?.Owner.SetActive(false);

    private IEnumerator<Wait> HideLater(RectTransform panel)
    {
        float seconds = MathF.Max(0f, visibleDuration);
        yield return useUnscaledTime ? Wait.RealSeconds(seconds) : Wait.Seconds(seconds);
        playRoutine = null;
        panel.Owner.SetActive(false);
    }

    private RectTransform? ResolvePanel()
    {
        if (checkTimePanel is { Owner.IsDestroyed: false }) return checkTimePanel;
        return checkTimePanel = Transform as RectTransform ?? SceneManager.FindByName("CheckTimePanel", includeInactive: true)?.Transform as RectTransform;
    }
}
