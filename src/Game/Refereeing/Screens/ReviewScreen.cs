using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>The monitor at the touchline, as large as the screen: the picture, its timeline, five cameras and the verdict.</summary>
public sealed class ReviewScreen : Component
{
    /// <summary>Real seconds between two steps that belong to one held key, and how many pictures the longest of them takes.</summary>
    private const double HeldSeconds = 0.12;
    private const int LongestStep = 12;

    private const float PictureX = 40f, PictureY = 76f, PictureWidth = 944f, PictureHeight = 531f, Side = 1008f, SideWidth = 232f;

    private double steppedAt;
    private int step;

    public required PlayScreen Play { get; init; }

    public required VARRTMultiCamController cameras { get; init; }

    public required ReviewTimeline Timeline { get; init; }

    public required ReviewPicture Picture { get; init; }

    public required FocusArea Focus { get; init; }

    public required Button Approve { get; init; }

    public required Button Cancel { get; init; }

    public required Button Exit { get; init; }

    /// <summary>Explains the white mark; without a goal there is none.</summary>
    public required SceneObject MarkText { get; init; }

    /// <summary>The replay that is shown.</summary>
    public ReviewReplay? Replay { get; set; }

    /// <param name="play">What is seen of the match, which gives way.</param>
    /// <param name="views">The review's own cameras.</param>
    /// <param name="names">What each is called, as text keys.</param>
    public static ReviewScreen Build(PlayScreen play, IReadOnlyList<Camera> views, IReadOnlyList<string> names)
    {
        var canvas = Canvas.Create("VarCanvas", order: 15);
        canvas.Transform.AddStretched("Backdrop").Add(new Image { Colour = Look.Ink900, BlocksPointer = true });
        var frame = canvas.AddFrame();
        var focus = frame.Add(new FocusArea { Modal = true });
        frame.AddText("Title", "", new TextStyle(Face.Heading, 36f, 44f), PictureX, 18f, 500f, 44f).InTheirLanguage("review_title");
        frame.AddRect("Score", 640f, 24f, 600f, 28f).Add(new ReviewScore());

        var cameras = canvas.Owner.Add(new VARRTMultiCamController { cameras = views, renderTexture = NewTexture() });
        var picture = frame.AddRect("Picture", PictureX, PictureY, PictureWidth, PictureHeight).Add(new ReviewPicture { cameras = cameras, Names = names });
        var timeline = frame.AddRect("SeekSlider", 48f, 618f, 928f, 40f);
        var seek = timeline.Add(new Slider { Step = 0.05f, FineStep = 0.01f, Focusable = false });

        frame.AddText("CameraTitle", "", Lettering.Strong, Side, 74f, SideWidth, 28f).InTheirLanguage("radial_camera");
        frame.AddText("DecisionTitle", "", Lettering.Strong, Side, 356f, SideWidth, 28f).InTheirLanguage("review_decision");
        var approve = AddVerdict(frame, "btnApproveGoal", "review_stands", 388f, Icon.Ball);
        var cancel = AddVerdict(frame, "btnCancelGoal", "answer_no_goal", 466f, Icon.Cross);
        var exit = AddVerdict(frame, "btnExitVAR", "review_leave", 388f, Icon.Door);
        var mark = frame.AddParagraph("Mark", "", Lettering.Note, Side, 568f, SideWidth, 60f, colour: Look.Ash).InTheirLanguage("review_mark");
        LocalizedHints.AddTo(frame,
            ("Space", PadButton.West, "review_hint_pause"), ("", PadButton.DpadLeft, ""), ("←→", PadButton.DpadRight, "review_hint_frame"),
            ("", PadButton.LeftShoulder, ""), ("1–5", PadButton.RightShoulder, "radial_camera"), ("Enter", PadButton.South, "review_hint_decide"));

        var screen = canvas.Owner.Add(new ReviewScreen
        {
            Play = play,
            cameras = cameras, Picture = picture, MarkText = mark.Owner, Focus = focus, Approve = approve, Cancel = cancel, Exit = exit,
            Timeline = timeline.Add(new ReviewTimeline { Seek = seek }),
        });
        Action[] selections = [cameras.SelectCamera1, cameras.SelectCamera2, cameras.SelectCamera3, cameras.SelectCamera4, cameras.SelectCamera5];
        for (int i = 0; i < views.Count; i++) screen.AddCameraButton(frame, i, names[i], selections[i]);
        var pause = frame.AddRect("PauseButton", PictureX, PictureY, PictureWidth, PictureHeight)
            .Add(new Button { Shortcut = Key.Space, PadShortcut = PadButton.West, Focusable = false });
        pause.Click.Wire(() => screen.Replay?.TogglePause());
        seek.Changed += value => screen.Replay?.Position = value;
        focus.Steers = screen.Steer;
        focus.TabChanged += by =>
        {
            if (by > 0) cameras.NextCam();
            else cameras.PrevCam();
        };
        // Until a review none of its cameras has anything to film.
        cameras.DeactivateVAR();
        canvas.Owner.SetActive(false);
        return screen;
    }

