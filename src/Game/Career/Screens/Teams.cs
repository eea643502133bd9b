/*
 * Paints the standings as a table and answers questions about places in it. RefreshTable loads the
 * ranked teams and makes the headings and the longer texts, and Paint reads these without loading
 * anything. It runs on creation and, while the table is enabled, when the world cup group changes;
 * after any other change in the standings it has to be called. Mark only stores two names, which
 * are compared with each row while painting.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The table of the league, or of the world cup group that is being followed.</summary>
public sealed class Teams : Graphic
{
    private const float Heads = 88f, Top = 110f, LeastRow = 43f, MostRow = 62f, Side = 16f;

    // Where each figure ends, counted from the far edge of the page.
    private static readonly (string Key, float End)[] columns =
    [
        ("table_played", 205f), ("table_won", 182f), ("table_drawn", 160f), ("table_lost", 138f), ("table_goals", 83f),
        ("table_difference", 49f), ("table_points", Side),
    ];

    /// <summary>
    /// In order of place: index 0 is the first. The goals and differences below use the same index,
    /// so the three are only replaced together, in RefreshTable.
    /// </summary>
    private Team[] ranked = [];
    private string[] heads = [], goals = [], differences = [];
    private string title = "", goesThrough = "";
    /// <summary>
    /// Team names as in the table, not as displayed; null tints no row.
    /// </summary>
    private string? home, away;

    /// <summary>True once anybody has played: before that, places say nothing.</summary>
    public bool HasBegun => ranked.Length > 0 && ranked[0].played > 0;

    /// <summary>A team's place, from 1; 0 when it isn't in this table.</summary>
    public int PlaceOf(string team) => Array.FindIndex(ranked, row => row.name == team) + 1;

    /// <summary>Tints the rows of two teams.</summary>
    public void Mark(string? one, string? other) => (home, away) = (one, other);

    public void RefreshTable()
    {
        ranked = StandingsUpdater.LoadTable();
        heads = [.. columns.Select(static column => Texts.Get("UITexts", column.Key))];
        goals = [.. ranked.Select(static team => $"{team.goalsFor}:{team.goalsAgainst}")];
        // A lead gets a plus, and the hyphen of a negative number becomes a true minus sign: 3
        // gives "+3", -2 gives "−2", and 0 stays "0".
        differences = [.. ranked.Select(static team => team.goalDifference > 0 ? $"+{team.goalDifference}" : $"{team.goalDifference}".Replace('-', '−'))];
        goesThrough = Texts.Get("UITexts", "group_goes_through");
        title = Texts.Selected.Upper(SelectedLeague.IsWorldCup
            ? $"{Texts.Get("UITexts", "groupText")} {WorldCupData.GetCurrentGroupId()}" : Texts.Get("UITexts", "table_title"));
    }

    protected override void OnCreate() => RefreshTable();

    protected override void OnEnable() => WorldCupData.GroupChanged += HandleWorldCupGroupChanged;

    /// <summary>
    /// The event belongs to a type and not to an object, so a table that stayed subscribed would be
    /// kept in memory and go on refreshing.
    /// </summary>
    protected override void OnDisable() => WorldCupData.GroupChanged -= HandleWorldCupGroupChanged;

    protected override void Paint(Painter painter)
    {
        float width = painter.Width;
        painter.Text(title, Lettering.Heading, Look.Pen, Side, 36f, width - 2f * Side, 40f, TextAlign.Centre);
        for (int i = 0; i < columns.Length; i++) PaintFigure(painter, heads[i], Lettering.StrongNote, Look.Pen2, i, Heads, 18f);

        // The rows share the space under the headings within limits: on a page 760 high, 12 teams
        // get 630 / 12 = 52.5 each, 4 teams stop at 62, and 20 teams get 43 instead of 31.5. An
        // empty table divides by 1.
        float height = Math.Clamp((painter.Height - Top - 20f) / Math.Max(ranked.Length, 1), LeastRow, MostRow);
        for (int i = 0; i < ranked.Length; i++) PaintRow(painter, i, Top + i * height, height);
        // The line below the second place only has a meaning in a group, and only when a third
        // team stands under it.
        if (!SelectedLeague.IsWorldCup || ranked.Length < 3) return;
        // Painted after the rows, so that it covers the thin rule at the top of the third.
        painter.Fill(Side, Top + 2f * height - 1f, width - 2f * Side, 3f, Look.Pen);
        painter.Text(goesThrough, Lettering.Note, Look.Pen2, Side, Top + ranked.Length * height + 16f, width - 2f * Side, 60f,
            vertical: VerticalAlign.Top, wraps: true);
    }

    private void PaintRow(Painter painter, int place, float y, float height)
    {
        var team = ranked[place];
        // The tint comes first, because the rule, badge and texts of the row are painted on top of
        // it.
        if (team.name == home || team.name == away) painter.Fill(0f, y + 1f, painter.Width, height - 1f, tint);
        painter.Fill(Side, y, painter.Width - 2f * Side, 1.5f, Look.Rule);
        painter.Text(Numbers.Of(place + 1), Lettering.Number(18f), Look.Pen, Side, y, 26f, height);
        TeamBadge.Paint(painter, team.name, 44f, y + (height - 18f) / 2f, 18f);
        painter.Text(Clubs.Shown(team.name), Lettering.Strong, Look.Pen, 72f, y, 144f, height);
        // The order has to match the first four entries of columns; goals, difference and points
        // follow as 4, 5 and 6.
        ReadOnlySpan<int> figures = [team.played, team.wins, team.draws, team.losses];
        for (int i = 0; i < figures.Length; i++) PaintFigure(painter, Numbers.Of(figures[i]), plain, Look.Pen, i, y, height);
        PaintFigure(painter, goals[place], plain, Look.Pen, 4, y, height);
        PaintFigure(painter, differences[place], plain, Look.Pen, 5, y, height);
        PaintFigure(painter, Numbers.Of(team.points), Lettering.Number(18f), Look.Pen, 6, y, height);
    }

    /// <summary>
    /// Headings and figures both come through here, which keeps them in line. The box is 48 wide
    /// and ends at the column's End: on a page 600 wide, the points run from 536 to 584.
    /// </summary>
    private static void PaintFigure(Painter painter, string text, TextStyle style, Colour ink, int column, float y, float height) =>
        painter.Text(text, style, ink, painter.Width - columns[column].End - 48f, y, 48f, height, TextAlign.End);

    /// <summary>
    /// The number isn't needed, as RefreshTable asks for the current group itself.
    /// </summary>
    private void HandleWorldCupGroupChanged(int group) => RefreshTable();

    private static readonly TextStyle plain = new(Face.Body, 16f);
    private static readonly Colour tint = Colour.Lerp(Look.Paper, Look.Flag, 0.18f);
}
