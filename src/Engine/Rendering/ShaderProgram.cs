using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A way to paint surfaces: one text file for their corners and one for their pixels, embedded beside the code
/// that uses them. It is compiled when something is first drawn with it.
/// </summary>
public sealed class ShaderProgram
{
    private const int Unknown = -2;
    private static readonly Dictionary<string, ShaderProgram> byName = [];
    private static readonly Vector4 wholeTexture = new(1f, 1f, 0f, 0f);
    private readonly ShaderSource vertex;
    private readonly ShaderSource fragment;
    private readonly Dictionary<ShaderProgram, ShaderProgram> shadows = [];
    private int[] locations = [];
    private uint id;

    /// <param name="name">The name by which <see cref="Find"/> knows it.</param>
    /// <param name="vertexFile">Such as "flag.vert".</param>
    /// <param name="fragmentFile">Such as "flag.frag".</param>
    /// <param name="home">Any type of the assembly that holds the files.</param>
    public ShaderProgram(string name, string vertexFile, string fragmentFile, Type home)
        : this(name, new ShaderSource(vertexFile, home.Assembly), new ShaderSource(fragmentFile, home.Assembly)) => byName[name] = this;

    private ShaderProgram(string name, ShaderSource vertex, ShaderSource fragment) => (Name, this.vertex, this.fragment) = (name, vertex, fragment);

    /// <summary>Lit by sun and sky: vertex colour times "_Color" times "_MainTex", plus "_EmissionColor".</summary>
    public static ShaderProgram Lit { get; } = new("Lit", "lit.vert", "lit.frag", typeof(ShaderProgram))
    {
        Defaults = { ["_Color"] = Colour.White, ["_EmissionColor"] = Colour.Clear, ["_MainTex"] = Texture.White, ["_MainTex_ST"] = wholeTexture },
    };

    /// <summary>The same without any light.</summary>
    public static ShaderProgram Unlit { get; } = new("Unlit", "lit.vert", "unlit.frag", typeof(ShaderProgram))
    {
        Defaults = { ["_Color"] = Colour.White, ["_MainTex"] = Texture.White, ["_MainTex_ST"] = wholeTexture },
    };

    /// <summary>
    /// A level ground: "_Color" times "_MainTex", which repeats every "_Size" metres. Shadows are painted with the
    /// ground's own fragment shader, so one for a ground may only read worldPosition.
    /// </summary>
    public static ShaderProgram Ground { get; } = new("Ground", "lit.vert", "ground.frag", typeof(ShaderProgram))
    {
        Defaults = { ["_Color"] = Colour.Hex("#5E9440"), ["_MainTex"] = Texture.White, ["_Size"] = 2f },
    };

    public string Name { get; }

    /// <summary>The properties that materials of this shader have, with the values they start from.</summary>
    public PropertySet Defaults { get; } = new();

    public static ShaderProgram? Find(string name) => byName.GetValueOrDefault(name);

    /// <summary>Compiles every program that was made so far, needed or not, and names the files that they are made of.</summary>
    public static HashSet<string> CompileAll()
    {
        foreach (var program in byName.Values) program.Use();
        Rlgl.DisableShader();
        return [.. byName.Values.SelectMany(static program => new[] { program.vertex.ToString(), program.fragment.ToString() })];
    }

    public override string ToString() => Name;

    /// <summary>Things of this shader as flat shapes on a ground that is painted by another.</summary>
    internal ShaderProgram ShadowOn(ShaderProgram ground)
    {
        if (!shadows.TryGetValue(ground, out var shadow))
            shadows[ground] = shadow = new ShaderProgram($"{Name} on {ground.Name}", vertex, ground.fragment);
        return shadow;
    }

    internal void Use()
    {
        if (id == 0) id = Compile();
        Rlgl.EnableShader(id);
    }

    internal void Set(int property, float value) => Set(property, value, ShaderUniformDataType.Float);

    internal void Set(int property, Vector2 value) => Set(property, value, ShaderUniformDataType.Vec2);

    internal void Set(int property, Vector3 value) => Set(property, value, ShaderUniformDataType.Vec3);

    internal void Set(int property, Vector4 value) => Set(property, value, ShaderUniformDataType.Vec4);

    internal void Set(int property, in Matrix4x4 value)
    {
        int location = LocationOf(property);
        if (location >= 0) Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(value));
    }

    /// <summary>Binds a texture to a slot; false when the shader doesn't look at it.</summary>
    internal unsafe bool Set(int property, uint textureId, int slot)
    {
        int location = LocationOf(property);
        if (location < 0) return false;
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(textureId);
        Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
        return true;
    }

    private unsafe void Set<T>(int property, T value, ShaderUniformDataType type) where T : unmanaged
    {
        int location = LocationOf(property);
        if (location >= 0) Rlgl.SetUniform(location, &value, (int)type, 1);
    }

    private unsafe int LocationOf(int property)
    {
        if (property >= locations.Length)
        {
            int known = locations.Length;
            Array.Resize(ref locations, Math.Max(property + 1, known * 2));
            Array.Fill(locations, Unknown, known, locations.Length - known);
        }

        if (locations[property] != Unknown) return locations[property];
        fixed (byte* name = Encoding.ASCII.GetBytes(PropertyNames.NameOf(property) + "\0"))
            return locations[property] = Rlgl.GetLocationUniform(id, (sbyte*)name);
    }

    private unsafe uint Compile()
    {
        // The drawing library keeps large blocks for each shader, most of them half empty: that costs nothing in untouched memory.
        NativeMemory.GiveBackFree();
        uint compiled;
        fixed (byte* vertexCode = Encoding.UTF8.GetBytes(vertex.Text + "\0"))
        fixed (byte* fragmentCode = Encoding.UTF8.GetBytes(fragment.Text + "\0"))
            compiled = Rlgl.LoadShaderCode((sbyte*)vertexCode, (sbyte*)fragmentCode);
        if (compiled == 0 || compiled == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException($"The shader {Name} ({vertex}, {fragment}) does not compile; the lines above say why.");
        return compiled;
    }
}
