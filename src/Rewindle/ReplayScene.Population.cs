/*
 * Brings the members of the scene in line with a snapshot. RestoreReplayObjects first removes
 * members that the snapshot lacks, then brings back or makes those that the scene lacks, then
 * hangs the new ones below their parents, and last logs what could not be done. The steps hand
 * work on through two lists, leaving and created, each emptied once it has been worked through,
 * and share a reporter that outlives the calls.
 */
using Rewindle.Formatters;

namespace Rewindle;

public sealed partial class ReplayScene
{
    private readonly ReplayPlaybackAccuracyReporter accuracy = new();
    private readonly List<ReplayObject> leaving = [];
    private readonly List<ReplayObjectCreatedData> created = [];

    /// <summary>Makes the scene hold the objects of a snapshot: no more, as far as they may go, and no fewer, as far as they can be made.</summary>
    private void RestoreReplayObjects(ReplaySnapshot snapshot, ReplayPersistentData persistentData)
    {
        RemoveAbsent(snapshot);
        foreach (var identity in snapshot.Identities)
        {
            // Objects that are already members need nothing here, and an identity without readable
            // state is passed over, since the template of a new object is read from that state.
            if (HasReplayObject(identity) || snapshot.RestoreSnapshot(identity) is not { CanRead: true } state) continue;
            try
            {
                if (ReplayObject.FindHidden(identity) is { } hidden) BringBack(hidden);
                else Create(identity, ReplayObjectFormatter.ReadPrefabIdentity(state), snapshot.TimeStamp, persistentData);
            }
            catch (Exception error)
            {
                Log.Warn($"The recorded {identity} can't be made again: {error.Message}");
            }
        }

        // Waits until the loop has made its objects, because a child may come earlier in the
        // snapshot than its parent.
        foreach (var record in created) Attach(record);
        created.Clear();
        accuracy.ReportAllPlaybackAccuracyErrors();
    }

    private void RemoveAbsent(ReplaySnapshot snapshot)
    {
        foreach (var member in replayObjects)
        {
            if (!member.IsAlive() || snapshot.GetReplayObjectState(member.ReplayIdentity) is not null) continue;
            if (ReplayManager.Settings.HasPrefabProvider(member.PrefabIdentity)) leaving.Add(member);
            else accuracy.RecordPlaybackAccuracyError(member.ReplayIdentity, PlaybackAccuracyError.DestroyNotARegisteredPrefab);
        }

        // A second pass, so that replayObjects is no longer being walked when RemoveReplayObject
        // is called.
        foreach (var member in leaving)
        {
            RemoveReplayObject(member);
            Lifecycle.ReplayObjectLifecycleProvider.DestroyReplayObject(member);
        }

        leaving.Clear();
    }

    /// <summary>An object that was switched off after it was recorded plays its part too, and is hidden again afterwards.</summary>
    private void BringBack(ReplayObject hidden)
    {
        // PrepareForGameplay restores from this state, so how the object stood is added to it
        // before the object joins the scene.
        prePlaybackState?.Record(hidden, null);
        AddReplayObject(hidden);
    }

    private void Create(ReplayIdentity identity, ReplayIdentity template, float timeStamp, ReplayPersistentData persistentData)
    {
        if (!ReplayManager.Settings.HasPrefabProvider(template))
        {
            // With a valid template the error is filed under the template, so ten objects made
            // from the same missing one count as a single error; without one it is filed under the
            // object itself.
            if (template.IsValid) accuracy.RecordPlaybackAccuracyError(template, PlaybackAccuracyError.InstantiatePrefabNotFound);
            else accuracy.RecordPlaybackAccuracyError(identity, PlaybackAccuracyError.InstantiateMissingObjectAndNotPrefab);
            return;
        }

        // Stays as it is when nothing was kept for the object: it is then made at the origin,
        // unturned and at scale one, and its components borrow no numbers.
        var record = ReplayObjectCreatedData.Nowhere(identity);
        if (persistentData.FetchPersistentDataByTimestamp(identity, timeStamp) is { } kept)
        {
            kept.PrepareForRead();
            record = ReplayObjectCreatedData.Read(kept);
        }

        if (ReplayManager.Settings.InstantiatePrefabProvider(template, record.Position, record.Rotation) is not { } made)
        {
            Log.Warn($"Replay instantiate failed for prefab '{template}'. Some replay objects may be missing");
            return;
        }

        made.Transform.LocalScale = record.Scale;
        // Comes before AddReplayObject, so that the object joins under its recorded identity, by
        // which Attach looks it up.
        made.BorrowIdentities(identity, record.ObservedComponentIdentities);
        created.Add(record);
        AddReplayObject(made);
        ReplayBehaviour.InvokeReplaySpawnedEvent(made.Behaviours, record.Position, record.Rotation);
    }

    /// <summary>Hangs a new object below the one it was recorded under, which may be new itself.</summary>
    private void Attach(ReplayObjectCreatedData record)
    {
        // A record without a parent leaves the object where it was made.
        if (!record.ParentIdentity.IsValid || GetReplayObject(record.ObjectIdentity) is not { } child) return;
        if (GetReplayObject(record.ParentIdentity) is { } parent) child.Transform.SetParent(parent.Transform, keepWorld: false);
        else Log.Warn($"Newly created replay object '{child}' references identity '{record.ParentIdentity}' as a transform parent but the "
            + "object could not be found in the current scene. Has the target parent been deleted this frame?");
    }
}
