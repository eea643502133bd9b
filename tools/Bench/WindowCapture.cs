/*
 * Copies the window's part of the X11 screen into a raylib image. Take opens its own connection,
 * fetches the pixels at the window's place, reorders their colours and releases what the display
 * gave. Where no display can be opened, it falls back on raylib's own reading of the screen. The
 * caller owns the image and has to unload it.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whistlemark.Bench;

/// <summary>
/// The window's pixels as a person sees them, smooth edges included. What the graphics card gives back is not
/// smoothed yet, so the display itself is asked.
/// </summary>
internal static unsafe class WindowCapture
{
    private const int WholePixels = 2;
    private const string X11 = "libX11.so.6";

    public static Image Take()
    {
        nint display = XOpenDisplay(null);
        if (display == 0) return Raylib.LoadImageFromScreen();
        int width = Raylib.GetScreenWidth(), height = Raylib.GetScreenHeight();
        var place = Raylib.GetWindowPosition();
        // Waits until the display has handled this connection's requests; 0 keeps waiting events.
        XSync(display, 0);
        var picture = XGetImage(display, XDefaultRootWindow(display), (int)place.X, (int)place.Y, (uint)width, (uint)height, nuint.MaxValue, WholePixels);
        if (picture == null) throw new InvalidOperationException("The display gave no picture of the window.");

        var image = Raylib.GenImageColor(width, height, Color.Black);
        byte* to = (byte*)image.Data;
        for (int y = 0; y < height; y++)
        {
            // Each row starts from its own offset, because a row may be padded beyond width * 4
            // bytes.
            byte* from = picture->Data + (long)y * picture->BytesPerLine;
            // Blue, green, red becomes red, green, blue, and alpha is set to opaque.
            for (int x = 0; x < width; x++, from += 4, to += 4) (to[0], to[1], to[2], to[3]) = (from[2], from[1], from[0], 255);
        }

        // The pixels go first, since their address is read from the record.
        XFree((nint)picture->Data);
        XFree((nint)picture);
        XCloseDisplay(display);
        return image;
    }

    [DllImport(X11)]
    private static extern nint XOpenDisplay(string? name);

    [DllImport(X11)]
    private static extern int XCloseDisplay(nint display);

    [DllImport(X11)]
    private static extern int XSync(nint display, int discard);

    [DllImport(X11)]
    private static extern nint XDefaultRootWindow(nint display);

    [DllImport(X11)]
    private static extern XImage* XGetImage(nint display, nint drawable, int x, int y, uint width, uint height, nuint planes, int format);

    [DllImport(X11)]
    private static extern int XFree(nint data);

    /// <summary>The beginning of the display's own record.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XImage
    {
        /// <summary>
        /// Order and types must follow Xlib's own layout, or Data and BytesPerLine would be read
        /// from the wrong place.
        /// </summary>
        public int Width, Height, XOffset, Format;
        public byte* Data;
        public int ByteOrder, BitmapUnit, BitmapBitOrder, BitmapPad, Depth, BytesPerLine;
    }
}
