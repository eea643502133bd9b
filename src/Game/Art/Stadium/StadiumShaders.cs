using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>The ways in which the ground and what stands round it are painted.</summary>
public static class StadiumShaders
{
    private static readonly Colour snowTint = new(0.93f, 0.96f, 1f);

    /// <summary>The pitch with its lines. "_BumpMap" says how it was mown.</summary>
    public static readonly ShaderProgram Grass = Lawn("Grass", "grass.frag");

    /// <summary>The same on the ground of the older match.</summary>
    public static readonly ShaderProgram OldGrass = Lawn("Old grass", "old-grass.frag");

    /// <summary>The same with snow on it.</summary>
    public static readonly ShaderProgram SnowyGrass = WithSnow(Lawn("Snowy grass", "snowy-grass.frag"));

    /// <summary>Water that stands on the grass and mirrors the lights; drawn over it.</summary>
    public static readonly ShaderProgram Water = new("Water", "grass.vert", "wet.frag", typeof(StadiumShaders)) { Defaults = { ["_Noise"] = Noise.Texture } };

    /// <summary>Walls, steps and roofs. "_EmisColor" brightens what the light hardly reaches.</summary>
    public static readonly ShaderProgram Structure = Solid("Structure", "structure.frag");

    /// <summary>The same with a picture on it: seats, bricks, corrugated metal.</summary>
    public static readonly ShaderProgram Pattern = Solid("Pattern", "pattern.frag");

    /// <summary>Floors outside the pitch.</summary>
    public static readonly ShaderProgram Floor = Ground("Floor", "floor.frag");

    public static readonly ShaderProgram SnowyFloor = WithSnow(Ground("Snowy floor", "snowy-floor.frag"));

    /// <summary>Windows, lamps and clear sheets: what shines by itself.</summary>
    public static readonly ShaderProgram Glow = new("Glow", "structure.vert", "glow.frag", typeof(StadiumShaders))
    {
        Defaults = { ["_Color"] = Colour.White },
    };

    /// <summary>Floodlights, which shine as brightly as "_EmissionColor" says.</summary>
    public static readonly ShaderProgram Lamp = new("Lamp", "structure.vert", "lamp.frag", typeof(StadiumShaders))
    {
        Defaults = { ["_MainTex"] = Texture.White, ["_EmissionColor"] = Colour.Clear },
    };

    public static readonly ShaderProgram Crowd = new("Crowd", "crowd.vert", "crowd.frag", typeof(StadiumShaders))
    {
        Defaults =
        {
            ["_MainTex"] = CrowdPicture.Texture, ["_Color"] = Colour.White, ["_SecondColor"] = Colour.White,
            ["_SecondShare"] = 0.26f,
            ["_Excitement"] = 0.5f, ["_Loyalty"] = 0.86f, ["_Empty"] = 0.08f,
        },
    };

    /// <summary>Flags that are swung over the crowd, in its colours.</summary>
    public static readonly ShaderProgram SupporterFlag = new("Supporters' flags", "supporter-flag.vert", "supporter-flag.frag", typeof(StadiumShaders))
    {
        Defaults = { ["_Color"] = Colour.White, ["_SecondColor"] = Colour.White },
    };

    public static readonly ShaderProgram Led = new("Led", "structure.vert", "led.frag", typeof(StadiumShaders))
    {
        Defaults =
        {
            ["_Color"] = Colour.White, ["_MainTex"] = Texture.White, ["_Window"] = System.Numerics.Vector4.Zero, ["_ScrollSpeed"] = 0f, ["_Tiling"] = 1f,
        },
    };

    public static readonly ShaderProgram Net = new("Net", "structure.vert", "net.frag", typeof(StadiumShaders))
    {
        Defaults = { ["_Color"] = Colour.White },
    };

    /// <summary>Cloth on a pole; "_WaveTime" moves it.</summary>
    public static readonly ShaderProgram Flag = new("Football/Corner Flag Wave", "flag.vert", "cloth.frag", typeof(StadiumShaders))
    {
        Defaults =
        {
            ["_MainTex"] = Texture.White, ["_Color"] = Colour.White, ["_WaveTime"] = 0f, ["_WaveSpeed"] = 2.1f, ["_WaveFrequency"] = 5.2f,
            ["_WaveAmplitude"] = 0.03f, ["_TipFlutter"] = 0.012f, ["_PinSide"] = 0f, ["_PinSharpness"] = 2.1f, ["_NormalPush"] = 1f,
        },
    };

    /// <summary>A large cloth that the crowd holds up.</summary>
    public static readonly ShaderProgram Banner = new("Banner", "banner.vert", "cloth.frag", typeof(StadiumShaders))
    {
        Defaults = { ["_MainTex"] = Texture.White, ["_Color"] = Colour.White },
    };

    public static readonly ShaderProgram Sky = new("Sky", "sky.vert", "sky.frag", typeof(StadiumShaders))
    {
        Defaults = { ["_Noise"] = Noise.Texture, ["_Zenith"] = Colour.White, ["_Horizon"] = Colour.White, ["_Clouds"] = Colour.White, ["_Stars"] = 0f },
    };

    private static ShaderProgram Solid(string name, string file) => new(name, "structure.vert", file, typeof(StadiumShaders))
    {
        Defaults = { ["_Color"] = Colour.White, ["_EmisColor"] = new Colour(0f, 0f, 0f, 0f), ["_OpenAir"] = 0f },
    };

    private static ShaderProgram Lawn(string name, string file) => new(name, "grass.vert", file, typeof(StadiumShaders))
    {
        Defaults =
        {
            ["_Color"] = Colour.White, ["_BumpMap"] = MowingPatterns.All[0], ["_Turf"] = Noise.Turf, ["_Glossiness"] = 0.2f, ["_GlossMapScale"] = 0.2f,
        },
    };

    private static ShaderProgram Ground(string name, string file) => new(name, "structure.vert", file, typeof(StadiumShaders))
    {
        Defaults = { ["_Color"] = Colour.White, ["_Noise"] = Noise.Texture, ["_OpenAir"] = 0f },
    };

    private static ShaderProgram WithSnow(ShaderProgram program)
    {
        program.Defaults["_Noise"] = Noise.Texture;
        program.Defaults["_SnowCoverage"] = 0f;
        program.Defaults["_SnowTint"] = snowTint;
        program.Defaults["_SnowNoiseScale"] = 0.0125f;
        program.Defaults["_SnowNoiseContrast"] = 3.5f;
        return program;
    }
}
