using Rewindle.Formatters;
using Whistlemark.Engine.Rendering;
using Flags = Rewindle.Formatters.ReplayMaterialChangeSerializer.ReplayMaterialChangeSerializeFlags;

namespace Rewindle.Recorders;

/// <summary>Records which materials a renderer uses, out of those that it may use.</summary>
public sealed class ReplayMaterialChange : ReplayRecordableBehaviour
{
    private readonly ReplayMaterialChangeSerializer serializer = new();
    private readonly HashSet<string> reported = [];

    /// <summary>The renderer to record; without one, that of the same object.</summary>
    public Renderer? ObservedRenderer { get; set; }

    /// <summary>Shown where the recording had something that isn't available.</summary>
    public Material? DefaultMaterial { get; set; }

    public IReadOnlyList<Material> AvailableMaterials { get; set; } = [];

    public Flags RecordFlags { get; set; } = Flags.SharedMaterial;

    private bool RecordsAll => (RecordFlags & Flags.AllMaterials) != 0;

    private Renderer? Subject => Observed(ObservedRenderer);

    /// <summary>Place of a slot's material among the available ones; -1 for another. A slot that the renderer lacks stands for the main one.</summary>
    public int GetAssignedMaterialIndex(int slot)
    {
        if (Subject is not { SharedMaterials: { Length: > 0 } materials }) return -1;
        return ReplayMaterialChangeSerializer.GetMaterialIndex(AvailableMaterials, materials[(uint)slot < materials.Length ? slot : 0]);
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Subject is not { SharedMaterials: { Length: > 0 } materials }) return;
        serializer.SerializeFlags = RecordFlags;
        if (RecordsAll) serializer.SetActiveMaterials(AvailableMaterials, materials);
        else serializer.SetActiveMaterial(AvailableMaterials, materials[0]);
        serializer.OnReplaySerialize(state);
        for (int i = 0; i < serializer.MaterialIndexes.Count; i++)
        {
            if (serializer.MaterialIndexes[i] < 0 && reported.Add(materials[i].Name))
                Log.Warn($"Replay material change cannot be recorded. The specified '{materials[i]}' does not exist in the 'Available "
                    + "Materials' collection. The default material will be used during playback!", this);
        }
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        if (Subject is not { } renderer) return;
        serializer.OnReplayDeserialize(state);
        var active = new Material?[serializer.MaterialIndexes.Count];
        serializer.GetActiveMaterials(AvailableMaterials, active);
        var shown = renderer.SharedMaterials;
        for (int i = 0; i < active.Length; i++)
        {
            var now = i < shown.Length ? shown[i] : null;
            // Without anything to show instead, a slot keeps what it has: the others must not move up.
            active[i] ??= DefaultMaterial ?? now;
            if ((RecordFlags & Flags.SharedMaterial) == 0 && active[i] is { } wanted) active[i] = OwnMaterials.Of(wanted, now);
        }

        if (RecordsAll) renderer.SharedMaterials = [.. active.OfType<Material>()];
        else if (active.Length > 0) renderer.SharedMaterial = active[0];
    }
}
