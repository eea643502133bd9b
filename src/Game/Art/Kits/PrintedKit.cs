using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Kits;

/// <summary>
/// A team's kit with one player's name and numbers on it. Bodies wear the kit that the whole team shares and lay only the
/// small print over it; the whole picture is painted for nobody but those who ask for its pixels.
/// </summary>
internal sealed class PrintedKit : Texture
{
    /// <param name="letters">Paints name and numbers where they belong on a kit's picture of a given size.</param>
    public PrintedKit(string name, Texture kit, int size, Action<SKCanvas, int> letters) : base(name, size, size, () => Painting.Paint(size, size, canvas =>
    {
        DrawKit(canvas, kit, size);
        letters(canvas, size);
    }))
    {
        Kit = kit;
        Print = Painting.Draw(name, KitLayout.PrintSize, KitLayout.PrintSize, canvas => DrawPrint(canvas, letters));
        // At once, so that what goes wrong is known here.
        Print.Prepare();
    }

    public Texture Kit { get; }

    /// <summary>The letters alone: those of the back on the left, those of the shorts on the right.</summary>
    public Texture Print { get; }

    public override void Destroy()
    {
        Print.Destroy();
        base.Destroy();
    }

    private static void DrawPrint(SKCanvas canvas, Action<SKCanvas, int> letters)
    {
        int left = 0;
        foreach (var piece in (ReadOnlySpan<SKRectI>)[KitLayout.PrintedBack, KitLayout.PrintedShorts])
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create(left, 0f, piece.Width, piece.Height));
            canvas.Translate(left - piece.Left, -piece.Top);
            letters(canvas, KitPictures.Size);
            canvas.Restore();
            left += piece.Width;
        }
    }

    private static unsafe void DrawKit(SKCanvas canvas, Texture kit, int size)
    {
        fixed (byte* pixels = kit.Pixels)
        {
            var info = new SKImageInfo(kit.Width, kit.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var picture = SKImage.FromPixelCopy(info, (nint)pixels);
            canvas.DrawImage(picture, SKRect.Create(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
    }
}
