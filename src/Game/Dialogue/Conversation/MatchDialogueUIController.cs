using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Dialogue;

/// <summary>
/// A conversation on the screen: who speaks, what he says, four replies and what the referee is thought of. It decides
/// nothing; whoever runs the conversation tells it what to show.
/// </summary>
public sealed class MatchDialogueUIController : Component
{
    private const float Left = 560f, Width = 680f;

    private readonly ReplyFace[] replies = new ReplyFace[MatchDialogueNode.MostReplies];
    private DialogueActor? startTarget;
    private RefereeManagementStats? stats;
    private double askedAt;

    public required PlayScreen Play { get; init; }

    public required ConversationCamera Camera { get; init; }

    public required CameraModeInputRouter Router { get; init; }

    /// <summary>Speaks to whom the referee faces.</summary>
    public required Button StartButton { get; init; }

    public required SpeakerLine Speaker { get; init; }

    public required SpokenLine Line { get; init; }

    public required RatingsPanel Ratings { get; init; }

    public required CanvasGroup Group { get; init; }

    public required FocusArea Focus { get; init; }

    /// <summary>Puts the screen into the scene that is being built, hidden; only its start button belongs to the match's own.</summary>
    public static MatchDialogueUIController Build(MatchHud hud, CameraSwitcher cameras, CameraModeInputRouter router, SceneObject referee)
    {
        var canvas = Canvas.Create("DialogueCanvas", order: 12);
        canvas.Transform.AddStretched("Shade").Add(new ConversationShade());
        var frame = canvas.AddFrame();
        var view = new SceneObject("Conversation camera");
        view.Add(new Camera { FieldOfView = 43f, Near = 0.5f, Far = 700f, Order = 1, CullingMask = ~(1u << MatchLayers.Calls) });
        var screen = canvas.Owner.Add(new MatchDialogueUIController
        {
            Play = new PlayScreen(hud.Canvas, cameras), Router = router, StartButton = hud.Talk,
            Camera = view.Add(new ConversationCamera { Cameras = cameras, Referee = referee.Transform }),
            Speaker = frame.AddRect("Speaker", Left, 36f, Width, 44f).Add(new SpeakerLine()),
            Line = frame.AddPage("Line", Left, 90f, Width, 138f).Add(new SpokenLine()),
            Ratings = frame.AddInkPanel("Ratings", Left, 600f, Width, 86f).Add(new RatingsPanel()),
            Group = canvas.Owner.Add(new CanvasGroup()), Focus = frame.Add(new FocusArea { Modal = true }),
        });
        for (int i = 0; i < screen.replies.Length; i++) screen.replies[i] = AddReply(frame, i);
        view.SetActive(false);
        canvas.Owner.SetActive(false);
        return screen;
    }

    public void Bind(Action startRequested, Action<int> replySelected, RefereeManagementStats managementStats)
    {
        stats = managementStats;
        StartButton.Click.Wire(startRequested);
        for (int i = 0; i < replies.Length; i++)
        {
            int index = i;
            // A press that came with the next question was meant for the words before.
            replies[i].Button.Click.Wire(() =>
            {
                if (GameTime.RealNow - askedAt >= FocusArea.Grace) replySelected(index);
            });
        }
    }

    /// <summary>Offers to speak to somebody; to nobody takes the button away.</summary>
    public void ShowStartButton(DialogueActor? target)
    {
        if (target == startTarget) return;
        startTarget = target;
        if (!StartButton.IsAlive()) return;
        StartButton.Owner.SetActive(target is not null);
        if (target is not null) StartButton.Get<ButtonFace>()!.Detail = target.DisplayName;
    }

    public void ShowDialogue(DialogueActor actor)
    {
        Speaker.Show(actor);
        Ratings.Begin(stats!);
        Camera.Speaker = actor;
        Owner.SetActive(true);
        TakeScreen();
    }

    public void ShowInteractiveNode(MatchDialogueNode node, float seconds)
    {
        Line.Show(node.NpcLine.Resolve(), seconds);
        for (int i = 0; i < replies.Length; i++) replies[i].Show(node.Replies[i].Text.Resolve());
        askedAt = GameTime.RealNow;
        (Focus.First, Focus.Remembered) = (replies[0].Button, null);
        replies[0].Button.TakeFocus();
    }

    /// <summary>The reply stays and the others fade, while its effect is seen.</summary>
    public void ShowChosenReply(int index)
    {
        Line.StopWatch();
        for (int i = 0; i < replies.Length; i++) replies[i].Close(isChosen: i == index);
        Ratings.Update(stats!);
    }

    public void ShowNoResponseReaction(string reaction)
    {
        if (!string.IsNullOrWhiteSpace(reaction)) Line.Show(reaction, 0f);
        foreach (var reply in replies) reply.Close(isChosen: false);
        Ratings.Update(stats!);
    }

    public void ShowTerminalReaction(string content)
    {
        Line.Show(content, 0f);
        foreach (var reply in replies) reply.Owner.SetActive(false);
    }

    public void SetTimer(float seconds) => Line.SecondsLeft = MathF.Max(0f, seconds);

    /// <summary>The match has a question: its own picture comes back, and the talk waits.</summary>
    public void SetHeldBack(bool waits)
    {
        if (waits == !Group.Interactable) return;
        if (waits) GiveScreenBack();
        else TakeScreen();
    }

    public void HideDialogue()
    {
        if (!Owner.ActiveSelf) return;
        if (Group.Interactable) GiveScreenBack();
        Owner.SetActive(false);
    }

    private void TakeScreen()
    {
        (Group.Alpha, Group.Interactable, Group.BlocksPointer) = (1f, true, true);
        Focus.Enabled = true;
        Play.GiveWay();
        Router.SetInputEnabled(false);
        Camera.Owner.SetActive(true);
    }

    private void GiveScreenBack()
    {
        (Group.Alpha, Group.Interactable, Group.BlocksPointer) = (0f, false, false);
        // The question is answered with the keys, too.
        Focus.Enabled = false;
        Camera.Owner.SetActive(false);
        Router.SetInputEnabled(true);
        Play.ComeBack();
    }

    private static ReplyFace AddReply(RectTransform frame, int index)
    {
        var rect = frame.AddRect($"DialogueOption{index + 1}Button", Left, 245f + index * 74f, Width, 64f);
        var button = rect.Add(new Button { Shortcut = Key.D1 + index });
        return rect.Add(new ReplyFace { Button = button, Number = index + 1 });
    }
}
