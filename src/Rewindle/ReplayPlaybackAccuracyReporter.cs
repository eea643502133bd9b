/*
 * Collects mismatches between a recording and the scene, then logs them grouped by kind.
 * RecordPlaybackAccuracyError adds to two collections: one remembers for the life of the reporter,
 * the other holds what the log has not been told yet. ReportAllPlaybackAccuracyErrors empties the
 * second alone, so a mismatch that comes up again at a later snapshot stays silent.
 */
namespace Rewindle;

public enum PlaybackAccuracyError
{
    DestroyNotARegisteredPrefab,
    InstantiateMissingObjectAndNotPrefab,
    InstantiatePrefabNotFound,
}

/// <summary>
/// Gathers what a replay can't show as it was, and tells the log once for each object: the same object is missing
/// in every snapshot.
/// </summary>
public sealed class ReplayPlaybackAccuracyReporter
{
    private const string Start = "Replay playback accuracy error: ";

    /// <summary>
    /// Not cleared by a report, which is what keeps an entry from coming back. The kind is part of
    /// the key, so one identity can be logged once under each kind.
    /// </summary>
    private readonly HashSet<(PlaybackAccuracyError Kind, ReplayIdentity Identity)> known = [];
    private readonly List<(PlaybackAccuracyError Kind, ReplayIdentity Identity)> reportedErrors = [];

    /// <summary>
    /// The switch binds tighter than the plus, so Start precedes whichever arm is chosen.
    /// InstantiatePrefabNotFound falls to the last arm, and there the identity is that of the
    /// template, not of the object.
    /// </summary>
    public static string GetPlaybackAccuracyErrorMessage(ReplayIdentity replayIdentity, PlaybackAccuracyError errorType) => Start + errorType switch
    {
        PlaybackAccuracyError.DestroyNotARegisteredPrefab => $"The replay object with identity '{replayIdentity.ID}' should not exist at "
            + "the current time but cannot be destroyed as it is not a registered prefab. Consider registering the object as a prefab so "
            + "that Instantiate/Destroy are supported",
        PlaybackAccuracyError.InstantiateMissingObjectAndNotPrefab => $"Failed to recreate replay object with identity "
            + $"'{replayIdentity.ID}'. The object could not be found within the current scene and it is not a registered replay prefab. You "
            + "may need to reload the scene before playback to ensure that all recorded objects are present.",
        _ => $"Failed to recreate replay prefab '{replayIdentity.ID}'. No such prefab is registered.",
    };

    public static string GetPlaybackAccuracyErrorMessage(PlaybackAccuracyError errorType, int errorCount) => Start + errorType switch
    {
        PlaybackAccuracyError.DestroyNotARegisteredPrefab => $"'{errorCount}' replay objects should not exist at the current time but "
            + "cannot be destroyed as they are not registered as replay prefabs. Consider registering the following objects as replay "
            + "prefabs so that Instantiate/Destroy are supported",
        PlaybackAccuracyError.InstantiateMissingObjectAndNotPrefab => $"Failed to recreate '{errorCount}' replay objects. The objects could "
            + "not be found within the current scene and are not registered as replay prefabs. You may need to reload the scene before "
            + "playback to ensure that all recorded objects are present.",
        _ => $"Failed to recreate '{errorCount}' replay prefabs. No such prefabs are registered.",
    };

    public void RecordPlaybackAccuracyError(ReplayIdentity identity, PlaybackAccuracyError kind)
    {
        if (known.Add((kind, identity))) reportedErrors.Add((kind, identity));
    }

    public void ReportAllPlaybackAccuracyErrors()
    {
        // Called at the end of each restore of objects, so without this check a summary of '0'
        // errors would be logged each time.
        if (reportedErrors.Count == 0) return;
        Log.Warn($"Replay playback was not accurate. There were '{reportedErrors.Count}' playback errors");
        // If objects 5 and 9 can't be destroyed and template 7 is missing, the summary says '3',
        // then one line counts '2' and ends in (5, 9), and another uses the single form for 7.
        foreach (var errors in reportedErrors.GroupBy(static error => error.Kind, static error => error.Identity.ID))
        {
            int[] identities = [.. errors];
            Log.Warn(identities is [int one]
                ? GetPlaybackAccuracyErrorMessage(new ReplayIdentity((uint)one), errors.Key)
                : $"{GetPlaybackAccuracyErrorMessage(errors.Key, identities.Length)} ({string.Join(", ", identities)})");
        }

        reportedErrors.Clear();
    }
}
