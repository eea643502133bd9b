using Rewindle.Formatters;
using Whistlemark.Engine.Rendering;
using Flags = Rewindle.Formatters.ReplayMaterialSerializer.ReplayMaterialSerializeFlags;

namespace Rewindle.Recorders;

/// <summary>Records the colour of a surface, and where its texture lies on it.</summary>
public sealed class ReplayMaterial : ReplayRecordableBehaviour
{
    private static readonly ReplayMaterialSerializer sharedSerializer = new();

    private MaterialData last, target;
    private bool isMissing;
    private Flags updateFlags;

    /// <summary>The renderer whose material is recorded; without one, that of the same object.</summary>
    public Renderer? ObservedRenderer { get; set; }

    public Flags RecordFlags { get; set; } = Flags.SharedMaterial | Flags.Color;

    /// <summary>Which of the renderer's materials; -1 for the main one.</summary>
    public int MaterialIndex { get; set; } = -1;

    /// <summary>The material that is recorded: the shared one, or the renderer's own copy of it. None for a slot that it lacks.</summary>
    public Material? GetTargetMaterial()
    {
        int slot = MaterialIndex == -1 ? 0 : MaterialIndex;
        if (Observed(ObservedRenderer) is not { } renderer || slot < 0 || slot >= renderer.SharedMaterials.Length) return null;
        var shared = renderer.SharedMaterials[slot].OrNone();
        if (shared is null || (RecordFlags & Flags.SharedMaterial) != 0) return shared;
        var own = OwnMaterials.Of(shared, shared);
        if (own != shared) ApplyTargetMaterial(own);
        return own;
    }

    /// <summary>Gives the renderer another material in the same slot.</summary>
    public void ApplyTargetMaterial(Material material)
    {
        if (Observed(ObservedRenderer) is not { } renderer) return;
        // Others may have the same list.
        Material[] own = [.. renderer.SharedMaterials];
        own[Math.Max(MaterialIndex, 0)] = material;
        renderer.SharedMaterials = own;
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        if (GetTargetMaterial() is not { } material)
        {
            if (!isMissing)
                Log.Warn($"Replay material will not be recorded because the observed renderer does not have a material at slot '{MaterialIndex}'", this);
            isMissing = true;
            return;
        }

        isMissing = false;
        sharedSerializer.UpdateFromMaterial(material, RecordFlags);
        sharedSerializer.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        OnReplayReset();
        sharedSerializer.OnReplayDeserialize(state);
        updateFlags = sharedSerializer.SerializeFlags;
        target = new MaterialData(sharedSerializer.Color, sharedSerializer.MainTextureOffset, sharedSerializer.MainTextureScale);
    }

    protected internal override void OnReplayUpdate(float t)
    {
        if (updateFlags == Flags.None || GetTargetMaterial() is not { } material) return;
        float share = (RecordFlags & Flags.Interpolate) != 0 ? Scalars.Clamp01(t) : 1f;
        if ((updateFlags & Flags.Color) != 0) material.Colour = Colour.Lerp(last.Color, target.Color, share);
        if ((updateFlags & Flags.MainTextureOffset) != 0) material.MainTextureOffset = Vector2.Lerp(last.Offset, target.Offset, share);
        if ((updateFlags & Flags.MainTextureScale) != 0) material.MainTextureScale = Vector2.Lerp(last.Scale, target.Scale, share);
    }

    protected internal override void OnReplayReset() => last = target;

    private readonly record struct MaterialData(Colour Color, Vector2 Offset, Vector2 Scale);
}
