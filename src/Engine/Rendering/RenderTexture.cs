using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>A picture that a camera draws into, such as the screen of the review monitor.</summary>
public sealed class RenderTexture(string name, int width, int height) : Texture(name, width, height)
{
    private RenderTexture2D target;

    internal override uint GpuId => Target.Texture.Id;

    internal uint FramebufferId => Target.Id;

    private RenderTexture2D Target
    {
        get
        {
            if (target.Id != 0) return target;
            target = Raylib.LoadRenderTexture(Width, Height);
            Raylib.SetTextureFilter(target.Texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(target.Texture, TextureWrap.Clamp);
            return target;
        }
    }

    public override void Destroy()
    {
        GpuTrash.Add(GpuTrash.Kind.Framebuffer, target.Id);
        GpuTrash.Add(GpuTrash.Kind.Texture, target.Texture.Id);
        target = default;
        base.Destroy();
    }
}
