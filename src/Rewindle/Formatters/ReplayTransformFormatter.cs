/*
 * Holds one transform's position, rotation and scale together with a flag word that says which
 * axes count, in which space and at which precision. UpdateFromTransform fills it from a
 * transform, OnReplaySerialize and OnReplayDeserialize carry it through a state, and the
 * SyncTransform methods put it on a transform. The word is written and read first, as the masks
 * for the three values come from it. The static Sync methods work on values handed in, so they can
 * also serve callers that hold no formatter.
 */
namespace Rewindle.Formatters;

/// <summary>Position, rotation and scale of an object, as far as they are recorded.</summary>
public sealed partial class ReplayTransformFormatter : ReplayFormatter
{
    [Flags]
    public enum ReplayTransformSerializeFlags : ushort
    {
        None = 0,
        PosX = 1,
        PosY = 2,
        PosZ = 4,
        PosXYZ = PosX | PosY | PosZ,
        /// <summary>
        /// A group is five bits wide: three axes, then the space, then the precision. RotationShift
        /// and ScaleShift have to match this layout, since the axis masks are found by shifting the
        /// word.
        /// </summary>
        LocalPos = 8,
        LowPrecisionPos = 16,
        RotX = 32,
        RotY = 64,
        RotZ = 128,
        RotXYZ = RotX | RotY | RotZ,
        LocalRot = 256,
        LowPrecisionRot = 512,
        ScaX = 1024,
        ScaY = 2048,
        ScaZ = 4096,
        ScaXYZ = ScaX | ScaY | ScaZ,
        /// <summary>
        /// GetSerializeFlags doesn't set this bit, and scale is taken from and put on LocalScale
        /// whether it is set or not.
        /// </summary>
        LocalSca = 8192,
        LowPrecisionSca = 16384,
    }

    private const int RotationShift = 5;
    private const int ScaleShift = 10;

    [ReplayTokenSerialize("Flags")]
    public ReplayTransformSerializeFlags SerializeFlags { get; private set; }

    [ReplayTokenSerialize("Pos")]
    public Vector3 Position { get; private set; }

    /// <summary>
    /// Starts as identity because a default quaternion is all zeros, and the first read hands the
    /// present value on as its fallback.
    /// </summary>
    [ReplayTokenSerialize("Rot")]
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    [ReplayTokenSerialize("Sca")]
    public Vector3 Scale { get; private set; } = Vector3.One;

    /// <summary>
    /// World space and full precision have no bits of their own; they are what an absent bit means.
    /// Position axes 7 in local space at half precision, with rotation axes 2 in world space at
    /// full precision and no scale, give 7 | 8 | 16 | 64 = 95.
    /// </summary>
    public static ReplayTransformSerializeFlags GetSerializeFlags(RecordAxisFlags position, RecordAxisFlags rotation, RecordAxisFlags scale,
        RecordSpace positionSpace, RecordSpace rotationSpace,
        RecordPrecision positionPrecision, RecordPrecision rotationPrecision, RecordPrecision scalePrecision)
    {
        // The masks keep stray bits of an axis setting from spilling into the space and precision
        // bits next to it.
        int axes = (int)(position & RecordAxisFlags.XYZ)
            | (int)(rotation & RecordAxisFlags.XYZ) << RotationShift
            | (int)(scale & RecordAxisFlags.XYZ) << ScaleShift;
        return (ReplayTransformSerializeFlags)axes
            | When(positionSpace == RecordSpace.Local, ReplayTransformSerializeFlags.LocalPos)
            | When(rotationSpace == RecordSpace.Local, ReplayTransformSerializeFlags.LocalRot)
            | When(positionPrecision == RecordPrecision.HalfPrecision16Bit, ReplayTransformSerializeFlags.LowPrecisionPos)
            | When(rotationPrecision == RecordPrecision.HalfPrecision16Bit, ReplayTransformSerializeFlags.LowPrecisionRot)
            | When(scalePrecision == RecordPrecision.HalfPrecision16Bit, ReplayTransformSerializeFlags.LowPrecisionSca);

        static ReplayTransformSerializeFlags When(bool condition, ReplayTransformSerializeFlags flag) => condition ? flag : 0;
    }

    public void UpdateFromTransform(Transform from, ReplayTransformSerializeFlags flags)
    {
        SerializeFlags = flags;
        // A value without a recorded axis isn't refreshed and keeps what it held before. One axis
        // is enough to take the whole value; the mask is applied to the others only on writing or
        // syncing.
        if (PositionAxes(flags) != Axes.None) Position = PositionOf(from, flags);
        if (RotationAxes(flags) != Axes.None) Rotation = RotationOf(from, flags);
        if (ScaleAxes(flags) != Axes.None) Scale = from.LocalScale;
    }

    /// <summary>Where it stands in the world and how it is turned, exactly.</summary>
    public void UpdateFromTransform(Transform from, bool includeScale) =>
        UpdateFromTransform(from, ReplayTransformSerializeFlags.PosXYZ | ReplayTransformSerializeFlags.RotXYZ
            | (includeScale ? ReplayTransformSerializeFlags.ScaXYZ : 0));

