namespace Rewindle.Storage;

/// <summary>
/// What belongs to a recording as a whole and to no single moment: a state for each identity, and states with the
/// time at which they held, such as how an object came into the scene.
/// </summary>
public sealed partial class ReplayPersistentData : IReplayStreamSerialize, IReplayTokenSerialize
{
    [ReplayTokenSerialize("Data Time Stamped")]
    private readonly Dictionary<ReplayIdentity, List<PersistentDataByTimestamp>> byTimestamp = [];

    [ReplayTokenSerialize("Data")]
    private readonly Dictionary<ReplayIdentity, ReplayState> plain = [];

    public IReadOnlyCollection<ReplayIdentity> PersistentIdentities => plain.Keys;

    public IReadOnlyCollection<ReplayIdentity> PersistentIdentitiesByTimestamp => byTimestamp.Keys;

    public void StorePersistentData(ReplayIdentity id, ReplayState? state)
    {
        if (state is not null) plain[id] = state;
    }

    public bool HasPersistentData(ReplayIdentity id) => plain.ContainsKey(id);

    public ReplayState? FetchPersistentData(ReplayIdentity id) => plain.GetValueOrDefault(id);

    public void StorePersistentDataByTimestamp(ReplayIdentity id, float timestamp, ReplayState? state)
    {
        if (state is null) return;
        if (!byTimestamp.TryGetValue(id, out var entries)) byTimestamp[id] = entries = [];
        entries.Add(new PersistentDataByTimestamp(timestamp, state));
    }

    public bool HasPersistentDataByTimestamp(ReplayIdentity id) => byTimestamp.ContainsKey(id);

    /// <summary>The state whose time is nearest; of two equally near ones the earlier stored.</summary>
    public ReplayState? FetchPersistentDataByTimestamp(ReplayIdentity id, float timestamp) =>
        byTimestamp.TryGetValue(id, out var entries) ? entries.MinBy(entry => MathF.Abs(entry.TimeStamp - timestamp)).PersistentData : null;

    /// <summary>Makes a deep copy. False as soon as a state can't be copied.</summary>
    public bool CopyTo(ReplayPersistentData destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        if (byTimestamp.Count > 0) destination.byTimestamp.Clear();
        if (plain.Count > 0) destination.plain.Clear();
        return AddTo(destination, 0f);
    }

    /// <summary>The same beside what is there already, for a recording that begins later.</summary>
    internal bool AddTo(ReplayPersistentData destination, float start)
    {
        foreach (var (id, entries) in byTimestamp)
        {
            foreach (var (timestamp, state) in entries)
            {
                var copy = ReplayState.Pool.GetReusable();
                if (!state.CopyTo(copy)) return false;
                destination.StorePersistentDataByTimestamp(id, timestamp + start, copy);
            }
        }

        foreach (var (id, state) in plain)
        {
            var copy = ReplayState.Pool.GetReusable();
            if (!state.CopyTo(copy)) return false;
            destination.StorePersistentData(id, copy);
        }

        return true;
    }

    /// <summary>Moves all times along when the recording they belong to gets a new start.</summary>
    internal void CorrectTimestamps(float offset)
    {
        foreach (var entries in byTimestamp.Values)
            foreach (ref var entry in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(entries))
                entry = entry with { TimeStamp = entry.TimeStamp + offset };
    }

    public readonly record struct PersistentDataByTimestamp(
        [property: ReplayTokenSerialize("Time")] float TimeStamp,
        [property: ReplayTokenSerialize("State")] ReplayState PersistentData) : IReplayTokenSerialize;
}
