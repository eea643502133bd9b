using Rewindle.Formatters;
using BoneTransform = Rewindle.Formatters.ReplayRiggedGenericFormatter.BoneTransform;

namespace Rewindle.Recorders;

/// <summary>Records a jointed thing as the places of its parts, such as a flag on its pole or a trolley with wheels.</summary>
public sealed class ReplayRiggedGeneric : ReplayRecordableBehaviour
{
    private static readonly ReplayRiggedGenericFormatter formatter = new();

    private readonly List<BoneTransform> last = [];
    private readonly List<BoneTransform> target = [];
    private BoneTransform lastRoot = BoneTransform.AtRest, targetRoot = BoneTransform.AtRest;

    public AxisSettings RootSettings { get; set; } = new(
        RecordAxisFlags.XYZInterpolate, RecordPrecision.FullPrecision32Bit, RecordAxisFlags.XYZInterpolate, RecordPrecision.HalfPrecision16Bit);

    public AxisSettings BoneSettings { get; set; } = new(
        RecordAxisFlags.XYZInterpolate, RecordPrecision.HalfPrecision16Bit, RecordAxisFlags.XYZInterpolate, RecordPrecision.HalfPrecision16Bit);

    /// <summary>The part from which the others hang; without one, the object itself.</summary>
    public Transform? ObservedRootBone { get; set; }

    public IReadOnlyList<Transform> ObservedBones { get; set; } = [];

    public override ReplayFormatter Formatter => formatter;

    private Transform Root => ObservedRootBone ?? Transform;

    public override void OnReplaySerialize(ReplayState state)
    {
        if (ObservedBones.Count == 0) return;
        formatter.UpdateFromTransforms(Root, ObservedBones, ReplayRiggedGenericFormatter.GetSerializeFlags(ObservedBones.Count, RootSettings, BoneSettings));
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        formatter.OnReplayDeserialize(state);
        if (formatter.BoneTransforms.Count != ObservedBones.Count)
        {
            Log.Warn($"Replay rigged generic '{this}' deserialization state does not match current observed bones collection! Replay may fail", this);
            return;
        }

        OnReplayReset();
        targetRoot = formatter.RootBoneTransform;
        target.Clear();
        target.AddRange(formatter.BoneTransforms);
        Apply(1f, moving: false);
    }

    protected override void OnFirstFrame()
    {
        if (ObservedBones.Count == 0)
            Log.Warn($"Replay rigged generic '{this}' will not record or replay because the observed bones has not been assigned!", this);
    }

    protected internal override void OnReplayUpdate(float t) => Apply(Scalars.Clamp01(t), moving: true);

    protected internal override void OnReplayReset()
    {
        lastRoot = targetRoot;
        last.Clear();
        last.AddRange(target);
    }

    /// <summary>Puts all parts between the last two snapshots: those values that move, or those that jump.</summary>
    private void Apply(float share, bool moving)
    {
        if (target.Count != ObservedBones.Count || target.Count == 0) return;
        Apply(Root, lastRoot, targetRoot, RootSettings);
        for (int i = 0; i < target.Count; i++) Apply(ObservedBones[i], i < last.Count ? last[i] : target[i], target[i], BoneSettings);

        void Apply(Transform part, in BoneTransform from, in BoneTransform to, in AxisSettings settings)
        {
            if (AxesOf(settings.Position) is > 0 and var position) part.LocalPosition = Axes.Take(part.LocalPosition, Vector3.Lerp(from.Position, to.Position, share), position);
            if (AxesOf(settings.Rotation) is > 0 and var rotation) part.LocalRotation = Axes.Take(part.LocalRotation, Quaternion.Lerp(from.Rotation, to.Rotation, share), rotation);
            if (AxesOf(settings.Scale) is > 0 and var scale) part.LocalScale = Axes.Take(part.LocalScale, Vector3.Lerp(from.Scale, to.Scale, share), scale);
        }

        int AxesOf(RecordAxisFlags recorded) => (recorded & RecordAxisFlags.Interpolate) != 0 == moving ? (int)(recorded & RecordAxisFlags.XYZ) : Axes.None;
    }
}
