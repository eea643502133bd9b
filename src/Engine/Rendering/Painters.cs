using System.Runtime.InteropServices;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Where the processor draws, one core works out where every corner lies, and only then do all cores paint. Sent to work
/// in between, they paint what has been drawn so far while the corners of the rest are worked out.
/// </summary>
internal static partial class Painters
{
    private static bool canStart = !RenderQuality.HasGraphicsCard;

    public static void Start()
    {
        if (!canStart) return;
        try
        {
            glFlush();
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            canStart = false;
        }
    }

    [LibraryImport("libGL.so.1")]
    private static partial void glFlush();
}
