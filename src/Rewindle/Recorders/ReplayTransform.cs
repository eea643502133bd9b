/*
 * Writes the object's position, rotation and scale into snapshots and brings them back in the
 * replay. The from and to fields hold the two ends of the present stretch: loading a snapshot
 * shifts to into from and fills to anew. Values without Interpolate are set during loading, the
 * others by OnReplayUpdate. Spawning and resetting make both ends equal, so that no movement is
 * left over from before.
 */
using Rewindle.Formatters;
using Flags = Rewindle.Formatters.ReplayTransformFormatter.ReplayTransformSerializeFlags;

namespace Rewindle.Recorders;

/// <summary>Records where its object is. In the replay the object moves smoothly from snapshot to snapshot.</summary>
public sealed class ReplayTransform : ReplayRecordableBehaviour
{
    /// <summary>
    /// Shared by all recorders of this class; what it read must be copied into the fields before
    /// another recorder uses it.
    /// </summary>
    private static readonly ReplayTransformFormatter formatter = new();

    private Vector3 positionFrom, positionTo;
    /// <summary>
    /// Starts as Identity because a default quaternion is all zeros and no rotation; for the same
    /// reason the scales start at One and not at zero.
    /// </summary>
    private Quaternion rotationFrom = Quaternion.Identity, rotationTo = Quaternion.Identity;
    private Vector3 scaleFrom = Vector3.One, scaleTo = Vector3.One;

    public RecordAxisFlags ReplayPosition { get; set; } = RecordAxisFlags.XYZInterpolate;

    public RecordSpace PositionSpace { get; set; } = RecordSpace.World;

    public RecordPrecision PositionPrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    public RecordAxisFlags ReplayRotation { get; set; } = RecordAxisFlags.XYZInterpolate;

    public RecordSpace RotationSpace { get; set; } = RecordSpace.World;

    public RecordPrecision RotationPrecision { get; set; } = RecordPrecision.HalfPrecision16Bit;

    /// <summary>The scale is always that within the parent.</summary>
    public RecordAxisFlags ReplayScale { get; set; } = RecordAxisFlags.None;

    public RecordPrecision ScalePrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    public override ReplayFormatter Formatter => formatter;

    /// <summary>
    /// Worked out from the present settings. The replay passes these flags on when it sets values,
    /// and not any taken from the snapshot, so the settings should match those used while
    /// recording.
    /// </summary>
    private Flags SerializeFlags => ReplayTransformFormatter.GetSerializeFlags(ReplayPosition, ReplayRotation, ReplayScale,
        PositionSpace, RotationSpace, PositionPrecision, RotationPrecision, ScalePrecision);

    public override void OnReplaySerialize(ReplayState state)
    {
        formatter.UpdateFromTransform(Transform, SerializeFlags);
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        // Must run before the new values arrive. After snapshots at x = 2 and x = 6 the stretch
        // goes from 2 to 6, and an update with t = 0.5 puts the object at 4.
        OnReplayReset();
        formatter.OnReplayDeserialize(state);
        (positionTo, rotationTo, scaleTo) = (formatter.Position, formatter.Rotation, formatter.Scale);
        var flags = SerializeFlags;
        // What jumps is set once per snapshot; the opposite test in OnReplayUpdate leaves it alone
        // afterwards.
        if (!Moves(ReplayPosition)) ReplayTransformFormatter.SyncPosition(Transform, positionTo, flags);
        if (!Moves(ReplayRotation)) ReplayTransformFormatter.SyncRotation(Transform, rotationTo, flags);
        if (!Moves(ReplayScale)) ReplayTransformFormatter.SyncScale(Transform, scaleTo, flags);
    }

    protected internal override void OnReplayUpdate(float t)
    {
        // Keeps a time outside 0 to 1 from carrying the object past either snapshot.
        t = Scalars.Clamp01(t);
        var flags = SerializeFlags;
        if (Moves(ReplayPosition)) ReplayTransformFormatter.SyncPosition(Transform, Vector3.Lerp(positionFrom, positionTo, t), flags);
        if (Moves(ReplayRotation)) ReplayTransformFormatter.SyncRotation(Transform, Quaternion.Lerp(rotationFrom, rotationTo, t), flags);
        if (Moves(ReplayScale)) ReplayTransformFormatter.SyncScale(Transform, Vector3.Lerp(scaleFrom, scaleTo, t), flags);
    }

    protected internal override void OnReplayReset() => (positionFrom, rotationFrom, scaleFrom) = (positionTo, rotationTo, scaleTo);

    protected internal override void OnReplaySpawned(Vector3 position, Quaternion rotation)
    {
        // Both ends get the spawn place, so the first snapshot loaded moves the object from there
        // and not from the world's origin.
        positionFrom = positionTo = position;
        rotationFrom = rotationTo = rotation;
        // No scale is handed over, so the one the object has now is taken.
        scaleFrom = scaleTo = Transform.LocalScale;
    }

    private static bool Moves(RecordAxisFlags recorded) => (recorded & RecordAxisFlags.Interpolate) != 0;
}
