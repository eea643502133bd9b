using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>The places of everything in a picture, sent to the graphics card at once.</summary>
internal sealed unsafe class InstanceBuffer
{
    private const uint FirstLocation = 8;
    private const int GlFloat = 0x1406;
    private readonly List<Rows> places = [];
    private uint buffer;
    private int capacity;

    public void Clear() => places.Clear();

    public void Add(in Matrix4x4 m) => places.Add(new Rows(
        new Vector4(m.M11, m.M21, m.M31, m.M41),
        new Vector4(m.M12, m.M22, m.M32, m.M42),
        new Vector4(m.M13, m.M23, m.M33, m.M43)));

    public void Upload()
    {
        if (places.Count == 0) return;
        if (places.Count > capacity)
        {
            if (buffer != 0) Rlgl.UnloadVertexBuffer(buffer);
            capacity = Math.Max(256, places.Count * 2);
            buffer = Rlgl.LoadVertexBuffer(null, capacity * sizeof(Rows), true);
        }

        fixed (Rows* data = CollectionsMarshal.AsSpan(places)) Rlgl.UpdateVertexBuffer(buffer, data, places.Count * sizeof(Rows), 0);
    }

    /// <summary>Gives the bound mesh its copies' places, from the given one on.</summary>
    public void Attach(int first)
    {
        Rlgl.EnableVertexBuffer(buffer);
        for (uint row = 0; row < 3; row++)
        {
            uint location = FirstLocation + row;
            Rlgl.SetVertexAttribute(location, 4, GlFloat, false, sizeof(Rows), first * sizeof(Rows) + (int)row * sizeof(Vector4));
            Rlgl.SetVertexAttributeDivisor(location, 1);
            Rlgl.EnableVertexAttribute(location);
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Rows(Vector4 X, Vector4 Y, Vector4 Z);
}
