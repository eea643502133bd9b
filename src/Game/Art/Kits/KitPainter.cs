using SkiaSharp;
using Whistlemark.Catalogue;

namespace Whistlemark.Art.Kits;

/// <summary>
/// Paints a team's kit onto the one picture that shirt, shorts and socks share (see <see cref="KitLayout"/>). Lengths
/// are shares of the picture's edge, heights count from below.
/// </summary>
internal sealed class KitPainter : IDisposable
{
    private const float Hem = 0.205f, Neck = 0.835f, Top = 0.95f;
    private readonly SKCanvas canvas;
    private readonly Kit kit;
    private readonly KitCut cut;
    private readonly float size;
    private readonly SKPaint fill = new() { IsAntialias = true };

    private KitPainter(SKCanvas canvas, Kit kit, KitCut cut, float size) => (this.canvas, this.kit, this.cut, this.size) = (canvas, kit, cut, size);

    public static void Paint(SKCanvas canvas, Kit kit, KitCut cut, int size)
    {
        using var painter = new KitPainter(canvas, kit, cut, size);
        painter.Area(0f, 0f, 1f, 1f, kit.Shirt);
        painter.PaintShirt(KitLayout.BackMiddle, KitLayout.BackScale, isFront: false);
        painter.PaintShirt(KitLayout.FrontMiddle, KitLayout.FrontScale, isFront: true);
        painter.PaintSleeves();
        painter.PaintShorts();
        painter.PaintSocks();
    }

    public void Dispose() => fill.Dispose();

    private Colour Trim => cut.Trim;

    private void PaintShirt(float middle, float scale, bool isFront)
    {
        float half = 0.25f * scale;
        canvas.Save();
        canvas.ClipRect(Rectangle(middle - half, Hem - 0.03f, middle + half, Top));
        PaintPattern(middle, scale, half, isFront);
        if (!isFront && kit.Pattern is KitPattern.Stripes or KitPattern.Hoops or KitPattern.Checks)
            PaintPanel(middle, scale);
        PaintSides(middle, scale, half);
        PaintCollar(middle, scale, isFront);
        if (cut.Wear != KitWear.Suit) Area(middle - half, Hem - 0.03f, middle + half, Hem + 0.012f, Trim);
        if (isFront && cut.Wear == KitWear.Suit) PaintSuit(middle, scale);
        else if (cut.Wear == KitWear.Official) PaintOfficial(middle, scale, isFront);
        else if (isFront) PaintChest(middle, scale);
        ClothFolds.Paint(canvas, size, middle, scale);
        canvas.Restore();
    }

    private void PaintPattern(float middle, float scale, float half, bool isFront)
    {
        var second = kit.Second;
        switch (kit.Pattern)
        {
            case KitPattern.Stripes:
                for (int i = -3; i <= 3; i += 2) Area(middle + (i - 0.5f) * 0.068f * scale, Hem - 0.03f, middle + (i + 0.5f) * 0.068f * scale, Top, second);
                break;
            case KitPattern.Hoops:
                for (int i = 0; i < 8; i += 2) Area(middle - half, 0.20f + i * 0.085f, middle + half, 0.20f + (i + 1) * 0.085f, second);
                break;
            case KitPattern.Halves:
                // The same half of the player, seen from before and from behind.
                if (isFront) Area(middle, Hem - 0.03f, middle + half, Top, second);
                else Area(middle - half, Hem - 0.03f, middle, Top, second);
                break;
            case KitPattern.Checks:
                const float check = 0.075f;
                for (int row = 0; row < 10; row++)
                    for (int column = -4; column < 4; column++)
                        if ((row + column & 1) == 0)
                            Area(middle + column * check * scale, Hem + row * check, middle + (column + 1) * check * scale, Hem + (row + 1) * check, second);
                break;
            case KitPattern.Band:
                Area(middle - half, 0.50f, middle + half, 0.655f, second);
                break;
            case KitPattern.Sash:
                float down = isFront ? 1f : -1f;
                Shape(second, (middle - down * half, 0.82f), (middle - down * half, 0.67f), (middle + down * half, 0.26f), (middle + down * half, 0.41f));
                break;
        }
    }

