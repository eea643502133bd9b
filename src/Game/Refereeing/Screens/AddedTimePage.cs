using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>A page on which the referee writes the added time; then it shows what the fourth official says to it.</summary>
public sealed class AddedTimePage : Component
{
    private const float Width = 340f;

    public required Slider Minutes { get; init; }

    public required Button Confirm { get; init; }

    public required Label Reply { get; init; }

    public required SceneObject Question { get; init; }

    public bool IsAsking => Owner.ActiveSelf && Question.ActiveSelf;

    public static AddedTimePage Add(Transform screen)
    {
        var page = screen.AddPage("FourthOfficialPanel", 40f, 24f, Width, 272f, Corner.TopRight);
        page.Add(new Entrance { Slide = 400f, Rise = 0f, InSeconds = 0.35f, OutSeconds = 0.2f });
        page.AddText("Title", "", Lettering.Heading, 24f, 30f, Width - 40f, 34f).InTheirLanguage("added_time_title");
        var question = page.AddStretched("Question");
        question.AddText("How", "", Lettering.Body, 24f, 62f, Width - 48f, 24f, colour: Look.Pen2).InTheirLanguage("added_time_how");
        var choice = question.AddRect("StoppageSlider", 24f, 92f, Width - 48f, 100f);
        var minutes = choice.Add(new Slider { Max = 15f, Step = 1f, FineStep = 1f, WholeNumbers = true });
        choice.Add(new MinutesFace());
        var confirm = question.AddButton("AddedTimeConfirmButton", "", 24f, 204f, Width - 48f, 48f).InTheirLanguage("added_time_confirm");
        (confirm.Shortcut, confirm.PadShortcut, confirm.Focusable) = (Key.T, PadButton.Select, false);
        var reply = page.AddParagraph("Reply", "", new TextStyle(Face.Bold, 20f, 28f), 24f, 92f, Width - 48f, 150f);
        page.Add(new FocusArea { InPlay = true, LeavesMouse = true, LeavesConfirm = true, First = minutes });
        page.Owner.SetActive(false);
        return page.Add(new AddedTimePage { Minutes = minutes, Confirm = confirm, Reply = reply, Question = question.Owner });
    }

    public void Ask(int suggested)
    {
        Minutes.SetQuietly(suggested);
        Reply.Text = "";
        Question.SetActive(true);
    }

    public void Answer(string text)
    {
        Reply.Text = text;
        Question.SetActive(false);
    }
}

/// <summary>The number, large, between two arrows.</summary>
public sealed class MinutesFace : Graphic
{
    private Slider? slider;

    protected override void OnCreate() => slider = Get<Slider>();

    protected override void Paint(Painter painter)
    {
        if (slider is null) return;
        float width = painter.Width, middle = painter.Height / 2f;
        bool bright = slider.IsFocused;
        painter.Text(Numbers.Of((int)slider.Value), Lettering.Number(96f), Look.Pen, 50f, -8f, width - 100f, painter.Height + 16f, TextAlign.Centre);
        var (fewer, more) = painter.IsMirrored ? (Icon.Right, Icon.Left) : (Icon.Left, Icon.Right);
        painter.Sprite(fewer.At(32f), 4f, middle - 16f, slider.Value > slider.Min ? bright ? Look.FlagPressed : Look.Pen : Look.PaperEdge);
        painter.Sprite(more.At(32f), width - 36f, middle - 16f, slider.Value < slider.Max ? bright ? Look.FlagPressed : Look.Pen : Look.PaperEdge);
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, paper: true);
}
