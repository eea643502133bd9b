using Whistlemark.Catalogue;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>What comes next, pinned to the page in ink: two teams, or a title and a word about it, over one large button.</summary>
public sealed class MatchCard : Surface
{
    private const float Margin = 16f;

    public override bool IsPaper => false;

    public string First { get; set; } = "";

    public string Second { get; set; } = "";

    /// <summary>Stands at the far end, beside the names.</summary>
    public string Remark { get; set; } = "";

    /// <summary>Teams about which the referee has accepted an offer.</summary>
    public IReadOnlySet<string>? Promised { get; set; }

    public static MatchCard AddTo(RectTransform page, float y, float height) => page.AddRect("NextMatch", 20f, y, 412f, height).Add(new MatchCard());

    /// <summary>A button at the foot of the card, alone or beside others.</summary>
    public Button AddButton(string name, string text, Icon icon, int place = 0, int of = 1)
    {
        float step = (Rect.Size.X - Margin) / of;
        return Rect.AddButton(name, text, Margin + place * step, Rect.Size.Y - 60f, step - Margin, 46f, icon);
    }

    protected override void Paint(Painter painter)
    {
        painter.Sprite(Boxes.Round6, 0f, 0f, painter.Width, painter.Height, Look.Pen);
        float room = Remark.Length > 0 ? Painter.Measure(Remark, Lettering.Note) + 12f : 0f;
        PaintLine(painter, First, 14f, room);
        PaintLine(painter, Second, 52f, 0f);
        painter.Text(Remark, Lettering.Note, Look.Ash, painter.Width - Margin - room, 12f, room, 20f, TextAlign.End);
    }

    private void PaintLine(Painter painter, string text, float y, float taken)
    {
        if (Clubs.Find(text) is null)
        {
            painter.Text(text, Lettering.Button, Look.Chalk, Margin, y, painter.Width - 2f * Margin, 66f, vertical: VerticalAlign.Top, wraps: true);
            return;
        }

        const float Name = Margin + 48f;
        TeamBadge.Paint(painter, text, Margin + 2f, y, 32f);
        string name = Clubs.InCapitals(text);
        float room = painter.Width - Name - Margin - taken;
        if (Promised?.Contains(text) == true)
        {
            room -= 32f;
            painter.Sprite(Icon.Envelope.At(24f), Name + 8f + MathF.Min(Painter.Measure(name, Lettering.Heading), room), y + 4f, Look.Flag);
        }

        painter.Text(name, Lettering.Heading, Look.Chalk, Name, y, room, 32f);
    }
}
