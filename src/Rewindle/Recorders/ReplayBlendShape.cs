/*
 * Shape weights of a skinned body go through one static formatter, which is filled and used up
 * within a single call. Deserializing copies what it read into this recorder's own lists, the
 * earlier snapshot in one and the newer in the other, and OnReplayUpdate blends between them.
 */
using Rewindle.Formatters;
using Whistlemark.Engine.Rendering;

namespace Rewindle.Recorders;

/// <summary>Records how a body is bent by its shapes, such as a face that smiles.</summary>
public sealed class ReplayBlendShape : ReplayRecordableBehaviour
{
    private static readonly ReplayBlendShapeFormatter formatter = new();

    private readonly List<float> lastWeights = [];
    private readonly List<float> targetWeights = [];

    /// <summary>The body to record; without one, that of the same object.</summary>
    public SkinnedRenderer? ObservedSkinnedMeshRenderer { get; set; }

    /// <summary>Moves between two snapshots; otherwise the body jumps to each of them.</summary>
    public bool Interpolate { get; set; } = true;

    private SkinnedRenderer? Body => Observed(ObservedSkinnedMeshRenderer) is { Model: not null, Enabled: true } body ? body : null;

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Body is not { } body) return;
        formatter.UpdateFromSkinnedRenderer(body, ReplayBlendShapeFormatter.ReplayBlendShapeSerializeFlags.None);
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        // Must run before the target is overwritten: the old target becomes the start of the next
        // blend.
        OnReplayReset();
        formatter.OnReplayDeserialize(state);
        targetWeights.Clear();
        targetWeights.AddRange(formatter.BlendWeights);
        // Without interpolation the weights are put on the body here, once for each snapshot,
        // since OnReplayUpdate then returns at once.
        if (!Interpolate && Body is { } body) formatter.SyncSkinnedRenderer(body);
    }

    protected override void OnFirstFrame()
    {
        if (Body is null)
            Log.Warn($"Replay blend shape '{this}' will not record or replay because the observed skinned mesh renderer has not been "
                + "assigned or does not have a mesh assigned", this);
    }

    protected internal override void OnReplayUpdate(float t)
    {
        // A snapshot with fewer weights than the body has shapes moves nothing; surplus weights
        // are ignored.
        if (!Interpolate || Body is not { } body || targetWeights.Count < body.ShapeWeights.Length) return;
        // A shape that the earlier snapshot lacks starts from its own target.
        for (int i = 0; i < body.ShapeWeights.Length; i++)
            body.ShapeWeights[i] = Scalars.Blend(i < lastWeights.Count ? lastWeights[i] : targetWeights[i], targetWeights[i], t);
    }

    protected internal override void OnReplayReset()
    {
        lastWeights.Clear();
        lastWeights.AddRange(targetWeights);
    }
}
