using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>Adds the scene's <see cref="Glow"/> to the finished picture on the window, below everything that lies flat on it.</summary>
internal static unsafe partial class GlowPass
{
    private const int ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, Colours = 0x4000;
    private const int SmallestSide = 6;

    /// <summary>How much of what was gathered reaches the window at strength 1.</summary>
    private const float Share = 0.25f;

    /// <summary>Steps of brightness, of 255, that nobody would miss.</summary>
    private const float LeastLight = 3f;

    /// <summary>Places of the glow along a cell of the window; cells in which nothing glows aren't painted.</summary>
    private const int Cell = 8;

    private static readonly int texture = PropertyNames.IdOf("_MainTex"), pixelSize = PropertyNames.IdOf("pixelSize");
    private static readonly int targetSize = PropertyNames.IdOf("targetSize");
    private static readonly int threshold = PropertyNames.IdOf("threshold"), strength = PropertyNames.IdOf("strength");
    private static readonly ShaderProgram brightest = new("Brightest", "smooth.vert", "brightest.frag", typeof(GlowPass));
    private static readonly ShaderProgram blurred = new("Blurred", "smooth.vert", "blurred.frag", typeof(GlowPass));
    private static readonly ShaderProgram shown = new("Glowing", "glowing.vert", "glowing.frag", typeof(GlowPass));
    private static readonly List<RenderTexture> copies = [];
    private static RenderTexture? window;
    private static uint noCorners;

    /// <summary>
    /// Whether the last picture held light enough to glow, which on most days none does. Each copy waits for the one before
    /// it: where a processor draws, that costs far more than a look at the first one.
    /// </summary>
    public static bool IsWanted => Glow.Current is { } glow && (copies.Count == 0 || CanBeSeen(copies[0], glow.Strength));

    /// <summary>Finds the light of a picture, or of what stands on the window without one, and spreads it if that is wanted.</summary>
    public static void Gather(RenderTexture? picture, bool spreads)
    {
        if (Glow.Current is not { } glow) return;
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight(), first = (int)glow.Priority;
        int levels = Math.Clamp((int)MathF.Round(glow.Scattering), 1, (int)glow.Quality);
        levels = Math.Min(levels, 1 + (int)MathF.Log2(MathF.Max(1f, height / (float)(first * SmallestSide))));
        if (noCorners == 0) noCorners = Rlgl.LoadVertexArray();

        Rlgl.DrawRenderBatchActive();
        var source = picture ?? CopyWindow(width, height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        while (copies.Count < levels) copies.Add(new RenderTexture("Glow", 1, 1));
        if (!spreads) levels = 1;
        for (int i = 0; i < levels; i++)
        {
            copies[i] = Sized(copies[i], Math.Max(1, width / (first << i)), Math.Max(1, height / (first << i)));
            Paint(i == 0 ? brightest : blurred, i == 0 ? source : copies[i - 1], copies[i], 1f, i == 0 ? glow.Threshold : default);
        }

        // On the way back each copy takes in what the smaller ones have spread.
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AddColors);
        for (int i = levels - 1; i > 0; i--) Paint(blurred, copies[i], copies[i - 1], 1.3f);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
    }

    /// <summary>Adds to the window what was gathered last.</summary>
    public static void Show()
    {
        if (Glow.Current is not { } glow) return;
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.AddColors);
        Paint(shown, copies[0], null, glow.Strength * Share);
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Whether the light in a copy adds so much to the picture that anybody could tell.</summary>
    private static bool CanBeSeen(RenderTexture light, float strength)
    {
        int limit = (int)(LeastLight / MathF.Max(strength * Share, 0.001f));
        if (limit > byte.MaxValue) return false;
        void* pixels = Rlgl.ReadTexturePixels(light.GpuId, light.Width, light.Height, PixelFormat.UncompressedR8G8B8A8);
        bool isSeen = new ReadOnlySpan<byte>(pixels, light.Width * light.Height * 4).ContainsAnyInRange((byte)limit, byte.MaxValue);
        Raylib.MemFree(pixels);
        return isSeen;
    }

    private static RenderTexture CopyWindow(int width, int height)
    {
        window = Sized(window, width, height);
        uint target = window.FramebufferId;
        Rlgl.BindFramebuffer(ReadFramebuffer, 0);
        Rlgl.BindFramebuffer(DrawFramebuffer, target);
        BlitFramebuffer(0, 0, width, height, 0, 0, width, height, Colours);
        return window;
    }

    private static void Paint(ShaderProgram program, RenderTexture from, RenderTexture? to, float share, Vector2 limits = default)
    {
        if (to is not null)
        {
            Rlgl.EnableFramebuffer(to.FramebufferId);
            Rlgl.Viewport(0, 0, to.Width, to.Height);
        }

        program.Use();
        program.Set(texture, from.GpuId, 0);
        program.Set(pixelSize, new Vector2(1f / from.Width, 1f / from.Height));
        program.Set(targetSize, to is null ? new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight()) : new Vector2(to.Width, to.Height));
        program.Set(threshold, limits);
        program.Set(strength, share);
        Rlgl.EnableVertexArray(noCorners);
        Rlgl.DrawVertexArray(0, to is null ? CellsAlong(from.Width) * CellsAlong(from.Height) * 6 : 3);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
    }

    private static int CellsAlong(int places) => (places + Cell - 1) / Cell;

    /// <summary>The library's own entry, which its C# side offers without parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void BlitFramebuffer(int fromX, int fromY, int fromWidth, int fromHeight, int x, int y, int width, int height, int mask);

    private static RenderTexture Sized(RenderTexture? old, int width, int height)
    {
        if (old is not null && old.Width == width && old.Height == height) return old;
        old?.Destroy();
        return new RenderTexture("Glow", width, height);
    }
}