    /// <summary>A calm ground for name and number.</summary>
    private void PaintPanel(float middle, float scale)
    {
        fill.Color = kit.Shirt.ToSkia();
        var panel = Rectangle(middle - 0.17f * scale, 0.385f, middle + 0.17f * scale, 0.775f);
        canvas.DrawRoundRect(panel, size * 0.015f, size * 0.015f, fill);
    }

    private void PaintSides(float middle, float scale, float half)
    {
        if (cut.Sides == KitSides.Plain || cut.Wear == KitWear.Suit) return;
        float width = 0.030f * scale, top = cut.Sides == KitSides.Panels ? 0.70f : 0.45f;
        Area(middle - half, Hem, middle - half + width, top, Trim);
        Area(middle + half - width, Hem, middle + half, top, Trim);
    }

    private void PaintCollar(float middle, float scale, bool isFront)
    {
        if (cut.Wear == KitWear.Suit) return;
        Area(middle - 0.085f * scale, Neck, middle + 0.085f * scale, Top, Trim);
        if (!isFront || cut.Collar == KitCollar.Round) return;
        float deep = cut.Collar == KitCollar.Deep ? 0.765f : 0.795f;
        Shape(Trim, (middle - 0.052f * scale, Neck), (middle, deep), (middle + 0.052f * scale, Neck));
        if (cut.Collar == KitCollar.Deep)
            Shape(kit.Shirt, (middle - 0.026f * scale, Neck + 0.005f), (middle, deep + 0.034f), (middle + 0.026f * scale, Neck + 0.005f));
    }

    /// <summary>The badge on the heart's side, the maker's mark on the other and the sponsor between.</summary>
    private void PaintChest(float middle, float scale)
    {
        float x = middle + 0.088f * scale;
        Shape(Colour.White, (x - 0.017f, 0.735f), (x + 0.017f, 0.735f), (x + 0.017f, 0.708f), (x, 0.690f), (x - 0.017f, 0.708f));
        Shape(Trim == Colour.White ? kit.Shorts : Trim, (x - 0.013f, 0.731f), (x + 0.013f, 0.731f), (x + 0.013f, 0.710f), (x, 0.696f), (x - 0.013f, 0.710f));
        Area(middle - 0.103f * scale, 0.712f, middle - 0.070f * scale, 0.717f, cut.Ink);
        if (cut.Wear == KitWear.Tracksuit) Area(middle - 0.003f, Hem, middle + 0.003f, Neck, Trim);
        else KitLettering.Print(canvas, size, cut.Sponsor, middle, 0.605f, 0.058f, 0.23f * scale, 0f, cut.Ink, kit.Shirt, outline: 0.1f);
    }

    /// <summary>Two breast pockets with a badge on the left one, or the word on the back.</summary>
    private void PaintOfficial(float middle, float scale, bool isFront)
    {
        if (!isFront)
        {
            KitLettering.Print(canvas, size, "REFEREE", middle, 0.712f, 0.066f, 0.29f * scale, 0f, cut.Ink, kit.Shirt, outline: 0f);
            return;
        }

        var seam = Colour.Lerp(kit.Shirt, Colour.Black, 0.30f);
        foreach (float side in kit.Pattern == KitPattern.Plain ? (ReadOnlySpan<float>)[-1f, 1f] : [])
        {
            float x = middle + side * 0.088f * scale, half = 0.044f * scale;
            Area(x - half, 0.60f, x + half, 0.722f, seam);
            Area(x - half + 0.003f, 0.603f, x + half - 0.003f, 0.692f, Colour.Lerp(kit.Shirt, Colour.White, 0.06f));
            Shape(Trim, (x - half, 0.722f), (x + half, 0.722f), (x + half, 0.702f), (x, 0.688f), (x - half, 0.702f));
        }

        float badge = kit.Pattern == KitPattern.Plain ? 0.670f : 0.730f;
        float left = middle + 0.070f * scale, right = middle + 0.106f * scale;
        Shape(cut.Ink, (left, badge), (right, badge), (right, badge - 0.030f), (middle + 0.088f * scale, badge - 0.052f), (left, badge - 0.030f));
    }

