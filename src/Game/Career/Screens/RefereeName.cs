using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The referee's name in title letters, and a line to write on while it is changed.</summary>
public sealed class RefereeName : Graphic
{
    private TextInput input = null!;
    private Control? before;
    private string written = "", title = "";

    public required RefereeManager Manager { get; init; }

    public static void AddTo(RectTransform sheet, RefereeManager manager)
    {
        var rect = sheet.AddRect("RefereeName", 84f, 20f, 168f, 64f);
        rect.Add(new TextInput { Focusable = false, MaxLength = 22 });
        var name = rect.Add(new RefereeName { Manager = manager });
        sheet.AddRect("RenameButton", 0f, 0f, 0f, 0f).Add(new Button { Focusable = false, Shortcut = Key.R, PadShortcut = PadButton.North }).Click.Wire(name.Begin);
    }

    protected override void OnCreate()
    {
        input = Get<TextInput>()!;
        input.Text = RefereeData.Load().refereeName;
        input.Ended += Manager.OnNameChanged;
    }

    /// <summary>When the name is written, the keys go back to where they were.</summary>
    protected override void OnUpdate()
    {
        // A click begins to write without the focus, and a mouse that passes by takes it away.
        if (input.IsEditing && !input.IsFocused) Begin();
        if (before is null || input.IsEditing) return;
        if (before.IsAlive() && before.IsActiveAndEnabled) before.TakeFocus();
        before = null;
    }

    protected override void Paint(Painter painter)
    {
        if (!input.IsEditing)
        {
            if (written != input.Text) title = Texts.Selected.Upper(written = input.Text);
            painter.Text(title, Lettering.Heading, Look.Chalk, 0f, 0f, painter.Width, painter.Height, wraps: true);
            return;
        }

        painter.Sprite(Boxes.Choices, -8f, 10f, painter.Width + 12f, 44f, Colour.White);
        painter.Text(input.Text, Lettering.Button, Look.Chalk, 4f, 10f, painter.Width - 12f, 44f);
        float end = MathF.Min(Painter.Measure(input.Text, Lettering.Button), painter.Width - 12f);
        if (painter.Now % 1.0 < 0.6) painter.Fill(6f + end, 21f, 2f, 22f, Look.Flag);
    }

    private void Begin()
    {
        before = Focus.Current;
        input.TakeFocus();
        input.BeginEditing();
    }
}
