using System.Numerics;

namespace Whistlemark.Engine.Navigation;

public enum PathStatus
{
    Complete,

    /// <summary>It ends as near to the target as one can walk.</summary>
    Partial,

    /// <summary>There is no way.</summary>
    Invalid,
}

/// <summary>The way to a place: the corners where it turns, the start first and the end last. Meant to be reused.</summary>
public sealed class NavigationPath
{
    public List<Vector3> Corners { get; } = [];

    public PathStatus Status { get; internal set; } = PathStatus.Invalid;

    public void Clear()
    {
        Corners.Clear();
        Status = PathStatus.Invalid;
    }
}
