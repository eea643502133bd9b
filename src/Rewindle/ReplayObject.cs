using Rewindle.Operations;
using Rewindle.Records;

namespace Rewindle;

/// <summary>
/// Marks a scene object, with all below it, as something that recordings contain. It gathers the state of the
/// recorders on it for each snapshot and gives the state back to them in the replay.
/// </summary>
public sealed partial class ReplayObject : Component
{
    private static readonly List<ReplayObject> allReplayObjects = [];
    private static readonly List<ReplayObject> hiddenReplayObjects = [];

    /// <summary>Every enabled replay object, in the order in which they were enabled.</summary>
    public static IReadOnlyList<ReplayObject> AllReplayObjects => allReplayObjects;

    public IEnumerable<ReplayRecordOperation> RecordOperations => happenings.Select(static waiting => waiting.Recording);

    /// <summary>The playback that moves the object; none in live play.</summary>
    public ReplayPlaybackOperation? PlaybackOperation { get; private set; }

    public bool IsRecording => happenings.Exists(static waiting => waiting.Recording.IsRecording);

    public bool IsRecordingPaused => happenings.Exists(static waiting => waiting.Recording.IsRecordingPaused);

    public bool IsRecordingOrPaused => happenings.Exists(static waiting => waiting.Recording.IsRecordingOrPaused);

    public bool IsReplaying => PlaybackOperation is { IsReplaying: true };

    public bool IsPlaybackPaused => PlaybackOperation is { IsPlaybackPaused: true };

    public bool IsReplayingOrPaused => PlaybackOperation is { IsReplayingOrPaused: true };

    protected override void OnCreate() => ClaimIdentities();

    protected override void OnEnable()
    {
        allReplayObjects.Add(this);
        hiddenReplayObjects.Remove(this);
    }

    protected override void OnDisable()
    {
        allReplayObjects.Remove(this);
        hiddenReplayObjects.Add(this);
    }

    protected override void OnDestroy()
    {
        hiddenReplayObjects.Remove(this);
        ReleaseIdentities();
    }

    /// <summary>An object that is there but switched off, such as a player who was sent off.</summary>
    internal static ReplayObject? FindHidden(ReplayIdentity identity) =>
        hiddenReplayObjects.Find(hidden => hidden.ReplayIdentity == identity && !hidden.IsPrefab);

    internal void BeginRecordOperation(ReplayRecordOperation operation)
    {
        if (!CheckComponentListIntegrity()) RebuildComponentList();
        if (!RecordOperations.Contains(operation)) happenings.Add(new ReplayHappenings(operation));
    }

    /// <summary>What the recorders keep for the whole recording goes into it now.</summary>
    internal void EndRecordOperation(ReplayRecordOperation operation)
    {
        foreach (var behaviour in runtimeComponents)
            if (behaviour.LivePersistentData is { Size: > 0 } kept) operation.Storage.PersistentData.StorePersistentData(behaviour.ReplayIdentity, kept.Copy());
        happenings.RemoveAll(waiting => waiting.Recording == operation);
    }

    internal void BeginPlaybackOperation(ReplayPlaybackOperation operation)
    {
        if (PlaybackOperation is not null)
            throw new InvalidOperationException($"Replay Object '{Owner}' is already being used in another playback operation. A Replay "
                + "Object can only belong to one playback operation at a time!");

        PlaybackOperation = operation;
        foreach (var behaviour in runtimeComponents)
        {
            if (operation.Storage.PersistentData.FetchPersistentData(behaviour.ReplayIdentity) is not { } kept) continue;
            kept.PrepareForRead();
            behaviour.RecordedPersistentData = kept;
        }
    }

    internal void EndPlaybackOperation(ReplayPlaybackOperation operation)
    {
        if (PlaybackOperation != operation) return;
        PlaybackOperation = null;
        foreach (var behaviour in runtimeComponents) behaviour.RecordedPersistentData = null;
    }
}
