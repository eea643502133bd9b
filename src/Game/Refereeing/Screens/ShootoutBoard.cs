using Whistlemark.Catalogue;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>Both teams with a mark for each kick: a tick, a cross, a dot for the one being taken.</summary>
public sealed class ShootoutBoard : Graphic
{
    private const float Row = 51f, Mark = 30f, MarkStep = 42f, FirstMark = 300f;
    private static readonly TextStyle nameStyle = new(Face.Heading, 24f);
    private static readonly Sprite disc = new(Mark, Mark, static brush => brush.Box(0f, 0f, Mark, Mark, Mark / 2f, Colour.White));
    private static readonly Sprite ring = new(Mark, Mark, static brush => brush.Outline(1f, 1f, Mark - 2f, Mark - 2f, Mark / 2f - 1f, 2.5f, Colour.White));
    private static readonly Sprite dot = new(10f, 10f, static brush => brush.Box(0f, 0f, 10f, 10f, 5f, Colour.White));

    private string home = "", away = "";

    public ShootoutScore Score { get; set; } = new();

    public bool IsHomeKick { get; set; }

    protected override void OnEnable()
    {
        home = Clubs.InCapitals(MatchDataTransfer.HomeTeam);
        away = Clubs.InCapitals(MatchDataTransfer.AwayTeam);
    }

    protected override void Paint(Painter painter)
    {
        painter.Sprite(Boxes.InkPanel, 0f, 0f, painter.Width, painter.Height, Colour.White);
        painter.Fill(22f, painter.Height / 2f, painter.Width - 44f, 1f, Look.InkLine);
        bool goesOn = !Score.TryResolveWinner(out _);
        PaintTeam(painter, true, home, MatchDataTransfer.HomeTeam, 8f, isNext: goesOn && IsHomeKick);
        PaintTeam(painter, false, away, MatchDataTransfer.AwayTeam, painter.Height - 8f - Row, isNext: goesOn && !IsHomeKick);
    }

    private void PaintTeam(Painter painter, bool isHome, string name, string? club, float y, bool isNext)
    {
        var kit = Clubs.Find(club ?? "")?.Kit;
        ClubSwatch.Paint(painter, kit?.Shirt ?? Look.Ash, kit?.Second ?? Look.Chalk, 22f, y + 13f, 26f);
        painter.Text(name, nameStyle, Look.Chalk, 62f, y, FirstMark - 72f, Row);
        var kicks = Score.KicksOf(isHome);
        int first = Score.FirstShown(ShootoutScore.Regular);
        for (int i = 0; i < ShootoutScore.Regular; i++)
        {
            int kick = first + i;
            PaintMark(painter, FirstMark + i * MarkStep, y + (Row - Mark) / 2f, kick < kicks.Count ? kicks[kick] : null, isNext && kick == kicks.Count);
        }

        painter.Text(Numbers.Of(Score.GoalsOf(isHome)), Lettering.Number(34f), Look.Chalk, painter.Width - 82f, y, 44f, Row, TextAlign.End);
    }

    private static void PaintMark(Painter painter, float x, float y, bool? scored, bool isCurrent)
    {
        switch (scored)
        {
            case true:
                painter.Sprite(disc, x, y, Look.Good);
                painter.Sprite(Icon.Tick.At(17f), x + 6.5f, y + 6.5f, Look.Ink900);
                break;
            case false:
                painter.Sprite(ring, x, y, Look.Bad);
                painter.Sprite(Icon.Cross.At(16f), x + 7f, y + 7f, Look.Bad);
                break;
            default:
                painter.Sprite(ring, x, y, isCurrent ? Look.Chalk : Look.Ash.WithOpacity(0.5f));
                if (isCurrent) painter.Sprite(dot, x + 10f, y + 10f, Look.Chalk);
                break;
        }
    }
}
