/*
 * Builds the replay bar by code and hands its widgets to ReplayControls, which is returned to the
 * caller. The bar has three fixed buttons on the left, then two groups of widgets for recording
 * and playing, and a second panel with the speeds above it. The widgets get no click handlers
 * here; what they do is up to ReplayControls.
 */
using Rewindle.Controls;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Bench.Scenes;

/// <summary>The panel that records and replays whatever scene it is put into.</summary>
public static class ReplayPanel
{
    public static ReplayControls Build()
    {
        var canvas = Canvas.Create("ReplayCanvas", order: 10);
        var panel = canvas.AddFrame().AddInkPanel("ReplayPanel", 0f, 20f, 1180f, 76f, Corner.Bottom);
        panel.Add(new FocusArea());
        var live = AddButton(panel, "Live", 16f, 84f);
        var record = AddButton(panel, "Record", 108f, 100f);
        var play = AddButton(panel, "Play", 216f, 84f);

        var recording = panel.AddRect("Recording", 324f, 14f, 400f, 48f);
        var length = recording.AddText("Length", "", Lettering.Number(22f), 0f, 0f, 400f, 48f);

        // Lies over the same stretch of the bar as the recording group, so the two are separate
        // objects that can be shown and hidden by themselves.
        var playing = panel.AddRect("Playing", 316f, 0f, 864f, 76f);
        var pause = AddButton(playing, "Pause", 0f, 92f);
        var backwards = AddButton(playing, "Backwards", 100f, 124f);
        var loop = AddButton(playing, "Loop", 232f, 84f);
        var speed = AddButton(playing, "Speed", 324f, 92f);
        var seek = playing.AddSlider("Seek", 0f, 1f, 440f, 26f, 230f);
        // An empty format keeps the slider from writing its own value, as the text to its right
        // has that place.
        seek.Get<SliderFace>()!.Format = static _ => "";
        var time = playing.AddText("Time", "", Lettering.Number(20f), 694f, 14f, 154f, 48f, TextAlign.End);

        // Raised by 84, which is its height of 76 and a gap of 8 above the bar.
        var speeds = panel.AddInkPanel("Speeds", 316f, -84f, 864f, 76f);
        var custom = speeds.AddSlider("CustomSpeed", 0.1f, 2f, 490f, 26f, 180f);
        custom.Get<SliderFace>()!.Format = static _ => "";
        var customText = speeds.AddText("CustomText", "", Lettering.Number(20f), 698f, 14f, 150f, 48f, TextAlign.End);
        float[] presets = [0.25f, 0.5f, 0.75f, 1f, 2f];
        // ToArray matters: it makes the buttons now and once, while a query left open would make
        // new ones at each pass. The places are 92 apart for a width of 84, so the fifth button
        // ends at 468, before the slider at 490.
        var choices = presets.Select((preset, i) => (preset, AddButton(speeds, $"x{preset:0.##}", 16f + i * 92f, 84f))).ToArray();

        // The widgets go in by position, and many have the same type, so a swapped pair would
        // still compile.
        return panel.Add(new ReplayControls
        {
            Widgets = new ReplayControls.UIControls(live, record, play, recording.Owner, length, playing.Owner, time, pause, seek,
                backwards, loop, speed, speeds.Owner, choices, custom, customText),
        });
    }

    /// <summary>A button with a line below it that is lit while it is on.</summary>
    private static HighlightButton AddButton(Transform parent, string text, float x, float width)
    {
        // The text serves as the object's name too, and the line below takes its name from it.
        var button = parent.AddButton(text, text, x, 14f, width, align: TextAlign.Centre);
        return new HighlightButton(button, parent.AddRect($"{text} is on", x, 65f, width, 4f).Add(new Image { Sprite = Boxes.Round3, Colour = Look.Review }));
    }
}
