/*
 * Paints the fourth official's board on a 128 by 96 canvas and builds the flat panel that shows
 * it. The arrows are one shared material, while Minutes paints a number when it is first asked for
 * and hands out the same material afterwards. Both pictures begin with DrawGround, which covers
 * the whole canvas, so figures and arrows must come after it.
 */
using System.Numerics;
using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>The board that the fourth official holds up: a lit number, or two arrows.</summary>
internal static class SubstitutionBoard
{
    /// <summary>Which of the seven lights of a figure are on: top, upper right, lower right, bottom, lower left, upper left, middle.</summary>
    private static readonly int[] figures = [0x3F, 0x06, 0x5B, 0x4F, 0x66, 0x6D, 0x7D, 0x07, 0x7F, 0x6F];

    /// <summary>
    /// Filled by Minutes, keyed by the number shown; a change to a returned material therefore
    /// reaches every board with that number.
    /// </summary>
    private static readonly Dictionary<int, Material> minutes = [];

    public static readonly Material Substitution = new("SubstitutionArrows", StadiumShaders.Led)
    {
        MainTexture = Painting.Draw("Substitution", 128, 96, static canvas =>
        {
            DrawGround(canvas);
            DrawArrow(canvas, 36f, up: true, Colour.Hex("#5FE094"));
            DrawArrow(canvas, 92f, up: false, Colour.Hex("#FF5A55"));
        }),
        Faces = Faces.Both,
    };

    /// <summary>The added time, 0 to 99 minutes.</summary>
    public static Material Minutes(int number) =>
        minutes.TryGetValue(number, out var known) ? known : minutes[number] = new Material("AddedTimeBoard", StadiumShaders.Led)
    {
        MainTexture = Painting.Draw($"Added time {number}", 128, 96, canvas =>
        {
            DrawGround(canvas);
            // 45 puts a 4 at 25 and a 5 at 71, which leaves equal margins; 7 stands alone at 48,
            // in the middle, without a leading zero.
            if (number > 9) DrawFigure(canvas, number / 10 % 10, 25f);
            DrawFigure(canvas, number % 10, number > 9 ? 71f : 48f);
        }),
        Faces = Faces.Both,
    };

    public static MeshData Build()
    {
        var shape = new MeshData();
        // The texture corners run from one to zero, so the picture's left edge lies at positive x.
        // The panel keeps the canvas's shape of four to three.
        shape.AddQuad(new(-0.32f, -0.24f, 0f), new(0.32f, -0.24f, 0f), new(0.32f, 0.24f, 0f), new(-0.32f, 0.24f, 0f), Colour.White, Vector2.One, Vector2.Zero);
        return shape;
    }

    private static void DrawGround(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Colour.Hex("#F5F8F4").ToSkia() };
        canvas.DrawRoundRect(new SKRect(0, 0, 128, 96), 10, 10, paint);
        paint.Color = Colour.Hex("#0A1013").ToSkia();
        canvas.DrawRoundRect(new SKRect(5, 5, 123, 91), 7, 7, paint);
    }

    private static void DrawFigure(SKCanvas canvas, int figure, float x)
    {
        const float Width = 32f, Half = 31f, Top = 17f;
        using var paint = new SKPaint { IsAntialias = true, Color = Colour.Hex("#FF8A1A").ToSkia(), StrokeWidth = 8f, StrokeCap = SKStrokeCap.Round };
        // Must stay in the bit order of the figures table: 7 is 0x07, so only the first three
        // strokes are drawn. Across counts in widths, down in half heights.
        ReadOnlySpan<(float X1, float Y1, float X2, float Y2)> lights =
            [(0f, 0f, 1f, 0f), (1f, 0f, 1f, 1f), (1f, 1f, 1f, 2f), (0f, 2f, 1f, 2f), (0f, 1f, 0f, 2f), (0f, 0f, 0f, 1f), (0f, 1f, 1f, 1f)];
        for (int i = 0; i < lights.Length; i++)
        {
            if ((figures[figure] >> i & 1) == 0) continue;
            var (x1, y1, x2, y2) = lights[i];
            canvas.DrawLine(x + x1 * Width, Top + y1 * Half, x + x2 * Width, Top + y2 * Half, paint);
        }
    }

    private static void DrawArrow(SKCanvas canvas, float x, bool up, Colour colour)
    {
        // The arrow down mirrors the one up about the canvas's middle at 48, so each pair of
        // values adds up to 96.
        float tip = up ? 18f : 78f, end = up ? 78f : 18f, head = up ? 44f : 52f;
        using var paint = new SKPaint { IsAntialias = true, Color = colour.ToSkia() };
        using var shape = new SKPathBuilder();
        shape.AddPoly([new(x, tip), new(x + 22, head), new(x + 9, head), new(x + 9, end), new(x - 9, end), new(x - 9, head), new(x - 22, head)], true);
        using var path = shape.Detach();
        canvas.DrawPath(path, paint);
    }
}
