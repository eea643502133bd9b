/*
 * Builds the page shown after a match, with the widgets it needs. Add lays out the canvas, hands
 * its labels, buttons and rows of names to MatchResultScene and MatchEndManager, and leaves it
 * inactive. What only the end of the match can tell is read later: OccasionLine calls Occasion
 * when it is enabled, FinalScore reads the goals at each painting, and TitledValue takes apart
 * whatever text it is given. CardOfNames watches a row made by AddNames and hides the names that
 * have no room.
 */
using Whistlemark.Catalogue;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Career;

/// <summary>The report after the match: the score, what was written down, and what it brought the referee.</summary>
internal static class ResultScreen
{
    public static void Add(MatchHud hud)
    {
        var canvas = Canvas.Create("ResultCanvas", order: 20, keepsPicture: true);
        Backdrop.AddTo(canvas);
        var frame = canvas.AddFrame();
        var focus = frame.Add(new FocusArea());
        // This object stands outside the canvas and later gets the MatchEndManager too, so neither
        // goes inactive when the canvas is switched off below.
        var stats = new SceneObject("MatchEnd").Add<RefereeManagementStats>();
        frame.AddText("Occasion", "", Lettering.Button, 240f, 24f, 800f, 24f, TextAlign.Centre, Look.Ash).Owner.Add<OccasionLine>();
        var (homeTeam, awayTeam) = AddScoreLine(frame);

        var report = frame.AddPage("Report", 40f, 168f, 736f, 396f);
        ScrollView home = AddEvents(report, MatchDialogueLogicalTeam.Home, 24f), away = AddEvents(report, MatchDialogueLogicalTeam.Away, 384f);
        focus.Steers = direction => Leaf(direction, home, away);
        report.AddRect("Line", 24f, 336f, 688f, 3f).Add(new RuledLine { Colour = Look.Pen });
        report.AddRect("Ratings", 24f, 341f, 688f, 48f).Add(new ResultRefereeStatsView { ManagementStats = stats });

        var match = frame.AddInkPanel("YourMatch", 800f, 168f, 440f, 396f);
        match.AddText("Heading", "", Lettering.Button, 28f, 24f, 384f, 24f, colour: Look.Ash).InTheirLanguage("result_your_match");
        // A ValueSize above 40 puts TitledValue into its large form, which leaves out the title
        // and does not count up.
        var rating = match.AddRect("Rating", 28f, 54f, 384f, 112f).Add(new TitledValue { ValueSize = 92f });
        match.AddRule(28f, 174f, 384f);
        var experience = match.AddRect("Experience", 28f, 175f, 384f, 56f).Add(new TitledValue());
        match.AddRule(28f, 232f, 384f);
        var coins = match.AddRect("Coins", 28f, 233f, 384f, 56f).Add(new TitledValue());
        match.AddRule(28f, 290f, 384f);

        match.AddRect("Level", 28f, 300f, 384f, 48f).Add(new LevelAfterMatch());
        var offers = match.AddRect("Offers", 28f, 350f, 384f, 44f).Add(new TitledValue());

        var yellow = AddNames(frame, "Yellow", CardKind.Yellow, 588f);
        var red = AddNames(frame, "Red", CardKind.Red, 620f);
        var sign = frame.AddButton("SignButton", "", 800f, 588f, 440f, 64f, Icon.Notebook, new TextStyle(Face.Heading, 26f))
            .InTheirLanguage("result_sign", capitals: true);
        var twice = frame.AddButton("DoubleButton", "", 440f, 588f, 336f, 64f, Icon.Monitor).InTheirLanguage("result_double");
        focus.First = sign;
        LocalizedHints.AddTo(frame, ("←→", PadButton.None, "hint_move"), ("Enter", PadButton.South, "hint_choose"));
        canvas.Owner.Add(new MatchResultScene
        {
            finishMatchButton = sign, finishMatchX2Button = twice, homeTeamText = homeTeam, awayTeamText = awayTeam,
        });
        // The pattern for the names beside the two cards, handed on as textTemplate. It is
        // inactive so that it does not appear on the page itself.
        var template = frame.AddText("NameTemplate", "", Lettering.Strong, 0f, 0f, 120f, 32f);
        template.Owner.SetActive(false);
        canvas.Owner.SetActive(false);
        hud.Result = stats.Owner.Add(new MatchEndManager
        {
            book = CareerUpdate.Book,
            gameCanvas = hud.Canvas,
            resultCanvas = canvas,
            endMatchButton = hud.FullTime,
            contentYellow = yellow,
            contentRed = red,
            textTemplate = template,
            ratingText = rating,
            xpEarnedText = experience,
            cashEarnedText = coins,
            offersText = offers,
        });
    }

