using System.Numerics;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// The scene's picture on its way to the window: drawn into a texture first, and from there with smooth edges. Drawing
/// every edge finely from the start costs three times as much where a processor has to do it.
/// </summary>
internal sealed class FinishedPicture
{
    private static readonly int texture = PropertyNames.IdOf("_MainTex"), size = PropertyNames.IdOf("size");
    private readonly ShaderProgram smooth = new("Smooth edges", "smooth.vert", "smooth.frag", typeof(FinishedPicture));
    private RenderTexture? target;
    private uint noCorners;

    /// <summary>A texture of the wanted size to draw the scene into.</summary>
    public RenderTexture Begin(int width, int height)
    {
        if (target is not null && target.Width == width && target.Height == height) return target;
        target?.Destroy();
        return target = new RenderTexture("Scene", width, height);
    }

    /// <summary>Puts it onto the window. One that is smaller than the window becomes soft enough by being stretched.</summary>
    public void Show(int width, int height)
    {
        if (target!.Width == width && target.Height == height) Smooth(target);
        else Stretch(target);
    }

    private static void Stretch(RenderTexture picture)
    {
        var source = new Texture2D
        {
            Id = picture.GpuId, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        };
        var window = new Rectangle(0, 0, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        Raylib.DrawTexturePro(source, new Rectangle(0, 0, picture.Width, -picture.Height), window, default, 0f, Color.White);
    }

    private void Smooth(RenderTexture picture)
    {
        if (noCorners == 0) noCorners = Rlgl.LoadVertexArray();
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        smooth.Use();
        smooth.Set(texture, picture.GpuId, 0);
        smooth.Set(size, new Vector2(picture.Width, picture.Height));
        Rlgl.EnableVertexArray(noCorners);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.EnableColorBlend();
    }
}
