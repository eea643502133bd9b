/*
 * Paints the textures for the boards and the arena's ribbon from one list of firms, and the
 * pictures for a goal. DrawBoard lays down ground, stripes, badge and name for a single firm;
 * Boards uses it at full size, while Ribbon squeezes the same drawing into a slot for each firm.
 * The textures are static fields, which are set up in the order they are written.
 */
using SkiaSharp;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;

namespace Whistlemark.Art.Stadium;

/// <summary>The firms that pay for the boards, and what their boards look like.</summary>
internal static class Sponsors
{
    private const int Width = 768, Height = 128;

    /// <summary>
    /// Has to stay above Boards, whose initialiser reads it at once and would otherwise find null.
    /// The ribbon has room for exactly eight entries, 8 * 512 = 4096.
    /// </summary>
    private static readonly Sponsor[] all =
    [
        new("WHISTLEMARK", "#0B1B3A", "#FFD23F", Badge.Bars),
        new("NORDLYS AIR", "#E8EEF2", "#13406B", Badge.Wing),
        new("KORVO TYRES", "#E4572E", "#FFFFFF", Badge.Ring),
        new("BRIGHTWELL", "#0F7B5F", "#F6F7EB", Badge.Drop),
        new("TANDEM BANK", "#1B2A6B", "#7FE0D0", Badge.Ring),
        new("MOLINO PASTA", "#F2C230", "#8C1C13", Badge.Bars),
        new("HALDE CLOCKS", "#16181D", "#F5F5F0", Badge.Ring),
        new("ORCHARD COLA", "#A5172B", "#FFE9C9", Badge.Drop),
    ];

    private enum Badge
    {
        Bars,
        Wing,
        Ring,
        Drop,
    }

    private sealed record Sponsor(string Name, string Ground, string Ink, Badge Badge);

    /// <summary>One board for each firm, six times as wide as it is high.</summary>
    public static readonly Texture[] Boards =
        Array.ConvertAll(all, sponsor => Painting.Draw(sponsor.Name, Width, Height, canvas => DrawBoard(canvas, sponsor)));

    /// <summary>All of them in a row, for the ribbon that runs round the arena.</summary>
    public static readonly Texture Ribbon = Painting.Draw("Ribbon", 4096, 128, static canvas =>
    {
        for (int i = 0; i < all.Length; i++)
        {
            canvas.Save();
            // Moving before scaling keeps the step in the ribbon's own pixels: firm 3 starts at
            // 1536. The other way round, the step would shrink as well.
            canvas.Translate(i * 512, 0f);
            canvas.Scale(512f / Width, 1f);
            DrawBoard(canvas, all[i]);
            canvas.Restore();
        }
    }, repeats: true);

    /// <summary>What the boards show after a goal: three pictures, so that neighbours differ.</summary>
    public static readonly Texture[] Goals =
    [
        Painting.Draw("Goal", Width, Height, static canvas => DrawGoal(canvas, "GOAL!", Colour.Hex("#0A1013"), Colour.Hex("#FF7A1A")), repeats: true),
        Painting.Draw("Goal rays", Width, Height, static canvas => DrawGoal(canvas, "GOAL!", Colour.Hex("#FF7A1A"), Colour.Hex("#17100A")), repeats: true),
        Painting.Draw("Goal chequers", Width, Height, static canvas => DrawChequers(canvas, Colour.Hex("#F5F8F4"), Colour.Hex("#FF7A1A")), repeats: true),
    ];

    /// <summary>
    /// Makes a new font at each call, which the caller has to dispose.
    /// </summary>
    private static SKFont Lettering(float size) => new(SystemFaces.Find(900, SKFontStyleSlant.Italic), size);

