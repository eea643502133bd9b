using Rewindle.Formatters;

namespace Rewindle;

/// <summary>How an object stood when it came into a recording, so that a replay can make it again.</summary>
public readonly record struct ReplayObjectCreatedData(
    [property: ReplayTokenSerialize("Object Identity")] ReplayIdentity ObjectIdentity,
    [property: ReplayTokenSerialize("Time Stamp")] float Timestamp,
    [property: ReplayTokenSerialize("Position")] Vector3 Position,
    [property: ReplayTokenSerialize("Rotation")] Quaternion Rotation,
    [property: ReplayTokenSerialize("Scale")] Vector3 Scale,
    [property: ReplayTokenSerialize("Parent Identity")] ReplayIdentity ParentIdentity,
    [property: ReplayTokenSerialize("Observed Component Identities")] ReplayIdentity[] ObservedComponentIdentities)
{
    private const float LeastDistanceSquared = 1e-10f;
    private const float LeastTurn = 0.999999f;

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

    public static ReplayObjectCreatedData Nowhere(ReplayIdentity identity) =>
        new(identity, 0f, Vector3.Zero, Quaternion.Identity, Vector3.One, ReplayIdentity.Invalid, []);

    public static ReplayObjectCreatedData FromReplayObject(float timeStamp, ReplayObject from)
    {
        var place = from.Transform;
        var parent = place.Parent?.Owner.Get<ReplayObject>();
        return new ReplayObjectCreatedData(from.ReplayIdentity, timeStamp, place.Position, place.Rotation, place.LocalScale,
            parent?.ReplayIdentity ?? ReplayIdentity.Invalid, [.. from.ObservedComponents.Select(static recorder => recorder.ReplayIdentity)]);
    }

    public static ReplayObjectCreatedData Read(ReplayState state)
    {
        var identity = ReplayIdentity.ReadFromState(state);
        float timestamp = state.ReadSingle();
        var flags = (ReplaySerializeFlags)state.ReadByte();
        return new ReplayObjectCreatedData(identity, timestamp,
            flags.HasFlag(ReplaySerializeFlags.Position) ? Axes.Read(state, Vector3.Zero, Axes.All, half: false) : Vector3.Zero,
            flags.HasFlag(ReplaySerializeFlags.Rotation) ? Axes.Read(state, Quaternion.Identity, Axes.All, half: false) : Quaternion.Identity,
            flags.HasFlag(ReplaySerializeFlags.Scale) ? Axes.Read(state, Vector3.One, Axes.All, half: false) : Vector3.One,
            flags.HasFlag(ReplaySerializeFlags.Parent) ? ReplayIdentity.ReadFromState(state) : ReplayIdentity.Invalid,
            ReadObserved(state));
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
