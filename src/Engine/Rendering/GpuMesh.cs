using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Triangles on the graphics card. Indices have 16 bits there, so a large shape becomes several pieces.
/// </summary>
internal sealed unsafe class GpuMesh
{
    private const int MostCorners = 65535;
    private const int GlByte = 0x1401, GlFloat = 0x1406;
    private static int made;
    private readonly List<Piece> pieces = [];
    private readonly VertexLayout layout;

    /// <param name="layout">What stands in each corner.</param>
    /// <param name="vertices">The corners.</param>
    /// <param name="indices">The triangles.</param>
    /// <param name="moves">The corners will be changed.</param>
    public GpuMesh(VertexLayout layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices, bool moves = false)
    {
        this.layout = layout;
        var renumbered = new Dictionary<int, ushort>();
        var corners = new List<int>();
        var triangles = new List<ushort>();
        for (int i = 0; i < indices.Length; i += 3)
        {
            if (corners.Count + 3 > MostCorners) Finish(vertices);
            for (int k = 0; k < 3; k++)
            {
                int corner = indices[i + k];
                if (!renumbered.TryGetValue(corner, out ushort number))
                {
                    renumbered[corner] = number = (ushort)corners.Count;
                    corners.Add(corner);
                }

                triangles.Add(number);
            }
        }

        if (triangles.Count > 0) Finish(vertices);

        void Finish(ReadOnlySpan<byte> all)
        {
            pieces.Add(Upload(Pick(all, corners), [.. triangles], moves ? [.. corners] : null));
            renumbered.Clear();
            corners.Clear();
            triangles.Clear();
        }
    }

    ~GpuMesh() => Unload();

    /// <summary>Sets it apart from other meshes, so that equal ones can be drawn together.</summary>
    public int Number { get; } = ++made;

    /// <summary>Draws copies whose places begin at an offset in the buffer of instances.</summary>
    public void Draw(InstanceBuffer instances, int first, int count)
    {
        foreach (var piece in pieces)
        {
            Rlgl.EnableVertexArray(piece.Array);
            instances.Attach(first);
            Rlgl.DrawVertexArrayElementsInstanced(0, piece.Count, null, count);
            RenderWorld.DrawCalls++;
        }

        Rlgl.DisableVertexArray();
    }

    /// <summary>Draws copies that the shader tells apart by their number alone.</summary>
    public void Draw(int count)
    {
        foreach (var piece in pieces)
        {
            Rlgl.EnableVertexArray(piece.Array);
            Rlgl.DrawVertexArrayElementsInstanced(0, piece.Count, null, count);
            RenderWorld.DrawCalls++;
        }

        Rlgl.DisableVertexArray();
    }

    /// <summary>Takes over corners that have moved.</summary>
    public void Update(ReadOnlySpan<byte> vertices)
    {
        foreach (var piece in pieces)
            fixed (byte* data = Pick(vertices, piece.Moving!)) Rlgl.UpdateVertexBuffer(piece.Corners, data, piece.Moving!.Length * layout.Size, 0);
    }

    public void Unload()
    {
        foreach (var piece in pieces)
        {
            GpuTrash.Add(GpuTrash.Kind.VertexArray, piece.Array);
            GpuTrash.Add(GpuTrash.Kind.Buffer, piece.Corners);
            GpuTrash.Add(GpuTrash.Kind.Buffer, piece.Indices);
        }

        pieces.Clear();
    }

    internal static void DescribeFields(VertexLayout layout)
    {
        foreach (var field in layout.Fields)
        {
            int type = field.Format == VertexFormat.Float ? GlFloat : GlByte;
            Rlgl.SetVertexAttribute(field.Location, field.Parts, type, field.Format == VertexFormat.Share, layout.Size, field.Offset);
            Rlgl.EnableVertexAttribute(field.Location);
        }
    }

    private byte[] Pick(ReadOnlySpan<byte> vertices, IReadOnlyList<int> corners)
    {
        byte[] picked = new byte[corners.Count * layout.Size];
        for (int i = 0; i < corners.Count; i++) vertices.Slice(corners[i] * layout.Size, layout.Size).CopyTo(picked.AsSpan(i * layout.Size));
        return picked;
    }

    private Piece Upload(byte[] corners, ushort[] triangles, int[]? moving)
    {
        uint array = Rlgl.LoadVertexArray(), cornerBuffer, indexBuffer;
        Rlgl.EnableVertexArray(array);
        fixed (byte* data = corners) cornerBuffer = Rlgl.LoadVertexBuffer(data, corners.Length, moving is not null);
        DescribeFields(layout);
        fixed (ushort* data = triangles) indexBuffer = Rlgl.LoadVertexBufferElement(data, triangles.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return new Piece(array, cornerBuffer, indexBuffer, triangles.Length, moving);
    }

    private readonly record struct Piece(uint Array, uint Corners, uint Indices, int Count, int[]? Moving);
}