    private static void DrawBoard(SKCanvas canvas, Sponsor sponsor)
    {
        SKColor ground = Colour.Hex(sponsor.Ground).ToSkia(), ink = Colour.Hex(sponsor.Ink).ToSkia();
        using var paint = new SKPaint { IsAntialias = true, Color = ground };
        canvas.DrawRect(0, 0, Width, Height, paint);
        paint.Color = ink.WithAlpha(36);
        // Each stripe is 32 wide and leans 44 to the right on its way up, with a gap of 64 to the
        // next. Starting at -40 lets the first one show in the upper left corner, from 4 to 36 at
        // the top edge.
        for (int x = -40; x < Width; x += 96)
        {
            using var slant = new SKPathBuilder();
            slant.AddPoly([new(x, Height), new(x + 44, 0), new(x + 76, 0), new(x + 32, Height)], true);
            using var path = slant.Detach();
            canvas.DrawPath(path, paint);
        }

        // Back to full ink after the faint stripes, as DrawBadge expects to get the paint in that
        // colour and leaves it so.
        paint.Color = ink;
        canvas.DrawRect(0, Height - 9, Width, 9, paint);
        DrawBadge(canvas, paint, sponsor.Badge, ink, ground);
        using var font = Lettering(86f);
        canvas.DrawFitted(sponsor.Name, 440f, 92f, 580f, font, paint);
    }

    /// <summary>
    /// Draws round an origin of its own at (78, 60); Save and Restore keep that shift from the name
    /// that is drawn next.
    /// </summary>
    private static void DrawBadge(SKCanvas canvas, SKPaint paint, Badge badge, SKColor ink, SKColor ground)
    {
        canvas.Save();
        canvas.Translate(78f, 60f);
        if (badge == Badge.Ring)
        {
            canvas.DrawCircle(0, 0, 38, paint);
            // The hole is a smaller disc in the ground colour, which leaves a ring 16 wide and
            // also hides the stripes behind it.
            paint.Color = ground;
            canvas.DrawCircle(0, 0, 22, paint);
            paint.Color = ink;
            canvas.DrawRect(-6, -22, 12, 24, paint);
        }
        else if (badge == Badge.Bars)
        {
            // The bars are 24, 48 and 72 high and start at 10, -14 and -38, so they all stand on
            // the same line at 34.
            for (int bar = 0; bar < 3; bar++) canvas.DrawRect(-38 + bar * 28, 30 - bar * 24 - 20, 20, bar * 24 + 24, paint);
        }
        else
        {
            using var shape = new SKPathBuilder();
            if (badge == Badge.Wing)
            {
                shape.MoveTo(-42, 26);
                shape.QuadTo(-6, 20, 42, -36);
                shape.QuadTo(30, 22, -42, 26);
            }
            else
            {
                // Two mirrored curves, from the point on top down to the round bottom and back. A
                // badge added to the enum without a branch of its own would be drawn as this too.
                shape.MoveTo(0, -42);
                shape.CubicTo(46, 6, 34, 40, 0, 40);
                shape.CubicTo(-34, 40, -46, 6, 0, -42);
            }

            using var path = shape.Detach();
            canvas.DrawPath(path, paint);
        }

        canvas.Restore();
    }

    private static void DrawGoal(SKCanvas canvas, string word, Colour ground, Colour ink)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = ground.ToSkia() };
        canvas.DrawRect(0, 0, Width, Height, paint);
        paint.Color = ink.ToSkia();
        using var font = Lettering(120f);
        canvas.DrawFitted(word, Width / 2f, 106f, 520f, font, paint);
        // Four bars at each end, mirrored: the outermost cover 12 to 25 on the left and 743 to 756
        // on the right.
        for (int bar = 0; bar < 4; bar++)
        {
            canvas.DrawRect(12 + bar * 26, 0, 13, Height, paint);
            canvas.DrawRect(Width - 25 - bar * 26, 0, 13, Height, paint);
        }
    }

    private static void DrawChequers(SKCanvas canvas, Colour light, Colour bright)
    {
        // Squares of 64 give 12 columns in two rows. As 12 is even, the colours still alternate
        // where the picture repeats sideways.
        const int Square = Height / 2;
        using var paint = new SKPaint();
        for (int x = 0; x < Width / Square; x++)
        {
            for (int y = 0; y < 2; y++)
            {
                paint.Color = ((x + y) % 2 == 0 ? light : bright).ToSkia();
                canvas.DrawRect(x * Square, y * Square, Square, Square, paint);
            }
        }
    }
}
