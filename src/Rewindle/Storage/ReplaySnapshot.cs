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
    private readonly Dictionary<ReplayIdentity, IReplaySnapshotStorable> states = [];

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

    public Dictionary<ReplayIdentity, IReplaySnapshotStorable>.KeyCollection Identities => states.Keys;

    /// <summary>Bytes that the recorded states take.</summary>
    public int Size
    {
        get
        {
            if (storageSize != Stale) return storageSize;
            int size = 0;
            foreach (var (_, stored) in states) size += 1 + (stored is ReplayState state ? state.Size : 2);
            return storageSize = size;
        }
    }

    /// <summary>The first state recorded for an identity counts.</summary>
    public void RecordSnapshot(ReplayIdentity identity, ReplayState state)
    {
        states.TryAdd(identity, state);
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
        foreach (var (identity, stored) in states)
        {
            if (stored is not ReplayState state)
                throw new InvalidOperationException("One or more replay states contain unresolved data. Replay snapshot must be decompressed before copy");
            var copy = ReplayState.Pool.GetReusable();
            state.CopyTo(copy);
            destination.states.Add(identity, copy);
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
        foreach (var (_, stored) in states) (stored as ReplayState)?.Dispose();
        Initialize();
        Pool.PushReusable(this);
    }

    public override string ToString() => $"ReplaySnapshot(timestamp={timeStamp}, id={sequenceID}, size={Size})";

    /// <summary>Bytes of memory that the snapshot takes when it shares nothing with others.</summary>
    internal long Footprint => Size + (long)states.Count * EntryMemorySize;

    internal IReplaySnapshotStorable? GetReplayObjectState(ReplayIdentity identity) => states.GetValueOrDefault(identity);

    /// <summary>Lets a function put something else in the place of each stored state.</summary>
    internal void Exchange(Func<ReplayIdentity, IReplaySnapshotStorable, IReplaySnapshotStorable> exchange)
    {
        foreach (var identity in states.Keys)
        {
            ref var stored = ref CollectionsMarshal.GetValueRefOrNullRef(states, identity);
            stored = exchange(identity, stored);
        }

        storageSize = Stale;
    }
}