    public void UpdateFromTransform(Transform from, RecordAxisFlags position, RecordAxisFlags rotation, RecordAxisFlags scale,
        RecordSpace positionSpace, RecordSpace rotationSpace,
        RecordPrecision positionPrecision, RecordPrecision rotationPrecision, RecordPrecision scalePrecision) =>
        UpdateFromTransform(from, GetSerializeFlags(position, rotation, scale,
            positionSpace, rotationSpace, positionPrecision, rotationPrecision, scalePrecision));

    public override void OnReplaySerialize(ReplayState state)
    {
        state.Write((ushort)SerializeFlags);
        Axes.Write(state, Position, PositionAxes(SerializeFlags), Has(ReplayTransformSerializeFlags.LowPrecisionPos));
        Axes.Write(state, Rotation, RotationAxes(SerializeFlags), Has(ReplayTransformSerializeFlags.LowPrecisionRot));
        Axes.Write(state, Scale, ScaleAxes(SerializeFlags), Has(ReplayTransformSerializeFlags.LowPrecisionSca));
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        SerializeFlags = (ReplayTransformSerializeFlags)state.ReadUInt16();
        // Axes that the flags leave out fall back on the value held so far, so the result can
        // depend on earlier reads or updates.
        Position = Axes.Read(state, Position, PositionAxes(SerializeFlags), Has(ReplayTransformSerializeFlags.LowPrecisionPos));
        Rotation = Axes.Read(state, Rotation, RotationAxes(SerializeFlags), Has(ReplayTransformSerializeFlags.LowPrecisionRot));
        Scale = Axes.Read(state, Scale, ScaleAxes(SerializeFlags), Has(ReplayTransformSerializeFlags.LowPrecisionSca));
    }

    /// <summary>Puts a transform where the formatter says.</summary>
    public void SyncTransform(Transform sync) => SyncTransform(sync, SerializeFlags);

    /// <summary>
    /// These flags replace the stored ones for axes and space, but the held values aren't
    /// converted. Pass the space in which they were taken.
    /// </summary>
    public void SyncTransform(Transform sync, ReplayTransformSerializeFlags flags)
    {
        SyncTransformPosition(sync, flags);
        SyncTransformRotation(sync, flags);
        SyncTransformScale(sync, flags);
    }

    public void SyncTransformPosition(Transform sync) => SyncTransformPosition(sync, SerializeFlags);

    public void SyncTransformPosition(Transform sync, ReplayTransformSerializeFlags flags) => SyncPosition(sync, Position, flags);

    public void SyncTransformRotation(Transform sync) => SyncTransformRotation(sync, SerializeFlags);

    public void SyncTransformRotation(Transform sync, ReplayTransformSerializeFlags flags) => SyncRotation(sync, Rotation, flags);

    public void SyncTransformScale(Transform sync) => SyncTransformScale(sync, SerializeFlags);

    public void SyncTransformScale(Transform sync, ReplayTransformSerializeFlags flags) => SyncScale(sync, Scale, flags);

    internal static Vector3 PositionOf(Transform from, ReplayTransformSerializeFlags flags) =>
        (flags & ReplayTransformSerializeFlags.LocalPos) != 0 ? from.LocalPosition : from.Position;

    internal static Quaternion RotationOf(Transform from, ReplayTransformSerializeFlags flags) =>
        (flags & ReplayTransformSerializeFlags.LocalRot) != 0 ? from.LocalRotation : from.Rotation;

    /// <summary>Sets the recorded axes of a position and leaves the others.</summary>
    internal static void SyncPosition(Transform sync, Vector3 position, ReplayTransformSerializeFlags flags)
    {
        int axes = PositionAxes(flags);
        if (axes == Axes.None) return;
        // The present value is read in the same space in which the result is written, since mixing
        // them would carry a world coordinate into a local one. With only Y chosen, a transform at
        // (1, 2, 3) and a position of (9, 8, 7) end at (1, 8, 3).
        position = Axes.Take(PositionOf(sync, flags), position, axes);
        if ((flags & ReplayTransformSerializeFlags.LocalPos) != 0) sync.LocalPosition = position;
        else sync.Position = position;
    }

    internal static void SyncRotation(Transform sync, Quaternion rotation, ReplayTransformSerializeFlags flags)
    {
        int axes = RotationAxes(flags);
        if (axes == Axes.None) return;
        rotation = Axes.Take(RotationOf(sync, flags), rotation, axes);
        if ((flags & ReplayTransformSerializeFlags.LocalRot) != 0) sync.LocalRotation = rotation;
        else sync.Rotation = rotation;
    }

    internal static void SyncScale(Transform sync, Vector3 scale, ReplayTransformSerializeFlags flags)
    {
        int axes = ScaleAxes(flags);
        if (axes != Axes.None) sync.LocalScale = Axes.Take(sync.LocalScale, scale, axes);
    }

    private static int PositionAxes(ReplayTransformSerializeFlags flags) => (int)flags & Axes.All;

    private static int RotationAxes(ReplayTransformSerializeFlags flags) => ((int)flags >> RotationShift) & Axes.All;

    private static int ScaleAxes(ReplayTransformSerializeFlags flags) => ((int)flags >> ScaleShift) & Axes.All;

    /// <summary>
    /// True as soon as one of the given bits is set, so a combined flag such as PosXYZ would pass
    /// with a single axis.
    /// </summary>
    private bool Has(ReplayTransformSerializeFlags flag) => (SerializeFlags & flag) != 0;
}
