using SkiaSharp;
using Whistlemark.Art.Kits;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;

namespace Whistlemark.Art.Stadium;

/// <summary>The great banners with which home crowds greet their clubs: two designs for each, in its colours.</summary>
public static class Banners
{
    private const int Width = 1152, Height = 416;

    public static Material[] Of(Club club) =>
    [
        Banner(club.Name + " rays", canvas => DrawRays(canvas, club)),
        Banner(club.Name + " bands", canvas => DrawBands(canvas, club)),
    ];

    private static Material Banner(string name, Action<SKCanvas> draw) =>
        new(name, StadiumShaders.Banner) { MainTexture = Painting.Draw(name, Width, Height, draw), Faces = Faces.Both };

    private static void DrawRays(SKCanvas canvas, Club club)
    {
        SKColor first = club.Kit.Shirt.ToSkia(), second = club.Kit.Second.ToSkia();
        using var paint = new SKPaint { IsAntialias = true, Color = first };
        canvas.DrawRect(0, 0, Width, Height, paint);
        paint.Color = second;
        const int Rays = 14;
        var sun = new SKPoint(Width / 2f, Height * 1.05f);
        for (int ray = 0; ray < Rays; ray++)
        {
            using var shape = new SKPathBuilder();
            shape.AddPoly([sun, Edge(ray), Edge(ray + 0.5f)], true);
            using var path = shape.Detach();
            canvas.DrawPath(path, paint);
        }

        DrawName(canvas, paint, club, Height * 0.60f);

        SKPoint Edge(float ray)
        {
            var (sine, cosine) = MathF.SinCos(MathF.PI * ray / Rays);
            return new SKPoint(sun.X - cosine * Width, sun.Y - sine * Width);
        }
    }

    private static void DrawBands(SKCanvas canvas, Club club)
    {
        SKColor first = club.Kit.Shirt.ToSkia(), second = club.Kit.Second.ToSkia();
        using var paint = new SKPaint { IsAntialias = true };
        const int Bands = 9;
        for (int band = 0; band < Bands; band++)
        {
            paint.Color = band % 2 == 0 ? first : second;
            canvas.DrawRect(band * Width / (float)Bands, 0, Width / (float)Bands + 1f, Height, paint);
        }

        paint.Color = first;
        canvas.DrawRect(0, Height * 0.26f, Width, Height * 0.48f, paint);
        paint.Color = second;
        canvas.DrawRect(0, Height * 0.26f, Width, 10, paint);
        canvas.DrawRect(0, Height * 0.74f - 10, Width, 10, paint);
        DrawName(canvas, paint, club, Height * 0.60f);
    }

    /// <summary>
    /// Letters in the second colour with an edge in the first, so that they read on either. Where one is as dark as the
    /// other, they are written as on the shirts.
    /// </summary>
    private static void DrawName(SKCanvas canvas, SKPaint paint, Club club, float baseline)
    {
        const float Alike = 0.2f;
        var (edge, ink) = (club.Kit.Shirt, club.Kit.Second);
        if (MathF.Abs(KitCut.Brightness(edge) - KitCut.Brightness(ink)) < Alike) ink = KitCut.InkOn(club.Kit);
        using var font = new SKFont(SystemFaces.Find(900), 150f);
        paint.StrokeJoin = SKStrokeJoin.Round;
        foreach (var (style, width, colour) in (ReadOnlySpan<(SKPaintStyle, float, SKColor)>)[(SKPaintStyle.Stroke, 34f, edge.ToSkia()),
            (SKPaintStyle.Fill, 0f, ink.ToSkia())])
        {
            (paint.Style, paint.StrokeWidth, paint.Color) = (style, width, colour);
            canvas.DrawFitted(club.NameInCapitals, Width / 2f, baseline, Width * 0.86f, font, paint);
        }
    }
}