    internal static string Occasion()
    {
        // The first case that applies wins: penalties, forfeit, extra time, full time. The pattern
        // matches only if a shootout is found and its Goals are not null; otherwise the next case
        // is tried. A match forfeited in the second half of extra time is therefore called a
        // forfeit.
        string end = SceneManager.Find<IShootout>()?.Goals is var (home, away) ? Texts.Get("UITexts", "result_after_penalties", home, away)
            : Texts.Get("UITexts", SceneManager.Find<MatchEndManager>() is { WasForfeited: true } ? "result_forfeit"
                : MatchDataTransfer.CurrentKnockoutPhase == MatchDataTransfer.KnockoutMatchPhase.ExtraTimeSecondHalf ? "result_after_extra_time"
                : "result_full_time");
        if (MatchDataTransfer.IsFriendly) return end;
        // The week index counts from zero, so index 0 reads as week 1.
        string when = MatchDataTransfer.IsWorldCupKnockoutMatch ? WorldCupBracketResolver.GetStageName(MatchDataTransfer.SelectedWorldCupStageId)
            : Texts.Get("UITexts", "weekText", MatchDataTransfer.SelectedWeekIndex + 1);
        return Texts.Get("UITexts", "result_occasion", end, when);
    }

    /// <summary>Up and down read on in a long report.</summary>
    private static bool Leaf(Direction direction, ScrollView home, ScrollView away)
    {
        // Other directions are refused with false. Both lists move by the same notch, so the teams
        // are read side by side whichever list is longer.
        if (direction is not (Direction.Up or Direction.Down)) return false;
        int notch = direction == Direction.Up ? 1 : -1;
        home.ScrollBy(notch);
        away.ScrollBy(notch);
        return true;
    }

    private static (Label Home, Label Away) AddScoreLine(RectTransform frame)
    {
        frame.AddRect("Score", 520f, 52f, 240f, 96f).Add(new FinalScore());
        return (AddTeam(frame, "Home", MatchDataTransfer.HomeTeam, 40f, 476f, TextAlign.End),
            AddTeam(frame, "Away", MatchDataTransfer.AwayTeam, 820f, 760f, TextAlign.Start));
    }

    private static Label AddTeam(RectTransform frame, string side, string? team, float x, float swatch, TextAlign align)
    {
        // The colours are looked up once, while the screen is built, so MatchDataTransfer must
        // know the teams before Add is called. Where no kit is found, ash and chalk stand in.
        var kit = Clubs.Find(team ?? "")?.Kit;
        frame.AddSwatch($"{side}Colours", kit?.Shirt ?? Look.Ash, kit?.Second ?? Look.Chalk, swatch, 78f, 44f);
        return frame.AddText($"{side}Team", "", Lettering.Title, x, 76f, 420f, 48f, align);
    }

    private static ScrollView AddEvents(RectTransform report, MatchDialogueLogicalTeam team, float x)
    {
        var window = report.AddRect($"{team}Events", x, 36f, 328f, 292f);
        // The window keeps its size while ResultMatchEventsView resizes this content. Six rows
        // fill the 292 exactly; a seventh makes 335 and has to be scrolled.
        var content = window.AddRect($"{team}List", 0f, 0f, 328f, 292f);
        content.Add(new ResultMatchEventsView { Team = team });
        return window.Add(new ScrollView { Content = content });
    }

    private static SceneObject AddNames(RectTransform panel, string name, CardKind card, float y)
    {
        // These numbers belong to CardOfNames: 350 is its Room, and 68 is the card's own 40 plus
        // its Left of 28. The Stack shares its Gap, because CardOfNames reckons with it where each
        // name ends.
        var window = panel.AddRect($"{name}Window", 68f, y, 350f, 32f);
        window.Add(new ScrollView());
        var names = window.AddRect($"{name}Names", 0f, 0f, 356f, 32f);
        names.Add(new Stack { Sideways = true, Gap = CardOfNames.Gap });
        panel.AddRect($"{name}Card", 40f, y + 5f, 16f, 22f).Add(new CardOfNames { Kind = card, Names = names });
        return names.Owner;
    }
}

/// <summary>Which match it was, and whether penalties were needed: only at its end that is known.</summary>
internal sealed class OccasionLine : Component
{
    protected override void OnEnable() => Get<Label>()!.Text = ResultScreen.Occasion();
}

/// <summary>Home goals and away goals, as large as they deserve.</summary>
public sealed class FinalScore : Graphic
{
    protected override void Paint(Painter painter)
    {
        // A wild match needs two figures a side.
        bool isWild = Math.Max(FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) > 9;
        // Both sides share one size: at 10:2 the 2 is set in 72 as well.
        var style = Lettering.Number(isWild ? 72f : 92f);
        float middle = painter.Width / 2f;
        painter.Text(Numbers.Of(FirstHalfData.HomeTeamGoals), style, Colour, 0f, 0f, middle - 26f, painter.Height, TextAlign.End);
        painter.Text(":", Lettering.Number(56f), Look.Ash, middle - 20f, -6f, 40f, painter.Height, TextAlign.Centre);
        painter.Text(Numbers.Of(FirstHalfData.AwayTeamGoals), style, Colour, middle + 26f, 0f, middle - 26f, painter.Height);
    }
}

