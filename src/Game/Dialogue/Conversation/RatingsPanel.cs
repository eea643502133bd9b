using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Dialogue;

/// <summary>What the referee is thought of. After a reply the values move, and say by how much.</summary>
public sealed class RatingsPanel : Graphic
{
    private const float Margin = 20f, Gap = 28f;
    private static readonly (string Name, Icon Sign)[] ratings =
        [("dialogue_stat_authority", Icon.Authority), ("dialogue_stat_communication", Icon.Talk), ("dialogue_stat_respect", Icon.Respect)];

    private readonly int[] before = new int[3], now = new int[3];
    private readonly string[] changes = ["", "", ""];
    private double changedAt;

    public void Begin(RefereeManagementStats stats)
    {
        Update(stats);
        now.CopyTo(before, 0);
        Array.Fill(changes, "");
    }

    public void Update(RefereeManagementStats stats)
    {
        now.CopyTo(before, 0);
        (now[0], now[1], now[2]) = (stats.Authority, stats.Communication, stats.Respect);
        for (int i = 0; i < now.Length; i++)
        {
            int change = now[i] - before[i];
            changes[i] = change == 0 ? "" : change > 0 ? $"+{change}" : $"−{-change}";
        }

        changedAt = GameTime.RealNow;
    }

    protected override void Paint(Painter painter)
    {
        float width = (painter.Width - 2f * Margin - 2f * Gap) / 3f, done = Motion.Done(painter.Now, changedAt, Motion.CountUp);
        for (int i = 0; i < ratings.Length; i++)
        {
            float x = Margin + i * (width + Gap), value = before[i] + (now[i] - before[i]) * done;
            painter.Sprite(ratings[i].Sign.At(20f), x, 25f, Look.Ash);
            float changeWidth = changes[i].Length == 0 ? 0f : Painter.Measure(changes[i], Lettering.Strong) + 8f;
            painter.Text(Texts.Get("UITexts", ratings[i].Name), Lettering.StrongNote, Look.Chalk, x + 27f, 22f, width - 27f - 34f - changeWidth, 26f);
            painter.Text(changes[i], Lettering.Strong, now[i] > before[i] ? Look.Good : Look.Bad, x + width - 34f - changeWidth, 22f, changeWidth, 26f);
            painter.Text(Numbers.Of((int)MathF.Round(value)), Lettering.Number(22f), Look.Chalk, x + width - 34f, 20f, 34f, 28f, TextAlign.End);
            painter.Sprite(Boxes.Round4, x, 54f, width, 8f, Look.InkLine);
            if (value > 4f) painter.Sprite(Boxes.Round4, x, 54f, width * value / 100f, 8f, Look.Chalk);
        }
    }
}

/// <summary>Darkens the picture where the words stand.</summary>
public sealed class ConversationShade : Graphic
{
    private const float Fade = 420f;
    private static readonly Colour dark = Look.Ink900.WithOpacity(0.62f), clear = Look.Ink900.WithOpacity(0f);

    // Reaches a little over its edge: half a pixel there would be a bright line beside the solid part.
    private static readonly Sprite fall = new(Fade, 8f, static brush => brush.Shade(0f, 0f, Fade + 2f, 8f, clear, dark, sideways: true)) { Mirrors = true };

    protected override void Paint(Painter painter)
    {
        float solid = painter.Width / 2f - 20f;
        painter.Sprite(fall, painter.Width - solid - Fade, -painter.Height / 4f, Fade, painter.Height * 1.5f, Colour.White);
        painter.Fill(painter.Width - solid, 0f, solid, painter.Height, dark);
    }
}
