using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The lines of a bracket. A way that somebody has won is orange.</summary>
public sealed class KnockoutLines : Graphic
{
    private const float Reach = 48f, Thickness = 2.5f;

    private static readonly Colour open = Colour.Hex("#55676F");

    private readonly List<(float X, float Y, float Rise, bool IsWon)> ways = [];

    /// <summary>Leads to a match from the two before it, which stand so far above and below.</summary>
    public void Join(float x, float y, float rise, IEnumerable<bool> won)
    {
        float middle = y + KnockoutMatchFace.Height / 2f;
        foreach (bool isWon in won)
        {
            ways.Add((x, middle, -rise, isWon));
            rise = -rise;
        }

        // What is won lies on top.
        ways.Sort(static (a, b) => a.IsWon.CompareTo(b.IsWon));
    }

    protected override void Paint(Painter painter)
    {
        foreach (var (x, y, rise, isWon) in ways)
        {
            var colour = isWon ? Look.Flag : open;
            float half = Reach / 2f, from = y + rise, edge = Thickness / 2f;
            painter.Fill(x - Reach, from - edge, half, Thickness, colour);
            painter.Fill(x - half - edge, MathF.Min(from, y) - edge, Thickness, MathF.Abs(rise) + Thickness, colour);
            painter.Fill(x - half, y - edge, half, Thickness, colour);
        }
    }
}
