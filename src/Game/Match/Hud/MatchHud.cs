using Whistlemark.App.Options;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>
/// Everything flat in the match scene, and where to find it. The scene wires what the buttons do; which of them
/// are shown is decided by <see cref="Buttons"/> alone.
/// </summary>
public sealed class MatchHud
{
    /// <summary>Between the edge of the screen and what lies at it.</summary>
    public const float Margin = 24f;

    /// <summary>Heights above the lower edge: what the desk shows there lies between the two, and the panels beside it begin at the second.</summary>
    public const float DeskFoot = 28f, AboveTheDesk = 198f;

    /// <summary>Of the buttons in the lower right corner.</summary>
    public const float SideWidth = 204f;

    private MatchHud()
    {
        Canvas = Canvas.Create("GameCanvas", order: 10);
        var root = (RectTransform)Canvas.Transform;
        // Here alone stands what covers what: each of these lies on those before it. On them all lies what is added to the
        // canvas itself, as the parts of the scene do.
        Bubbles = root.AddStretched("Bubbles");
        var field = root.AddStretched("TouchField");
        var controls = root.AddStretched("Controls");
        Notes = root.AddStretched("Notes");
        var ring = root.AddStretched("Ring");

        Desk = root.Add(new RefereeDesk());
        LookField = field.Add(new FixedTouchField());
        Stick = AddStick(controls);
        (Watch, Score) = AddScoreboard(controls);
        Pocket = controls.AddRect("CardPocket", Margin, 20f, 300f, 52f, Corner.BottomLeft).Add(new CardPocket());
        Pocket.Owner.Add(new FlatWords());

        ThrowDecision = DecisionPanel.Add(controls, Desk, DeskRequest.BallOut, "ThrowDecisionPanel", "decide_throw", "HomeThrowButton", "AwayThrowButton");
        ThrowDecision.First.Owner.Add(new ClubAnswer { IsHome = true });
        ThrowDecision.Second.Owner.Add(new ClubAnswer { IsHome = false });
        CornerDecision = DecisionPanel.Add(controls, Desk, DeskRequest.BallOut, "CornerDecisionPanel", "decide_corner", "CornerButton", "GoalKickButton");
        Name(CornerDecision, "answer_corner", "answer_goal_kick");
        CornerDecision.Default = CornerDecision.Second;
        GoalDecision = DecisionPanel.Add(controls, Desk, DeskRequest.Goal, "GoalDecisionPanel", "decide_goal", "GoalButton", "NoGoalButton");
        Name(GoalDecision, "answer_goal", "answer_no_goal");

        KickOff = AddWhistle(controls, DeskRequest.KickOff, "StartMatchButton", "match_kick_off");
        HalfTime = AddWhistle(controls, DeskRequest.TimeIsUp, "FirstHalfButton", "match_half_time");
        FullTime = AddWhistle(controls, DeskRequest.TimeIsUp, "FinishMatchButton", "match_full_time");
        Foul = AddSideButton(controls, 1, "FoulButton", "match_foul", Icon.Whistle, Key.F, PadButton.North);
        Talk = AddSideButton(controls, 2, "StartDialogueButton", "radial_talk", Icon.Talk, Key.R, PadButton.RightStick);
        foreach (var later in new[] { HalfTime, FullTime, Foul, Talk }) later.Owner.SetActive(false);
        CheckTime = root.Add(AddCheckTime(controls));

        Settings = SettingsPanel.Create(duringMatch: true);
        Settings.Behind.Add(root.Add(new CanvasGroup()));
        Help = RadialMenuParts.AddHowToPlay();
        Pause = PausePage.Add(Canvas, Settings, Help);
        Menu = RadialMenuParts.Add(this, ring);
        LookField.IsStickTaken = () => Menu.IsShown;
        Buttons = root.Add(new UIButtonVisibilityController
        {
            firstHalfButton = HalfTime.Owner,
            finishMatchButton = FullTime.Owner,
            startMatchButton = KickOff.Owner,
            foulDecisionPanel = Foul.Owner,
            Desk = Desk,
        });
        FirstSteps.Add(root, Desk);
        PointerHint = root.AddInkPanel("PointerHint", Margin, SideRow(1), SideWidth, 40f, Corner.BottomLeft).Owner;
        LocalizedHints.AddTo((RectTransform)PointerHint.Transform, ("Alt", PadButton.None, "hint_pointer"));
        PointerHint.GetInChildren<KeyHints>()!.Rect.Place(14f, 8f, SideWidth - 28f, 24f);
        PointerHint.SetActive(false);
    }

    public Canvas Canvas { get; }
    public RefereeDesk Desk { get; }

    /// <summary>Lies below all that the referee can press or must read.</summary>
    public RectTransform Bubbles { get; }

    /// <summary>Lies below the ring, for what is so large that it would cover it.</summary>
    public RectTransform Notes { get; }

    public FixedTouchField LookField { get; }
    public JoyStick Stick { get; }
    public WatchFace Watch { get; }
    public ScoreboardManager Score { get; }
    public CardPocket Pocket { get; }
    public DecisionPanel ThrowDecision { get; }
    public DecisionPanel CornerDecision { get; }
    public DecisionPanel GoalDecision { get; }
    public Button KickOff { get; }
    public Button HalfTime { get; }
    public Button FullTime { get; }
    public Button Foul { get; }
    public Button Talk { get; }
    public CheckTimePanelController CheckTime { get; }
    public SettingsPanel Settings { get; }
    public HowToPlayManager Help { get; }
    public PausePage Pause { get; }
    public MiniRadialMenu Menu { get; }
    public UIButtonVisibilityController Buttons { get; }

