using System.Numerics;
using Raylib_cs;
using Whistlemark.Engine.UI;

namespace Whistlemark.Bench.Checks;

/// <summary>Tells what the window really shows, by what any picture of it would have in common.</summary>
internal static class WindowPicture
{
    /// <summary>Most of the lower half is green, and not all of one green.</summary>
    public static bool ShowsGrass()
    {
        var lower = Pixels(static point => point.Y < ScreenSpace.Size.Y / 2f);
        var green = lower.FindAll(static pixel => pixel.G > pixel.R + 10 && pixel.G > pixel.B + 10);
        return green.Count > lower.Count / 2 && green.Distinct().Count() > 50;
    }

    /// <summary>Where it lies is a face of one colour, with lettering that stands out from it.</summary>
    public static bool Shows(Button button)
    {
        var pixels = Pixels(button.Rect.Contains);
        if (pixels.Count == 0) return false;
        var (face, count) = pixels.CountBy(static pixel => pixel).MaxBy(static same => same.Value);
        return count > pixels.Count / 3 && pixels.Count(pixel => Math.Abs(pixel.G - face.G) > 80) > pixels.Count / 100;
    }

    /// <summary>Every other pixel of every other row, where it is wanted. Points count from the bottom left.</summary>
    private static List<(byte R, byte G, byte B)> Pixels(Func<Vector2, bool> isWanted)
    {
        var picture = WindowCapture.Take();
        var pixels = new List<(byte, byte, byte)>();
        for (int y = 0; y < picture.Height; y += 2)
        {
            for (int x = 0; x < picture.Width; x += 2)
            {
                if (!isWanted(new Vector2(x, picture.Height - y))) continue;
                var colour = Raylib.GetImageColor(picture, x, y);
                pixels.Add((colour.R, colour.G, colour.B));
            }
        }

        Raylib.UnloadImage(picture);
        return pixels;
    }
}
