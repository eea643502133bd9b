/*
 * Paints three panels of the match report: the events of one team, the referee's three ratings,
 * and his level with the experience earned. They come by their data differently. The event list
 * copies its rows whenever it is enabled, the ratings are read through ManagementStats at each
 * painting, and the level is read once, at the first painting.
 */
using Whistlemark.Catalogue;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Career;

/// <summary>What was written down about one team: goals, cards, and cards that were taken back.</summary>
public sealed class ResultMatchEventsView : Graphic
{
    private const float Row = 43f;
    private readonly List<(MatchEventData Event, string Minute)> rows = [];
    private string title = "";

    public required MatchDialogueLogicalTeam Team { get; init; }

    /// <summary>Reads the match's events anew.</summary>
    public void Render()
    {
        rows.Clear();
        foreach (var entry in MatchDataTransfer.MatchEvents)
            if (entry.Team == Team) rows.Add((entry, MatchEventData.FormatMinute(entry.MatchSeconds, entry.Period).TrimEnd('\'')));
        // The title takes 34 and each row 43, so six events make 292. A ScrollView has this
        // rectangle as its content, so its height must follow the number of rows.
        Rect.Resize(Rect.Size.X, Row * rows.Count + 34f);
        title = Clubs.InCapitals(Team == MatchDialogueLogicalTeam.Home ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam);
    }

    protected override void OnEnable() => Render();

    protected override void Paint(Painter painter)
    {
        painter.Text(title, Lettering.Label, Look.Pen, 0f, 0f, painter.Width, 28f);
        float y = 34f;
        foreach (var (entry, minute) in rows)
        {
            painter.Fill(0f, y, painter.Width, 1.5f, Look.Rule);
            painter.Text(minute, Lettering.Number(18f), Look.Pen, 0f, y, 52f, Row);
            PaintSign(painter, entry.EventType, 60f, y + Row / 2f);
            bool withdrawn = IsWithdrawn(entry.EventType);
            string remark = withdrawn ? Texts.Get("UITexts", "result_taken_back") : "";
            // The remark's width is taken off the name's room, so that a long name does not run
            // into it.
            float room = withdrawn ? Painter.Measure(remark, Lettering.Note) + 1f : 0f;
            painter.Text(entry.PlayerName, Lettering.Strong, Look.Pen, 92f, y, painter.Width - 92f - room, Row);
            painter.Text(remark, Lettering.Note, Look.Pen2, painter.Width - room, y, room, Row, TextAlign.End);
            y += Row;
        }
    }

    private static void PaintSign(Painter painter, MatchEventType type, float x, float middle)
    {
        if (type == MatchEventType.Goal)
        {
            painter.Sprite(Icon.Ball.At(20f), x - 2f, middle - 10f, Look.Pen);
            return;
        }

        // Only goals have returned by now, so any type that is not one of the two reds is painted
        // yellow, even one added to the enum later. The strike goes over the card and must
        // therefore come last.
        bool red = type is MatchEventType.RedCard or MatchEventType.RedCardWithdrawn;
        CardShape.Paint(painter, red ? CardKind.Red : CardKind.Yellow, x, middle - 11f, 16f, 22f);
        if (IsWithdrawn(type)) painter.Sprite(strike, x - 5f, middle - 13f, Look.Pen);
    }

    private static bool IsWithdrawn(MatchEventType type) => type is MatchEventType.YellowCardWithdrawn or MatchEventType.RedCardWithdrawn;

    private static readonly Sprite strike = new(26f, 26f, static brush => brush.Line(3f, 23f, 23f, 3f, 3f, Colour.White));
}

/// <summary>How the referee has led the match: his three ratings.</summary>
public sealed class ResultRefereeStatsView : Graphic
{
    /// <summary>
    /// ValueOf picks the value by its place in this array, so the order must match its switch.
    /// Paint divides by three as well: a width of 688 gives each rating (688 - 56) / 3, about
    /// 210.7, with two gaps of 28.
    /// </summary>
    private static readonly (Icon Icon, string Key)[] ratings =
        [(Icon.Authority, "dialogue_stat_authority"), (Icon.Talk, "dialogue_stat_communication"), (Icon.Respect, "dialogue_stat_respect")];

    public RefereeManagementStats? ManagementStats { get; set; }

    protected override void Paint(Painter painter)
    {
        float width = (painter.Width - 56f) / 3f;
        for (int i = 0; i < ratings.Length; i++)
        {
            float x = i * (width + 28f);
            painter.Sprite(ratings[i].Icon.At(22f), x, (painter.Height - 22f) / 2f, Look.Pen);
            painter.Text(Texts.Get("UITexts", ratings[i].Key), Lettering.Strong, Look.Pen, x + 30f, 0f, width - 76f, painter.Height);
            painter.Text(ValueOf(i), Lettering.Number(26f), Look.Pen, x + width - 44f, 0f, 44f, painter.Height, TextAlign.End);
        }
    }

    private string ValueOf(int rating) => !ManagementStats.IsAlive() ? "—" : Numbers.Of(rating switch
    {
        0 => ManagementStats.Authority,
        1 => ManagementStats.Communication,
        _ => ManagementStats.Respect,
    });
}

/// <summary>The referee's level, with what the match has added.</summary>
public sealed class LevelAfterMatch : Graphic
{
    private static readonly Colour gained = Colour.Hex("#FFB27A");
    private string level = "", points = "", rise = "";
    private float share, before;

    protected override void Paint(Painter painter)
    {
        // Read always leaves text in level, so it runs once for each instance, and later changes
        // to the profile do not show.
        if (level.Length == 0) Read();
        painter.Text(level, Lettering.Button, Look.Chalk, 0f, 0f, 180f, 28f);
        painter.Text(points, Lettering.Body, Look.Ash, 180f, 0f, painter.Width - 180f, 28f, TextAlign.End);
        painter.Text(rise, Lettering.Button, Look.Flag, Painter.Measure(level, Lettering.Button) + 12f, 0f, 170f, 28f);
        float width = painter.Width;
        painter.Sprite(Boxes.Choices, 0f, 34f, width, 12f, Colour.White);
        // The whole share goes down first and the earlier one over it, so what stays visible of
        // the lower bar is the gain: at a width of 384, shares of 0.5 and 0.25 give bars of 192
        // and 96. A share above zero is never narrower than the bar is high, 12.
        if (share > 0f) painter.Sprite(Boxes.Round6, 0f, 34f, MathF.Max(12f, width * share), 12f, gained);
        if (before > 0f) painter.Sprite(Boxes.Round6, 0f, 34f, MathF.Max(12f, width * before), 12f, Look.Flag);
    }

    /// <summary>For the first picture: by then the match is booked.</summary>
    private void Read()
    {
        var profile = CareerUpdate.Profile;
        level = $"{Texts.Get("UITexts", "level")} {profile.level}";
        points = $"{profile.levelXP} / {profile.xpToNextLevel} XP";
        share = Scalars.ShareOf(0f, profile.xpToNextLevel, profile.levelXP);
        before = Scalars.ShareOf(0f, profile.xpToNextLevel, profile.levelXP - MatchEndManager.lastEarnedXP);
        // Less experience in this level than the match earned means that part of it went into the
        // level before: 30 left after earning 50 is a rise.
        rise = profile.levelXP < MatchEndManager.lastEarnedXP ? Texts.Get("UITexts", "level_up") : "";
    }
}
