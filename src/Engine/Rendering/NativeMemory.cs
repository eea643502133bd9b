using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Without a graphics card the drawing library borrows some megabytes for each picture. The C library would hand them back
/// to the system every time and fetch them anew, page by page, which can cost more than the drawing; here it keeps them.
/// </summary>
public static class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3;
    private static int loadedAt;

    /// <summary>What loading left behind goes back to the system, here and in the C library. Takes a moment: for when nobody minds.</summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        // Textures and shapes that nobody knows any more are given up by their finalizers.
        GC.WaitForPendingFinalizers();
        GpuTrash.Empty();
        GiveBackFree();
        loadedAt = RenderWorld.Picture;
    }

    /// <summary>
    /// Some pictures later: what was only wanted for the first ones or for the scene before, and what the libraries for letters
    /// and drawing keep in case it is wanted again. Takes a few milliseconds.
    /// </summary>
    public static void GiveBackSpares()
    {
        Texture.TakeOffUnused(loadedAt);
        GpuTrash.Empty();
        SKGraphics.PurgeAllCaches();
        if (GameWindow.IsOpen) Ask(glReleaseShaderCompiler);
        GiveBackFree();
    }

    /// <summary>What the C library keeps although nobody uses it; when it is taken again, it counts only as far as it is filled.</summary>
    internal static void GiveBackFree() => Ask(static () => malloc_trim(0));

    internal static void KeepWhatPicturesBorrow() => Ask(static () =>
    {
        _ = mallopt(TrimThreshold, 128 << 20);
        _ = mallopt(MapThreshold, 4 << 20);
    });

    private static void Ask(Action library)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            library();
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Another C library than GNU's has habits of its own.
        }
    }

    [DllImport("libc")]
    private static extern int mallopt(int parameter, int value);

    [DllImport("libc")]
    private static extern int malloc_trim(nint keep);

    [DllImport("libGL.so.1")]
    private static extern void glReleaseShaderCompiler();
}
