using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Ball;

/// <summary>
/// A soft dark spot on the grass right below the ball. It shows where the ball is and how high it flies, also under
/// floodlights, where it has no other shadow.
/// </summary>
public sealed class BallShade : Component
{
    private const float Width = 0.62f, Darkness = 0.8f, AboveGrass = 0.015f;

    private static readonly Mesh spot = new("Ball shade", BuildSpot());

    private static readonly Material soft = new("Ball shade", ShaderProgram.Unlit)
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
        MainTexture = Painting.Draw("Ball shade", 32, 32, static canvas =>
        {
            using var paint = new SKPaint();
            using var fall = SKShader.CreateRadialGradient(new SKPoint(16, 16), 16,
                [SKColors.White, SKColors.White.WithAlpha(150), SKColors.White.WithAlpha(0)], [0f, 0.4f, 1f], SKShaderTileMode.Clamp);
            paint.Shader = fall;
            canvas.DrawRect(0, 0, 32, 32, paint);
        }),
    };

    private readonly MeshRenderer patch;

    private BallShade(Transform ball, MeshRenderer patch) => (Ball, this.patch) = (ball, patch);

    private Transform Ball { get; }

    /// <summary>Gives a ball its spot, which is an object of its own: it never turns with the ball.</summary>
    public static void AddTo(SceneObject ball)
    {
        var owner = new SceneObject("Ball shade");
        owner.Add(new BallShade(ball.Transform, owner.Add(new MeshRenderer { Mesh = spot, SharedMaterial = soft })));
    }

    protected override void OnAfterFrame()
    {
        if (!Ball.Owner.IsAlive()) return;
        var place = Ball.Position;
        float height = MathF.Max(0f, place.Y - Pitch.GroundHeight - Pitch.BallRadius);
        patch.Enabled = Ball.Owner.ActiveInHierarchy;
        Transform.Position = place with { Y = Pitch.GroundHeight + AboveGrass };
        Transform.LocalScale = new Vector3(Width * (1f + MathF.Min(height, 8f) * 0.16f));
        patch.Overrides.SetColour("_Color", new Colour(0f, 0f, 0f, Darkness / (1f + height * 0.35f)));
    }

    private static MeshData BuildSpot()
    {
        var shape = new MeshData();
        shape.AddQuad(new(-0.5f, 0f, -0.5f), new(-0.5f, 0f, 0.5f), new(0.5f, 0f, 0.5f), new(0.5f, 0f, -0.5f), Colour.White, Vector2.Zero, Vector2.One);
        return shape;
    }
}
