namespace Whistlemark.Engine.Rendering;

/// <summary>How the edges in a picture lose their steps.</summary>
public enum Smoothing
{
    None,

    /// <summary>The finished picture is gone over once more.</summary>
    Afterwards,

    /// <summary>Every edge is drawn finely. A window that wasn't opened for it smooths afterwards until the next start.</summary>
    WhileDrawing,
}