    /// <summary>How to answer with the mouse while it turns the referee's head.</summary>
    public SceneObject PointerHint { get; }

    /// <summary>Ends the match and shows what it came to; its screen is the career's.</summary>
    public MatchEndManager Result { get; set; } = null!;

    /// <summary>Puts the screens of a match into the scene that is being built.</summary>
    public static MatchHud Build() => new();

    /// <summary>Where a button of the lower corners stands; the lowest, 0, is the one that opens the ring.</summary>
    public static float SideRow(int row) => Margin + 60f * row;

    /// <summary>Where a button at the left edge stands above the desk, from 0 up.</summary>
    public static float RowAboveTheDesk(int row) => AboveTheDesk + 56f * row;

    private static Button AddSideButton(RectTransform root, int row, string name, string text, Icon icon, Key key, PadButton pad)
    {
        var button = root.AddButton(name, "", Margin, SideRow(row), SideWidth, 48f, icon, corner: Corner.BottomRight).InTheirLanguage(text);
        (button.Shortcut, button.PadShortcut, button.Focusable) = (key, pad, false);
        button.Owner.Add(new FlatWords());
        return button;
    }

    private static void Name(DecisionPanel panel, string first, string second)
    {
        panel.First.InTheirLanguage(first);
        panel.Second.InTheirLanguage(second);
    }

    /// <summary>A whistle that is due: one button at the bottom, pressed with Space.</summary>
    private Button AddWhistle(RectTransform root, DeskRequest request, string name, string text)
    {
        var button = root.AddButton(name, "", 0f, DeskFoot, 440f, 60f, Icon.Whistle, new TextStyle(Face.Heading, 24f), corner: Corner.Bottom)
            .InTheirLanguage(text, capitals: true);
        button.Owner.Add(new Entrance());
        (button.Shortcut, button.PadShortcut, button.Focusable) = (Key.Space, PadButton.South, false);
        Desk.Lay(button.Owner, request);
        return button;
    }

    /// <summary>The stick has no picture of its own: on a desktop keys and gamepad move it.</summary>
    private static JoyStick AddStick(RectTransform root)
    {
        var area = root.AddRect("JoyStick", Margin, 92f, 160f, 160f, Corner.BottomLeft);
        area.AddRect("Knob", 0f, 0f, 60f, 60f, Corner.Centre);
        var stick = area.Add(new JoyStick());
        area.Add(new CanvasGroup { BlocksPointer = false });
        return stick;
    }

    private static (WatchFace Watch, ScoreboardManager Score) AddScoreboard(RectTransform root)
    {
        var board = root.AddRect("ScoreDisplay", Margin, 20f, 330f, 92f);
        // A clock and a score are read from left to right in every language.
        board.KeepsDirection = true;
        board.Add(new FlatWords());
        var panel = board.AddInkPanel("ScorePanel", 46f, 10f, 270f, 73f);
        panel.Owner.Get<InkPanel>()!.BlocksPointer = false;
        var home = AddTeam(panel, "Home", 2f, MatchDataTransfer.HomeTeam);
        panel.AddRect("Line", 58f, 36f, 208f, 1f).Add(new RuledLine { Colour = Look.InkLine });
        var away = AddTeam(panel, "Away", 37f, MatchDataTransfer.AwayTeam);
        var watch = board.AddRect("Watch", 0f, 0f, 92f, 92f).Add(new WatchFace { Colour = Look.Chalk });
        watch.Owner.Add(new MatchWatch());
        return (watch, board.Add(new ScoreboardManager { homeText = home, awayText = away }));
    }

    private static Label AddTeam(RectTransform panel, string side, float y, string? team)
    {
        var kit = Clubs.Find(team ?? "")?.Kit;
        panel.AddSwatch($"{side}Colours", kit?.Shirt ?? Look.Ash, kit?.Second ?? Look.Chalk, 62f, y + 8f, 18f);
        panel.AddText($"{side}Name", "", new TextStyle(Face.Bold, 17f), 88f, y, 144f, 34f).NamesTeam(team);
        return panel.AddText($"{side}Score", "0", Lettering.Number(25f), 232f, y, 22f, 34f, TextAlign.End);
    }

    private static CheckTimePanelController AddCheckTime(RectTransform root)
    {
        var panel = root.AddInkPanel("CheckTimePanel", 0f, DeskFoot, 330f, 116f, Corner.Bottom);
        panel.Add(new Entrance());
        var watch = panel.AddRect("CheckWatch", 12f, 12f, 92f, 92f).Add(new WatchFace { Colour = Look.Chalk });
        watch.Owner.Add(new MatchWatch());
        panel.AddParagraph("TimeLeft", "", Lettering.Button, 120f, 12f, 194f, 92f).VerticalAlign = VerticalAlign.Middle;
        panel.Add(new TimeLeft());
        const float Middle = AboveTheDesk + 116f / 2f;
        return new CheckTimePanelController
        {
            checkTimePanel = panel,
            yWhenKickOffActive = Middle,
            yWhenKickOffInactive = Middle,
        };
    }
}
