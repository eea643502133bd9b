/*
 * Carries what is needed to make a recorded object again, and turns it into bytes and back.
 * FromReplayObject takes the values from a living object, OnReplaySerialize writes them and Read
 * rebuilds them, while InitialFlags decides which of the four optional values take up room.
 * ReplayScene.Create works from such a record, or from Nowhere when none was kept. The bytes carry
 * no names, so writer and reader must keep the same order.
 */
using Rewindle.Formatters;

namespace Rewindle;

/// <summary>How an object stood when it came into a recording, so that a replay can make it again.</summary>
public readonly record struct ReplayObjectCreatedData
{
    /// <summary>
    /// Compared with squared lengths, so the limit is a distance of 0.00001: a position of
    /// (0.000001, 0, 0) gives 1e-12, is not written and reads back as zero.
    /// </summary>
    private const float LeastDistanceSquared = 1e-10f;
    /// <summary>
    /// Compared with a dot product, which for unit quaternions is the cosine of half the angle:
    /// turns below about 0.16 degrees count as none.
    /// </summary>
    private const float LeastTurn = 0.999999f;

    /// <summary>
    /// Stored as one byte ahead of the optional values, so the numbers belong to the recorded
    /// layout: 9 means that position and parent follow, but not rotation and scale.
    /// </summary>
    [Flags]
    public enum ReplaySerializeFlags : byte
    {
        None = 0,
        Position = 1,
        Rotation = 2,
        Scale = 4,
        Parent = 8,
    }

    /// <summary>Which values differ from those of an object at the origin, and so have to be written.</summary>
    [ReplayTokenSerialize("Serialize Flags")]
    public ReplaySerializeFlags InitialFlags =>
        (Position.LengthSquared() >= LeastDistanceSquared ? ReplaySerializeFlags.Position : 0)
        | (Quaternion.Dot(Rotation, Quaternion.Identity) <= LeastTurn ? ReplaySerializeFlags.Rotation : 0)
        | (Vector3.DistanceSquared(Scale, Vector3.One) >= LeastDistanceSquared ? ReplaySerializeFlags.Scale : 0)
        | (ParentIdentity.IsValid ? ReplaySerializeFlags.Parent : 0);

    [ReplayTokenSerialize("Object Identity")]
    public ReplayIdentity ObjectIdentity { get; init; }

    [ReplayTokenSerialize("Time Stamp")]
    public float Timestamp { get; init; }

    [ReplayTokenSerialize("Position")]
    public Vector3 Position { get; init; }

    [ReplayTokenSerialize("Rotation")]
    public Quaternion Rotation { get; init; }

    [ReplayTokenSerialize("Scale")]
    public Vector3 Scale { get; init; }

    [ReplayTokenSerialize("Parent Identity")]
    public ReplayIdentity ParentIdentity { get; init; }

    /// <summary>
    /// The order counts: BorrowIdentities hands them to the components of a new copy by index.
    /// </summary>
    [ReplayTokenSerialize("Observed Component Identities")]
    public ReplayIdentity[] ObservedComponentIdentities { get; init; }

    public static ReplayObjectCreatedData Nowhere(ReplayIdentity identity) =>
        new() { ObjectIdentity = identity, Rotation = Quaternion.Identity, Scale = Vector3.One, ObservedComponentIdentities = [] };

    public static ReplayObjectCreatedData FromReplayObject(float timeStamp, ReplayObject from)
    {
        var place = from.Transform;
        // Looks at the direct parent alone; if that has no ReplayObject, the record has no parent,
        // whatever stands higher up.
        var parent = place.Parent?.Owner.Get<ReplayObject>();
        return new ReplayObjectCreatedData
        {
            ObjectIdentity = from.ReplayIdentity, Timestamp = timeStamp,
            Position = place.Position, Rotation = place.Rotation, Scale = place.LocalScale,
            ParentIdentity = parent?.ReplayIdentity ?? ReplayIdentity.Invalid,
            ObservedComponentIdentities = [.. from.ObservedComponents.Select(static recorder => recorder.ReplayIdentity)],
        };
    }

    public static ReplayObjectCreatedData Read(ReplayState state)
    {
        var identity = ReplayIdentity.ReadFromState(state);
        float timestamp = state.ReadSingle();
        var flags = (ReplaySerializeFlags)state.ReadByte();
        // An initializer runs its assignments from top to bottom, so the order of these lines is
        // the order in which bytes are consumed. A value without its flag consumes nothing and
        // gets the default that InitialFlags measured it against.
        return new ReplayObjectCreatedData
        {
            ObjectIdentity = identity, Timestamp = timestamp,
            Position = flags.HasFlag(ReplaySerializeFlags.Position) ? Axes.Read(state, Vector3.Zero, Axes.All, half: false) : Vector3.Zero,
            Rotation = flags.HasFlag(ReplaySerializeFlags.Rotation) ? Axes.Read(state, Quaternion.Identity, Axes.All, half: false) : Quaternion.Identity,
            Scale = flags.HasFlag(ReplaySerializeFlags.Scale) ? Axes.Read(state, Vector3.One, Axes.All, half: false) : Vector3.One,
            ParentIdentity = flags.HasFlag(ReplaySerializeFlags.Parent) ? ReplayIdentity.ReadFromState(state) : ReplayIdentity.Invalid,
            ObservedComponentIdentities = ReadObserved(state),
        };
    }

    public void OnReplaySerialize(ReplayState state)
    {
        var flags = InitialFlags;
        ObjectIdentity.WriteToState(state);
        state.Write(Timestamp);
        state.Write((byte)flags);
        if (flags.HasFlag(ReplaySerializeFlags.Position)) state.Write(Position);
        if (flags.HasFlag(ReplaySerializeFlags.Rotation)) state.Write(Rotation);
        if (flags.HasFlag(ReplaySerializeFlags.Scale)) state.Write(Scale);
        if (flags.HasFlag(ReplaySerializeFlags.Parent)) ParentIdentity.WriteToState(state);
        // The count goes first, as two bytes, because ReadObserved sizes its array by it.
        state.Write((ushort)ObservedComponentIdentities.Length);
        foreach (var observed in ObservedComponentIdentities) observed.WriteToState(state);
    }

    private static ReplayIdentity[] ReadObserved(ReplayState state)
    {
        var observed = new ReplayIdentity[state.ReadUInt16()];
        for (int i = 0; i < observed.Length; i++) observed[i] = ReplayIdentity.ReadFromState(state);
        return observed;
    }
}
