/*
 * Records the root and the observed bones through a formatter, and puts them back in the replay. A
 * loaded snapshot becomes the target while the former target becomes the start; values that jump
 * are set at once, and OnReplayUpdate moves the others from start to target. Bones are matched by
 * their index alone, so ObservedBones must have the same order in the recording and in the replay.
 * If none are assigned by the first frame, they are detected.
 */
using Rewindle.Formatters;
using BoneTransform = Rewindle.Formatters.ReplayRiggedGenericFormatter.BoneTransform;

namespace Rewindle.Recorders;

/// <summary>Records a jointed thing as the places of its parts, such as a flag on its pole or a trolley with wheels.</summary>
public sealed partial class ReplayRiggedGeneric : ReplayRecordableBehaviour
{
    /// <summary>
    /// Shared by all recorders of this class, so its contents count only within one call: they are
    /// filled and written at once, or read and copied out at once.
    /// </summary>
    private static readonly ReplayRiggedGenericFormatter formatter = new();

    private readonly List<BoneTransform> last = [];
    private readonly List<BoneTransform> target = [];
    private BoneTransform lastRoot = BoneTransform.AtRest, targetRoot = BoneTransform.AtRest;

    /// <summary>The part from which the others hang; without one, the object itself.</summary>
    public Transform? ObservedRootBone { get; set; }

    public IReadOnlyList<Transform> ObservedBones { get; set; } = [];

    public override ReplayFormatter Formatter => formatter;

    private Transform Root => ObservedRootBone ?? Transform;

    public override void OnReplaySerialize(ReplayState state)
    {
        // Without bones nothing is written, not even the root.
        if (ObservedBones.Count == 0) return;
        formatter.UpdateFromTransforms(Root, ObservedBones, ReplayRiggedGenericFormatter.GetSerializeFlags(ObservedBones.Count, RootSettings, BoneSettings));
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        formatter.OnReplayDeserialize(state);
        // Leaving here keeps the former start and target, so the parts still move between the
        // snapshots loaded before.
        if (formatter.BoneTransforms.Count != ObservedBones.Count)
        {
            Log.Warn($"Replay rigged generic '{this}' deserialization state does not match current observed bones collection! Replay may fail", this);
            return;
        }

        // Has to come before the target is overwritten, as it saves the old target as the new
        // start.
        OnReplayReset();
        targetRoot = formatter.RootBoneTransform;
        target.Clear();
        target.AddRange(formatter.BoneTransforms);
        // A share of 1 gives the target itself; only the values that jump are set here.
        Apply(1f, moving: false);
    }

    protected override void OnFirstFrame()
    {
        if (ObservedBones.Count == 0) AutoDetectRigBones();
    }

    protected internal override void OnReplayUpdate(float t) => Apply(Scalars.Clamp01(t), moving: true);

    protected internal override void OnReplayReset()
    {
        // With start and target equal, updates give the same place whatever the time, until
        // another snapshot is loaded.
        lastRoot = targetRoot;
        last.Clear();
        last.AddRange(target);
    }

    /// <summary>Puts all parts between the last two snapshots: those values that move, or those that jump.</summary>
    private void Apply(float share, bool moving)
    {
        // Holds before the first snapshot, and when the bones were replaced by another number of
        // them.
        if (target.Count != ObservedBones.Count || target.Count == 0) return;
        Apply(Root, lastRoot, targetRoot, RootSettings);
        // After the first snapshot there is no start for the bones yet, so the target serves as
        // both ends and they don't move.
        for (int i = 0; i < target.Count; i++) Apply(ObservedBones[i], i < last.Count ? last[i] : target[i], target[i], BoneSettings);

        void Apply(Transform part, in BoneTransform from, in BoneTransform to, in AxisSettings settings)
        {
            BoneTransform.Lerp(from, to, share).Sync(part, AxesOf(settings.Position), AxesOf(settings.Rotation), AxesOf(settings.Scale));
        }

        // Compares whether Interpolate is set with the pass that asks. X with Interpolate gives X
        // when moving is true and no axis when it is false; X alone gives the reverse.
        int AxesOf(RecordAxisFlags recorded) => (recorded & RecordAxisFlags.Interpolate) != 0 == moving ? (int)(recorded & RecordAxisFlags.XYZ) : Axes.None;
    }
}
