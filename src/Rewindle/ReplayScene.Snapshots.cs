using Rewindle.Operations;

namespace Rewindle;

public sealed partial class ReplayScene
{
    private static readonly ReplayState draft = new();

    private ReplaySnapshot? prePlaybackState;
    private ReplayPersistentData prePlaybackData = new();

    /// <summary>Records how every member stands. Members that are new go into the persistent data, so that they can be made again.</summary>
    public ReplaySnapshot CaptureSnapshot(float timeStamp, int sequenceID, ReplayPersistentData? persistentData)
    {
        var snapshot = ReplaySnapshot.Pool.GetReusable();
        snapshot.TimeStamp = timeStamp;
        snapshot.SequenceID = sequenceID;
        while (persistentData is not null && dynamicReplayObjects.TryDequeue(out var created))
        {
            if (!created.IsAlive()) continue;
            var record = ReplayState.Pool.GetReusable();
            ReplayObjectCreatedData.FromReplayObject(timeStamp, created).OnReplaySerialize(record);
            persistentData.StorePersistentDataByTimestamp(created.ReplayIdentity, timeStamp, record);
        }

        foreach (var member in replayObjects) Capture(member, snapshot);
        return snapshot;
    }

    /// <summary>Puts every member back to how it stood, and makes and removes objects as the snapshot demands.</summary>
    public void RestoreSnapshot(ReplaySnapshot snapshot, ReplayStorage storage, bool simulate = false, bool ignoreUpdate = false) =>
        Restore(snapshot, storage.PersistentData, storage.IdentitySize, simulate, ignoreUpdate);

    /// <summary>Keeps how things stand now and makes all members passive.</summary>
    internal void PrepareForPlayback()
    {
        prePlaybackData = new ReplayPersistentData();
        prePlaybackState = CaptureSnapshot(0f, 0, prePlaybackData);
        foreach (var member in replayObjects)
            if (member.IsAlive()) replayPreparer.PrepareForPlayback(member);
        ReplayEnabled = true;
    }

    /// <summary>Puts the members back to how they stood before the playback, or leaves them where it took them.</summary>
    internal void LeavePlayback(RestoreSceneMode restoreMode)
    {
        ReplayEnabled = false;
        if (prePlaybackState is not { } before) return;
        prePlaybackState = null;
        if (restoreMode == RestoreSceneMode.RestoreState)
            Restore(before, prePlaybackData, ReplayIdentity.ByteSize, simulate: false, ignoreUpdate: false);
        before.Dispose();
    }

    /// <summary>Lets the members live again.</summary>
    internal void PrepareForGameplay()
    {
        foreach (var member in replayObjects)
            if (member.IsAlive()) replayPreparer.PrepareForGameplay(member);
    }

    internal void Notify(Action<ReplayBehaviour> notification) => Notify(static (behaviour, notification) => notification(behaviour), notification);

    /// <summary>
    /// Tells all behaviours of all members, by index: one of them may add or remove others. One that fails must not keep
    /// the rest from hearing that the playback is over.
    /// </summary>
    internal void Notify<T>(Action<ReplayBehaviour, T> notification, T value)
    {
        for (int i = 0; i < replayObjects.Count; i++)
        {
            if (!replayObjects[i].IsAlive()) continue;
            var behaviours = replayObjects[i].Behaviours;
            for (int j = 0; j < behaviours.Count; j++)
            {
                var behaviour = behaviours[j];
                try
                {
                    notification(behaviour, value);
                }
                catch (Exception error)
                {
                    Log.Error($"{behaviour} failed in a replay: {error}", behaviour);
                }
            }
        }
    }

    private static void Capture(ReplayObject member, ReplaySnapshot snapshot)
    {
        if (!member.IsAlive()) return;
        draft.Clear();
        member.OnReplaySerialize(draft);
        // Copied in one piece, a state takes no more room than it needs: there are twenty thousand in a window.
        var state = ReplayState.Pool.GetReusable();
        draft.CopyTo(state);
        snapshot.RecordSnapshot(member.ReplayIdentity, state);
    }

    private void Restore(ReplaySnapshot snapshot, ReplayPersistentData persistentData, int identitySize, bool simulate, bool ignoreUpdate)
    {
        ReplayIdentity.DeserializeSize = identitySize;
        RestoreReplayObjects(snapshot, persistentData);
        foreach (var member in replayObjects)
        {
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
