namespace Whistlemark.Engine.Rendering;

public enum VertexFormat
{
    Float,

    /// <summary>A byte that the shader sees as 0..255.</summary>
    Byte,

    /// <summary>A byte that the shader sees as 0..1.</summary>
    Share,
}

/// <summary>One value of a corner: where the shader takes it and where it lies among the corner's bytes.</summary>
public readonly record struct VertexField(uint Location, int Parts, VertexFormat Format, int Offset);

/// <summary>How the corners of a mesh are laid out in memory. Locations 8 and up belong to the place of each copy.</summary>
public sealed record VertexLayout(int Size, params VertexField[] Fields)
{
    public static readonly VertexLayout Standard = new(36,
        new VertexField(0, 3, VertexFormat.Float, 0),
        new VertexField(1, 3, VertexFormat.Float, 12),
        new VertexField(2, 2, VertexFormat.Float, 24),
        new VertexField(3, 4, VertexFormat.Share, 32));
}
