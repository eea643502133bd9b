using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>What a stadium is built of. Each fabric is one mesh with one material, which a match may recolour.</summary>
internal enum Fabric
{
    Seats,
    Walls,
    Fences,
    Roof,
    Concrete,
    Fittings,
    Trim,
    Lamps,
    Surroundings,
}

/// <summary>Collects the shapes of a stadium by their fabric while it is being built.</summary>
internal sealed class BuildingSite
{
    private readonly MeshData[] shapes = [.. Enum.GetValues<Fabric>().Select(_ => new MeshData())];

    public MeshData this[Fabric fabric] => shapes[(int)fabric];

    /// <summary>Rows of spectators, one shape to a block of the stands.</summary>
    public List<CrowdBlock> Crowd { get; } = [];

    /// <summary>What the home crowd swings over its heads.</summary>
    public MeshData Flags { get; } = new();
}
