using System.Numerics;
using SkiaSharp;
using Whistlemark.Art;
using Whistlemark.Engine.Rendering;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Scenes.DressingRoom;

/// <summary>The referee's other shirt in the open locker: flat as a picture, with its folds painted on.</summary>
internal static class HangingShirt
{
    private const int Size = 512;
    private const float Metres = 0.86f;

    private const string Body =
        "M190 92 C140 104 112 118 96 150 L60 292 C58 304 66 312 80 316 L116 322 C126 322 130 316 132 306 L146 236 L140 462 C170 476 342 476 372 462"
        + " L366 236 L380 306 C382 316 386 322 396 322 L432 316 C446 312 454 304 452 292 L416 150 C400 118 372 104 322 92 C300 118 212 118 190 92Z";

    private static readonly Material cloth = new("Hanging shirt", ShaderProgram.Unlit)
    {
        MainTexture = Painting.Draw("Hanging shirt", Size, Size, Draw), Blending = Blending.Alpha, WritesDepth = false, Queue = RenderQueue.Transparent,
        Faces = Faces.Both,
    };

    public static void Build(Vector3 middle)
    {
        var mesh = new MeshData();
        Vector3 right = new(Metres, 0f, 0f), up = new(0f, Metres, 0f), corner = middle - (right + up) / 2f;
        mesh.AddQuad(corner, corner + right, corner + right + up, corner + up, Colour.White, new Vector2(0f, 1f), new Vector2(1f, 0f));
        new SceneObject("Shirt").Show(new Mesh("Hanging shirt", mesh), cloth);
    }

    private static void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        DrawHanger(canvas, paint);
        using var body = SKPath.ParseSvgPathData(Body);
        canvas.Save();
        canvas.ClipPath(body, antialias: true);
        canvas.Clear(new SKColor(0x2A, 0x2E, 0x35));
        paint.Color = new SKColor(0xF2, 0x7A, 0x22);
        canvas.DrawRect(0f, 214f, Size, 62f, paint);
        DrawFolds(canvas, paint);
        canvas.Restore();

        paint.Style = SKPaintStyle.Stroke;
        (paint.StrokeWidth, paint.Color) = (11f, new SKColor(0xD8, 0x6A, 0x1C));
        using var collar = SKPath.ParseSvgPathData("M194 94 C214 122 298 122 318 94");
        canvas.DrawPath(collar, paint);
    }

    private static void DrawHanger(SKCanvas canvas, SKPaint paint)
    {
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 7f, new SKColor(0x8C, 0x8F, 0x8A));
        using var wire = SKPath.ParseSvgPathData("M120 132 L256 74 L392 132 M256 74 C256 56 276 56 276 40 C276 22 246 22 246 38");
        canvas.DrawPath(wire, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Cloth that hangs is bright where it bulges and dark between; the lamp stands above.</summary>
    private static void DrawFolds(SKCanvas canvas, SKPaint paint)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9f);
        paint.MaskFilter = soft;
        paint.Style = SKPaintStyle.Stroke;
        foreach (var (fold, width, light) in new[]
        {
            ("M182 150 C176 250 186 360 172 470", 20f, true), ("M214 190 C210 300 222 380 208 470", 15f, false),
            ("M256 150 C262 270 250 380 262 470", 22f, true),
            ("M300 190 C296 300 306 390 300 470", 15f, false), ("M336 150 C342 260 330 380 346 470", 18f, true),
            ("M146 236 C142 190 150 160 166 140", 14f, false),
            ("M366 236 C370 190 362 160 346 140", 14f, false), ("M104 160 L78 300", 16f, true), ("M408 160 L434 300", 16f, true),
            ("M130 300 L148 220", 12f, false), ("M382 300 L364 220", 12f, false),
        })
        {
            using var path = SKPath.ParseSvgPathData(fold);
            (paint.StrokeWidth, paint.Color) = (width, light ? new SKColor(255, 250, 235, 34) : new SKColor(0, 0, 0, 110));
            canvas.DrawPath(path, paint);
        }

        paint.MaskFilter = null;
        paint.Style = SKPaintStyle.Fill;
        using var shade = SKShader.CreateLinearGradient(new SKPoint(0f, 90f), new SKPoint(0f, 480f), [new SKColor(0, 0, 0, 20), new SKColor(0, 0, 0, 150)],
            SKShaderTileMode.Clamp);
        paint.Shader = shade;
        canvas.DrawRect(0f, 0f, Size, Size, paint);
        paint.Shader = null;
    }
}
