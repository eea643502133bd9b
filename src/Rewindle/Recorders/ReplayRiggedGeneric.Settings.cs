/*
 * Chooses, separately for the root and for the other parts, which axes of position, rotation and
 * scale are recorded and how precisely. RootSettings and BoneSettings bundle these choices.
 * Recording turns the bundles into serialize flags, and the replay decides by the same bundles
 * which values to move between snapshots and which to set at once.
 */
using Rewindle.Formatters;

namespace Rewindle.Recorders;

/// <summary>What is recorded of the root, which goes far, and of the parts that hang from it.</summary>
public sealed partial class ReplayRiggedGeneric
{
    public RecordAxisFlags ReplayRootBonePosition { get; set; } = RecordAxisFlags.XYZInterpolate;

    public RecordPrecision RootBonePositionPrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    public RecordAxisFlags ReplayRootBoneRotation { get; set; } = RecordAxisFlags.XYZInterpolate;

    public RecordPrecision RootBoneRotationPrecision { get; set; } = RecordPrecision.HalfPrecision16Bit;

    /// <summary>
    /// With None no axis is chosen in either pass of Apply, so the replay leaves the root's scale
    /// as it stands.
    /// </summary>
    public RecordAxisFlags ReplayRootBoneScale { get; set; } = RecordAxisFlags.None;

    public RecordPrecision RootBoneScalePrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    public RecordAxisFlags ReplayBonePosition { get; set; } = RecordAxisFlags.XYZInterpolate;

    public RecordPrecision BonePositionPrecision { get; set; } = RecordPrecision.HalfPrecision16Bit;

    public RecordAxisFlags ReplayBoneRotation { get; set; } = RecordAxisFlags.XYZInterpolate;

    public RecordPrecision BoneRotationPrecision { get; set; } = RecordPrecision.HalfPrecision16Bit;

    public RecordAxisFlags ReplayBoneScale { get; set; } = RecordAxisFlags.None;

    public RecordPrecision BoneScalePrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    /// <summary>
    /// Built anew on access, so a changed property counts from the next snapshot or replay step on.
    /// </summary>
    private AxisSettings RootSettings => new(ReplayRootBonePosition, RootBonePositionPrecision,
        ReplayRootBoneRotation, RootBoneRotationPrecision, ReplayRootBoneScale, RootBoneScalePrecision);

    private AxisSettings BoneSettings => new(ReplayBonePosition, BonePositionPrecision,
        ReplayBoneRotation, BoneRotationPrecision, ReplayBoneScale, BoneScalePrecision);
}
