using System.Numerics;
using System.Runtime.InteropServices;

namespace Whistlemark.Engine.UI;

/// <summary>A piece of a texture on the screen: corners clockwise from the top left, in pixels from the top left.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Quad
{
    public uint Texture;
    public uint Tint;
    public Vector2 A, B, C, D;
    public Vector2 TextureA, TextureB, TextureC, TextureD;
}

/// <summary>Everything that a canvas shows in one picture, in the order of drawing.</summary>
internal sealed class QuadList
{
    private Quad[] quads = new Quad[256];

    public int Count { get; private set; }

    public ReadOnlySpan<Quad> Span => quads.AsSpan(0, Count);

    /// <summary>True when something in it changes by itself, such as the picture of a camera.</summary>
    public bool IsLive { get; set; }

    public void Clear()
    {
        Count = 0;
        IsLive = false;
    }

    public ref Quad Add()
    {
        if (Count == quads.Length) Array.Resize(ref quads, Count * 2);
        return ref quads[Count++];
    }

    public bool IsSameAs(QuadList other) =>
        !IsLive && Count == other.Count && MemoryMarshal.AsBytes(Span).SequenceEqual(MemoryMarshal.AsBytes(other.Span));
}
