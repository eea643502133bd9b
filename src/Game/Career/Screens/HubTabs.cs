using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The parts of the hub, of which one shows at a time. Q and E or the shoulder buttons turn them, a click picks one.</summary>
public sealed class HubTabs : Component
{
    private const float Gap = 40f, Height = 40f, Top = 24f, End = 40f;

    private readonly List<(TabFace Face, SceneObject Content, Control? Remembered)> tabs = [];
    private int current;

    public required FocusArea Area { get; init; }

    /// <summary>Adds the tabs from the first to the last; they end at the far edge of the screen.</summary>
    public void Build(RectTransform frame, params (string Name, string TextKey, SceneObject Content)[] parts)
    {
        float x = ScreenSpace.DesignWidth - End - 24f;
        AddKey(frame, "E", PadButton.RightShoulder, x);
        x -= 24f;
        for (int i = parts.Length - 1; i >= 0; i--)
        {
            int index = i;
            var (name, key, content) = parts[i];
            string text = Texts.Get("UITexts", key);
            float width = Painter.Measure(text, Lettering.Button) + 2f;
            x -= width;
            var rect = frame.AddRect(name + "Tab", x, Top, width, Height);
            rect.Add(new Button { Focusable = false }).Click.Wire(() => Show(index));
            tabs.Insert(0, (rect.Add(new TabFace { Text = text }), content, null));
            x -= i > 0 ? Gap : 48f;
        }

        AddKey(frame, "Q", PadButton.LeftShoulder, x);
        for (int i = 0; i < tabs.Count; i++) tabs[i].Content.SetActive(i == 0);
        tabs[0].Face.IsCurrent = true;
    }

    public void Show(int index)
    {
        if (index < 0 || index >= tabs.Count || index == current) return;
        tabs[current] = tabs[current] with { Remembered = Area.Remembered };
        Turn(current, false);
        current = index;
        Turn(current, true);
        Area.Remembered = tabs[current].Remembered;
    }

    /// <summary>A dot beside a tab's name, until it is opened: something new waits there.</summary>
    public void Announce(int index) => tabs[index].Face.HasNews = true;

    protected override void OnCreate() => Area.TabChanged += by => Show(current + by);

    private void Turn(int index, bool shown)
    {
        tabs[index].Face.IsCurrent = shown;
        if (shown) tabs[index].Face.HasNews = false;
        tabs[index].Content.SetActive(shown);
    }

    private static void AddKey(RectTransform frame, string key, PadButton pad, float x) =>
        frame.AddRect($"Key{key}", x, Top + 8f, 24f, 24f).Add(new KeyHints { Hints = [new KeyHint(key, pad, "")] });
}

/// <summary>A tab's name, underlined while its part shows.</summary>
public sealed class TabFace : Graphic
{
    private static readonly Sprite dot = new(10f, 10f, static brush => brush.Circle(5f, 5f, 4.5f, Colour.White));

    public required string Text { get; init; }

    public bool IsCurrent { get; set; }

    public bool HasNews { get; set; }

    protected override void Paint(Painter painter)
    {
        painter.Text(Text, Lettering.Button, IsCurrent ? Look.Chalk : Look.Ash, 0f, 0f, painter.Width, painter.Height);
        if (IsCurrent) painter.Sprite(Boxes.Round3, 0f, painter.Height - 5f, painter.Width, 3f, Look.Flag);
        if (HasNews) painter.Sprite(dot, painter.Width + 4f, 9f, Look.Flag);
    }
}
