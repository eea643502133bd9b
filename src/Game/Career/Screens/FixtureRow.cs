/*
 * Paints one fixture as two centred lines, reading the score from the match at each Paint, so a
 * new result needs no call here. PaintTeam draws either side with its badge, name, envelope and
 * goals.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>A match on a page: both teams, one below the other, with their goals once it is played.</summary>
public sealed class FixtureRow : Graphic
{
    private const float Line = 24f;

    public required MatchData Match { get; init; }

    /// <summary>Teams about which the referee has accepted an offer.</summary>
    public IReadOnlySet<string>? Promised { get; init; }

    protected override void Paint(Painter painter)
    {
        painter.Fill(0f, 0f, painter.Width, 1.5f, Look.Rule);
        bool played = Match.TryGetGoals(out int home, out int away);
        // A row of 84 puts the lines at 18 and 42.
        float top = (painter.Height - 2f * Line) / 2f;
        // Goals are null until the match is played, which leaves their place blank. At 1:2 the
        // home side gets the paler ink; a draw pales neither.
        PaintTeam(painter, Match.homeTeam, played ? home : null, played && home < away, top);
        PaintTeam(painter, Match.awayTeam, played ? away : null, played && away < home, top + Line);
    }

    private void PaintTeam(Painter painter, string team, int? goals, bool lost, float y)
    {
        var ink = lost ? Look.Pen2 : Look.Pen;
        TeamBadge.Paint(painter, team, 0f, y + 3f, 18f);
        string name = Clubs.Shown(team);
        painter.Text(name, Lettering.Strong, ink, 30f, y, 280f, Line);
        // Compared by the team's own name, not the shown one. Without a set there is no envelope.
        if (Promised?.Contains(team) == true) painter.Sprite(Icon.Envelope.At(18f), 38f + Painter.Measure(name, Lettering.Strong), y + 3f, ink);
        if (goals is { } number) painter.Text(Numbers.Of(number), Lettering.Number(18f), ink, painter.Width - 60f, y, 52f, Line, TextAlign.End);
    }
}