    public void Open(bool forced)
    {
        Approve.Owner.SetActive(!forced);
        Cancel.Owner.SetActive(!forced);
        Exit.Owner.SetActive(forced);
        MarkText.SetActive(!forced);
        Focus.First = forced ? Exit : Approve;
        Play.GiveWay();
        cameras.renderTexture.Destroy();
        cameras.renderTexture = NewTexture();
        Owner.SetActive(true);
    }

    public void Close()
    {
        Owner.SetActive(false);
        Play.ComeBack();
    }

    protected override void OnUpdate()
    {
        if (Replay is null) return;
        Picture.IsPaused = Replay.IsPaused;
        Timeline.Duration = Replay.Duration;
        if (!Timeline.Seek.IsPressed) Timeline.Seek.SetQuietly(Replay.Position);
    }

    /// <summary>Picture by picture; who holds the key is soon elsewhere in the recording.</summary>
    private bool Steer(Direction direction)
    {
        if (direction is Direction.Up or Direction.Down) return false;
        step = GameTime.RealNow - steppedAt < HeldSeconds ? Math.Min(step + 1, LongestStep) : 1;
        steppedAt = GameTime.RealNow;
        // The recording runs as one reads.
        Replay?.StepFrames(direction == Direction.Right != ScreenSpace.RightToLeft ? step : -step);
        return true;
    }

    private void AddCameraButton(RectTransform frame, int number, string name, Action select)
    {
        var rect = frame.AddRect($"cam{number + 1}btn", Side, 106f + number * 48f, SideWidth, 42f);
        rect.Add(new Button { Shortcut = Key.D1 + number, Focusable = false }).Click.Wire(select);
        rect.Add(new CameraChoice { cameras = cameras, Number = number + 1, TextKey = name });
    }

    /// <summary>As fine as the window: he looks for a ball on a line.</summary>
    private static RenderTexture NewTexture()
    {
        float scale = ScreenSpace.Scale * RenderQuality.Scale;
        return new RenderTexture("Review", (int)MathF.Ceiling(PictureWidth * scale), (int)MathF.Ceiling(PictureHeight * scale));
    }

    private static Button AddVerdict(RectTransform frame, string name, string text, float y, Icon icon) =>
        frame.AddButton(name, "", Side, y, SideWidth, 66f, icon, new TextStyle(Face.Heading, 22f)).InTheirLanguage(text, capitals: true);
}

/// <summary>What the chosen camera sees, in a blue frame.</summary>
public sealed class ReviewPicture : Graphic
{
    private static readonly Sprite frame = new(40f, 40f, static brush => brush.Outline(0f, 0f, 40f, 40f, 6f, 3f, Colour.White)) { Border = 10f };

    public required VARRTMultiCamController cameras { get; init; }

    /// <summary>What each camera is called, as text keys.</summary>
    public required IReadOnlyList<string> Names { get; init; }

    public bool IsPaused { get; set; }

