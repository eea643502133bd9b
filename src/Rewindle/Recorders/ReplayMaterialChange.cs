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

    private Renderer? Subject => Observed(ObservedRenderer);

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Subject is not { SharedMaterials.Length: > 0 } renderer) return;
        var active = renderer.SharedMaterials.AsSpan(0, (RecordFlags & Flags.AllMaterials) != 0 ? renderer.SharedMaterials.Length : 1);
        serializer.SetActiveMaterials(AvailableMaterials, active, RecordFlags);
        serializer.OnReplaySerialize(state);
        for (int i = 0; i < active.Length; i++)
        {
            if (serializer.MaterialIndexes[i] < 0 && reported.Add(active[i].Name))
                Log.Warn($"Replay material change cannot be recorded. The specified '{active[i]}' does not exist in the 'Available Materials' collection. The default material will be used during playback!", this);
        }
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        if (Subject is not { } renderer) return;
        serializer.OnReplayDeserialize(state);
        if ((RecordFlags & Flags.AllMaterials) != 0) renderer.SharedMaterials = [.. serializer.MaterialIndexes.Select(MaterialAt).OfType<Material>()];
        else renderer.SharedMaterial = MaterialAt(serializer.MaterialIndexes[0]);
    }

    private Material? MaterialAt(int index) => index >= 0 && index < AvailableMaterials.Count ? AvailableMaterials[index] : DefaultMaterial;
}
