namespace Ringwise;

/// <summary>What the entries of <see cref="CircleSelector.Buttons"/> are.</summary>
public enum ButtonSource
{
    /// <summary>Each is copied to make a segment.</summary>
    templates = 0,

    /// <summary>They are the segments themselves.</summary>
    scene = 1,
}
