namespace Rewindle.Formatters;

/// <summary>Which axes of a value are recorded, and whether playback moves between two snapshots or jumps.</summary>
[Flags]
public enum RecordAxisFlags
{
    None = 0,
    X = 1,
    Y = 2,
    Z = 4,
    Interpolate = 16,
    XYZ = X | Y | Z,
    XYZInterpolate = XYZ | Interpolate,
}

/// <summary>The same for a value that is recorded whole or not at all.</summary>
[Flags]
public enum RecordFullAxisFlags
{
    None = 0,
    XYZ = 2,
    Interpolate = 4,
    XYZInterpolate = XYZ | Interpolate,
}

public enum RecordSpace
{
    World = 1,
    Local = 2,
}

public enum RecordPrecision
{
    FullPrecision32Bit,
    HalfPrecision16Bit,
}

/// <summary>How place, turn and size of a thing are recorded.</summary>
public readonly record struct AxisSettings(
    RecordAxisFlags Position, RecordPrecision PositionPrecision,
    RecordAxisFlags Rotation, RecordPrecision RotationPrecision,
    RecordAxisFlags Scale = RecordAxisFlags.None, RecordPrecision ScalePrecision = RecordPrecision.FullPrecision32Bit);
