using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>Draws the scene as its cameras see it. Reads the game's state and never changes it.</summary>
public static class RenderWorld
{
    private static readonly Picture picture = new();
    private static readonly FinishedPicture finished = new();

    /// <summary>How many calls the last picture of the window took, review screens included.</summary>
    public static int DrawCalls { get; internal set; }

    /// <summary>Number of the current picture.</summary>
    internal static int Picture { get; private set; }

    internal static void Install()
    {
        GameWindow.DrawWorld -= DrawAll;
        GameWindow.DrawWorld += DrawAll;
        Runtime.StepStarting -= Remember;
        Runtime.StepStarting += Remember;
    }

    /// <summary>One camera into its own texture, whatever else is going on.</summary>
    internal static void DrawInto(Camera camera)
    {
        if (!camera.Target.IsAlive()) return;
        Rlgl.DrawRenderBatchActive();
        uint before = Rlgl.GetActiveFramebuffer();
        Rlgl.EnableFramebuffer(camera.Target.FramebufferId);
        Draw(camera, camera.Target.Width, camera.Target.Height, topRowFirst: true);
        Rlgl.EnableFramebuffer(before);
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    private static void DrawAll()
    {
        Picture++;
        DrawCalls = 0;
        GpuTrash.Empty();
        foreach (var camera in Camera.Working)
            if (camera.Target.IsAlive()) DrawInto(camera);

        Camera? shown = null;
        foreach (var camera in Camera.Working)
            if (camera.Target is null && (shown is null || camera.Order > shown.Order)) shown = camera;
        if (shown is null) return;
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight();
        bool smoothsAfterwards = RenderQuality.Smoothing == Smoothing.Afterwards
            || (RenderQuality.Smoothing == Smoothing.WhileDrawing && !GameWindow.DrawsFinely);
        if (RenderQuality.Scale < 0.99f || smoothsAfterwards)
        {
            DrawFinished(shown, width, height);
            return;
        }

        Draw(shown, width, height);
        GlowPass.Gather(null, spreads: true);
        GlowPass.Show();
    }

    private static void DrawFinished(Camera camera, int width, int height)
    {
        bool glows = GlowPass.IsWanted;
        var target = finished.Begin((int)(width * RenderQuality.Scale), (int)(height * RenderQuality.Scale));
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableFramebuffer(target.FramebufferId);
        Draw(camera, target.Width, target.Height);
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
        GlowPass.Gather(target, glows);
        finished.Show(width, height);
        if (glows) GlowPass.Show();
    }

    private static void Draw(Camera camera, int width, int height, bool topRowFirst = false)
    {
        var (r, g, b, a) = camera.Background.ToBytes();
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.ClearColor(r, g, b, a);
        Rlgl.ClearScreenBuffers();

        var view = camera.View(topRowFirst);
        picture.Begin(view, camera.CullingMask, height);
        var renderers = Renderer.AllEnabled;
        for (int i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (renderer.ForcedOff || (camera.CullingMask & (1u << renderer.Owner.Layer)) == 0 || !renderer.IsSeenBy(view)) continue;
            renderer.NoteSeen();
            renderer.AddTo(picture);
        }

        picture.Draw();
    }

    private static void Remember()
    {
        foreach (var camera in Camera.Working) camera.Remember();
        var renderers = Renderer.AllEnabled;
        for (int i = 0; i < renderers.Count; i++) renderers[i].Remember();
    }
}
