/*
 * Records a humanoid pose as a body position, a body rotation and a list of muscle values, and
 * reads it back. GetSerializeFlags turns the settings into flags, UpdateFromPose stores them with
 * the pose, and the serialize and deserialize methods use those flags to decide which parts pass
 * through the state and at which precision. Both go through the parts in the same order, flags
 * first, so a change to one needs the same change to the other.
 */
using Whistlemark.Engine.Animation;
using Flags = Rewindle.Formatters.ReplayRiggedHumanoidFormatter.ReplayRiggedHumanoidSerializeFlags;

namespace Rewindle.Formatters;

/// <summary>How a body stands, joint by joint, whatever motion has led it there.</summary>
public sealed class ReplayRiggedHumanoidFormatter : ReplayFormatter
{
    [Flags]
    public enum ReplayRiggedHumanoidSerializeFlags : byte
    {
        None = 0,
        BodyPosition = 2,
        LowPrecisionBodyPosition = 4,
        BodyRotation = 8,
        LowPrecisionBodyRotation = 16,
        MuscleValues = 32,
        LowPrecisionMuscleValues = 64,
    }

    [ReplayTokenSerialize("Serialize Flags")]
    public Flags SerializeFlags { get; private set; }

    [ReplayTokenSerialize("Body Position")]
    public Vector3 BodyPosition { get; private set; }

    [ReplayTokenSerialize("Body Rotation")]
    public Quaternion BodyRotation { get; private set; } = Quaternion.Identity;

    [ReplayTokenSerialize("Muscle Values")]
    public List<float> MuscleValues { get; } = new(HumanPose.MuscleCount);

    /// <summary>
    /// A body value is recorded whole or not at all: a single chosen axis is enough to set its
    /// flag. Muscle values are always included. With position chosen, rotation not, and only the
    /// muscles at half precision, the result is 32 | 2 | 64 = 98.
    /// </summary>
    public static Flags GetSerializeFlags(RecordFullAxisFlags bodyPosition, RecordPrecision bodyPositionPrecision,
        RecordFullAxisFlags bodyRotation, RecordPrecision bodyRotationPrecision, RecordPrecision muscleValuePrecision)
    {
        return Flags.MuscleValues
            | When((bodyPosition & RecordFullAxisFlags.XYZ) != 0, Flags.BodyPosition)
            | When((bodyRotation & RecordFullAxisFlags.XYZ) != 0, Flags.BodyRotation)
            | When(IsHalf(bodyPositionPrecision), Flags.LowPrecisionBodyPosition)
            | When(IsHalf(bodyRotationPrecision), Flags.LowPrecisionBodyRotation)
            | When(IsHalf(muscleValuePrecision), Flags.LowPrecisionMuscleValues);

        static bool IsHalf(RecordPrecision precision) => precision == RecordPrecision.HalfPrecision16Bit;

        static Flags When(bool condition, Flags flag) => condition ? flag : 0;
    }

    public void UpdateFromPose(HumanPose pose, Flags flags)
    {
        SerializeFlags = flags;
        (BodyPosition, BodyRotation) = (pose.Position, pose.Rotation);
        MuscleValues.Clear();
        MuscleValues.AddRange(pose.Muscles);
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        // Sixteen bits are written although the enum has eight, and the reader takes sixteen too.
        // The widths must stay equal, or everything after them is misread.
        state.Write((ushort)SerializeFlags);
        if (Has(Flags.BodyPosition)) Axes.Write(state, BodyPosition, Axes.All, Has(Flags.LowPrecisionBodyPosition));
        if (Has(Flags.BodyRotation)) Axes.Write(state, BodyRotation, Axes.All, Has(Flags.LowPrecisionBodyRotation));
        if (!Has(Flags.MuscleValues)) return;
        state.Write((ushort)MuscleValues.Count);
        foreach (float value in MuscleValues) Axes.Write(state, value, Has(Flags.LowPrecisionMuscleValues));
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        SerializeFlags = (Flags)state.ReadUInt16();
        // A body value that isn't recorded keeps what it held before, while the muscle values are
        // emptied in either case.
        if (Has(Flags.BodyPosition)) BodyPosition = Axes.Read(state, BodyPosition, Axes.All, Has(Flags.LowPrecisionBodyPosition));
        if (Has(Flags.BodyRotation)) BodyRotation = Axes.Read(state, BodyRotation, Axes.All, Has(Flags.LowPrecisionBodyRotation));
        MuscleValues.Clear();
        if (!Has(Flags.MuscleValues)) return;
        for (int left = state.ReadUInt16(); left > 0; left--) MuscleValues.Add(Axes.Read(state, Has(Flags.LowPrecisionMuscleValues)));
    }

    private bool Has(Flags flag) => (SerializeFlags & flag) != 0;
}