/// <summary>A text such as "Coins: 184" with its name at one side and what was earned at the other, counted up.</summary>
public sealed class TitledValue : Graphic, ITextLabel
{
    private string text = "", title = "", value = "", unit = "";
    private string earned = "+0";
    /// <summary>
    /// The number that earned spells out at present is kept in counted, so Paint makes a new string
    /// only when the number moves.
    /// </summary>
    private int whole, counted;
    private double shownAt;

    public TitledValue() => Colour = Look.Chalk;

    public float ValueSize { get; set; } = 26f;

    public string Text
    {
        get => text;
        set
        {
            text = value;
            // The last ": " divides, so a title may contain one itself, and the unit is what
            // follows the first blank after it. "Coins: 184" gives the title "Coins", the value
            // "184" and no unit. Without a colon there is no title, and all of the text goes to
            // value and unit.
            int colon = value.LastIndexOf(": ", StringComparison.Ordinal);
            title = colon < 0 ? "" : value[..colon];
            string rest = colon < 0 ? value : value[(colon + 2)..];
            int blank = rest.IndexOf(' ');
            // Each assignment starts the counting again, even with the same text.
            shownAt = GameTime.RealNow;
            (this.value, unit) = blank < 0 ? (rest, "") : (rest[..blank], rest[(blank + 1)..]);
            // Anything but a whole number leaves 0 here. The large form does not mind, as it
            // paints the value as written.
            _ = int.TryParse(this.value, out whole);
        }
    }

    protected override void Paint(Painter painter)
    {
        if (text.Length == 0) return;
        var style = Lettering.Number(ValueSize);
        if (ValueSize > 40f)
        {
            painter.Text(value, style, Colour, 0f, 0f, 260f, painter.Height);
            float after = Painter.Measure(value, style) + 12f;
            painter.Text(unit, new TextStyle(Face.Body, 22f), Look.Ash, after, painter.Height - 52f, painter.Width - after, 32f);
            return;
        }

        painter.Text(title, Lettering.Button, Colour, 0f, 0f, painter.Width - 130f, painter.Height);
        float room = unit.Length > 0 ? Painter.Measure(unit, Lettering.Body) + 8f : 0f;
        // The cast cuts off the fraction: when Done gives 0.5, 184 shows as +92.
        int count = (int)(whole * Motion.Done(painter.Now, shownAt, Motion.CountUp));
        if (count != counted) earned = $"+{counted = count}";
        painter.Text(earned, style, Colour, painter.Width - 130f, 0f, 130f - room, painter.Height, TextAlign.End);
        painter.Text(unit, Lettering.Body, Look.Ash, painter.Width - room, 0f, room, painter.Height, TextAlign.End);
    }
}

/// <summary>The card before the names of those who saw it; none without a name. Whoever has no room is counted behind them.</summary>
internal sealed class CardOfNames : Graphic
{
    internal const float Gap = 16f;
    private const float Left = 28f, Room = 350f, MoreRoom = 44f;

    private int seen;
    private string more = "";
    private float end;

    public required CardKind Kind { get; init; }

    public required RectTransform Names { get; init; }

    protected override void OnUpdate()
    {
        int count = Names.Children.Count;
        // Names are fitted only when their number changes. Hidden ones remain children, so hiding
        // them does not set this off again. The widths are read in this one update and must be
        // right by then.
        if (count == seen) return;
        seen = count;
        end = 0f;
        int shown = 0;
        foreach (var child in Names.Children)
        {
            float width = ((RectTransform)child).Size.X;
            // Only the last name may use the whole 350; any other must leave 44 for the count
            // behind it. Three names of 100 end at 332 and all fit. With a fourth, the third is no
            // longer last and 332 exceeds 306, so two are shown and "+2" follows.
            bool fits = end + width <= (shown == count - 1 ? Room : Room - MoreRoom);
            if (!fits) break;
            shown++;
            end += width + Gap;
        }

        for (int i = shown; i < count; i++) Names.Children[i].Owner.SetActive(false);
        more = shown < count ? $"+{count - shown}" : "";
    }

    protected override void Paint(Painter painter)
    {
        if (Names.Children.Count == 0) return;
        CardShape.Paint(painter, Kind, 0f, 0f, painter.Width, painter.Height);
        // The count begins where the next name would have begun. The card hangs 5 below the top of
        // the names, hence the -5 to bring both onto one line.
        painter.Text(more, Lettering.Strong, Look.Ash, Left + end, -5f, MoreRoom, 32f);
    }
}
