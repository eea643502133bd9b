using Rewindle.Formatters;
using Whistlemark.Engine.Animation;

namespace Rewindle.Recorders;

/// <summary>
/// Records how a body stands instead of what it does. It takes more room than <see cref="ReplayAnimator"/> and needs no
/// motions in the replay: for bodies that are moved by hand.
/// </summary>
public sealed class ReplayRiggedHumanoid : ReplayRecordableBehaviour
{
    private static readonly ReplayRiggedHumanoidFormatter formatter = new();

    private readonly HumanPose current = new(), from = new(), to = new(), shown = new();

    /// <summary>The body to record; without one, that of the same object.</summary>
    public Animator? ObservedAnimator { get; set; }

    /// <summary>What the body's place is measured from; without a choice, the animator's own object.</summary>
    public Transform? ObservedRoot { get; set; }

    public RecordFullAxisFlags ReplayBodyPosition { get; set; } = RecordFullAxisFlags.XYZInterpolate;

    public RecordPrecision BodyPositionPrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    public RecordFullAxisFlags ReplayBodyRotation { get; set; } = RecordFullAxisFlags.XYZInterpolate;

    public RecordPrecision BodyRotationPrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    /// <summary>Joints move between two snapshots; otherwise they jump to each of them.</summary>
    public bool InterpolateMuscleValues { get; set; } = true;

    public RecordPrecision MuscleValuesPrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    public override ReplayFormatter Formatter => formatter;

    private Animator? Subject => Observed(ObservedAnimator);

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Subject is not { } animator) return;
        Read(animator);
        formatter.UpdateFromPose(current, ReplayRiggedHumanoidFormatter.GetSerializeFlags(
            ReplayBodyPosition, BodyPositionPrecision, ReplayBodyRotation, BodyRotationPrecision, MuscleValuesPrecision));
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        from.CopyFrom(to);
        formatter.OnReplayDeserialize(state);
        (to.Position, to.Rotation) = (formatter.BodyPosition, formatter.BodyRotation);
        for (int i = 0; i < Math.Min(to.Muscles.Length, formatter.MuscleValues.Count); i++) to.Muscles[i] = formatter.MuscleValues[i];
        Show(1f, moving: false);
    }

    protected override void OnFirstFrame()
    {
        if (Subject is null)
            Log.Warn($"Replay rigged humanoid '{this}' will not record or replay because the observed animator has not been assigned!", this);
    }

    protected internal override void OnReplayStart()
    {
        if (Subject is { } animator) Read(animator);
        from.CopyFrom(current);
        to.CopyFrom(current);
    }

    protected internal override void OnReplayUpdate(float t) => Show(Scalars.Clamp01(t), moving: true);

    protected internal override void OnReplayReset() => from.CopyFrom(to);

    private void Read(Animator animator)
    {
        animator.ReadPose(current);
        Measure(current, animator.Transform, ObservedRoot ?? animator.Transform);
    }

    /// <summary>The same place seen from another object.</summary>
    private static void Measure(HumanPose pose, Transform from, Transform to)
    {
        if (from == to) return;
        pose.Position = to.ToLocalPoint(from.ToWorldPoint(pose.Position));
        pose.Rotation = Quaternion.Conjugate(to.Rotation) * from.Rotation * pose.Rotation;
    }

    /// <summary>Puts the body between the last two snapshots: those parts of the pose that move, or those that jump.</summary>
    private void Show(float share, bool moving)
    {
        bool position = IsDue(ReplayBodyPosition), rotation = IsDue(ReplayBodyRotation), muscles = InterpolateMuscleValues == moving;
        if (position) current.Position = Vector3.Lerp(from.Position, to.Position, share);
        if (rotation) current.Rotation = Quaternion.Lerp(from.Rotation, to.Rotation, share);
        if (muscles)
            for (int i = 0; i < current.Muscles.Length; i++) current.Muscles[i] = Scalars.Blend(from.Muscles[i], to.Muscles[i], share);
        if (!(position || rotation || muscles) || Subject is not { } animator) return;
        shown.CopyFrom(current);
        Measure(shown, ObservedRoot ?? animator.Transform, animator.Transform);
        animator.ShowPose(shown);

        bool IsDue(RecordFullAxisFlags recorded) => (recorded & RecordFullAxisFlags.XYZ) != 0 && (recorded & RecordFullAxisFlags.Interpolate) != 0 == moving;
    }
}