    /// <summary>Shirt and tie between the lapels, and two buttons.</summary>
    private void PaintSuit(float middle, float scale)
    {
        var lapel = Colour.Lerp(kit.Shirt, Colour.Black, 0.35f);
        Shape(lapel, (middle - 0.085f * scale, Top), (middle + 0.085f * scale, Top), (middle + 0.062f * scale, 0.70f),
            (middle, 0.53f), (middle - 0.062f * scale, 0.70f));
        Shape(Colour.Hex("#F2F3F0"), (middle - 0.055f * scale, Top), (middle + 0.055f * scale, Top), (middle, 0.565f));
        Shape(kit.Second, (middle - 0.013f * scale, 0.825f), (middle + 0.013f * scale, 0.825f), (middle + 0.017f * scale, 0.63f),
            (middle, 0.575f), (middle - 0.017f * scale, 0.63f));
        Area(middle - 0.002f, Hem, middle + 0.002f, 0.53f, lapel);
        foreach (float height in (ReadOnlySpan<float>)[0.49f, 0.40f]) Area(middle + 0.008f, height, middle + 0.018f, height + 0.010f, lapel);
    }

    private void PaintSleeves()
    {
        if (kit.Pattern == KitPattern.Sleeves) Area(0f, 0.50f, 0.285f, 0.86f, kit.Second);
        if (cut.Wear is KitWear.Jersey or KitWear.Official) Area(0f, 0.50f, 0.285f, 0.562f, kit.Pattern == KitPattern.Sleeves ? kit.Shirt : Trim);
    }

    private void PaintShorts()
    {
        Area(0f, 0.02f, 0.31f, 0.47f, kit.Shorts);
        Area(0.32f, 0f, 0.69f, 0.175f, kit.Shorts);
        // Long trousers are painted down to the knee only: a stripe would end there.
        if (cut.Wear is KitWear.Tracksuit or KitWear.Suit) return;
        var stripe = Trim == kit.Shorts ? kit.Shirt : Trim;
        canvas.Save();
        canvas.Translate(KitLayout.ShortsNumber.X * size, Down(KitLayout.ShortsNumber.Y));
        canvas.RotateDegrees(-KitLayout.ShortsTurn);
        fill.Color = stripe.ToSkia();
        float metre = 0.6f * size;
        canvas.DrawRect(new SKRect(-0.12f * metre, -0.4f * metre, -0.078f * metre, 0.4f * metre), fill);
        canvas.DrawRect(new SKRect(0.288f * metre, -0.4f * metre, 0.33f * metre, 0.4f * metre), fill);
        canvas.Restore();
    }

    private void PaintSocks()
    {
        Area(0.71f, 0f, 1f, 0.185f, kit.Socks);
        if (cut.Wear is KitWear.Tracksuit or KitWear.Suit) return;
        var rings = Trim == kit.Socks ? kit.Shirt : Trim;
        Area(0.71f, 0.150f, 1f, 0.162f, rings);
        if (cut.Sides != KitSides.Plain) Area(0.71f, 0.128f, 1f, 0.139f, rings);
    }

    private float Down(float height) => (1f - height) * size;

    private SKRect Rectangle(float left, float bottom, float right, float top) => new(left * size, Down(top), right * size, Down(bottom));

    private void Area(float left, float bottom, float right, float top, Colour colour)
    {
        fill.Color = colour.ToSkia();
        canvas.DrawRect(Rectangle(left, bottom, right, top), fill);
    }

    private void Shape(Colour colour, params ReadOnlySpan<(float X, float Height)> corners)
    {
        fill.Color = colour.ToSkia();
        using var builder = new SKPathBuilder();
        builder.MoveTo(corners[0].X * size, Down(corners[0].Height));
        foreach (var (x, height) in corners[1..]) builder.LineTo(x * size, Down(height));
        builder.Close();
        using var path = builder.Detach();
        canvas.DrawPath(path, fill);
    }
}
