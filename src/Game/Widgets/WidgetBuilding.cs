/*
 * Extension methods that build a screen piece by piece: they add a child rectangle to a parent
 * transform, put the widget's components on it and hand back what the caller needs next. For ink
 * panels and pages that is the rectangle, so that more can be built inside; for other widgets it
 * is the component. A colour left out is settled while building, by looking from the parent
 * upwards for a Surface, so a panel or page has to be in its place before texts, icons and rules
 * are added below it.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>
/// Puts the game's widgets into a screen. Measures are those of a 1280 by 720 drawing: from the left and the top
/// of the parent, unless another corner is named.
/// </summary>
public static class WidgetBuilding
{
    public static RectTransform AddInkPanel(this Transform parent, string name, float x, float y, float width, float height, Corner corner = Corner.TopLeft) =>
        With(parent.AddRect(name, x, y, width, height, corner), new InkPanel());

    public static RectTransform AddPage(this Transform parent, string name, float x, float y, float width, float height, Corner corner = Corner.TopLeft) =>
        With(parent.AddRect(name, x, y, width, height, corner), new Page());

    /// <summary>A text; without a colour, chalk on ink or pen on paper.</summary>
    public static Label AddText(this Transform parent, string name, string text, TextStyle style, float x, float y, float width, float height,
        TextAlign align = TextAlign.Start, Colour? colour = null, Corner corner = Corner.TopLeft)
    {
        var rect = parent.AddRect(name, x, y, width, height, corner);
        // The colour is worked out once, here: a label moved later to another surface keeps the
        // ink it was made with. The parents are only searched if no colour is given.
        return rect.Add(new Label { Text = text, Style = style, Align = align, Colour = colour ?? InkOf(parent) });
    }

    /// <summary>A text over several lines, from the top.</summary>
    public static Label AddParagraph(this Transform parent, string name, string text, TextStyle style, float x, float y, float width, float height,
        TextAlign align = TextAlign.Start, Colour? colour = null)
    {
        var label = parent.AddText(name, text, style, x, y, width, height, align, colour);
        // AddText settles place and colour; wrapping and the start at the top are set afterwards
        // because it has no parameters for them.
        label.Wraps = true;
        label.VerticalAlign = VerticalAlign.Top;
        return label;
    }

    public static Button AddButton(this Transform parent, string name, string text, float x, float y, float width, float height = 48f,
        Icon? icon = null, TextStyle? style = null, TextAlign align = TextAlign.Start, Corner corner = Corner.TopLeft)
    {
        var rect = parent.AddRect(name, x, y, width, height, corner);
        var button = rect.Add(new Button());
        // The face is a second component on the same object and holds text, icon and style. The
        // caller gets only the button, so these have to be given with the call.
        rect.Add(new ButtonFace { Text = text, Icon = icon, Style = style ?? Lettering.Button, Align = align });
        return button;
    }

    /// <summary>A choice of one; its width follows from the options.</summary>
    public static Segments AddSegments(this Transform parent, string name, IReadOnlyList<string> options, float x, float y, float height = 44f)
    {
        // Each option gets 88 units, so three options make 264, and an empty list makes a
        // rectangle without width.
        var rect = parent.AddRect(name, x, y, 88f * options.Count, height);
        var segments = rect.Add(new Segments { Options = options });
        rect.Add(new SegmentsFace());
        return segments;
    }

    public static Slider AddSlider(this Transform parent, string name, float min, float max, float x, float y, float width = 440f)
    {
        var rect = parent.AddRect(name, x, y, width, 24f);
        // The whole range is 20 steps or 100 fine steps: from 0 to 2 they are 0.1 and 0.02.
        var slider = rect.Add(new Slider { Min = min, Max = max, Step = (max - min) / 20f, FineStep = (max - min) / 100f });
        // Starts the slider at its lower end, so that a range which does not begin at zero starts
        // within its bounds.
        slider.SetQuietly(min);
        rect.Add(new SliderFace());
        return slider;
    }

    public static Toggle AddToggle(this Transform parent, string name, string text, float x, float y, float width, float height = 44f)
    {
        var rect = parent.AddRect(name, x, y, width, height);
        var toggle = rect.Add(new Toggle());
        rect.Add(new ToggleFace { Text = text });
        return toggle;
    }

    public static IconImage AddIcon(this Transform parent, string name, Icon icon, float x, float y, float size = 24f, Colour? colour = null) =>
        parent.AddRect(name, x, y, size, size).Add(new IconImage { Icon = icon, Colour = colour ?? InkOf(parent) });

    public static RuledLine AddRule(this Transform parent, float x, float y, float width)
    {
        // Asked once, since both the thickness and the colour depend on it: 1.5 and Look.Rule on
        // paper, 1 and Look.InkLine elsewhere.
        bool paper = IsPaper(parent);
        return parent.AddRect("Rule", x, y, width, paper ? 1.5f : 1f).Add(new RuledLine { Colour = paper ? Look.Rule : Look.InkLine });
    }

    public static ClubSwatch AddSwatch(this Transform parent, string name, Colour first, Colour second, float x, float y, float size) =>
        parent.AddRect(name, x, y, size, size).Add(new ClubSwatch { First = first, Second = second });

    public static ProgressBar AddProgress(this Transform parent, string name, float x, float y, float width, float height = 8f) =>
        parent.AddRect(name, x, y, width, height).Add(new ProgressBar());

    /// <summary>The line at the bottom of a menu that says what the keys do.</summary>
    public static KeyHints AddKeyHints(this Transform parent, params KeyHint[] hints) =>
        parent.AddRect("KeyHints", 40f, 14f, 1200f, 24f, Corner.BottomLeft).Add(new KeyHints { Hints = hints });

    /// <summary>Keeps a widget's text in the player's language.</summary>
    public static T InTheirLanguage<T>(this T widget, string key, string table = "UITexts", bool capitals = false) where T : Component
    {
        // The component goes on the widget's own object, and the same widget comes back with its
        // own type, so the call can end a chain of Add calls.
        widget.Owner.Add(new LocalizedText { Table = table, Key = key, InCapitals = capitals });
        return widget;
    }

    /// <summary>What <see cref="Clubs.Shown"/> says of a team, whatever language is chosen later.</summary>
    public static void NamesTeam(this Label label, string? team)
    {
        // Only a team that is found and is a nation gets a key in the Nations table. Other clubs
        // and unknown names are shown as they are given, and null becomes an empty text.
        if (Clubs.Find(team ?? "") is { IsNation: true } nation) label.InTheirLanguage(nation.Name, "Nations");
        else label.Text = team ?? "";
    }

    private static Colour InkOf(Transform parent) => IsPaper(parent) ? Look.Pen : Look.Chalk;

    /// <summary>
    /// Without any Surface the pattern fails on null and the parent counts as ink. Inactive objects
    /// are searched too, so a screen can be built while it is hidden.
    /// </summary>
    private static bool IsPaper(Transform parent) => parent.Owner.GetInParents<Surface>(includeInactive: true) is { IsPaper: true };

    private static RectTransform With(RectTransform rect, Component component)
    {
        rect.Add(component);
        return rect;
    }
}
