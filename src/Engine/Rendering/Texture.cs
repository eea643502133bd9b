using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A picture for materials. It lives without a window and reaches the graphics card when first drawn. Pixels are
/// RGBA bytes from the top row down, colours multiplied by their opacity.
/// </summary>
public class Texture : IMortal
{
    private const int MinFilter = 0x2801, MagFilter = 0x2800, WrapS = 0x2802, WrapT = 0x2803, Anisotropy = 0x3000;
    private const int Nearest = 0x2600, Linear = 0x2601, LinearMipmaps = 0x2703, LinearMipmap = 0x2701, Repeat = 0x2901, Clamp = 0x812F;
    private static Texture? white;
    private static readonly List<WeakReference<Texture>> onCard = [];
    private static int made;
    private Func<byte[]>? paint;
    private byte[]? pixels;
    private WeakReference<byte[]>? shown;
    private uint gpuId;
    private int lastDrawn;

    public Texture(string name, int width, int height, byte[] rgba)
    {
        if (rgba.Length != width * height * 4) throw new ArgumentException($"{name}: {rgba.Length} bytes don't fill {width} x {height} pixels.");
        (Name, Width, Height, pixels) = (name, width, height, rgba);
    }

    /// <summary>
    /// A texture that is painted when somebody first looks at it. Once the graphics card has it, its pixels are let go;
    /// should they be wanted again, it is painted again.
    /// </summary>
    /// <param name="painted">The picture, when it has been painted already.</param>
    public Texture(string name, int width, int height, Func<byte[]> paint, byte[]? painted = null) =>
        (Name, Width, Height, this.paint, pixels) = (name, width, height, paint, painted);

    private protected Texture(string name, int width, int height) => (Name, Width, Height) = (name, width, height);

    ~Texture() => Destroy();

    public static Texture White => white ??= new Texture("White", 1, 1, [255, 255, 255, 255]);

    public string Name { get; set; }

    /// <summary>Tells it from every other texture of this run.</summary>
    public int Id { get; } = ++made;

    public int Width { get; }

    public int Height { get; }

    public bool Smooth { get; init; } = true;

    public bool Repeats { get; init; }

    /// <summary>Smaller copies for the distance, without which fine patterns flicker.</summary>
    public bool HasMipmaps { get; init; } = true;

    /// <summary>Keeps slanted surfaces sharp where the quality settings allow it.</summary>
    public bool Anisotropic { get; init; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The picture itself, painted now if it hasn't been yet.</summary>
    public byte[] Pixels
    {
        get
        {
            if (pixels is not null || paint is null) return pixels ?? [];
            return pixels = shown is not null && shown.TryGetTarget(out var kept) ? kept : paint();
        }
    }

    internal virtual uint GpuId
    {
        get
        {
            lastDrawn = RenderWorld.Picture;
            return gpuId != 0 ? gpuId : gpuId = Upload();
        }
    }

    /// <summary>Paints the picture ahead of time, unless the graphics card has it already. May run beside the game.</summary>
    public void Prepare()
    {
        if (gpuId == 0) _ = Pixels;
    }

    public virtual void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        GpuTrash.Add(GpuTrash.Kind.Texture, gpuId);
        gpuId = 0;
        pixels = null;
        paint = null;
        shown = null;
    }

    public override string ToString() => Name;

    /// <summary>Takes off the graphics card what hasn't been drawn since a picture; it comes back when it is drawn again.</summary>
    internal static void TakeOffUnused(int since) => onCard.RemoveAll(known =>
    {
        if (!known.TryGetTarget(out var texture) || texture.gpuId == 0) return true;
        if (texture.lastDrawn >= since) return false;
        GpuTrash.Add(GpuTrash.Kind.Texture, texture.gpuId);
        texture.gpuId = 0;
        return true;
    });

    /// <summary>The graphics card has the picture: its pixels need no longer be kept here if they can be painted anew.</summary>
    internal void LetGoOfPixels()
    {
        if (paint is null || pixels is null) return;
        shown = new WeakReference<byte[]>(pixels);
        pixels = null;
    }

    private unsafe uint Upload()
    {
        uint uploaded;
        fixed (byte* data = Pixels) uploaded = Rlgl.LoadTexture(data, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
        bool mipmaps = HasMipmaps && Width > 1;
        if (mipmaps)
        {
            int count = 0;
            Rlgl.GenTextureMipmaps(uploaded, Width, Height, PixelFormat.UncompressedR8G8B8A8, &count);
        }

        Rlgl.TextureParameters(uploaded, MinFilter, !Smooth ? Nearest : !mipmaps ? Linear : RenderQuality.CoarseTextures ? LinearMipmap : LinearMipmaps);
        Rlgl.TextureParameters(uploaded, MagFilter, Smooth ? Linear : Nearest);
        Rlgl.TextureParameters(uploaded, WrapS, Repeats ? Repeat : Clamp);
        Rlgl.TextureParameters(uploaded, WrapT, Repeats ? Repeat : Clamp);
        if (Anisotropic && RenderQuality.Anisotropy > 1) Rlgl.TextureParameters(uploaded, Anisotropy, RenderQuality.Anisotropy);
        LetGoOfPixels();
        onCard.Add(new WeakReference<Texture>(this));
        return uploaded;
    }
}
