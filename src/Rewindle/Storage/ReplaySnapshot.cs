using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Rewindle.Operations;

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

    private readonly Dictionary<ReplayIdentity, ReplayStateEntry> states = [];

    /// <summary>What a recording wrote, in one piece: most of it is dropped again before anybody asks for a state.</summary>
    private readonly ReplayState written = new();
    private readonly List<(ReplayIdentity Identity, int Size)> writers = [];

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

    public Dictionary<ReplayIdentity, ReplayStateEntry>.KeyCollection Identities => States.Keys;

    /// <summary>Bytes that the recorded states take.</summary>
    public int Size
    {
        get
        {
            if (storageSize != Stale) return storageSize;
            int size = writers.Count + written.Size;
            foreach (var (_, entry) in states) size += 1 + (entry.Stored is ReplayState state ? state.Size : 2);
            return storageSize = size;
        }
    }

    /// <summary>Bytes of memory that the snapshot takes when it shares nothing with others.</summary>
    internal long Footprint => Size + (long)States.Count * (EntryMemorySize + ReplayState.DefaultByteCapacity);

    [ReplayTokenSerialize("Replay Objects")]
    private Dictionary<ReplayIdentity, ReplayStateEntry> States
    {
        get
        {
            if (writers.Count == 0) return states;
            written.PrepareForRead();
            foreach (var (identity, size) in writers) states.TryAdd(identity, new ReplayStateEntry(written.ReadState(size)));
            ForgetWritten();
            return states;
        }
    }

    /// <summary>The first state recorded for an identity counts.</summary>
    public void RecordSnapshot(ReplayIdentity identity, ReplayState state)
    {
        States.TryAdd(identity, new ReplayStateEntry(state));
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
        ForgetWritten();
        storageSize = Stale;
    }

    /// <summary>Makes a deep copy in an empty snapshot. False for a snapshot that is not part of a recording.</summary>
    public bool CopyTo(ReplaySnapshot destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        if (sequenceID < StartSequenceID) return false;
        if (destination.sequenceID > 0 || destination.States.Count > 0)
            throw new InvalidOperationException("Destination snapshot contains replay data. It must be empty before copy");

        destination.timeStamp = timeStamp;
        destination.sequenceID = sequenceID;
        foreach (var (identity, entry) in States)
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

    /// <summary>Lets an object write how it stands.</summary>
    internal void Record(ReplayObject member, ReplayRecordOperation? recording)
    {
        int start = written.Size;
        member.OnReplaySerialize(written, recording);
        writers.Add((member.ReplayIdentity, written.Size - start));
        storageSize = Stale;
    }

    /// <summary>An empty one with room for the same objects, even if they have a little more to tell.</summary>
    internal ReplaySnapshot MakeSpare()
    {
        var spare = new ReplaySnapshot();
        spare.written.EnsureCapacity(written.Size * 9 / 8);
        spare.writers.EnsureCapacity(writers.Count);
        return spare;
    }

    internal IReplaySnapshotStorable? GetReplayObjectState(ReplayIdentity identity) => States.GetValueOrDefault(identity).Stored;

    /// <summary>Puts something else in the place of what is stored for an identity, if anything is.</summary>
    internal void OverrideStateDataForReplayObject(ReplayIdentity identity, IReplaySnapshotStorable storable)
    {
        ref var entry = ref CollectionsMarshal.GetValueRefOrNullRef(States, identity);
        if (Unsafe.IsNullRef(ref entry)) return;
        entry = new ReplayStateEntry(storable);
        storageSize = Stale;
    }

    private void ForgetWritten()
    {
        written.Clear();
        writers.Clear();
    }
}
