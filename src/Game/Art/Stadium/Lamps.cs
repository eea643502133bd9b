using System.Numerics;
using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>The floodlights: panels of lamps on the masts of the old ground, a row of them under the arena's roof.</summary>
internal static class Lamps
{
    private static readonly Texture bulbs = Painting.Draw("Bulbs", 256, 128, static canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(70, 76, 84) };
        canvas.DrawRect(0, 0, 256, 128, paint);
        for (int i = 0; i < 18; i++)
        {
            float x = (i % 6 + 0.5f) * 256f / 6f, y = (i / 6 + 0.5f) * 128f / 3f;
            paint.Color = new SKColor(190, 196, 204);
            canvas.DrawCircle(x, y, 18.5f, paint);
            paint.Color = SKColors.White;
            canvas.DrawCircle(x, y, 15f, paint);
        }
    });

    /// <summary>Shared by all lamps; "_EmissionColor" is their light.</summary>
    public static readonly Material Lit = new("Floodlight", StadiumShaders.Lamp) { MainTexture = bulbs, Faces = Faces.Both };

    /// <summary>When the halos of floodlights are drawn. What shines itself, such as the scoreboard, comes right after them, or they would wash it out.</summary>
    public const int GlareQueue = RenderQueue.Transparent - 2;

    /// <summary>The glare round a light that is brighter than the picture can show.</summary>
    public static readonly Material Halo = new("StadiumLightHaloMaterial", ShaderProgram.Unlit)
    {
        Blending = Blending.Additive, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
        MainTexture = Painting.Draw("Halo", 128, 128, static canvas =>
        {
            using var paint = new SKPaint();
            using var glow = SKShader.CreateRadialGradient(new SKPoint(64, 64), 64,
                [SKColors.White, new SKColor(150, 150, 150), new SKColor(62, 62, 62), SKColors.Black], [0f, 0.07f, 0.3f, 1f], SKShaderTileMode.Clamp);
            paint.Shader = glow;
            canvas.DrawRect(0, 0, 128, 128, paint);
        }),
    };

    public static readonly Mesh Panel = new("Floodlight", BuildPanel());

    /// <summary>Where each panel hangs, how wide it is, and where it points.</summary>
    public static IEnumerable<(Vector3 Place, float Width)> TownPlaces =>
        TownGround.MastFeet.Select(static foot => (foot + Vector3.UnitY * (TownGround.MastHeight + 1.6f), 8f));

    public static IEnumerable<(Vector3 Place, float Width)> ArenaPlaces =>
        Enumerable.Range(0, BowlStadium.Line.Sections).Where(static section => section % 2 == 0)
            .Select(static section => (BowlStadium.Line.At(section, BowlStadium.RoofEdge - 0.2f, 32.1f), 3.2f));

    /// <summary>Twice as wide as it is high, and one metre wide, facing forward.</summary>
    private static MeshData BuildPanel()
    {
        var shape = new MeshData();
        shape.AddQuad(new(-0.5f, -0.25f, 0f), new(0.5f, -0.25f, 0f), new(0.5f, 0.25f, 0f), new(-0.5f, 0.25f, 0f), Colour.White, Vector2.One, Vector2.Zero);
        return shape;
    }
}
