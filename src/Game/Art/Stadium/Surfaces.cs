/*
 * Makes the small tiles that are laid side by side over seats, brick walls and corrugated sheets.
 * Seats and bricks are drawn in layers, where later shapes cover earlier ones, and the metal is
 * computed from a wave. What matters in all of them is that opposite edges fit together, or seams
 * would show at each repeat.
 */
using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>Patterns of walls and seats. They are bright, so that a material's colour decides how they look.</summary>
internal static class Surfaces
{
    /// <summary>One seat and the gap to the next.</summary>
    public static readonly Texture TownSeat = Seat("Town seat", Colour.Hex("#3D8A5B")), ArenaSeat = Seat("Arena seat", Colour.Hex("#3A74DC"));

    /// <summary>A square metre of brickwork.</summary>
    public static readonly Texture Bricks = Painting.Draw("Bricks", 128, 128, static canvas =>
    {
        const int Courses = 8, Height = 128 / Courses, Width = 32;
        var chance = new Random(12);
        using var paint = new SKPaint { Color = new SKColor(226, 222, 214) };
        canvas.DrawRect(0, 0, 128, 128, paint);
        for (int course = 0; course < Courses; course++)
        {
            for (int brick = -1; brick < 4; brick++)
            {
                byte tone = (byte)(176 + chance.Next(60));
                // The tone is drawn before this skip, so each course takes five random numbers;
                // skipping earlier would change the shades of the whole wall.
                if (brick == -1) continue;
                paint.Color = new SKColor(tone, tone, tone);
                float x = brick * Width + course % 2 * Width / 2f;
                canvas.DrawRect(x + 1, course * Height + 1, Width - 2, Height - 2, paint);
                // In odd courses the last brick starts at 112 and ends at 144; its overhang is
                // drawn again from -16, in the same tone, to close the seam.
                if (x + Width > 128) canvas.DrawRect(x - 128 + 1, course * Height + 1, Width - 2, Height - 2, paint);
            }
        }
    }, repeats: true);

    /// <summary>Corrugated metal, half a metre to a tile.</summary>
    public static readonly Texture Corrugated = Painting.Compute("Corrugated", 16, 4, static (x, _) =>
    {
        // One full wave fills the 16 pixels, so the tile meets itself smoothly; tones stay between
        // 0.74 and 0.98.
        float tone = 0.86f + 0.12f * MathF.Sin(x / 16f * MathF.Tau);
        return new Colour(tone, tone, tone);
    });

    private static Texture Seat(string name, Colour shell) => Painting.Draw(name, 64, 64, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Colour.Lerp(shell, Colour.Black, 0.55f).ToSkia() };
        canvas.DrawRect(0, 0, 64, 64, paint);
        paint.Color = shell.ToSkia();
        canvas.DrawRoundRect(new SKRect(5, 4, 59, 50), 9, 9, paint);
        paint.Color = Colour.Lerp(shell, Colour.White, 0.25f).ToSkia();
        canvas.DrawRoundRect(new SKRect(9, 6, 55, 13), 4, 4, paint);
        // Drawn last, to shade the shell's lower edge and two pixels of the gap below it.
        paint.Color = Colour.Lerp(shell, Colour.Black, 0.35f).ToSkia();
        canvas.DrawRect(5, 46, 54, 6, paint);
    }, repeats: true);
}
