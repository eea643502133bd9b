using System.Numerics;
using Whistlemark.App.Options;
using Whistlemark.Career;
using Whistlemark.Career.Screens;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.DressingRoom;

/// <summary>The break between two halves: a note under the door, and a watch that runs.</summary>
public static class HalftimeRoomScene
{
    public static readonly SceneDefinition Definition = new("HalftimeRoom", static _ => Build());

    private static void Build()
    {
        RoomModel.Build();
        RoomPeople.Build();
        var canvas = Canvas.Create("RoomCanvas");
        canvas.Transform.AddStretched("Shade").Add(new Image { Sprite = shade });
        var frame = canvas.AddFrame();
        var focus = frame.Add(new FocusArea());
        frame.AddText("Title", "", Lettering.Title, 56f, 28f, 500f, 52f)
            .InTheirLanguage(RefereeLockerRoom.IsExtraTimeNext ? "match_extra_time" : "half_time_title", capitals: true);
        frame.AddRect("Score", 56f, 80f, 700f, 28f).Add(new ScoreLine());

        var note = frame.AddPage("Note", 56f, 138f, 440f, 412f);
        note.LocalEulerAngles = new Vector3(0f, 0f, 1.2f);
        note.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        note.AddText("From", "", Lettering.Strong, 32f, 42f, 376f, 24f, colour: Look.Pen2).InTheirLanguage("half_time_note");
        var words = note.AddParagraph("Words", "", new TextStyle(Face.Bold, 23f, 32f), 32f, 72f, 376f, 134f);
        var refuse = note.AddButton("RejectButton", "", 32f, 328f, 182f, 56f, Icon.Cross).InTheirLanguage("half_time_refuse");
        var accept = note.AddButton("AcceptButton", "", 226f, 328f, 182f, 56f, Icon.Envelope).InTheirLanguage("half_time_accept");
        focus.First = refuse;

        var wait = frame.AddInkPanel("Countdown", 660f, 588f, 580f, 76f);
        var watch = wait.AddRect("Watch", 14f, 8f, 60f, 60f).Add(new BreakWatch { Whole = 20f });
        var goesOn = wait.AddParagraph("GoesOn", "", Lettering.Strong, 86f, 0f, 150f, 76f).InTheirLanguage("half_time_goes_on");
        goesOn.VerticalAlign = VerticalAlign.Middle;
        var start = wait.AddButton("StartButton", "", 248f, 12f, 320f, 52f, Icon.Whistle)
            .InTheirLanguage(RefereeLockerRoom.GetStartMatchButtonLocalizationKey());
        (start.Shortcut, start.PadShortcut) = (Key.Space, PadButton.North);
        LocalizedHints.AddTo(frame, ("←→", PadButton.None, "hint_move"), ("Enter", PadButton.South, "hint_choose"));
        var settings = SettingsPanel.Create(duringMatch: true);
        settings.Behind.Add(canvas.Owner.Add(new CanvasGroup()));
        PausePage.Add(canvas, settings, RadialMenuParts.AddHowToPlay());

        var (fade, fadeText) = AddFade();
        var room = new SceneObject("LockerRoom").Add(new RefereeLockerRoom
        {
            dialogueText = words,
            acceptButton = accept,
            rejectButton = refuse,
            startSecondHalfButton = start,
            countdownText = watch,
            fadePanel = fade,
            fadeText = fadeText,
        });
        note.Add(new OfferNote { Room = room });
    }

    private static (CanvasGroup Panel, Label Text) AddFade()
    {
        var panel = Canvas.Create("FadeCanvas", order: 20).Transform.AddStretched("Fade");
        panel.Add(new Image { Colour = Look.Ink900, BlocksPointer = true });
        var text = panel.AddText("FadeText", "", Lettering.Title, 0f, 0f, 1100f, 60f, TextAlign.Centre, corner: Corner.Centre);
        var group = panel.Add(new CanvasGroup { Alpha = 0f });
        panel.Owner.SetActive(false);
        return (group, text);
    }

    private static readonly Sprite shade = new(64f, 4f, static brush =>
        brush.Shade(0f, 0f, 64f, 4f, Look.Ink900.WithOpacity(0.8f), Colour.Clear, sideways: true)) { Mirrors = true };
}

/// <summary>Seconds until the match goes on, in a ring that empties.</summary>
public sealed class BreakWatch : Graphic, ITextLabel
{
    private static readonly Sprite track = Ring(Look.InkLine, withFace: true);
    private static readonly Sprite left = Ring(Colour.White, withFace: false);
    private string text = "";
    private float share;

    public BreakWatch() => Colour = Look.Chalk;

    /// <summary>What the ring stands for when it is full.</summary>
    public float Whole { get; set; }

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            share = float.TryParse(value, out float seconds) ? Scalars.Clamp01(seconds / Whole) : 0f;
        }
    }

    protected override void Paint(Painter painter)
    {
        painter.Sprite(track, 0f, 0f, painter.Width, painter.Height, Colour.White);
        if (share > 0f) painter.Wedge(left, 0f, 0f, painter.Width, painter.Height, share, Look.Flag);
        painter.Text(text, Lettering.Number(23f), Colour, 0f, 0f, painter.Width, painter.Height, TextAlign.Centre);
    }

    private static Sprite Ring(Colour colour, bool withFace) => new(60f, 60f, brush =>
    {
        if (withFace) brush.Circle(30f, 30f, 29f, Look.Pen);
        brush.Ring(30f, 30f, 24f, 5f, colour);
    });
}

/// <summary>Both teams with their goals, in one line.</summary>
public sealed class ScoreLine : Graphic
{
    protected override void Paint(Painter painter)
    {
        float x = 0f;
        Team(painter, MatchDataTransfer.HomeTeam, ref x);
        Number(painter, FirstHalfData.HomeTeamGoals, ref x);
        painter.Text(":", Lettering.Number(20f), Look.Ash, x - 6f, 0f, 12f, painter.Height, TextAlign.Centre);
        x += 12f;
        Number(painter, FirstHalfData.AwayTeamGoals, ref x);
        Team(painter, MatchDataTransfer.AwayTeam, ref x);
    }

    private static void Team(Painter painter, string? name, ref float x)
    {
        if (name is null) return;
        if (Clubs.Find(name)?.Kit is { } kit) ClubSwatch.Paint(painter, kit.Shirt, kit.Second, x, 4f, 20f);
        name = Clubs.Shown(name);
        float width = Painter.Measure(name, Lettering.Button);
        painter.Text(name, Lettering.Button, Look.Chalk, x + 32f, 0f, width + 1f, painter.Height);
        x += width + 46f;
    }

    private static void Number(Painter painter, int goals, ref float x)
    {
        string text = Numbers.Of(goals);
        float width = Painter.Measure(text, Lettering.Number(24f));
        painter.Text(text, Lettering.Number(24f), Look.Chalk, x, 0f, width + 1f, painter.Height);
        x += width + 14f;
    }
}
