using Raylib_cs;
using SkiaSharp;
using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.UI;

/// <summary>
/// Texts that appear during play, each in a small texture of its own: changing the atlas while the card still
/// draws from it would stall the frame. The texture that was out of use for longest is used again.
/// </summary>
internal sealed unsafe class LiveTexts
{
    private const int MostTextures = 64;

    // Pictures that the card may still be working on.
    private const int InFlight = 3;

    private readonly List<Slot> slots = [];
    private readonly Dictionary<TextKey, Slot> written = [];
    private int picture;

    public void NextPicture() => picture++;

    public PaintedText Get(in TextKey key, float scale)
    {
        if (!written.TryGetValue(key, out var slot)) slot = Write(key, scale);
        slot.LastUsed = picture;
        return slot.Text;
    }

    public void Unload()
    {
        foreach (var slot in slots) Raylib.UnloadTexture(slot.Texture);
        slots.Clear();
        written.Clear();
    }

    private Slot Write(in TextKey key, float scale)
    {
        var typeset = new TypesetText(key.Text, key.Style, scale, key.Room, key.Wraps, key.Align);
        int width = (int)MathF.Ceiling(typeset.Width + 2f * typeset.Overhang), height = (int)MathF.Ceiling(typeset.Height + 2f * typeset.Overhang);
        var slot = FreeSlot(width, height);
        int across = slot.Texture.Width, down = slot.Texture.Height;
        using (var bitmap = new SKBitmap(new SKImageInfo(across, down, SKColorType.Rgba8888, SKAlphaType.Premul)))
        using (var canvas = new SKCanvas(bitmap))
        {
            bitmap.Erase(SKColors.Transparent);
            typeset.Paint(canvas, typeset.Overhang, typeset.Overhang);
            canvas.Flush();
            Raylib.UpdateTexture(slot.Texture, (void*)bitmap.GetPixels());
        }

        slot.Key = key;
        slot.Text = new PaintedText(new Region(slot.Texture.Id, across, down, 0, 0, width, height), typeset.Width, typeset.Height, typeset.Overhang);
        written[key] = slot;
        return slot;
    }

    private Slot FreeSlot(int width, int height)
    {
        int across = Raise(width), down = Raise(height);
        Slot? oldest = null;
        foreach (var slot in slots)
            if (slot.Texture.Width == across && slot.Texture.Height == down && slot.LastUsed < picture - InFlight
                && (oldest is null || slot.LastUsed < oldest.LastUsed)) oldest = slot;

        if (oldest is null || (slots.Count < MostTextures && oldest.LastUsed > picture - 600))
        {
            var image = Raylib.GenImageColor(across, down, Color.Blank);
            oldest = new Slot { Texture = Raylib.LoadTextureFromImage(image) };
            Raylib.UnloadImage(image);
            Raylib.SetTextureFilter(oldest.Texture, TextureFilter.Bilinear);
            slots.Add(oldest);
        }
        else if (oldest.Key is { } old)
        {
            written.Remove(old);
        }

        return oldest;

        static int Raise(int length) => Math.Max(32, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)length));
    }

    private sealed class Slot
    {
        public Texture2D Texture { get; init; }
        public TextKey? Key { get; set; }
        public PaintedText Text { get; set; }
        public int LastUsed { get; set; }
    }
}
