using System.Numerics;
using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>The board that the fourth official holds up: a lit number, or two arrows.</summary>
internal static class SubstitutionBoard
{
    public static readonly Material AddedTime = new("AddedTimeBoard", StadiumShaders.Led) { MainTexture = Painting.Draw("Added time", 128, 96, DrawGround), Faces = Faces.Both };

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

    public static MeshData Build()
    {
        var shape = new MeshData();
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

    private static void DrawArrow(SKCanvas canvas, float x, bool up, Colour colour)
    {
        float tip = up ? 18f : 78f, end = up ? 78f : 18f, head = up ? 44f : 52f;
        using var paint = new SKPaint { IsAntialias = true, Color = colour.ToSkia() };
        using var shape = new SKPathBuilder();
        shape.AddPoly([new(x, tip), new(x + 22, head), new(x + 9, head), new(x + 9, end), new(x - 9, end), new(x - 9, head), new(x - 22, head)], true);
        using var path = shape.Detach();
        canvas.DrawPath(path, paint);
    }
}
