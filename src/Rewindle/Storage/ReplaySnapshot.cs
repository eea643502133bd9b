using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Rewindle.Storage;

/// <summary>One recorded moment: the state of every identity that was there.</summary>
public sealed partial class ReplaySnapshot : IDisposable, IReplayReusable, IReplayStreamSerialize, IReplayTokenSerialize
{
    public const int StartSequenceID = 1;

    private const int Stale = -1;

    [ReplayTokenSerialize("Time")]
    private float timeStamp;

    [ReplayTokenSerialize("Sequence ID")]
    private int sequenceID = -1;

    [ReplayTokenSerialize("Size", isOptional: true)]
    private int storageSize = Stale;

    [ReplayTokenSerialize("Replay Objects")]
    private readonly Dictionary<ReplayIdentity, ReplayStateEntry> states = [];

    public ReplaySnapshot() { }

    public ReplaySnapshot(float timeStamp, int sequenceID)
    {
        this.timeStamp = timeStamp;
        this.sequenceID = sequenceID;
    }

    public static ReplayInstancePool<ReplaySnapshot> Pool { get; } = new(static () => new ReplaySnapshot());

    /// <summary>Seconds since the start of the recording.</summary>
    public float TimeStamp
    {
        get => timeStamp;
        internal set => timeStamp = value;
    }

    /// <summary>Place in the recording, counted from 1.</summary>
    public int SequenceID
    {
        get => sequenceID;
        internal set => sequenceID = value;
    }

    public Dictionary<ReplayIdentity, ReplayStateEntry>.KeyCollection Identities => states.Keys;

    /// <summary>Bytes that the recorded states take.</summary>
    public int Size
    {
        get
        {
            if (storageSize != Stale) return storageSize;
            int size = 0;
            foreach (var (_, entry) in states) size += 1 + (entry.Stored is ReplayState state ? state.Size : 2);
            return storageSize = size;
        }
    }

    internal static ReplaySnapshot WithRoomFor(int members)
    {
        var snapshot = new ReplaySnapshot();
        snapshot.states.EnsureCapacity(members);
        return snapshot;
    }

    /// <summary>The first state recorded for an identity counts.</summary>
    public void RecordSnapshot(ReplayIdentity identity, ReplayState state)
    {
        states.TryAdd(identity, new ReplayStateEntry(state));
        storageSize = Stale;
    }

    /// <summary>The state of an identity, ready to be read; none when it was not there.</summary>
    public ReplayState? RestoreSnapshot(ReplayIdentity identity)
    {
        if (GetReplayObjectState(identity) is not ReplayState state) return null;
        state.PrepareForRead();
        return state;
    }

    public void CorrectTimestamp(float offset) => timeStamp += offset;

    public void Reset()
    {
        states.Clear();
        storageSize = Stale;
    }

    /// <summary>Makes a deep copy in an empty snapshot. False for a snapshot that is not part of a recording.</summary>
    public bool CopyTo(ReplaySnapshot destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        if (sequenceID < StartSequenceID) return false;
        if (destination.sequenceID > 0 || destination.states.Count > 0)
            throw new InvalidOperationException("Destination snapshot contains replay data. It must be empty before copy");

        destination.timeStamp = timeStamp;
        destination.sequenceID = sequenceID;
        foreach (var (identity, entry) in states)
        {
            if (entry.Stored is not ReplayState state)
                throw new InvalidOperationException("One or more replay states contain unresolved data. Replay snapshot must be decompressed before copy");
            var copy = ReplayState.Pool.GetReusable();
            state.CopyTo(copy);
            destination.states.Add(identity, new ReplayStateEntry(copy));
        }

        destination.storageSize = storageSize;
        return true;
    }

    public void Initialize()
    {
        timeStamp = 0f;
        sequenceID = 0;
        Reset();
    }

    public void Dispose()
    {
        foreach (var (_, entry) in states) (entry.Stored as ReplayState)?.Dispose();
        Initialize();
        Pool.PushReusable(this);
    }

    public override string ToString() => $"ReplaySnapshot(timestamp={timeStamp}, id={sequenceID}, size={Size})";

    internal int LargestState => states.Values.Max(static entry => (entry.Stored as ReplayState)?.Size ?? 0);

    /// <summary>Bytes of memory that the snapshot takes when it shares nothing with others.</summary>
    internal long Footprint => Size + (long)states.Count * EntryMemorySize;

    internal IReplaySnapshotStorable? GetReplayObjectState(ReplayIdentity identity) => states.GetValueOrDefault(identity).Stored;

    /// <summary>Puts something else in the place of what is stored for an identity, if anything is.</summary>
    internal void OverrideStateDataForReplayObject(ReplayIdentity identity, IReplaySnapshotStorable storable)
    {
        ref var entry = ref CollectionsMarshal.GetValueRefOrNullRef(states, identity);
        if (Unsafe.IsNullRef(ref entry)) return;
        entry = new ReplayStateEntry(storable);
        storageSize = Stale;
    }
}
