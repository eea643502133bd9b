namespace Rewindle;

/// <summary>
/// The number under which something recorded is known: an object, a recorder on it, or the template it was made
/// from. 0 is no identity. Numbers in use are registered, so that a new one is never taken twice.
/// </summary>
public readonly partial struct ReplayIdentity : IEquatable<ReplayIdentity>
{
    /// <summary>Bytes that a written identity takes.</summary>
    public const int ByteSize = 2;

    public const uint MaxValue = ushort.MaxValue;

    public static readonly ReplayIdentity Invalid;

    private readonly uint id;

    public ReplayIdentity(uint id)
    {
        if (id > MaxValue) throw new InvalidOperationException($"Id value `{id}` exceeds the maximum allowed value: {MaxValue}");
        this.id = id;
    }

    /// <summary>Bytes that an identity takes in the recording that is being restored.</summary>
    public static int DeserializeSize { get; internal set; } = ByteSize;

    public bool IsValid => id != 0;

    public int ID => (int)id;

    public static bool operator ==(ReplayIdentity a, ReplayIdentity b) => a.id == b.id;

    public static bool operator !=(ReplayIdentity a, ReplayIdentity b) => a.id != b.id;

    public static ReplayIdentity ReadFromState(ReplayState state) =>
        new(DeserializeSize == ByteSize ? state.ReadUInt16() : state.ReadUInt32());

    public void WriteToState(ReplayState state) => state.Write((ushort)id);

    public void OnReplayStreamSerialize(BinaryWriter writer) => writer.Write((ushort)id);

    public bool Equals(ReplayIdentity other) => id == other.id;

    public override bool Equals(object? other) => other is ReplayIdentity identity && Equals(identity);

    public override int GetHashCode() => (int)id;

    public override string ToString() => $"ReplayIdentity({id})";
}
