using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// Eight people from whom the whole crowd is made. Red stands for cloth in the person's own colour, green for skin
/// and blue for what is dark; the crowd's shader fills them in.
/// </summary>
internal static class CrowdPicture
{
    private const int Width = 64, Height = 96, Poses = 8;
    private static readonly SKColor cloth = new(235, 0, 0), foldedCloth = new(170, 0, 0), skin = new(0, 255, 0), dark = new(0, 0, 255);
    private static Texture? texture;

    /// <summary>Elbow and hand of each arm, left then right, from the middle of the person.</summary>
    private static readonly float[][] arms =
    [
        [-18, 60, -10, 70, 18, 60, 10, 70],
        [-19, 58, -4, 56, 19, 58, 4, 56],
        [-18, 60, -17, 74, 18, 60, 17, 74],
        [-18, 60, -17, 74, 23, 34, 20, 16],
        [-18, 56, -6, 50, 18, 56, 6, 50],
        [-23, 34, -18, 12, 23, 34, 18, 12],
        [-24, 32, -26, 12, 24, 32, 26, 12],
        [-22, 32, -24, 13, 22, 32, 24, 13],
    ];

    public static Texture Texture => texture ??= Painting.Draw("Crowd", Width * Poses, Height, Draw);

    private static void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        for (int pose = 0; pose < Poses; pose++)
        {
            canvas.Save();
            canvas.ClipRect(new SKRect(pose * Width + 1, 0, (pose + 1) * Width - 1, Height));
            canvas.Translate(pose * Width + Width / 2, 0);
            DrawPerson(canvas, paint, pose);
            canvas.Restore();
        }
    }

    private static void DrawPerson(SKCanvas canvas, SKPaint paint, int pose)
    {
        Limb(-7, 72, -7, 96, 10, dark);
        Limb(7, 72, 7, 96, 10, dark);
        paint.Color = cloth;
        canvas.DrawRoundRect(new SKRect(-15, 38, 15, 76), 8, 8, paint);
        paint.Color = foldedCloth;
        canvas.DrawRoundRect(new SKRect(5, 42, 15, 76), 5, 5, paint);

        float[] arm = arms[pose];
        for (int side = 0; side < 2; side++)
        {
            int at = side * 4;
            Limb(side == 0 ? -13 : 13, 44, arm[at], arm[at + 1], 8, foldedCloth);
            Limb(arm[at], arm[at + 1], arm[at + 2], arm[at + 3], 6.5f, skin);
        }

        paint.Color = skin;
        canvas.DrawRect(new SKRect(-4, 30, 4, 40), paint);
        canvas.DrawOval(0, 25, 9, 11, paint);

        // Hair, or a cap in the person's colour.
        paint.Color = pose % 4 == 3 ? cloth : dark;
        canvas.Save();
        canvas.ClipRect(new SKRect(-12, 10, 12, pose % 3 == 0 ? 24 : 20));
        canvas.DrawOval(0, 24, 10.5f, 12, paint);
        canvas.Restore();

        paint.Color = cloth;
        if (pose is 2 or 5) canvas.DrawRoundRect(new SKRect(-10, 35, 10, 41), 3, 3, paint);
        if (pose == 7) canvas.DrawRoundRect(new SKRect(-27, 6, 27, 15), 2, 2, paint); // a scarf held up high

        void Limb(float x0, float y0, float x1, float y1, float width, SKColor colour)
        {
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = width;
            paint.Color = colour;
            canvas.DrawLine(x0, y0, x1, y1, paint);
            paint.Style = SKPaintStyle.Fill;
        }
    }
}
