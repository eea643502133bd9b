using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Dialogue;

/// <summary>What somebody says, on a page that points at him, with the watch that counts the time for an answer.</summary>
public sealed class SpokenLine : Graphic
{
    private const float Watch = 58f, TextX = 28f;

    /// <summary>From here on the watch beats.</summary>
    private const float Late = 3f;

    private static readonly TextStyle large = new(Face.Bold, 24f, 33f), small = new(Face.Bold, 20f, 27f);
    private static readonly Sprite tail = new(24f, 44f, static brush => brush.Shape("M24 0L1 22l23 22z", 0f, 0f, 1f, Look.Paper)) { Mirrors = true };
    private static readonly Sprite dial = new(Watch, Watch, static brush =>
    {
        brush.Circle(Watch / 2f, Watch / 2f, Watch / 2f, Look.Ink900);
        brush.Ring(Watch / 2f, Watch / 2f, Watch / 2f - 5f, 4f, Look.Ink600);
    });

    private static readonly Sprite ring = new(Watch, Watch, static brush => brush.Ring(Watch / 2f, Watch / 2f, Watch / 2f - 5f, 4f, Colour.White));

    private string text = "";
    private float seconds;
    private TextStyle style;

    /// <summary>For an answer.</summary>
    public float SecondsLeft { get; set; }

    /// <param name="secondsToAnswer">0 when no answer is wanted.</param>
    public void Show(string line, float secondsToAnswer)
    {
        text = line;
        seconds = SecondsLeft = secondsToAnswer;
        // Two lines in large letters or three in small ones.
        style = Painter.Measure(line, large) < 1.85f * TextWidth(Rect.ActualSize.X) ? large : small;
    }

    public void StopWatch() => seconds = 0f;

    protected override void Paint(Painter painter)
    {
        painter.Sprite(tail, -23f, 50f, Colour.White);
        painter.Text(text, style, Look.Pen, TextX, Page.Band, TextWidth(painter.Width), painter.Height - Page.Band, wraps: true);
        if (seconds <= 0f) return;
        float beat = SecondsLeft < Late ? 1f + 0.12f * MathF.Max(0f, 1f - 4f * (1f - SecondsLeft % 1f)) : 1f;
        float size = Watch * beat, x = painter.Width - 50f - size / 2f, y = 77f - size / 2f;
        painter.Sprite(dial, x, y, size, size, Colour.White);
        painter.Wedge(ring, x, y, size, size, SecondsLeft / seconds, Look.Flag);
        painter.Text(Numbers.Of((int)MathF.Ceiling(SecondsLeft)), Lettering.Number(22f), Look.Chalk, x, y, size, size, TextAlign.Centre);
    }

    private static float TextWidth(float width) => width - TextX - 96f;
}
