using System.Numerics;
using System.Runtime.InteropServices;

namespace Whistlemark.Engine.Rendering;

/// <summary>A finished shape that renderers share. It reaches the graphics card when first drawn.</summary>
public sealed class Mesh : IMortal
{
    private readonly VertexLayout layout;
    private readonly byte[] vertices;
    private readonly int[] indices;
    private readonly (int Start, int Count)[] parts;
    private GpuMesh[]? uploaded;

    public Mesh(string name, MeshData data)
        : this(name, VertexLayout.Standard, MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(data.Vertices)).ToArray(), [.. data.Indices], data.PartStarts)
    {
    }

    private Mesh(string name, VertexLayout layout, byte[] vertices, int[] indices, List<int>? partStarts)
    {
        (Name, this.layout, this.vertices, this.indices) = (name, layout, vertices, indices);
        int[] ends = [.. partStarts ?? [], indices.Length];
        parts = new (int, int)[ends.Length];
        for (int i = 0, start = 0; i < ends.Length; start = ends[i++]) parts[i] = (start, ends[i] - start);
        Bounds = FindBounds();
    }

    public string Name { get; }

    public int TriangleCount => indices.Length / 3;

    public int PartCount => parts.Length;

    /// <summary>The box around the shape, in its own space.</summary>
    public Bounds Bounds { get; }

    public bool IsDestroyed { get; private set; }

    /// <summary>A mesh whose corners hold more than the standard ones; each must begin with its position.</summary>
    public static Mesh Create<T>(string name, VertexLayout layout, ReadOnlySpan<T> vertices, ReadOnlySpan<int> indices) where T : unmanaged =>
        new(name, layout, MemoryMarshal.AsBytes(vertices).ToArray(), indices.ToArray(), null);

    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        foreach (var part in uploaded ?? []) part.Unload();
        uploaded = null;
    }

    public override string ToString() => Name;

    internal GpuMesh Part(int number)
    {
        uploaded ??= Array.ConvertAll(parts, part => new GpuMesh(layout, vertices, indices.AsSpan(part.Start, part.Count)));
        return uploaded[Math.Min(number, uploaded.Length - 1)];
    }

    private Bounds FindBounds()
    {
        if (vertices.Length == 0) return default;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        for (int at = 0; at < vertices.Length; at += layout.Size)
        {
            var position = MemoryMarshal.Read<Vector3>(vertices.AsSpan(at));
            low = Vector3.Min(low, position);
            high = Vector3.Max(high, position);
        }

        return new Bounds(low, high);
    }
}
