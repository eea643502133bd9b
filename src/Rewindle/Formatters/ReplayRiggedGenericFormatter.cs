/*
 * Records the local position, rotation and scale of a root and its bones, and puts them back on
 * transforms. One flag word steers all of it: GetSerializeFlags packs the chosen axes and
 * precisions, UpdateFromTransforms stores the word with the values, and writing, reading and
 * syncing take their axes from it. The word goes into the state first, because a reader can't tell
 * which values follow without it. Root and bones use the same twelve-bit layout, so BoneTransform
 * handles both once RootBits or BoneBits has cut out the right part.
 */
namespace Rewindle.Formatters;

/// <summary>Where the parts of a jointed thing are, each within its parent.</summary>
public sealed partial class ReplayRiggedGenericFormatter : ReplayFormatter
{
    /// <summary>Each axis group has three flags side by side and one for low precision after them.</summary>
    [Flags]
    public enum ReplayRiggedGenericSerializeFlags : uint
    {
        None = 0,
        PosX = 1,
        PosY = 2,
        PosZ = 4,
        PosXYZ = PosX | PosY | PosZ,
        LowPrecisionPos = 8,
        /// <summary>
        /// The twelve bits of a part are three groups of four: position from bit 0, rotation from
        /// bit 4, scale from bit 8. RotY is thus 2 &lt;&lt; 4 = 32.
        /// </summary>
        RotX = PosX << RotationShift,
        RotY = PosY << RotationShift,
        RotZ = PosZ << RotationShift,
        RotXYZ = RotX | RotY | RotZ,
        LowPrecisionRot = 8 << RotationShift,
        ScaX = PosX << ScaleShift,
        ScaY = PosY << ScaleShift,
        ScaZ = PosZ << ScaleShift,
        ScaXYZ = ScaX | ScaY | ScaZ,
        LowPrecisionSca = 8 << ScaleShift,
        /// <summary>
        /// Bit 12 lies between the bone settings in bits 0 to 11 and the root settings in bits 13
        /// to 24, which is why RootShift is 13.
        /// </summary>
        HasBones = 4096,
        RootPosX = PosX << RootShift,
        RootPosY = PosY << RootShift,
        RootPosZ = PosZ << RootShift,
        RootPosXYZ = RootPosX | RootPosY | RootPosZ,
        RootLowPrecisionPos = LowPrecisionPos << RootShift,
        RootRotX = RotX << RootShift,
        RootRotY = RotY << RootShift,
        RootRotZ = RotZ << RootShift,
        RootRotXYZ = RootRotX | RootRotY | RootRotZ,
        RootLowPrecisionRot = LowPrecisionRot << RootShift,
        RootScaX = ScaX << RootShift,
        RootScaY = ScaY << RootShift,
        RootScaZ = ScaZ << RootShift,
        RootScaXYZ = RootScaX | RootScaY | RootScaZ,
        RootLowPrecisionSca = LowPrecisionSca << RootShift,
    }

    private const int RotationShift = 4;
    private const int ScaleShift = 8;
    private const int RootShift = 13;

    [ReplayTokenSerialize("Serialize Flags")]
    public ReplayRiggedGenericSerializeFlags SerializeFlags { get; private set; }

    /// <summary>
    /// Starts at rest, since reading hands the present value on as the fallback for axes that the
    /// flags leave out.
    /// </summary>
    [ReplayTokenSerialize("Root Bone Transform")]
    public BoneTransform RootBoneTransform { get; private set; } = BoneTransform.AtRest;

    [ReplayTokenSerialize("Bone Transforms")]
    public List<BoneTransform> BoneTransforms { get; } = [];

    /// <summary>
    /// The bones share one group of settings and the root has its own. HasBones depends on the
    /// count alone, so it is set even when no bone axis is chosen.
    /// </summary>
    public static ReplayRiggedGenericSerializeFlags GetSerializeFlags(int boneCount, in AxisSettings root, in AxisSettings bones) =>
        (ReplayRiggedGenericSerializeFlags)(Bits(bones) | Bits(root) << RootShift) | (boneCount > 0 ? ReplayRiggedGenericSerializeFlags.HasBones : 0);

    public void UpdateFromTransforms(Transform root, IReadOnlyList<Transform> from, ReplayRiggedGenericSerializeFlags flags)
    {
        // The values below are copied whatever the flags say; the flags narrow them down only when
        // they are written or synced.
        SerializeFlags = flags;
        RootBoneTransform = BoneTransform.Of(root);
        BoneTransforms.Clear();
        for (int i = 0; i < from.Count; i++) BoneTransforms.Add(BoneTransform.Of(from[i]));
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        state.Write((uint)SerializeFlags);
        RootBoneTransform.Write(state, RootBits(SerializeFlags));
        if ((SerializeFlags & ReplayRiggedGenericSerializeFlags.HasBones) == 0) return;
        state.Write((ushort)BoneTransforms.Count);
        foreach (var bone in BoneTransforms) bone.Write(state, BoneBits(SerializeFlags));
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        SerializeFlags = (ReplayRiggedGenericSerializeFlags)state.ReadUInt32();
        // The root falls back on what it held before. The bones below fall back on AtRest instead,
        // because their list has been emptied and holds no earlier values.
        RootBoneTransform = BoneTransform.Read(state, RootBoneTransform, RootBits(SerializeFlags));
        BoneTransforms.Clear();
        if ((SerializeFlags & ReplayRiggedGenericSerializeFlags.HasBones) == 0) return;
        for (int left = state.ReadUInt16(); left > 0; left--) BoneTransforms.Add(BoneTransform.Read(state, BoneTransform.AtRest, BoneBits(SerializeFlags)));
    }

