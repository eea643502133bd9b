using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>Whose people sit in a block.</summary>
internal enum Supporters
{
    /// <summary>They all wear the colour of the match.</summary>
    Home,
    Away,
    Mixed,
}

internal sealed record CrowdBlock(Supporters Supporters, MeshData Shape);
