/*
 * Gives access to the held root and bone transforms part by part, and to the single settings
 * packed into SerializeFlags. Each group of settings starts at its own shift in that word: the
 * axis bits first, then a precision bit. The getters cut a value out with AxesAt or PrecisionAt,
 * and the setters go through Replace, which leaves the other groups alone, so they can be set in
 * any order. The Sync methods take their axes from the same word, so it must be set or read before
 * they are called.
 */
namespace Rewindle.Formatters;

/// <summary>What is held, part by part, and the flag word, one setting at a time.</summary>
public sealed partial class ReplayRiggedGenericFormatter
{
    /// <summary>
    /// Distance from the start of a group to its precision bit, just above the three axis bits.
    /// </summary>
    private const int PrecisionOffset = 3;
    /// <summary>
    /// The root's groups are laid out like the bones', only moved up by RootShift, so the two
    /// shifts add up.
    /// </summary>
    private const int RootRotationShift = RootShift + RotationShift;
    private const int RootScaleShift = RootShift + ScaleShift;

    public Vector3 RootPosition => RootBoneTransform.Position;

    public Quaternion RootRotation => RootBoneTransform.Rotation;

    public Vector3 RootScale => RootBoneTransform.Scale;

    public int BoneCount => BoneTransforms.Count;

    public RecordAxisFlags RootPositionAxis { get => AxesAt(RootShift); set => SetAxes(RootShift, value); }

    public RecordPrecision RootPositionPrecision { get => PrecisionAt(RootShift); set => SetPrecision(RootShift, value); }

    public RecordAxisFlags RootRotationAxis { get => AxesAt(RootRotationShift); set => SetAxes(RootRotationShift, value); }

    public RecordPrecision RootRotationPrecision { get => PrecisionAt(RootRotationShift); set => SetPrecision(RootRotationShift, value); }

    public RecordAxisFlags RootScaleAxis { get => AxesAt(RootScaleShift); set => SetAxes(RootScaleShift, value); }

    public RecordAxisFlags BonePositionAxis { get => AxesAt(0); set => SetAxes(0, value); }

    public RecordPrecision BonePositionPrecision { get => PrecisionAt(0); set => SetPrecision(0, value); }

    public RecordAxisFlags BoneRotationAxis { get => AxesAt(RotationShift); set => SetAxes(RotationShift, value); }

    public RecordPrecision BoneRotationPrecision { get => PrecisionAt(RotationShift); set => SetPrecision(RotationShift, value); }

    public RecordAxisFlags BoneScaleAxis { get => AxesAt(ScaleShift); set => SetAxes(ScaleShift, value); }

    public RecordPrecision BoneScalePrecision { get => PrecisionAt(ScaleShift); set => SetPrecision(ScaleShift, value); }

    public BoneTransform GetBoneTransform(int index) => BoneTransforms[index];

    public Vector3 GetBonePosition(int index) => BoneTransforms[index].Position;

    public Quaternion GetBoneRotation(int index) => BoneTransforms[index].Rotation;

    public Vector3 GetBoneScale(int index) => BoneTransforms[index].Scale;

    /// <summary>
    /// Passes no axes for rotation and scale, so that only the position is applied; the methods
    /// below do the same for their own part.
    /// </summary>
    public void SyncRootBoneTransformPosition(Transform sync) => RootBoneTransform.Sync(sync, (int)RootPositionAxis, Axes.None, Axes.None);

    public void SyncRootBoneTransformRotation(Transform sync) => RootBoneTransform.Sync(sync, Axes.None, (int)RootRotationAxis, Axes.None);

    public void SyncRootBoneTransformScale(Transform sync) => RootBoneTransform.Sync(sync, Axes.None, Axes.None, (int)RootScaleAxis);

    public void SyncBoneTransformPosition(Transform sync, int index) => BoneTransforms[index].Sync(sync, (int)BonePositionAxis, Axes.None, Axes.None);

    public void SyncBoneTransformRotation(Transform sync, int index) => BoneTransforms[index].Sync(sync, Axes.None, (int)BoneRotationAxis, Axes.None);

    public void SyncBoneTransformScale(Transform sync, int index) => BoneTransforms[index].Sync(sync, Axes.None, Axes.None, (int)BoneScaleAxis);

    /// <summary>
    /// The shift binds tighter than the mask: the group is moved down to bit 0 first and then cut
    /// off from those above it.
    /// </summary>
    private RecordAxisFlags AxesAt(int shift) => (RecordAxisFlags)((uint)SerializeFlags >> shift & Axes.All);

    private RecordPrecision PrecisionAt(int shift) => (RecordPrecision)((uint)SerializeFlags >> (shift + PrecisionOffset) & 1);

    /// <summary>
    /// Bits outside XYZ are dropped first, as they would otherwise land in the precision bit or the
    /// next group.
    /// </summary>
    private void SetAxes(int shift, RecordAxisFlags axes) => Replace(shift, Axes.All, (uint)(axes & RecordAxisFlags.XYZ));

    /// <summary>
    /// The value is not masked, so it must be 0 or 1 to stay within its single bit.
    /// </summary>
    private void SetPrecision(int shift, RecordPrecision precision) => Replace(shift + PrecisionOffset, 1, (uint)precision);

    /// <summary>
    /// Clears the old bits under the mask before adding the new ones; a plain "or" could never
    /// switch a setting off. Setting precision 0 at shift 0 on a word of 15 clears bit 3 and leaves
    /// 7.
    /// </summary>
    private void Replace(int shift, uint mask, uint value) =>
        SerializeFlags = (ReplayRiggedGenericSerializeFlags)((uint)SerializeFlags & ~(mask << shift) | value << shift);
}
