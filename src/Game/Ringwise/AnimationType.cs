namespace Ringwise;

/// <summary>What a ring grows from when it opens, or goes to when it closes.</summary>
public enum AnimationType
{
    /// <summary>Nothing.</summary>
    zoomIn = 0,

    /// <summary>Ten times its size.</summary>
    zoomOut = 1,
}
