using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The referee's name in title letters, and a line to write on while it is changed.</summary>
public sealed class RefereeName : Graphic
{
    private const float SmallestLetters = 12f;

    private TextInput input = null!;
    private Control? before;
    private string written = "", title = "";
    private TextStyle letters = Lettering.Heading;

    public required RefereeManager Manager { get; init; }

    public static void AddTo(RectTransform sheet, RefereeManager manager)
    {
        var rect = sheet.AddRect("RefereeName", 84f, 20f, 168f, 64f);
        rect.Add(new TextInput { Focusable = false, MaxLength = 22 });
        var name = rect.Add(new RefereeName { Manager = manager });
        sheet.AddRect("RenameButton", 0f, 0f, 0f, 0f).Add(new Button { Focusable = false, Shortcut = Key.R, PadShortcut = PadButton.North })
            .Click.Wire(name.Begin);
    }

    protected override void OnCreate()
    {
        input = Get<TextInput>()!;
        input.Text = RefereeData.Load().refereeName;
        input.Ended += Keep;
    }

    /// <summary>When the name is written, the keys go back to where they were.</summary>
    protected override void OnUpdate()
    {
        // A click begins to write without the focus.
        if (input.IsEditing && !input.IsFocused) Begin();
        if (before is null || input.IsEditing) return;
        if (before.IsAlive() && before.IsActiveAndEnabled) before.TakeFocus();
        before = null;
    }

    protected override void Paint(Painter painter)
    {
        if (!input.IsEditing)
        {
            if (written != input.Text)
            {
                title = Texts.Selected.Upper(written = input.Text);
                letters = LettersFor(title, painter.Width);
            }

            painter.Text(title, letters, Look.Chalk, 0f, 0f, painter.Width, painter.Height, wraps: true);
            return;
        }

        painter.Sprite(Boxes.Choices, -8f, 10f, painter.Width + 12f, 44f, Colour.White);
        // The pen stays in sight: a long name moves out at its beginning.
        int start = 0;
        while (start < input.Text.Length && Painter.Measure(input.Text[start..], Lettering.Button) > painter.Width - 12f) start++;
        painter.Text(input.Text[start..], Lettering.Button, Look.Chalk, 4f, 10f, painter.Width - 8f, 44f);
        float end = Painter.Measure(input.Text[start..], Lettering.Button);
        if (painter.Now % 1.0 < 0.6) painter.Fill(6f + end, 21f, 2f, 22f, Look.Flag);
    }

    /// <summary>The largest letters in which a name takes two lines at most.</summary>
    private static TextStyle LettersFor(string title, float width)
    {
        for (float size = Lettering.Heading.Size; ; size -= 2f)
        {
            var style = new TextStyle(Face.Heading, size, size * 1.15f);
            if (size <= SmallestLetters || LinesOf(title, style, width) <= 2) return style;
        }
    }

    /// <summary>How many lines the words take; too many when one of them is wider than a line.</summary>
    private static int LinesOf(string title, TextStyle style, float width)
    {
        int lines = 1;
        string line = "";
        foreach (string word in title.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Painter.Measure(word, style) > width) return int.MaxValue;
            string longer = line.Length == 0 ? word : $"{line} {word}";
            bool fits = Painter.Measure(longer, style) <= width;
            if (!fits) lines++;
            line = fits ? longer : word;
        }

        return lines;
    }

    /// <summary>What the disk refuses isn't his name: the old one stands again.</summary>
    private void Keep(string name)
    {
        SafeFile.Try(() => Manager.OnNameChanged(name));
        input.Text = RefereeData.Load().refereeName;
    }

    private void Begin()
    {
        before = Focus.Current;
        input.TakeFocus();
        input.BeginEditing();
    }
}
