/*
 * Builds the hidden screen that ends a season and paints the champion's name on it. Build hands
 * the name label and the canvas to the LeagueEndChecker and leaves the canvas inactive. Setting
 * the label's Text carries the result through: the setter splits it, finds the club and recolours
 * the confetti, and Paint draws what the setter stored.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The last page of a season: the cup, who has won it, and the way to the next one.</summary>
public static class ChampionPanel
{
    public static void Build(LeagueEndChecker season)
    {
        var canvas = Canvas.Create("ChampionPanel", order: 20);
        Backdrop.AddTo(canvas);
        var confetti = canvas.Transform.AddStretched("Confetti").Add(new Confetti());
        var frame = canvas.AddFrame();
        frame.AddText("League", SelectedLeague.Current.Name, Lettering.Heading, 0f, 40f, 1280f, 36f, TextAlign.Centre, Look.Ash);
        frame.AddRect("Cup", 490f, 90f, 300f, 330f).Add(new Cup { IsWorldCup = SelectedLeague.IsWorldCup });
        season.championNameText = frame.AddRect("Champion", 40f, 428f, 1200f, 132f).Add(new ChampionName { Confetti = confetti });

        var next = frame.AddButton("NextSeasonButton", "", 440f, 588f, 400f, 64f, Icon.Whistle, new TextStyle(Face.Heading, 26f))
            .InTheirLanguage("season_next", capitals: true);
        next.Click.Wire(season.OnContinueButtonClick);
        LocalizedHints.AddTo(frame, ("Enter", PadButton.South, "hint_choose"), ("Esc", PadButton.East, "hint_last_table"));
        // Back hides the canvas without continuing the season, which stays with the button.
        frame.Add(new FocusArea { Modal = true, First = next }).Back.Wire(() => canvas.Owner.SetActive(false));
        season.championPanel = canvas.Owner;
        canvas.Owner.SetActive(false);
    }
}

/// <summary>"Champion: NAME" with the name as large as it will go, between its own colours.</summary>
public sealed class ChampionName : Graphic, ITextLabel
{
    private string text = "", title = "", team = "", name = "";

    public required Confetti Confetti { get; init; }

    public string Text
    {
        get => text;
        set
        {
            text = value;
            // Only the first separator counts: "Champion: NAME" gives the title "Champion" and the
            // team "NAME". Without one, the whole text is the team and the title is empty.
            int colon = value.IndexOf(": ", StringComparison.Ordinal);
            (title, team) = colon < 0 ? ("", value) : (value[..colon], value[(colon + 2)..]);
            var club = Clubs.Find(team);
            name = Clubs.InCapitals(team);
            // A team that the catalogue doesn't know leaves the confetti in the colours it had.
            if (club is not null) Confetti.Colours = [club.Kit.Shirt, club.Kit.Second, Look.Chalk];
        }
    }

    protected override void Paint(Painter painter)
    {
        var style = new TextStyle(Face.Heading, 84f);
        // The 200 keeps room for a badge of 56 and a gap of 32 on either side. In a width of 1200
        // the longest name gets 1000 and starts at 100, so the badges stand at 12 and 1132.
        float width = MathF.Min(Painter.Measure(name, style), painter.Width - 200f), start = (painter.Width - width) / 2f;
        painter.Text(title, Lettering.Heading, Look.Ash, 0f, 0f, painter.Width, 32f, TextAlign.Centre);
        painter.Text(name, style, Look.Chalk, start, 34f, width + 1f, 96f, TextAlign.Centre);
        TeamBadge.Paint(painter, team, start - 88f, 56f, 56f);
        TeamBadge.Paint(painter, team, start + width + 32f, 56f, 56f);
    }
}
