using System.Collections.Concurrent;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// What a scene left behind on the graphics card. Meshes and textures that nobody knows any more end up here by
/// themselves, and go before the next picture, because only the game's own thread may talk to the card.
/// </summary>
internal static class GpuTrash
{
    private static readonly ConcurrentQueue<(Kind Kind, uint Id)> waiting = new();

    public enum Kind
    {
        Texture,
        VertexArray,
        Buffer,
        Framebuffer,
    }

    public static void Add(Kind kind, uint id)
    {
        if (id != 0) waiting.Enqueue((kind, id));
    }

    public static void Empty()
    {
        while (waiting.TryDequeue(out var item))
        {
            if (item.Kind == Kind.Texture) Rlgl.UnloadTexture(item.Id);
            else if (item.Kind == Kind.VertexArray) Rlgl.UnloadVertexArray(item.Id);
            else if (item.Kind == Kind.Buffer) Rlgl.UnloadVertexBuffer(item.Id);
            else Rlgl.UnloadFramebuffer(item.Id);
        }
    }
}
