/*
 * Paints one match of the bracket in a fixed size. OnCreate turns the match into names, texts and
 * goals once, and Paint chooses between outline and paper, result, match number and invitation.
 * The Match is expected to be final by then: a later score or team needs a new face.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;
using KnockoutDisplayMatch = Whistlemark.Career.WorldCupBracketResolver.KnockoutDisplayMatch;

namespace Whistlemark.Career.Screens;

/// <summary>A match of the bracket: paper once both teams are known, an outline before.</summary>
public sealed class KnockoutMatchFace : Graphic
{
    /// <summary>
    /// KnockoutLines uses the height too, to meet a face at its middle. Paint draws to these
    /// constants, not to the area it is given.
    /// </summary>
    public const float Width = 264f, Height = 54f;

    private static readonly Sprite open = Boxes.Outlined(4f, Look.Ink800, Look.InkLine, 1.5f);

    private Button button = null!;
    private string home = "", away = "", number = "", referee = "";
    /// <summary>
    /// Set together or not at all, so testing one of them tells whether there is a score.
    /// </summary>
    private int? homeGoals, awayGoals;

    public required KnockoutDisplayMatch Match { get; init; }

    /// <summary>True while it can be refereed.</summary>
    public bool IsPlayable { get; init; }

    /// <summary>
    /// An empty team name means that the match leading here has no outcome yet.
    /// </summary>
    private bool IsKnown => Match.HomeTeam.Length > 0 && Match.AwayTeam.Length > 0;

    protected override void OnCreate()
    {
        // The Button must already be on the same object when this is created.
        button = Get<Button>()!;
        home = NameOf(Match.HomeTeam, Match.HomeFrom);
        away = NameOf(Match.AwayTeam, Match.AwayFrom);
        number = Texts.Get("UITexts", "match_number", Match.MatchNumber);
        referee = Texts.Get("UITexts", "referee_match");
        if (MatchData.TryParseScore(Match.Score, out int ofHome, out int ofAway)) (homeGoals, awayGoals) = (ofHome, ofAway);
    }

    protected override void Paint(Painter painter)
    {
        painter.Sprite(IsKnown ? Boxes.Round4 : open, 0f, 0f, Width, Height, IsKnown ? Look.Paper : Colour.White);
        // Comparing null goals gives false, so without a score neither side is painted as the
        // loser, and neither is after a level score.
        PaintTeam(painter, Match.HomeTeam, home, homeGoals, homeGoals < awayGoals, 0f);
        PaintTeam(painter, Match.AwayTeam, away, awayGoals, awayGoals < homeGoals, Height / 2f);
        if (!IsKnown || homeGoals is not null) return;
        // Focus swaps the number for the invitation, as both use the right end of the face.
        if (IsPlayable && button.IsFocused) PaintInvitation(painter);
        else painter.Text(number, Lettering.StrongNote, Look.Pen2, Width - 110f, 0f, 100f, Height, TextAlign.End);
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, paper: false);

    /// <summary>
    /// An undecided place names the match it is filled from; only the bronze final takes losers
    /// instead of winners.
    /// </summary>
    private string NameOf(string team, int from) =>
        team.Length > 0 ? Clubs.Shown(team)
            : Texts.Get("UITexts", Match.StageId == WorldCupBracketResolver.BronzeFinalStageId ? "loser_of_match" : "winner_of_match", from);

    private void PaintTeam(Painter painter, string team, string name, int? goals, bool lost, float y)
    {
        var ink = IsKnown ? lost ? Look.Pen2 : Look.Pen : team.Length > 0 ? Look.Chalk : Look.Ash;
        if (team.Length > 0) TeamBadge.Paint(painter, team, 13f, y + 4f, 19f);
        // A waiting place has neither badge nor goals, so its longer sentence may run from 10 to
        // 254. A team's name ends at 194, before the goals at 214.
        var (style, x, width) = team.Length > 0 ? (Lettering.Strong, 46f, 148f) : (Lettering.Body, 10f, 244f);
        painter.Text(name, style, ink, x, y, width, Height / 2f);
        if (goals is { } count) painter.Text(Numbers.Of(count), Lettering.Number(18f), ink, Width - 50f, y, 40f, Height / 2f, TextAlign.End);
    }

    private void PaintInvitation(Painter painter)
    {
        // The words begin 40 in, after the whistle. At the limit of 130 they have 82 left, which
        // keeps a long translation from covering the whole face.
        float width = MathF.Min(Painter.Measure(referee, Lettering.Strong) + 52f, 130f), x = Width - width - 8f;
        painter.Sprite(button.IsPressed ? Boxes.ButtonPressed : Boxes.ButtonFocused, x, 9f, width, 36f, Colour.White);
        painter.Sprite(Icon.Whistle.At(20f), x + 12f, 17f, Look.OnFlag);
        painter.Text(referee, Lettering.Strong, Look.OnFlag, x + 40f, 9f, width - 48f, 36f);
    }
}
