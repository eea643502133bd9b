/*
 * Paints the career totals in a row of columns and, below them, a row for each kind of team
 * record. OnEnable loads the profile and turns it into two arrays of finished texts; Paint only
 * lays these out. Figures that change while the panel is open therefore show when it is next
 * enabled.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>All the referee's matches in figures, and the teams that he has known best.</summary>
public sealed class RefereeStatisticsPanel : Graphic
{
    private const float Side = 32f;

    /// <summary>
    /// Without a Sign, the Card is painted in its place; with one, the Card is ignored and left at
    /// its default.
    /// </summary>
    private (string Title, string Value, Icon? Sign, CardKind Card)[] totals = [];
    /// <summary>
    /// A null Team means that no leader was found; the row keeps its title and its count is empty.
    /// </summary>
    private (string Title, string? Team, string Count)[] leaders = [];

    protected override void OnEnable()
    {
        var data = RefereeData.Load();
        totals =
        [
            (Text("totalMatches"), $"{data.matchesPlayed}", Icon.Whistle, default),
            (Text("homeGoals"), $"{data.homeGoalsTotal}", Icon.Ball, default),
            (Text("awayGoals"), $"{data.awayGoalsTotal}", Icon.Ball, default),
            (Text("totalYellowCards"), $"{data.yellowCardsTotal}", null, CardKind.Yellow),
            (Text("totalRedCards"), $"{data.redCardsTotal}", null, CardKind.Red),
        ];
        leaders =
        [
            Leader("mostYellows", static stats => stats.yellowCards),
            Leader("mostReds", static stats => stats.redCards),
            Leader("mostGoals", static stats => stats.goalsGiven),
        ];

        (string, string?, string) Leader(string key, Func<PerTeamStats, int> count) =>
            RefereeNews.FindLeader(data, count) is { } leader ? (Text(key), leader.Team, $"{leader.Count}") : (Text(key), null, "");
    }

    protected override void Paint(Painter painter)
    {
        // The columns share the width equally, so another total makes each one narrower: five in a
        // width of 600 get 120 each.
        float width = painter.Width - 2f * Side, column = width / totals.Length;
        for (int i = 0; i < totals.Length; i++) PaintTotal(painter, i, Side + i * column, column);
        for (int i = 0; i < leaders.Length; i++) PaintLeader(painter, i, 296f + i * 76f, width);
        // Each leader paints the rule above itself, so the last row needs this one below: with
        // three rows, at 296 + 228 = 524.
        painter.Fill(Side, 296f + leaders.Length * 76f, width, 1.5f, Look.Rule);
    }

    private static string Text(string key) => Texts.Get("UITexts", key);

    private void PaintTotal(Painter painter, int place, float x, float width)
    {
        var (title, value, sign, card) = totals[place];
        if (sign is null) CardShape.Paint(painter, card, x, 62f, 26f, 36f);
        else painter.Sprite(sign.At(36f), x, 62f, Look.Pen);
        // Longer numbers get smaller letters to stay within the column: 999 is painted at 72, 1000
        // at 52.
        painter.Text(value, Lettering.Number(value.Length > 3 ? 52f : 72f), Look.Pen, x, 104f, width - 12f, 84f);
        painter.Text(title, Lettering.Strong, Look.Pen2, x, 192f, width - 16f, 48f, vertical: VerticalAlign.Top, wraps: true);
    }

    private void PaintLeader(Painter painter, int place, float y, float width)
    {
        var (title, team, count) = leaders[place];
        painter.Fill(Side, y, width, 1.5f, Look.Rule);
        painter.Text(title, Lettering.Button, Look.Pen2, Side, y, 300f, 76f);
        // From here on the team has to be known, since the badge and the capitals are made from
        // its name; without one a dash stands for both and the count is left out.
        if (team is null)
        {
            painter.Text("–", Lettering.Heading, Look.Pen, Side + 320f, y, 60f, 76f);
            return;
        }

        TeamBadge.Paint(painter, team, Side + 320f, y + 22f, 32f);
        // The name ends 100 before the end of the row, and the count takes the last 90, which
        // keeps 10 between them.
        painter.Text(Clubs.InCapitals(team), Lettering.Heading, Look.Pen, Side + 370f, y, width - 470f, 76f);
        painter.Text(count, Lettering.Number(34f), Look.Pen, Side + width - 90f, y, 90f, 76f, TextAlign.End);
    }
}
