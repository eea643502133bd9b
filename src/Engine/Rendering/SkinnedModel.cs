using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A body that bends with the skeleton, in two levels of detail. Everybody of one model is drawn together: the shader
/// finds each one's bones and traits in a texture, one row to a person.
/// </summary>
/// <param name="near">For the few who are close to the camera.</param>
/// <param name="far">For all others, and for shadows.</param>
public sealed class SkinnedModel(string name, Mesh near, Mesh far)
{
    private SkinnedGroup? group;

    public string Name => name;

    public Mesh Near => near;

    public Mesh Far => far;

    /// <summary>Height of the standing body in metres.</summary>
    public float Height { get; init; } = 1.85f;

    internal SkinnedGroup Group => group ??= new SkinnedGroup(this);
}
