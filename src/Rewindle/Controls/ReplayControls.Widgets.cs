using System.Globalization;
using Rewindle.Operations;
using Whistlemark.Engine.UI;

namespace Rewindle.Controls;

/// <summary>A button with a mark that shows while it is on.</summary>
public readonly record struct HighlightButton(Button Button, Graphic Highlight)
{
    public void Show(bool isOn) => Highlight.Owner.SetActive(isOn);
}

public partial class ReplayControls
{
    /// <summary>The widgets of the panel, which the scene puts where it likes.</summary>
    public required UIControls Widgets { get; init; }

    public void TogglePlaybackSpeedMenu() => ShowSpeedMenu(!Widgets.PlaybackSpeedRoot.ActiveSelf);

    public void SetPlaybackSpeed(float speed)
    {
        ShowSpeedMenu(false);
        ApplyPlaybackSpeed(speed);
    }

    protected override void OnCreate()
    {
        Widgets.LiveMode.Button.Click.Add(ReplayGoLive);
        Widgets.RecordMode.Button.Click.Add(ReplayBeginRecording);
        Widgets.PlayMode.Button.Click.Add(ReplayBeginPlayback);
        Widgets.PlayPause.Button.Click.Add(TogglePlaybackPaused);
        Widgets.PlaybackSpeed.Button.Click.Add(TogglePlaybackSpeedMenu);
        Widgets.PlaybackDirection.Button.Click.Add(TogglePlaybackDirection);
        Widgets.PlaybackLooped.Button.Click.Add(TogglePlaybackLooped);
        Widgets.Seek.Changed += SeekPlayback;
        Widgets.SpeedCustom.Changed += ApplyPlaybackSpeed;
        foreach (var (preset, button) in Widgets.Speeds) button.Button.Click.Add(() => SetPlaybackSpeed(preset));
    }

    protected override void OnFirstFrame()
    {
        if (RecordToFile)
        {
            storage.Dispose();
            storage = ReplayFileStorage.FromFile(RecordFileName);
        }

        ReplayGoLive();
        ShowSpeedMenu(false);
        if (RecordOnStart) ReplayBeginRecording();
    }

    protected override void OnUpdate()
    {
        if (IsRecordingOrPaused) Widgets.RecordDuration.Text = string.Create(CultureInfo.InvariantCulture, $"Recording: {storage.Duration:0.00}");
        if (!IsReplayingOrPaused) return;
        var progress = Widgets.SeekVisuals ?? Widgets.Seek;
        if (!progress.IsPressed) progress.SetQuietly(playback!.PlaybackTimeNormalized);
        Widgets.PlaybackTime.Text = string.Create(CultureInfo.InvariantCulture, $"{playback!.PlaybackTime:0.00} / {playback.Duration:0.00}");
        Widgets.PlayPause.Show(playback.IsPlaybackPaused);
        Widgets.PlaybackDirection.Show(playback.PlaybackDirection == PlaybackDirection.Backward);
        Widgets.PlaybackLooped.Show(IsLooped);
    }

    /// <summary>Without closing the menu, in which a slider may be under somebody's finger.</summary>
    private void ApplyPlaybackSpeed(float speed)
    {
        Widgets.SpeedCustom.SetQuietly(speed);
        Widgets.SpeedCustomText.Text = string.Create(CultureInfo.InvariantCulture, $"Speed X{speed:0.00}");
        if (IsReplayingOrPaused) playback!.PlaybackTimeScale = speed;
        foreach (var (preset, button) in Widgets.Speeds) button.Show(MathF.Round(speed * 100f) == preset * 100f);
    }

    private void ShowMode(HighlightButton mode, SceneObject? group)
    {
        foreach (var button in (ReadOnlySpan<HighlightButton>)[Widgets.LiveMode, Widgets.RecordMode, Widgets.PlayMode]) button.Show(button == mode);
        Widgets.RecordModeRoot.SetActive(group == Widgets.RecordModeRoot);
        Widgets.PlayModeRoot.SetActive(group == Widgets.PlayModeRoot);
    }

    private void ShowSpeedMenu(bool isOpen)
    {
        // Whoever chose a speed goes on where he opened the menu.
        if (Widgets.PlaybackSpeedRoot.ActiveSelf && !isOpen && IsReplayingOrPaused) Widgets.PlaybackSpeed.Button.TakeFocus();
        Widgets.PlaybackSpeedRoot.SetActive(isOpen);
        Widgets.PlaybackSpeed.Show(isOpen);
    }

    /// <param name="LiveMode">Plays on as if nothing was recorded.</param>
    /// <param name="RecordModeRoot">What is only there while recording.</param>
    /// <param name="PlayModeRoot">What is only there while playing.</param>
    /// <param name="PlaybackSpeedRoot">The choice of speeds, opened by a button.</param>
    /// <param name="Speeds">Buttons for fixed speeds.</param>
    /// <param name="SpeedCustom">Any speed.</param>
    /// <param name="SeekVisuals">Shows how far the playback is; without it, the bar to seek in does so.</param>
    public sealed record UIControls(
        HighlightButton LiveMode, HighlightButton RecordMode, HighlightButton PlayMode,
        SceneObject RecordModeRoot, Label RecordDuration,
        SceneObject PlayModeRoot, Label PlaybackTime, HighlightButton PlayPause, Slider Seek,
        HighlightButton PlaybackDirection, HighlightButton PlaybackLooped,
        HighlightButton PlaybackSpeed, SceneObject PlaybackSpeedRoot,
        IReadOnlyList<(float Speed, HighlightButton Button)> Speeds, Slider SpeedCustom, Label SpeedCustomText, Slider? SeekVisuals = null);
}
