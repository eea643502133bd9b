/*
 * Draws a canvas from a list of quads and, on request, keeps the result in a render texture for as
 * long as the list stays the same. The caller fills the list from Next, then calls Draw, which
 * compares it with the last one, swaps the two and either submits the quads or draws the texture.
 * Unload gives the texture back, and a later Draw makes a new one.
 */
using System.Numerics;
using Raylib_cs;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.UI;

/// <summary>What a canvas looked like in the last picture, so that an unchanged menu isn't drawn again.</summary>
internal sealed class CanvasPicture
{
    private QuadList shown = new();
    private QuadList next = new();
    private RenderTexture2D kept;
    private bool isKept;

    /// <summary>The list to fill for the next picture.</summary>
    public QuadList Next() => next;

    public void Draw(bool keeps)
    {
        bool same = next.IsSameAs(shown);
        (shown, next) = (next, shown);
        if (!keeps || shown.IsLive)
        {
            // The list moves on without the texture here, so the texture must be painted again
            // before it is next used.
            isKept = false;
            Submit(shown.Span);
            return;
        }

        int width = GameWindow.Width, height = GameWindow.Height;
        if (kept.Id == 0 || kept.Texture.Width != width || kept.Texture.Height != height)
        {
            // Also clears isKept, so the new texture is painted before it is shown.
            Unload();
            kept = Raylib.LoadRenderTexture(width, height);
        }

        // Drawn straight away while it changes, and kept once it stands still.
        if (!same)
        {
            isKept = false;
            Submit(shown.Span);
            return;
        }

        // Picture 1 differs and is submitted directly; picture 2 equals it and is painted into the
        // texture; from picture 3 on only the texture is drawn.
        if (!isKept)
        {
            Raylib.BeginTextureMode(kept);
            Raylib.ClearBackground(Color.Blank);
            Submit(shown.Span);
            Raylib.EndTextureMode();
            isKept = true;
        }

        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        // The negative height flips the picture, as render textures are stored bottom row first.
        Raylib.DrawTextureRec(kept.Texture, new Rectangle(0, 0, width, -height), Vector2.Zero, Color.White);
        Raylib.EndBlendMode();
    }

    public void Unload()
    {
        // Once the window is closed there is no graphics context to unload from, so the handle is
        // only dropped.
        if (kept.Id != 0 && GameWindow.IsOpen) Raylib.UnloadRenderTexture(kept);
        kept = default;
        isKept = false;
    }

    private static void Submit(ReadOnlySpan<Quad> quads)
    {
        if (quads.Length == 0) return;
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        uint texture = 0;
        foreach (ref readonly var quad in quads)
        {
            // Neighbours with the same texture share one Begin and End; sorting by texture would
            // change what lies on top.
            if (quad.Texture != texture)
            {
                if (texture != 0) Rlgl.End();
                texture = quad.Texture;
                Rlgl.SetTexture(texture);
                Rlgl.Begin(DrawMode.Quads);
            }

            // Makes room for all four corners first, so that a full batch isn't flushed in the
            // middle of a quad.
            Rlgl.CheckRenderBatchLimit(4);
            // Red is the lowest byte: 0x80402010 gives red 0x10, green 0x20, blue 0x40, alpha
            // 0x80.
            Rlgl.Color4ub((byte)quad.Tint, (byte)(quad.Tint >> 8), (byte)(quad.Tint >> 16), (byte)(quad.Tint >> 24));
            Vertex(quad.TextureA, quad.A);
            Vertex(quad.TextureD, quad.D);
            Vertex(quad.TextureC, quad.C);
            Vertex(quad.TextureB, quad.B);
        }

        Rlgl.End();
        Rlgl.SetTexture(0);
        Raylib.EndBlendMode();
    }

    private static void Vertex(Vector2 texture, Vector2 place)
    {
        Rlgl.TexCoord2f(texture.X, texture.Y);
        Rlgl.Vertex2f(place.X, place.Y);
    }
}
