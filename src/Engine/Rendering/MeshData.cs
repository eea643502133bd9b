using System.Numerics;
using System.Runtime.InteropServices;

namespace Whistlemark.Engine.Rendering;

/// <summary>A corner as most surfaces need it. The colour is multiplied with the material's.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector2 Uv;
    public byte R, G, B, A;
}

/// <summary>
/// Corners and triangles of a shape, put together without a window. Seen from outside, the corners of a triangle
/// run so that cross(b - a, c - a) points at the viewer.
/// </summary>
public sealed class MeshData
{
    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Indices { get; } = [];

    /// <summary>First index of every part after the first; each part takes the renderer's material of its number.</summary>
    public List<int> PartStarts { get; } = [];

    /// <summary>Triangles from here on belong to the next material.</summary>
    public void BeginPart() => PartStarts.Add(Indices.Count);

    public int Add(Vector3 position, Vector3 normal, Vector2 uv, Colour colour)
    {
        var (r, g, b, a) = colour.ToBytes();
        Vertices.Add(new MeshVertex { Position = position, Normal = normal, Uv = uv, R = r, G = g, B = b, A = a });
        return Vertices.Count - 1;
    }

    public void AddTriangle(int a, int b, int c)
    {
        Indices.Add(a);
        Indices.Add(b);
        Indices.Add(c);
    }

    /// <summary>
    /// A flat face a, b, c, d. Texture coordinates run from <paramref name="uvFrom"/> at a to <paramref name="uvTo"/> at c.
    /// </summary>
    public void AddQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Colour colour, Vector2? uvFrom = null, Vector2? uvTo = null)
    {
        var normal = Vector3.Cross(b - a, d - a).NormalizedOrZero();
        if (normal == Vector3.Zero) normal = Vector3.Cross(c - b, d - b).NormalizedOrZero();
        Vector2 from = uvFrom ?? Vector2.Zero, to = uvTo ?? Vector2.One;
        int first = Add(a, normal, from, colour);
        Add(b, normal, new Vector2(to.X, from.Y), colour);
        Add(c, normal, to, colour);
        Add(d, normal, new Vector2(from.X, to.Y), colour);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    public void AddBox(Vector3 centre, Vector3 size, Colour colour)
    {
        Span<Vector3> axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];
        for (int axis = 0; axis < 3; axis++)
        {
            foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            {
                var normal = axes[axis] * side;
                Vector3 u = axes[(axis + 1) % 3] * side, v = axes[(axis + 2) % 3];
                var middle = centre + normal * size * 0.5f;
                Vector3 halfU = u * size * 0.5f, halfV = v * size * 0.5f;
                AddQuad(middle - halfU - halfV, middle + halfU - halfV, middle + halfU + halfV, middle - halfU + halfV, colour);
            }
        }
    }

    /// <summary>A round bar between two points, without its ends.</summary>
    public void AddTube(Vector3 from, Vector3 to, float radius, Colour colour, int sides = 8)
    {
        var along = (to - from).NormalizedOrZero();
        var x = Vector3.Cross(along, MathF.Abs(along.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY).NormalizedOrZero();
        var y = Vector3.Cross(along, x);
        int first = Vertices.Count;
        for (int i = 0; i <= sides; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / sides);
            var outward = x * cosine + y * sine;
            Add(from + outward * radius, outward, new Vector2(i / (float)sides, 0f), colour);
            Add(to + outward * radius, outward, new Vector2(i / (float)sides, 1f), colour);
        }

        for (int i = first; i < first + sides * 2; i += 2)
        {
            AddTriangle(i, i + 2, i + 3);
            AddTriangle(i, i + 3, i + 1);
        }
    }

    public void AddSphere(Vector3 centre, float radius, Colour colour, int around = 16, int down = 10)
    {
        int first = Vertices.Count, row = around + 1;
        for (int j = 0; j <= down; j++)
        {
            for (int i = 0; i <= around; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / around);
                var (ring, height) = MathF.SinCos(j * MathF.PI / down);
                var outward = new Vector3(ring * cosine, height, ring * sine);
                Add(centre + outward * radius, outward, new Vector2(i / (float)around, j / (float)down), colour);
            }
        }

        for (int j = 0; j < down; j++)
        {
            for (int i = 0; i < around; i++)
            {
                int a = first + j * row + i;
                if (j > 0) AddTriangle(a, a + 1, a + row + 1);
                if (j < down - 1) AddTriangle(a, a + row + 1, a + row);
            }
        }
    }

    /// <summary>Adds another shape, moved, turned and scaled.</summary>
    public void Add(MeshData other, Matrix4x4 placed)
    {
        int first = Vertices.Count;
        foreach (var vertex in other.Vertices)
        {
            var moved = vertex;
            moved.Position = Vector3.Transform(vertex.Position, placed);
            moved.Normal = Vector3.TransformNormal(vertex.Normal, placed).NormalizedOrZero();
            Vertices.Add(moved);
        }

        foreach (int index in other.Indices) Indices.Add(first + index);
    }
}
