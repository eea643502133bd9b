using System.Numerics;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>Hands shaders, colours and textures to the graphics card and leaves no trace for who draws next.</summary>
internal sealed class Brush
{
    /// <summary>The texture slot for bones, beyond those that materials use.</summary>
    public const int BoneSlot = 7;

    /// <summary>The share of the sun that still reaches a shadow.</summary>
    private const float LeftInShadow = 0.06f;

    private static readonly int viewProjection = PropertyNames.IdOf("viewProjection");
    private static readonly int eye = PropertyNames.IdOf("eye");
    private static readonly int lightDirection = PropertyNames.IdOf("lightDirection");
    private static readonly int lightColour = PropertyNames.IdOf("lightColour");
    private static readonly int lightShare = PropertyNames.IdOf("lightShare");
    private static readonly int skyLight = PropertyNames.IdOf("skyLight");
    private static readonly int groundLight = PropertyNames.IdOf("groundLight");
    private static readonly int fogColour = PropertyNames.IdOf("fogColour");
    private static readonly int haze = PropertyNames.IdOf("haze");
    private static readonly int roofOpening = PropertyNames.IdOf("roofOpening");
    private static readonly int roofShape = PropertyNames.IdOf("roofShape");
    private static readonly int roofHole = PropertyNames.IdOf("roofHole");
    private static readonly int roofEdge = PropertyNames.IdOf("roofEdge");
    private static readonly int lampsAround = PropertyNames.IdOf("lampsAround");
    private static readonly int time = PropertyNames.IdOf("time");
    private static readonly int groundHeight = PropertyNames.IdOf("groundHeight");
    private static readonly int isShadow = PropertyNames.IdOf("isShadow");
    private static readonly int lamps = PropertyNames.IdOf("lamps");
    private readonly HashSet<ShaderProgram> prepared = [];
    private CameraView view;
    private SceneLight light;
    private int slots;

    public ShaderProgram Program { get; private set; } = null!;

    /// <summary>Whether things cast shadows of their own shape; those of lamps are too soft for that.</summary>
    public bool HasSun => light.Spread <= 0f;

    public void Begin(in CameraView from)
    {
        view = from;
        light = Light.Gather();
        prepared.Clear();
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
    }

    public void Take(Material material, PropertySet? overrides)
    {
        SetState(material.Blending, material.Faces, material.WritesDepth);
        Use(material.Shader);
        Program.Set(isShadow, 0f);
        Program.Set(lightShare, 1f);
        SetAll(material, overrides);
    }

    /// <summary>The thing's own shape, flat on the ground, painted as ground that the light hardly reaches.</summary>
    public void TakeForShadow(Material caster, in ShadowGround ground)
    {
        SetState(Blending.Opaque, Faces.Both, writesDepth: true);
        Use(caster.Shader.ShadowOn(ground.Material.Shader));
        Program.Set(isShadow, 1f);
        Program.Set(lightShare, LeftInShadow);
        Program.Set(groundHeight, ground.Height);
        SetAll(ground.Material, ground.Overrides);
    }

    public void End()
    {
        Rlgl.DisableShader();
        for (int slot = BoneSlot; slot >= 0; slot--)
        {
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.DisableTexture();
        }

        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.SetCullFace(1);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    private void SetState(Blending blending, Faces faces, bool writesDepth)
    {
        if (blending == Blending.Opaque)
        {
            Rlgl.DisableColorBlend();
        }
        else
        {
            Rlgl.EnableColorBlend();
            Rlgl.SetBlendMode(blending == Blending.Alpha ? BlendMode.AlphaPremultiply : BlendMode.AddColors);
        }

        if (faces == Faces.Both) Rlgl.DisableBackfaceCulling();
        else Rlgl.EnableBackfaceCulling();
        // The left-handed view turns every triangle round, so the graphics card's front is our back.
        Rlgl.SetCullFace(faces == Faces.Back ^ view.IsTurnedOver ? 1 : 0);
        if (writesDepth && blending == Blending.Opaque) Rlgl.EnableDepthMask();
        else Rlgl.DisableDepthMask();
    }

    private void Use(ShaderProgram program)
    {
        Program = program;
        program.Use();
        slots = 0;
        if (!prepared.Add(program)) return;

        var air = Atmosphere.Current;
        program.Set(viewProjection, view.ViewProjection);
        program.Set(eye, view.Eye);
        program.Set(lightDirection, light.Direction);
        program.Set(lightColour, light.Colour);
        program.Set(skyLight, air.SkyLight);
        program.Set(groundLight, air.GroundLight);
        program.Set(fogColour, air.FogColour);
        program.Set(haze, air.Fog ? new Vector2(-air.FogStart, 1f) / (air.FogEnd - air.FogStart) : Vector2.Zero);
        program.Set(time, (float)GameTime.Now);
        program.Set(lampsAround, light.Spread > 0f ? 1f : 0f);
        program.Set(lamps, light.Lamps);
        if (air.Roof is { } roof) SetRoof(program, roof);
        else program.Set(roofEdge, Vector4.UnitZ);
    }

    /// <summary>Whatever is the same for the whole picture is worked out here and not for every pixel.</summary>
    private void SetRoof(ShaderProgram program, in RoofOpening roof)
    {
        var aside = new Vector2(light.Direction.X, light.Direction.Z) / light.Direction.Y;
        float loss = 1f / MathF.Max(0.1f, MathF.Max(roof.Softness, light.Spread));
        program.Set(roofHole, new Vector4(aside * roof.Height - roof.Centre, roof.HalfSize.X - roof.Radius, roof.HalfSize.Y - roof.Radius));
        program.Set(roofEdge, new Vector4(aside, 0.5f + roof.Radius * loss, loss));
        program.Set(roofOpening, new Vector4(roof.Centre, roof.HalfSize.X, roof.HalfSize.Y));
        program.Set(roofShape, new Vector2(roof.Radius, roof.Height));
    }

    private void SetAll(Material material, PropertySet? overrides)
    {
        SetValues(material.Shader.Defaults, material, overrides);
        SetValues(material, overrides);
        if (overrides is not null) SetValues(overrides);
    }

    /// <summary>Textures that others will replace are left out: the graphics card would have to keep them for nothing.</summary>
    private void SetValues(PropertySet set, PropertySet? winner = null, PropertySet? otherWinner = null)
    {
        foreach (var property in set.Properties)
        {
            if (property.Kind == PropertyKind.Texture && (winner?.Holds(property.Id) == true || otherWinner?.Holds(property.Id) == true)) continue;
            if (property.Kind == PropertyKind.Number) Program.Set(property.Id, property.Number.X);
            else if (property.Kind == PropertyKind.Vector) Program.Set(property.Id, property.Number);
            else SetTexture(property.Id, property.Texture.OrNone() ?? Texture.White);
        }
    }

    private void SetTexture(int property, Texture texture)
    {
        // A texture that has to go to the card first takes the slot in use, which may still be that of the one before.
        Rlgl.ActiveTextureSlot(slots);
        if (Program.Set(property, texture.GpuId, slots)) slots++;
    }
}
