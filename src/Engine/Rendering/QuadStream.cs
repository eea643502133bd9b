using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>Flat pieces that are new in every picture: names, lines, drops of rain.</summary>
internal sealed unsafe class QuadStream
{
    private const int Most = 16000;
    private readonly List<MeshVertex> corners = [];
    private uint array, buffer;

    public void Clear() => corners.Clear();

    /// <summary>Room for pieces of four corners each; fewer than asked for when there are very many.</summary>
    public Span<MeshVertex> Take(scoped ref int count, scoped out int first)
    {
        first = corners.Count / 4;
        count = Math.Min(count, Most - first);
        CollectionsMarshal.SetCount(corners, (first + count) * 4);
        return CollectionsMarshal.AsSpan(corners)[(first * 4)..];
    }

    public void Upload()
    {
        if (corners.Count == 0) return;
        if (array == 0) Create();
        fixed (MeshVertex* data = CollectionsMarshal.AsSpan(corners))
            Rlgl.UpdateVertexBuffer(buffer, data, corners.Count * sizeof(MeshVertex), 0);
    }

    public void Draw(InstanceBuffer places, int place, int first, int count)
    {
        Rlgl.EnableVertexArray(array);
        places.Attach(place);
        Rlgl.DrawVertexArrayElementsInstanced(first * 6, count * 6, null, 1);
        Rlgl.DisableVertexArray();
        RenderWorld.DrawCalls++;
    }

    private void Create()
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, Most * 4 * sizeof(MeshVertex), true);
        GpuMesh.DescribeFields(VertexLayout.Standard);
        ushort[] indices = new ushort[Most * 6];
        ReadOnlySpan<int> corner = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + corner[i % 6]);
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }
}
