/*
 * Lets each recording setting of the formatter be read and changed alone, though they are all bits
 * of SerializeFlags. The getters decode the word at every call and the setters replace only their
 * own bits, so there is no second copy to keep in step. Setters don't touch the stored position,
 * rotation or scale: after a change of space, a value already held counts as being in the new
 * space.
 */
using Flags = Rewindle.Formatters.ReplayTransformFormatter.ReplayTransformSerializeFlags;

namespace Rewindle.Formatters;

/// <summary>The flag word, one setting at a time. Each leaves the others as they are.</summary>
public sealed partial class ReplayTransformFormatter
{
    public RecordAxisFlags PositionAxis { get => AxesAt(0); set => SetAxes(0, value); }

    public RecordSpace PositionSpace { get => SpaceAt(Flags.LocalPos); set => Set(Flags.LocalPos, value == RecordSpace.Local); }

    public RecordPrecision PositionPrecision { get => PrecisionAt(Flags.LowPrecisionPos); set => SetPrecision(Flags.LowPrecisionPos, value); }

    public RecordAxisFlags RotationAxis { get => AxesAt(RotationShift); set => SetAxes(RotationShift, value); }

    public RecordSpace RotationSpace { get => SpaceAt(Flags.LocalRot); set => Set(Flags.LocalRot, value == RecordSpace.Local); }

    public RecordPrecision RotationPrecision { get => PrecisionAt(Flags.LowPrecisionRot); set => SetPrecision(Flags.LowPrecisionRot, value); }

    public RecordAxisFlags ScaleAxis { get => AxesAt(ScaleShift); set => SetAxes(ScaleShift, value); }

    public RecordPrecision ScalePrecision { get => PrecisionAt(Flags.LowPrecisionSca); set => SetPrecision(Flags.LowPrecisionSca, value); }

    private RecordAxisFlags AxesAt(int shift) => (RecordAxisFlags)((int)SerializeFlags >> shift & Axes.All);

    private RecordSpace SpaceAt(Flags flag) => Has(flag) ? RecordSpace.Local : RecordSpace.World;

    private RecordPrecision PrecisionAt(Flags flag) => Has(flag) ? RecordPrecision.HalfPrecision16Bit : RecordPrecision.FullPrecision32Bit;

    /// <summary>
    /// Clears the bits of the group before putting in the new ones, since old axes would otherwise
    /// stay on: with RotXYZ (224) set, axes 2 at shift 5 leave 64.
    /// </summary>
    private void SetAxes(int shift, RecordAxisFlags axes) =>
        SerializeFlags = (Flags)((int)SerializeFlags & ~(Axes.All << shift) | (int)(axes & RecordAxisFlags.XYZ) << shift);

    private void SetPrecision(Flags flag, RecordPrecision precision) => Set(flag, precision == RecordPrecision.HalfPrecision16Bit);

    private void Set(Flags flag, bool isOn) => SerializeFlags = isOn ? SerializeFlags | flag : SerializeFlags & ~flag;
}
