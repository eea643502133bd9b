using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>
/// A question to the referee with two answers, while play waits. The line on top runs out with his time, and the
/// text beside the question says what happens if he keeps quiet.
/// </summary>
public sealed class DecisionPanel : Graphic
{
    private const float Line = 5f;
    private (string Answer, Locale Language) written;
    private string noCall = "";

    /// <summary>Real seconds for the answer.</summary>
    public float Seconds { get; private set; } = 10f;

    public required RefereeDesk Desk { get; init; }

    public required string QuestionKey { get; init; }

    public required Button First { get; init; }

    public required Button Second { get; init; }

    /// <summary>The answer that counts when none is given; it has the focus at first.</summary>
    public Button? Default { get; set; }

    /// <summary>Puts a question into a canvas, hidden; whoever asks it switches its object on.</summary>
    public static DecisionPanel Add(Transform parent, RefereeDesk desk, DeskRequest request, string name, string questionKey, string first, string second)
    {
        var rect = parent.AddInkPanel(name, 0f, MatchHud.DeskFoot, 760f, 158f, Corner.Bottom);
        rect.Add(new Entrance());
        rect.Add(new FocusArea { InPlay = true, LeavesMouse = true });
        // The answers stand as their keys lie, in every language.
        var answers = rect.AddStretched("Answers");
        answers.KeepsDirection = true;
        var panel = rect.Add(new DecisionPanel
        {
            Desk = desk,
            QuestionKey = questionKey,
            First = AddAnswer(answers, first, 20f, Key.Q, PadButton.LeftShoulder),
            Second = AddAnswer(answers, second, 388f, Key.E, PadButton.RightShoulder),
        });
        rect.Owner.SetActive(false);
        desk.Lay(rect.Owner, request);
        return panel;
    }

    /// <summary>Asks; when his time is over without an answer somebody else answers.</summary>
    public void Ask(float seconds, Action whenOver)
    {
        Seconds = seconds;
        Owner.SetActive(true);
        Desk.Limit(Owner, seconds, whenOver);
    }

    protected override void OnEnable()
    {
        Default ??= First;
        if (Get<FocusArea>() is { } area) area.First = Default;
    }

    protected override void Paint(Painter painter)
    {
        float left = MathF.Max(0f, Desk.SecondsLeft(Owner)), width = painter.Width;
        painter.Fill(4f, 0f, width - 8f, Line, Look.InkLine);
        painter.Fill(4f, 0f, (width - 8f) * left / Seconds, Line, Look.Chalk);
        painter.Text(Texts.Get("UITexts", QuestionKey), Lettering.Heading, Look.Chalk, 20f, 16f, width - 322f, 36f);
        painter.Text(Numbers.Of((int)MathF.Ceiling(left)), Lettering.Number(24f), Look.Chalk, width - 60f, 16f, 40f, 36f, TextAlign.End);
        painter.Text(NoCall(), Lettering.Body, Look.Ash, width - 304f, 16f, 244f, 36f, TextAlign.End);
    }

    private string NoCall()
    {
        string text = Default?.Get<ButtonFace>()?.Text ?? "";
        if (written == (text, Texts.Selected)) return noCall;
        written = (text, Texts.Selected);
        return noCall = Texts.Get("UITexts", "decide_no_call", text);
    }

    private static Button AddAnswer(RectTransform panel, string name, float x, Key key, PadButton pad)
    {
        var button = panel.AddButton(name, "", x, 66f, 352f, 68f, style: new TextStyle(Face.Heading, 22f));
        (button.Shortcut, button.PadShortcut) = (key, pad);
        return button;
    }
}

/// <summary>Names a button after a club and puts the club's colours on it.</summary>
public sealed class ClubAnswer : Component
{
    public required bool IsHome { get; init; }

    protected override void OnEnable()
    {
        if (Get<ButtonFace>() is not { } face) return;
        string name = (IsHome ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam) ?? "";
        face.Text = Clubs.InCapitals(name);
        face.Club = Clubs.Find(name)?.Kit is { } kit ? (kit.Shirt, kit.Second) : null;
    }
}
