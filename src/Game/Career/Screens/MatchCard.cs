using Whistlemark.Catalogue;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>What comes next, pinned to the page in ink: two teams, or a title and a word about it, over one large button.</summary>
public sealed class MatchCard : Surface
{
    private const float Margin = 16f, NameX = Margin + 48f, Envelope = 32f;

    public override bool IsPaper => false;

    public string First { get; set; } = "";

    public string Second { get; set; } = "";

    /// <summary>Stands at the far end, beside the shorter name, and only where it has room.</summary>
    public string Remark { get; set; } = "";

    /// <summary>Teams about which the referee has accepted an offer.</summary>
    public IReadOnlySet<string>? Promised { get; set; }

    public static MatchCard AddTo(RectTransform page, float y, float height) => page.AddRect("NextMatch", 20f, y, 412f, height).Add(new MatchCard());

    /// <summary>A button at the foot of the card, alone or beside others: then its words need the room of the icon.</summary>
    public Button AddButton(string name, string text, Icon icon, int place = 0, int of = 1)
    {
        float step = (Rect.Size.X - Margin) / of;
        return Rect.AddButton(name, text, Margin + place * step, Rect.Size.Y - 60f, step - Margin, 46f, of == 1 ? icon : null);
    }

    protected override void Paint(Painter painter)
    {
        painter.Sprite(Boxes.Round6, 0f, 0f, painter.Width, painter.Height, Look.Pen);
        PaintLine(painter, First, 14f);
        PaintLine(painter, Second, 52f);
        if (Remark.Length == 0) return;
        float room = Painter.Measure(Remark, Lettering.Note) + 1f, beside = RoomBeside(painter, First), below = RoomBeside(painter, Second);
        if (MathF.Max(beside, below) < room + 12f) return;
        painter.Text(Remark, Lettering.Note, Look.Ash, painter.Width - Margin - room, beside >= below ? 20f : 58f, room, 20f, TextAlign.End);
    }

    private float RoomBeside(Painter painter, string team) =>
        painter.Width - NameX - Margin - Painter.Measure(Clubs.InCapitals(team), Lettering.Heading) - (IsPromised(team) ? Envelope : 0f);

    private bool IsPromised(string team) => Promised?.Contains(team) == true;

    private void PaintLine(Painter painter, string text, float y)
    {
        if (Clubs.Find(text) is null)
        {
            painter.Text(text, Lettering.Button, Look.Chalk, Margin, y, painter.Width - 2f * Margin, 66f, vertical: VerticalAlign.Top, wraps: true);
            return;
        }

        TeamBadge.Paint(painter, text, Margin + 2f, y, 32f);
        string name = Clubs.InCapitals(text);
        float room = painter.Width - NameX - Margin;
        if (IsPromised(text))
        {
            room -= Envelope;
            painter.Sprite(Icon.Envelope.At(24f), NameX + 8f + MathF.Min(Painter.Measure(name, Lettering.Heading), room), y + 4f, Look.Flag);
        }

        painter.Text(name, Lettering.Heading, Look.Chalk, NameX, y, room, 32f);
    }
}
