namespace Whistlemark.Engine.Rendering;

/// <summary>Materials that the engine's own renderers fall back on.</summary>
internal static class WorldMaterials
{
    /// <summary>Plain colour that may be seen through.</summary>
    public static Material Plain { get; } = new("Plain", ShaderProgram.Unlit)
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
    };

    /// <summary>A soft round dot, for drops and flakes.</summary>
    public static Material Dot { get; } = new(Plain) { Name = "Dot", MainTexture = new Texture("Dot", 32, 32, PaintDot) };

    private static byte[] PaintDot()
    {
        const int size = 32;
        byte[] pixels = new byte[size * size * 4];
        for (int i = 0; i < size * size; i++)
        {
            float x = (i % size + 0.5f) / size * 2f - 1f, y = (i / size + 0.5f) / size * 2f - 1f;
            float strength = Scalars.SmoothStep(0f, 255f, 1.4f * (1f - MathF.Sqrt(x * x + y * y)));
            pixels.AsSpan(i * 4, 4).Fill((byte)strength);
        }

        return pixels;
    }
}
