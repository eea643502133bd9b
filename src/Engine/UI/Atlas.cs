using Raylib_cs;
using SkiaSharp;
using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.UI;

/// <summary>A painted thing in a texture, in texels.</summary>
internal readonly record struct Region(uint Texture, float TextureWidth, float TextureHeight, int X, int Y, int Width, int Height);

/// <summary>What decides how a text looks. A room of 0 means that it fits as it is.</summary>
internal readonly record struct TextKey(string Text, TextStyle Style, int Room, bool Wraps, TextAlign Align);

/// <summary>A painted text: <see cref="Region"/> is larger than it by the overhang on every side.</summary>
internal readonly record struct PaintedText(Region Region, float Width, float Height, float Overhang);

/// <summary>
/// The one texture that nearly everything flat is drawn from. Sprites and texts are painted into it when they
/// are first needed, at the exact size of the screen's pixels, and stay until the window changes its size.
/// </summary>
internal sealed unsafe class Atlas
{
    private readonly Dictionary<Sprite, Region> sprites = [];
    private readonly Dictionary<TextKey, PaintedText> texts = [];
    private int size = 2048;
    private SKBitmap? page;
    private SKCanvas? canvas;
    private Shelves shelves = new(0);
    private Texture2D texture;
    private int changedTop = int.MaxValue;
    private int changedBottom;

    /// <summary>Pixels to a canvas unit.</summary>
    public float Scale { get; private set; }

    /// <summary>Something didn't fit: what was drawn since lacks it.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Pictures drawn since the atlas was emptied.</summary>
    public int Age { get; private set; }

    /// <summary>A spot of plain white.</summary>
    public Region White { get; private set; }

    /// <summary>One without a texture: it has room for nothing.</summary>
    public static Atlas Blind() => new() { Scale = 1f };

    public void Clear(float scale, bool grow = false)
    {
        if (grow && size < 8192) size *= 2;
        if (page is null || page.Width != size)
        {
            Unload();
            page = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
            canvas = new SKCanvas(page);
            var image = new Raylib_cs.Image
            {
                Data = (void*)page.GetPixels(), Width = size, Height = size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
            };
            texture = Raylib.LoadTextureFromImage(image);
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        }

        page.Erase(SKColors.Transparent);
        (changedTop, changedBottom) = (0, size);
        sprites.Clear();
        texts.Clear();
        shelves = new Shelves(size);
        Scale = scale;
        IsFull = false;
        Age = 0;
        var spot = Place(4, 4);
        canvas!.DrawRect(spot.X, spot.Y, 4, 4, new SKPaint { Color = SKColors.White });
        White = spot with { X = spot.X + 1, Y = spot.Y + 1, Width = 2, Height = 2 };
    }

    public Region Of(Sprite sprite)
    {
        if (sprites.TryGetValue(sprite, out var known)) return known;
        int width = (int)MathF.Ceiling((sprite.Width + 2f * sprite.Margin) * Scale - 0.01f);
        int height = (int)MathF.Ceiling((sprite.Height + 2f * sprite.Margin) * Scale - 0.01f);
        var region = Place(width, height);
        if (region.Width == 0) return default;
        canvas!.Save();
        canvas.ClipRect(SKRect.Create(region.X, region.Y, width, height));
        canvas.Translate(region.X, region.Y);
        canvas.Scale(Scale);
        canvas.Translate(sprite.Margin, sprite.Margin);
        sprite.Paint(new SpriteBrush(canvas));
        canvas.Restore();
        return sprites[sprite] = region;
    }

    public bool TryFind(in TextKey key, out PaintedText text) => texts.TryGetValue(key, out text);

    public PaintedText Add(in TextKey key)
    {
        var typeset = new TypesetText(key.Text, key.Style, Scale, key.Room, key.Wraps, key.Align);
        int width = (int)MathF.Ceiling(typeset.Width + 2f * typeset.Overhang), height = (int)MathF.Ceiling(typeset.Height + 2f * typeset.Overhang);
        var region = Place(width, height);
        if (region.Width > 0)
        {
            canvas!.Save();
            canvas.ClipRect(SKRect.Create(region.X, region.Y, width, height));
            typeset.Paint(canvas, region.X + typeset.Overhang, region.Y + typeset.Overhang);
            canvas.Restore();
        }

        return texts[key] = new PaintedText(region, typeset.Width, typeset.Height, typeset.Overhang);
    }

    /// <summary>Brings what was painted since the last picture to the graphics card.</summary>
    public void Upload()
    {
        Age++;
        if (changedBottom <= changedTop) return;
        byte* first = (byte*)page!.GetPixels() + (long)changedTop * size * 4;
        Raylib.UpdateTextureRec(texture, new Rectangle(0, changedTop, size, changedBottom - changedTop), first);
        (changedTop, changedBottom) = (int.MaxValue, 0);
    }

    public void Unload()
    {
        if (texture.Id != 0) Raylib.UnloadTexture(texture);
        texture = default;
        canvas?.Dispose();
        page?.Dispose();
        page = null;
    }

    private Region Place(int width, int height)
    {
        if (!shelves.TryPlace(width, height, out int x, out int y))
        {
            IsFull = true;
            return default;
        }

        changedTop = Math.Min(changedTop, y);
        changedBottom = Math.Max(changedBottom, y + height);
        return new Region(texture.Id, size, size, x, y, width, height);
    }
}
