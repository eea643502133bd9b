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
/// The few textures that nearly everything flat is drawn from; a match makes do with one. Sprites and texts are painted
/// into them when they are first needed, at the exact size of the screen's pixels, and stay until the window changes its size.
/// </summary>
internal sealed unsafe class Atlas
{
    private readonly Dictionary<Sprite, Region> sprites = [];
    private readonly Dictionary<TextKey, PaintedText> texts = [];
    private readonly List<Page> pages = [];
    private int mostPages = 4;

    /// <summary>Pixels to a canvas unit.</summary>
    public float Scale { get; private set; }

    /// <summary>Something didn't fit: what was drawn since lacks it.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Pictures drawn since the atlas was emptied.</summary>
    public int Age { get; private set; }

    /// <summary>A spot of plain white.</summary>
    public Region White { get; private set; }

    /// <summary>One without a texture: it has room for nothing.</summary>
    public static Atlas Blind() => new() { Scale = 1f, mostPages = 0 };

    public void Clear(float scale, bool grow = false)
    {
        if (grow) mostPages *= 2;
        Unload();
        sprites.Clear();
        texts.Clear();
        Scale = scale;
        IsFull = false;
        Age = 0;
        var spot = Paint(4, 4, static canvas => canvas.Clear(SKColors.White));
        White = spot with { X = spot.X + 1, Y = spot.Y + 1, Width = 2, Height = 2 };
    }

    public Region Of(Sprite sprite) => sprites.TryGetValue(sprite, out var known) ? known : Add(sprite);

    public bool TryFind(in TextKey key, out PaintedText text) => texts.TryGetValue(key, out text);

    public PaintedText Add(in TextKey key)
    {
        var typeset = new TypesetText(key.Text, key.Style, Scale, key.Room, key.Wraps, key.Align);
        int width = (int)MathF.Ceiling(typeset.Width + 2f * typeset.Overhang), height = (int)MathF.Ceiling(typeset.Height + 2f * typeset.Overhang);
        var region = Paint(width, height, canvas => typeset.Paint(canvas, typeset.Overhang, typeset.Overhang));
        return texts[key] = new PaintedText(region, typeset.Width, typeset.Height, typeset.Overhang);
    }

    public void NextPicture() => Age++;

    public void Unload()
    {
        foreach (var page in pages) Rlgl.UnloadTexture(page.Texture);
        pages.Clear();
    }

    private Region Add(Sprite sprite)
    {
        int width = (int)MathF.Ceiling((sprite.Width + 2f * sprite.Margin) * Scale - 0.01f);
        int height = (int)MathF.Ceiling((sprite.Height + 2f * sprite.Margin) * Scale - 0.01f);
        var region = Paint(width, height, canvas =>
        {
            canvas.Scale(Scale);
            canvas.Translate(sprite.Margin, sprite.Margin);
            sprite.Paint(new SpriteBrush(canvas));
        });
        return region.Width == 0 ? default : sprites[sprite] = region;
    }

    /// <summary>Finds room and paints there, with a clear rim all round: what lay in the card's memory before must not shine in.</summary>
    private Region Paint(int width, int height, Action<SKCanvas> paint)
    {
        if (FindRoom(width, height, out int x, out int y) is not { } page)
        {
            IsFull = true;
            return default;
        }

        int left = Math.Min(x, 1), top = Math.Min(y, 1);
        var room = new SKImageInfo(left + width + Shelves.Spacing, top + height + Shelves.Spacing, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var bitmap = new SKBitmap(room);
        using var canvas = new SKCanvas(bitmap);
        bitmap.Erase(SKColors.Transparent);
        canvas.ClipRect(SKRect.Create(left, top, width, height));
        canvas.Translate(left, top);
        paint(canvas);
        canvas.Flush();
        Rlgl.UpdateTexture(page.Texture, x - left, y - top, room.Width, room.Height, PixelFormat.UncompressedR8G8B8A8, (void*)bitmap.GetPixels());
        return new Region(page.Texture, page.Size, page.Size, x, y, width, height);
    }

    private Page? FindRoom(int width, int height, out int x, out int y)
    {
        foreach (var page in pages)
            if (page.Shelves.TryPlace(width, height, out x, out y)) return page;
        (x, y) = (0, 0);
        if (pages.Count >= mostPages) return null;
        int size = Math.Max((int)MathF.Ceiling(1024f * MathF.Max(1f, Scale)), Math.Max(width, height) + Shelves.Spacing);
        uint texture = Rlgl.LoadTexture(null, size, size, PixelFormat.UncompressedR8G8B8A8, 1);
        Raylib.SetTextureFilter(new Texture2D { Id = texture, Width = size, Height = size, Mipmaps = 1 }, TextureFilter.Bilinear);
        var added = new Page(texture, size, new Shelves(size));
        pages.Add(added);
        added.Shelves.TryPlace(width, height, out x, out y);
        return added;
    }

    private sealed record Page(uint Texture, int Size, Shelves Shelves);
}
