using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.UI;

/// <summary>
/// Finds texts that have no room, without a window: lines that would end in "…" and paragraphs that run out of their box.
/// Only what is active is read.
/// </summary>
internal sealed class Proofreader
{
    private readonly List<string> faults = [];

    /// <summary>Everything that was read, with the object that shows it.</summary>
    private ICollection<string>? words;

    /// <summary>The object whose texts are read now.</summary>
    public SceneObject? Reading { get; set; }

    public static List<string> Read(ICollection<string>? words = null)
    {
        Layout.ArrangeAll();
        var reader = new Proofreader { words = words };
        var painter = new Painter(reader) { Now = GameTime.RealNow + 60 };
        foreach (var canvas in Canvas.Shown)
        {
            if (canvas.Transform is not RectTransform root) continue;
            painter.Begin(new QuadList(), isInPlay: true);
            painter.PaintTree(root, RectFrame.Window);
        }

        return reader.faults;
    }

    public void Check(string text, TextStyle style, float width, float height, bool wraps)
    {
        words?.Add($"{Reading?.Name}: {text}");
        if (width <= 0f) return;
        float wanted = wraps ? new TypesetText(text, style, 1f, width, wraps: true).Height : Painter.Measure(text, style) * TypesetText.LeastShrink;
        float room = wraps ? height : width;
        if (wanted > room + 1f) faults.Add($"{Reading?.Transform.Parent?.Owner.Name}/{Reading?.Name}: \"{text}\" needs {wanted:0}, has {room:0}");
    }
}
