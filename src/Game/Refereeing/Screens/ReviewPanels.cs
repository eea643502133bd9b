using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>What the match screen shows of a review: that it checks, that it is done, or that it wants the referee.</summary>
public sealed class ReviewPanels : Component
{
    /// <summary>Real seconds.</summary>
    private const float InfoSeconds = 1.8f;

    private Sequence? clearing;

    public required ReviewTag Tag { get; init; }

    public required SceneObject Call { get; init; }

    public required Label Title { get; init; }

    public required Button Go { get; init; }

    public required Button Ignore { get; init; }

    public required FirstTimePage Tutorial { get; init; }

    public required AssistantBubble Way { get; init; }

    public static ReviewPanels Add(MatchHud hud, CameraSwitcher cameras)
    {
        var screen = hud.Canvas.Transform;
        var tag = screen.AddRect("ReviewTag", 70f, 120f, 270f, 32f).Add(new ReviewTag());
        tag.Owner.Add(new FlatWords());
        tag.Owner.SetActive(false);
        var call = screen.AddInkPanel("ReviewCall", 0f, MatchHud.DeskFoot, 700f, 158f, Corner.Bottom);
        call.Add(new Entrance());
        call.AddRect("BlueLine", 4f, 0f, 692f, 5f).Add(new RuledLine { Colour = Look.Review });
        var title = call.AddText("Title", "", Lettering.Heading, 20f, 16f, 660f, 36f);
        var answers = call.AddStretched("Answers");
        answers.KeepsDirection = true;
        var go = AddAnswer(answers, "ReviewGoButton", "review_go", 20f, Icon.Monitor, Key.Q, PadButton.LeftShoulder);
        var ignore = AddAnswer(answers, "ReviewIgnoreButton", null, 358f, Icon.Cross, Key.E, PadButton.RightShoulder);
        call.Add(new FocusArea { InPlay = true, LeavesMouse = true, First = go });
        call.Owner.SetActive(false);
        var way = AssistantBubble.Add(hud.Bubbles, "ReviewWay");
        (way.cameras, way.Icon) = (cameras, Icon.Monitor);
        way.Owner.SetActive(false);
        return screen.Owner.Add(new ReviewPanels
        {
            Tag = tag, Call = call.Owner, Title = title, Go = go, Ignore = ignore, Way = way,
            Tutorial = FirstTimePage.Add(screen, "VarTutorial", "VAR_TUTORIAL_SHOWN", "review_tutorial"),
        });
    }

    public void ShowCheck(bool forced)
    {
        StopSequence(clearing);
        Tag.Show(Texts.Get("UITexts", forced ? "review_preparing" : "review_checking"), blinks: true);
    }

    /// <summary>Nobody is called: the goal stands.</summary>
    public void ShowCleared() => clearing = StartSequence(Clear());

    /// <param name="forced">He bought it: there is no goal to talk about.</param>
    public void ShowCall(bool forced)
    {
        Hide();
        Title.Text = Texts.Get("UITexts", forced ? "review_bought_ready" : "review_call");
        Ignore.Get<ButtonFace>()!.Text = Texts.Selected.Upper(Texts.Get("UITexts", forced ? "review_bought_skip" : "review_ignore"));
        Call.SetActive(true);
        if (!forced) Tutorial.ShowOnce();
    }

    public void ShowWay(Transform monitor)
    {
        Hide();
        Way.Speak(monitor, Texts.Get("UITexts", "radial_review"), Texts.Get("UITexts", "review_walk"));
        Way.Owner.SetActive(true);
    }

    public void Hide()
    {
        if (clearing is not { IsDone: false }) Tag.Owner.SetActive(false);
        Call.SetActive(false);
        Way.Owner.SetActive(false);
        Tutorial.Close();
    }

    private IEnumerator<Wait> Clear()
    {
        Tag.Show(Texts.Get("UITexts", "review_clear"), blinks: false);
        yield return Wait.RealSeconds(InfoSeconds);
        Tag.Owner.SetActive(false);
    }

    private static Button AddAnswer(RectTransform panel, string name, string? text, float x, Icon icon, Key key, PadButton pad)
    {
        var button = panel.AddButton(name, "", x, 66f, 322f, 68f, icon, new TextStyle(Face.Heading, 20f));
        if (text is not null) button.InTheirLanguage(text, capitals: true);
        (button.Shortcut, button.PadShortcut) = (key, pad);
        return button;
    }
}

/// <summary>A blue tag below the scoreboard.</summary>
public sealed class ReviewTag : Graphic
{
    private string text = "";
    private bool blinks;

    public void Show(string words, bool blinks)
    {
        (text, this.blinks) = (words, blinks);
        Rect.Resize(Painter.Measure(words, Lettering.Strong) + 52f, 32f);
        Owner.SetActive(true);
    }

    protected override void Paint(Painter painter)
    {
        // Two and a half times a second, never quite gone.
        float alpha = blinks ? 0.15f + 0.85f * (0.5f + 0.5f * MathF.Sin((float)(painter.Now * 2.5 * Math.Tau))) : 1f;
        painter.Sprite(Boxes.Round6, 0f, 0f, painter.Width, painter.Height, Look.Review);
        painter.Sprite(Icon.Monitor.At(20f), 12f, 6f, Look.Ink900.WithOpacity(alpha));
        painter.Text(text, Lettering.Strong, Look.Ink900, 40f, 0f, painter.Width - 44f, painter.Height);
    }
}
