using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>The cards that the referee may still show: one shape for each, outlines for those that are used.</summary>
public sealed class CardPocket : Graphic
{
    private const int MostShapes = 5;
    private const float CardWidth = 17f, CardHeight = 24f, CardGap = 3f, Margin = 16f;

    public int YellowLeft { get; set; } = 5;

    public int YellowLimit { get; set; } = 5;

    public int RedLeft { get; set; } = 3;

    public int RedLimit { get; set; } = 3;

    protected override void Paint(Painter painter)
    {
        float yellow = WidthOf(YellowLimit), width = 4f * Margin + 1f + yellow + WidthOf(RedLimit);
        painter.Sprite(Boxes.InkPanel, 0f, 0f, width, painter.Height, Colour);
        PaintCards(painter, CardKind.Yellow, YellowLeft, YellowLimit, Margin);
        painter.Fill(2f * Margin + yellow, 12f, 1f, 28f, Look.InkLine);
        PaintCards(painter, CardKind.Red, RedLeft, RedLimit, 3f * Margin + 1f + yellow);
    }

    // More cards than can be counted at a glance become one card and a number.
    private static float WidthOf(int limit) => limit > MostShapes ? 50f : limit * (CardWidth + CardGap) - CardGap;

    private static void PaintCards(Painter painter, CardKind kind, int left, int limit, float x)
    {
        float y = (painter.Height - CardHeight) / 2f;
        if (limit > MostShapes)
        {
            CardShape.Paint(painter, left > 0 ? kind : CardKind.Used, x, y, CardWidth, CardHeight);
            painter.Text(Numbers.Of(left), Lettering.Number(20f), Look.Chalk, x + CardWidth + 8f, 0f, 30f, painter.Height);
            return;
        }

        for (int i = 0; i < limit; i++)
            CardShape.Paint(painter, i < left ? kind : CardKind.Used, x + i * (CardWidth + CardGap), y, CardWidth, CardHeight);
    }
}

/// <summary>Small whole numbers as text, made once: what is painted anew each frame must not make any.</summary>
public static class Numbers
{
    private static readonly string[] small = [.. Enumerable.Range(0, 200).Select(static number => number.ToString())];

    public static string Of(int number) => number >= 0 && number < small.Length ? small[number] : number.ToString();
}
