using System.Runtime.InteropServices;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Without a graphics card the drawing library borrows some megabytes for each picture. The C library would hand them back
/// to the system every time and fetch them anew, page by page, which can cost more than the drawing; here it keeps them.
/// </summary>
internal static class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3;

    public static void KeepWhatPicturesBorrow()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = mallopt(TrimThreshold, 128 << 20);
            _ = mallopt(MapThreshold, 4 << 20);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Another C library than GNU's has habits of its own.
        }
    }

    [DllImport("libc")]
    private static extern int mallopt(int parameter, int value);
}
