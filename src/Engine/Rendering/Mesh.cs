using System.Numerics;
using System.Runtime.InteropServices;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A finished shape that renderers share. It reaches the graphics card when first drawn, and is then kept only there unless it
/// is to be bent.
/// </summary>
public sealed class Mesh : IMortal
{
    private readonly VertexLayout layout;
    private byte[] vertices;
    private int[] indices;
    private readonly (int Start, int Count)[] parts;
    private GpuMesh[]? uploaded;
    private bool moves;
    private bool staysHere;

    public Mesh(string name, MeshData data)
        : this(name, VertexLayout.Standard, MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(data.Vertices)).ToArray(), [.. data.Indices], data.PartStarts)
    {
    }

    private Mesh(string name, VertexLayout layout, byte[] vertices, int[] indices, IEnumerable<int>? partStarts)
    {
        (Name, this.layout, this.vertices, this.indices) = (name, layout, vertices, indices);
        int[] ends = [.. partStarts ?? [], indices.Length];
        parts = new (int, int)[ends.Length];
        for (int i = 0, start = 0; i < ends.Length; start = ends[i++]) parts[i] = (start, ends[i] - start);
        Bounds = FindBounds();
    }

    public string Name { get; }

    public int PartCount => parts.Length;

    /// <summary>The box around the shape, in its own space.</summary>
    public Bounds Bounds { get; }

    public bool IsDestroyed { get; private set; }

    /// <summary>A mesh whose corners hold more than the standard ones; each must begin with its position.</summary>
    public static Mesh Create<T>(string name, VertexLayout layout, ReadOnlySpan<T> vertices, ReadOnlySpan<int> indices, IEnumerable<int>? partStarts = null)
        where T : unmanaged => new(name, layout, MemoryMarshal.AsBytes(vertices).ToArray(), indices.ToArray(), partStarts);

    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        foreach (var part in uploaded ?? []) part.Unload();
        uploaded = null;
    }

    public override string ToString() => Name;

    /// <summary>Others will copy the shape, also once it has been drawn.</summary>
    internal void KeepHere() => staysHere = true;

    /// <summary>The same shape with corners of its own.</summary>
    internal Mesh CopyToBend() => new(Name, layout, [.. vertices], indices, parts[1..].Select(static part => part.Start)) { moves = true };

    internal Vector3[] CornerPlaces()
    {
        var places = new Vector3[vertices.Length / layout.Size];
        for (int i = 0; i < places.Length; i++) places[i] = MemoryMarshal.Read<Vector3>(vertices.AsSpan(i * layout.Size));
        return places;
    }

    /// <summary>Only for a copy that was made for it.</summary>
    internal void MoveCorners(ReadOnlySpan<Vector3> places)
    {
        for (int i = 0; i < places.Length; i++) MemoryMarshal.Write(vertices.AsSpan(i * layout.Size), places[i]);
        foreach (var part in uploaded ?? []) part.Update(vertices);
    }

    internal GpuMesh Part(int number)
    {
        if (uploaded is null)
        {
            uploaded = Array.ConvertAll(parts, part => new GpuMesh(layout, vertices, indices.AsSpan(part.Start, part.Count), moves));
            if (!moves && !staysHere) (vertices, indices) = ([], []);
        }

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
