using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>How a surface mixes with what was drawn before it. Colours are multiplied by their opacity beforehand.</summary>
public enum Blending
{
    Opaque,
    Alpha,
    Additive,
}

public enum Faces
{
    /// <summary>Only the side from which the corners run clockwise, the outer one of a closed body.</summary>
    Front,
    Back,
    Both,

    /// <summary>Not drawn at all.</summary>
    None,
}

/// <summary>
/// What a surface looks like: a shader and its values under names such as "_MainTex" and "_Color". Several
/// renderers may share one; changing it changes them all.
/// </summary>
public sealed class Material : PropertySet, IMortal
{
    private const string Tiling = "_MainTex_ST";
    private static int made;

    public Material(string name, ShaderProgram? shader = null)
    {
        Name = name;
        Shader = shader ?? ShaderProgram.Lit;
    }

    /// <summary>A copy that can be changed without touching the original.</summary>
    public Material(Material original)
    {
        Name = original.Name;
        Shader = original.Shader;
        Blending = original.Blending;
        Faces = original.Faces;
        Queue = original.Queue;
        WritesDepth = original.WritesDepth;
        Take(original);
    }

    public string Name { get; set; }

    public ShaderProgram Shader { get; set; }

    public Blending Blending { get; set; }

    public Faces Faces { get; set; } = Faces.Front;

    /// <summary>Whether it hides what lies behind. What blends should not.</summary>
    public bool WritesDepth { get; set; } = true;

    /// <summary>Lower ones are drawn earlier; see <see cref="RenderQueue"/>. What blends is sorted from far to near within a queue.</summary>
    public int Queue { get; set; } = RenderQueue.Opaque;

    public Colour Colour
    {
        get => GetColour("_Color");
        set => SetColour("_Color", value);
    }

    public Texture? MainTexture
    {
        get => GetTexture("_MainTex");
        set => SetTexture("_MainTex", value);
    }

    /// <summary>Moves the main texture across the surface, in widths and heights of the texture.</summary>
    public Vector2 MainTextureOffset
    {
        get => new(GetVector(Tiling).Z, GetVector(Tiling).W);
        set => SetVector(Tiling, GetVector(Tiling) with { Z = value.X, W = value.Y });
    }

    /// <summary>How often the main texture fits on the surface's texture coordinates.</summary>
    public Vector2 MainTextureScale
    {
        get => new(GetVector(Tiling).X, GetVector(Tiling).Y);
        set => SetVector(Tiling, GetVector(Tiling) with { X = value.X, Y = value.Y });
    }

    public bool IsDestroyed { get; private set; }

    internal int Number { get; } = ++made;

    private protected override PropertySet Fallback => Shader.Defaults;

    public void Destroy() => IsDestroyed = true;

    public override string ToString() => Name;
}

/// <summary>
/// What has few corners and takes long to paint comes first, so that <see cref="Painters"/> have something to do early. Ground and
/// sky come after all that covers them.
/// </summary>
public static class RenderQueue
{
    public const int Crowd = 1000;
    public const int Opaque = 2000;
    public const int People = 2200;
    public const int Ground = 2400;
    public const int Sky = 2500;
    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
