using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>What the referee reads from his watch: how long this half still lasts. Once it is over the text pulses.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class TimeLeft : Component
{
    private int shown = int.MinValue;
    private Label? label;
    private UIBlink? pulse;

    /// <summary>Minutes that the referee plays on.</summary>
    public int Added { get; set; }

    protected override void OnCreate()
    {
        label = Owner.GetInChildren<Label>(includeInactive: true);
        pulse = label?.Owner.Add(new UIBlink { txtText = label, blinkSpeed = 1f, minAlpha = 0.4f, Enabled = false });
    }

    protected override void OnEnable() => shown = int.MinValue;

    protected override void OnUpdate()
    {
        if (label is null || TimerController.Instance is not { } clock) return;
        var (start, length) = MatchWatch.Period;
        int minutes = (int)MathF.Ceiling((start + length - clock.currentTime) / 60f) + Added;
        if (minutes == shown) return;
        shown = minutes;
        pulse!.Enabled = minutes <= 0;
        label.Text = minutes > 0 ? Texts.Get("UITexts", "match_time_left", minutes) : Texts.Get("UITexts", "match_time_over");
    }
}