    /// <summary>Puts a jointed thing as the formatter says; the bones only when there are as many of them.</summary>
    public void SyncTransforms(Transform root, IReadOnlyList<Transform> sync)
    {
        SyncTransform(root, RootBoneTransform, root: true);
        // Bones are matched by index alone, so the list must come in the order in which it was
        // recorded.
        if (sync.Count != BoneTransforms.Count) return;
        for (int i = 0; i < sync.Count; i++) SyncTransform(sync[i], BoneTransforms[i], root: false);
    }

    /// <summary>Puts one part where it belongs, as far as the root or the other bones are recorded.</summary>
    public void SyncTransform(Transform sync, in BoneTransform transform, bool root)
    {
        uint bits = root ? RootBits(SerializeFlags) : BoneBits(SerializeFlags);
        transform.Sync(sync, BoneTransform.PositionAxes(bits), BoneTransform.RotationAxes(bits), BoneTransform.ScaleAxes(bits));
    }

    internal static uint BoneBits(ReplayRiggedGenericSerializeFlags flags) => (uint)flags & 0xFFF;

    /// <summary>
    /// The shift comes before the mask, so the root's settings land where a bone's would be:
    /// RootRotY is 262144, and 262144 &gt;&gt; 13 = 32, the value of RotY.
    /// </summary>
    internal static uint RootBits(ReplayRiggedGenericSerializeFlags flags) => (uint)flags >> RootShift & 0xFFF;

    private static uint Bits(in AxisSettings settings) =>
        Group(settings.Position, settings.PositionPrecision)
        | Group(settings.Rotation, settings.RotationPrecision) << RotationShift
        | Group(settings.Scale, settings.ScalePrecision) << ScaleShift;

    /// <summary>
    /// Bits 0 to 2 hold the axes and bit 3 the precision: axes 5 at half precision give 5 | 8 = 13.
    /// The axis bits are cast as they are, so RecordAxisFlags has to number them as PosX, PosY and
    /// PosZ do.
    /// </summary>
    private static uint Group(RecordAxisFlags axes, RecordPrecision precision) =>
        (uint)(axes & RecordAxisFlags.XYZ) | (precision == RecordPrecision.HalfPrecision16Bit ? 8u : 0u);

    /// <summary>A part's place within its parent.</summary>
    public readonly record struct BoneTransform(
        [property: ReplayTokenSerialize("Position")] Vector3 Position,
        [property: ReplayTokenSerialize("Rotation")] Quaternion Rotation,
        [property: ReplayTokenSerialize("Scale")] Vector3 Scale) : IReplayTokenSerialize
    {
        /// <summary>
        /// Not the same as the struct's default value, whose rotation and scale would be all zeros.
        /// </summary>
        public static readonly BoneTransform AtRest = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

        public static BoneTransform Of(Transform transform) => new(transform.LocalPosition, transform.LocalRotation, transform.LocalScale);

        internal static BoneTransform Read(ReplayState state, BoneTransform otherwise, uint bits) => new(
            Axes.Read(state, otherwise.Position, PositionAxes(bits), (bits & 8) != 0),
            Axes.Read(state, otherwise.Rotation, RotationAxes(bits), (bits >> RotationShift & 8) != 0),
            Axes.Read(state, otherwise.Scale, ScaleAxes(bits), (bits >> ScaleShift & 8) != 0));

        /// <summary>
        /// Read has to take the three values in this same order with the same bits, since nothing
        /// in the data marks where one ends.
        /// </summary>
        internal void Write(ReplayState state, uint bits)
        {
            Axes.Write(state, Position, PositionAxes(bits), (bits & 8) != 0);
            Axes.Write(state, Rotation, RotationAxes(bits), (bits >> RotationShift & 8) != 0);
            Axes.Write(state, Scale, ScaleAxes(bits), (bits >> ScaleShift & 8) != 0);
        }

        internal static BoneTransform Lerp(in BoneTransform from, in BoneTransform to, float share) => new(
            Vector3.Lerp(from.Position, to.Position, share), Quaternion.Lerp(from.Rotation, to.Rotation, share), Vector3.Lerp(from.Scale, to.Scale, share));

        /// <summary>Puts a part where it belongs, on the given axes.</summary>
        internal void Sync(Transform sync, int position, int rotation, int scale)
        {
            if (position != Axes.None) sync.LocalPosition = Axes.Take(sync.LocalPosition, Position, position);
            if (rotation != Axes.None) sync.LocalRotation = Axes.Take(sync.LocalRotation, Rotation, rotation);
            if (scale != Axes.None) sync.LocalScale = Axes.Take(sync.LocalScale, Scale, scale);
        }

        internal static int PositionAxes(uint bits) => (int)bits & Axes.All;

        internal static int RotationAxes(uint bits) => (int)(bits >> RotationShift) & Axes.All;

        internal static int ScaleAxes(uint bits) => (int)(bits >> ScaleShift) & Axes.All;
    }
}