    protected override void Paint(Painter painter)
    {
        painter.Picture(cameras.renderTexture, 0f, 0f, painter.Width, painter.Height, Colour.White);
        painter.Sprite(frame, -3f, -3f, painter.Width + 6f, painter.Height + 6f, Look.Review);
        string word = Texts.Get("UITexts", IsPaused ? "review_paused" : "review_replay");
        float width = Painter.Measure(word, Lettering.Strong) + 46f;
        painter.Sprite(Boxes.Round4, 16f, 16f, width, 30f, Look.Review);
        painter.Sprite((IsPaused ? Icon.Watch : Icon.Play).At(18f), 10f + 16f, 22f, Look.Ink900);
        painter.Text(word, Lettering.Strong, Look.Ink900, 52f, 16f, width - 36f, 30f);
        string camera = Texts.Get("UITexts", Names[cameras.index]);
        float name = Painter.Measure(camera, Lettering.Strong) + 20f;
        painter.Sprite(Boxes.Round4, painter.Width - 16f - name, 16f, name, 30f, Look.Ink900.WithOpacity(0.85f));
        painter.Text(camera, Lettering.Strong, Look.Chalk, painter.Width - 6f - name, 16f, name, 30f);
    }
}

/// <summary>The recording from its first to its last second, with the moment in which the ball crossed the line.</summary>
public sealed class ReviewTimeline : Graphic
{
    private static readonly Sprite knob = new(20f, 20f, static brush => brush.Circle(10f, 10f, 10f, Colour.White));

    public required Slider Seek { get; init; }

    public float Duration { get; set; }

    /// <summary>Seconds before the end of the recording; none for a look without a goal.</summary>
    public float? Mark { get; set; }

    protected override void Paint(Painter painter)
    {
        float width = painter.Width, reached = width * Seek.Share;
        painter.Sprite(Boxes.Round3, 0f, 8f, width, 8f, Look.Ink600);
        if (reached > 6f) painter.Sprite(Boxes.Round3, 0f, 8f, reached, 8f, Look.Review);
        int seconds = Math.Max(1, (int)Duration);
        for (int i = 0; i <= seconds; i++) painter.Fill(width * i / seconds - 1f, 22f, 2f, i % 5 == 0 ? 14f : 8f, Look.InkLine);
        if (Mark is { } before && Duration > 0f) painter.Fill(width * Scalars.Clamp01(1f - before / Duration) - 2f, 2f, 4f, 18f, Look.Chalk);
        painter.Sprite(knob, reached - 10f, 2f, Colour.White);
    }
}

/// <summary>One of the cameras to choose from.</summary>
public sealed class CameraChoice : Graphic
{
    public required VARRTMultiCamController cameras { get; init; }

    public required int Number { get; init; }

    public required string TextKey { get; init; }

    protected override void Paint(Painter painter)
    {
        bool isChosen = cameras.index == Number - 1;
        var ink = isChosen ? Look.Ink900 : Look.Chalk;
        painter.Sprite(isChosen ? Boxes.Round6 : Boxes.Button, 0f, 0f, painter.Width, painter.Height, isChosen ? Look.Review : Colour.White);
        painter.Text(Numbers.Of(Number), Lettering.Strong, ink, 12f, 0f, 20f, painter.Height);
        painter.Text(Texts.Get("UITexts", TextKey), Lettering.Strong, ink, 38f, 0f, painter.Width - 46f, painter.Height);
    }
}

/// <summary>The clubs with their goals, at the right edge.</summary>
public sealed class ReviewScore : Graphic
{
    private string text = "";
    private (int Home, int Away) written = (-1, -1);

    protected override void Paint(Painter painter)
    {
        var now = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        string home = Clubs.Shown(MatchDataTransfer.HomeTeam), away = Clubs.Shown(MatchDataTransfer.AwayTeam);
        if (now != written) text = $"{home} {now.HomeTeamGoals}  –  {now.AwayTeamGoals} {away}";
        written = now;
        painter.Text(text, Lettering.Button, Look.Chalk, 0f, 0f, painter.Width, painter.Height, TextAlign.End);
    }
}
