using Rewindle.Operations;

namespace Rewindle;

public sealed partial class ReplayScene
{
    /// <summary>
    /// Records how every member stands. Into the persistent data goes how they came, so that they can be made again: all of
    /// them, or for a recording those who are new to it.
    /// </summary>
    public ReplaySnapshot CaptureSnapshot(float timeStamp, int sequenceID, ReplayPersistentData? persistentData, ReplayRecordOperation? recording = null)
    {
        var snapshot = ReplaySnapshot.Pool.GetReusable();
        snapshot.TimeStamp = timeStamp;
        snapshot.SequenceID = sequenceID;
        foreach (var created in recording?.Newcomers ?? replayObjects)
        {
            if (persistentData is null || !created.IsAlive()) continue;
            var record = ReplayState.Pool.GetReusable();
            ReplayObjectCreatedData.FromReplayObject(timeStamp, created).OnReplaySerialize(record);
            persistentData.StorePersistentDataByTimestamp(created.ReplayIdentity, timeStamp, record);
        }

        recording?.Newcomers.Clear();
        foreach (var member in replayObjects)
            if (member.IsAlive()) snapshot.Record(member, recording);
        return snapshot;
    }

    /// <summary>Puts every member back to how it stood, and makes and removes objects as the snapshot demands.</summary>
    public void RestoreSnapshot(ReplaySnapshot snapshot, ReplayStorage storage, bool simulate = false, bool ignoreUpdate = false) =>
        Restore(snapshot, storage.PersistentData, storage.IdentitySize, simulate, ignoreUpdate);

    /// <summary>Puts the members between two snapshots. What happened is heard with the later one.</summary>
    internal void RestoreMoment(ReplaySnapshot from, ReplaySnapshot to, ReplayStorage storage)
    {
        LeaveMoment();
        RestoreSnapshot(from, storage, ignoreUpdate: true);
        RestoreSnapshot(to, storage, ignoreUpdate: from == to);
    }

    /// <summary>Moves everybody whom the moment knows to a share of its way.</summary>
    internal void ShowBetween(float share)
    {
        PutParentsFirst();
        Notify(static (behaviours, share) => ReplayBehaviour.Invoke(behaviours, static (behaviour, share) =>
        {
            if (behaviour is not ReplayRecordableBehaviour { IsInMoment: false }) behaviour.OnReplayUpdate(share);
        }, share), share);
    }

    internal void Notify(Action<IReadOnlyList<ReplayBehaviour>> notification) =>
        Notify(static (behaviours, notification) => notification(behaviours), notification);

    /// <summary>Tells all behaviours of all members, by index: one of them may add or remove others.</summary>
    internal void Notify<T>(Action<IReadOnlyList<ReplayBehaviour>, T> notification, T value)
    {
        for (int i = 0; i < replayObjects.Count; i++)
            if (replayObjects[i].IsAlive()) notification(replayObjects[i].Behaviours, value);
    }

    /// <summary>Whoever moves takes along what hangs from him: that gets its own place after he has his.</summary>
    private void PutParentsFirst()
    {
        for (int i = 1; i < replayObjects.Count; i++)
        {
            var member = replayObjects[i];
            int depth = member.Transform.Depth, place = i;
            for (; place > 0 && replayObjects[place - 1].Transform.Depth > depth; place--) replayObjects[place] = replayObjects[place - 1];
            replayObjects[place] = member;
        }
    }

    private void LeaveMoment()
    {
        foreach (var member in replayObjects) member.LeaveMoment();
    }

    private void Restore(ReplaySnapshot snapshot, ReplayPersistentData persistentData, int identitySize, bool simulate, bool ignoreUpdate)
    {
        ReplayIdentity.DeserializeSize = identitySize;
        RestoreReplayObjects(snapshot, persistentData);
        PutParentsFirst();
        // By index: whoever hears what happened may bring others into the scene.
        for (int i = 0; i < replayObjects.Count; i++)
        {
            var member = replayObjects[i];
            if (!member.IsAlive() || snapshot.RestoreSnapshot(member.ReplayIdentity) is not { } state) continue;
            try
            {
                member.OnReplayDeserialize(state, simulate, ignoreUpdate);
            }
            catch (Exception error)
            {
                // One damaged state must not keep the others from moving.
                Log.Warn($"The recorded state of {member} can't be used: {error.Message}", member);
            }
        }
    }
}
