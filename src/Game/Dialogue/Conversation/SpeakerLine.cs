using Whistlemark.App.Widgets;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Who speaks: his club's colours, his name and his number.</summary>
public sealed class SpeakerLine : Graphic
{
    private static readonly TextStyle style = new(Face.Heading, 34f, 44f);
    private string name = "", number = "";
    private (Colour Outer, Colour Middle)? club;

    public void Show(DialogueActor actor)
    {
        name = Texts.Selected.Upper(actor.DisplayName);
        var plate = actor.Owner.Child(TeamSetup.LabelName)?.Get<WorldLabel>()?.Plate as LabelPlate;
        (number, club) = (plate?.Figures ?? "", plate?.Flag);
    }

    protected override void Paint(Painter painter)
    {
        float x = 0f;
        if (club is var (outer, middle))
        {
            ClubSwatch.Paint(painter, outer, middle, 0f, 8f, 28f);
            x = 40f;
        }

        painter.Text(name, style, Look.Chalk, x, 0f, painter.Width - x - 60f, painter.Height);
        painter.Text(number, Lettering.Number(24f), Look.Chalk, x + MathF.Min(Painter.Measure(name, style), painter.Width - x - 60f) + 14f, 0f, 46f, painter.Height);
    }
}
