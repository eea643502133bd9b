using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Dialogue;

/// <summary>Who speaks: his club's colours, his name and his number.</summary>
public sealed class SpeakerLine : Graphic
{
    private static readonly TextStyle style = new(Face.Heading, 34f, 44f);
    private string name = "", number = "";
    private Kit? kit;

    public void Show(DialogueActor actor)
    {
        var club = Clubs.Find((actor.Identity.LogicalTeam == MatchDialogueLogicalTeam.Home ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam) ?? "");
        name = club?.InCapitals(actor.DisplayName) ?? actor.DisplayName;
        number = (actor.Owner.Child(TeamSetup.LabelName)?.Get<WorldLabel>()?.Plate as LabelPlate)?.Figures ?? "";
        kit = club?.Kit;
    }

    protected override void Paint(Painter painter)
    {
        float x = 0f;
        if (kit is not null)
        {
            ClubSwatch.Paint(painter, kit.Shirt, kit.Second, 0f, 8f, 28f);
            x = 40f;
        }

        painter.Text(name, style, Look.Chalk, x, 0f, painter.Width - x - 60f, painter.Height);
        painter.Text(number, Lettering.Number(24f), Look.Chalk, x + MathF.Min(Painter.Measure(name, style), painter.Width - x - 60f) + 14f, 0f, 46f,
            painter.Height);
    }
}
