/*
 * Keeps the objects that take part in recording or playback and hands the begin and end of each
 * operation on to them. Members sit in a list, which gives the order of work, and in a dictionary,
 * which finds them by identity; adding and removing change both. An object that joins late is
 * brought up to where the scene stands: it hears of the running playback, is prepared if replay is
 * enabled, and joins the running recordings. Leaving undoes this. Snapshots are taken and restored
 * over the same list.
 */
using Rewindle.Operations;
using Rewindle.Preparation;

namespace Rewindle;

/// <summary>The replay objects that one operation records or plays.</summary>
public sealed partial class ReplayScene
{
    private readonly IReplayPreparer replayPreparer;
    /// <summary>
    /// The order is not that of joining for good: PutParentsFirst sorts this list in place by
    /// depth, so an index means nothing from one restore to the next.
    /// </summary>
    private readonly List<ReplayObject> replayObjects = [];
    /// <summary>
    /// May still hold destroyed members, until CheckIntegrity sweeps them out or a newcomer with
    /// the same identity takes the place.
    /// </summary>
    private readonly Dictionary<ReplayIdentity, ReplayObject> replayObjectCache = [];
    /// <summary>
    /// Several recordings may run at once, while there is room for one playback. The 4 is a
    /// starting capacity, no limit.
    /// </summary>
    private readonly List<ReplayRecordOperation> recordOperations = new(4);
    private ReplayPlaybackOperation? playbackOperation;

    public ReplayScene(IReplayPreparer? preparer = null) => replayPreparer = preparer ?? ReplayManager.Settings.DefaultReplayPreparer;

    public ReplayScene(ReplayObject replayObject, IReplayPreparer? preparer = null) : this([replayObject], preparer) { }

    /// <summary>
    /// Each object goes through AddReplayObject, so one named twice joins once. Nobody can have
    /// subscribed to the events yet, so these additions go unheard.
    /// </summary>
    public ReplayScene(IEnumerable<ReplayObject> replayObjects, IReplayPreparer? preparer = null) : this(preparer)
    {
        foreach (var replayObject in replayObjects) AddReplayObject(replayObject);
    }

    public event Action<ReplayObject>? OnReplayObjectAdded;

    public event Action<ReplayObject>? OnReplayObjectRemoved;

    /// <summary>
    /// A live view, no copy: it changes as members come and go, and adding or removing while going
    /// through it with foreach breaks the loop.
    /// </summary>
    public IReadOnlyList<ReplayObject> ActiveReplayObjects => replayObjects;

    public bool IsEmpty => replayObjects.Count == 0;

    /// <summary>All behaviours of all members.</summary>
    public IEnumerable<ReplayBehaviour> ActiveReplayBehaviours =>
        replayObjects.Where(static member => member.IsAlive()).SelectMany(static member => member.Behaviours);

    /// <summary>The scene is being played back.</summary>
    public bool ReplayEnabled { get; private set; }

    /// <summary>The enabled replay objects of the active scene.</summary>
    public static ReplayScene FromCurrentScene(IReplayPreparer? preparer = null) => FromCurrentSceneExcept(preparer);

    public static ReplayScene FromCurrentSceneExcept(IReplayPreparer? preparer, params IReadOnlyCollection<ReplayObject> exclude) =>
        FromSceneExcept(SceneManager.Active, preparer, exclude);

    public static ReplayScene FromScene(Scene scene, IReplayPreparer? preparer = null) => FromSceneExcept(scene, preparer);

    /// <summary>
    /// The query runs once, inside the constructor. Objects that are enabled later don't join by
    /// themselves.
    /// </summary>
    public static ReplayScene FromSceneExcept(Scene scene, IReplayPreparer? preparer, params IReadOnlyCollection<ReplayObject> exclude) =>
        new(ReplayObject.AllReplayObjects.Where(replayObject => replayObject.Owner.Scene == scene).Except(exclude), preparer);

    /// <summary>Also those that stay from scene to scene.</summary>
    public static ReplayScene FromAllScenes(IReplayPreparer? preparer = null) => FromAllScenesExcept(preparer);

    public static ReplayScene FromAllScenesExcept(IReplayPreparer? preparer, params IReadOnlyCollection<ReplayObject> exclude) =>
        new(ReplayObject.AllReplayObjects.Except(exclude), preparer);

    public bool HasReplayObject(ReplayIdentity identity) => replayObjectCache.ContainsKey(identity);

    /// <summary>
    /// The member found may be destroyed already, so whoever needs a living one asks IsAlive, as
    /// AddReplayObject does.
    /// </summary>
    public ReplayObject? GetReplayObject(ReplayIdentity identity) => replayObjectCache.GetValueOrDefault(identity);

    /// <summary>Adds the replay object on a scene object, if there is one.</summary>
    public void AddReplayObject(SceneObject gameObject)
    {
        if (gameObject.Get<ReplayObject>() is { } replayObject) AddReplayObject(replayObject);
    }

    public void AddReplayObject(ReplayObject replayObject)
    {
        ArgumentNullException.ThrowIfNull(replayObject);
        // Adding a member again does nothing: no event, and no second entry among the newcomers of
        // a recording.
        if (replayObjects.Contains(replayObject)) return;
        // One that was never awake knows nothing of itself yet.
        if (!replayObject.Owner.ActiveInHierarchy) replayObject.UpdateRuntimeComponents();
        // Whoever was destroyed has given his number back, and another may have it by now.
        if (GetReplayObject(replayObject.ReplayIdentity) is { } former && !former.IsAlive()) replayObjectCache.Remove(replayObject.ReplayIdentity);
        // Add throws if a living object holds the identity, and it comes before the list changes,
        // so a refused object is in neither. If A is destroyed and B comes with A's number, the
        // line above drops A's entry and B gets in; if A lives, B is refused.
        replayObjectCache.Add(replayObject.ReplayIdentity, replayObject);
        replayObjects.Add(replayObject);
        // Listeners hear of the object when it can be found by identity, but before it has joined
        // any operation.
        OnReplayObjectAdded?.Invoke(replayObject);

        // The playback comes before the preparation and the start event, so behaviours that hear
        // the start already belong to it.
        if (playbackOperation is not null) replayObject.BeginPlaybackOperation(playbackOperation);
        if (ReplayEnabled)
        {
            Prepare(replayObject, replayPreparer.PrepareForPlayback);
            ReplayBehaviour.InvokeReplayStartEvent(replayObject.Behaviours);
        }

        foreach (var operation in recordOperations) Join(replayObject, operation);
    }

    public void RemoveReplayObject(SceneObject gameObject)
    {
        if (gameObject.Get<ReplayObject>() is { } replayObject) RemoveReplayObject(replayObject);
    }

    public void RemoveReplayObject(ReplayObject replayObject)
    {
        // Destroyed objects and strangers are turned away without an event. What a destroyed
        // member leaves behind goes with CheckIntegrity, for the lookup, or with Clear.
        if (!replayObject.IsAlive() || !replayObjects.Remove(replayObject)) return;
        replayObjectCache.Remove(replayObject.ReplayIdentity);
        OnReplayObjectRemoved?.Invoke(replayObject);
        // The object is made ready for the game first and then hears that the replay has ended,
        // while it still belongs to the playback.
        if (ReplayEnabled)
        {
            Prepare(replayObject, replayPreparer.PrepareForGameplay);
            ReplayBehaviour.InvokeReplayEndEvent(replayObject.Behaviours);
        }

        if (playbackOperation is not null) replayObject.EndPlaybackOperation(playbackOperation);
        foreach (var operation in recordOperations) replayObject.EndRecordOperation(operation);
    }

    public void Clear()
    {
        // Goes over a copy, because each removal shortens the list.
        foreach (var replayObject in replayObjects.ToArray()) RemoveReplayObject(replayObject);
        // Destroyed members are still here, since RemoveReplayObject turns them away; these two
        // lines drop them.
        replayObjects.Clear();
        replayObjectCache.Clear();
    }

    /// <summary>Forgets where destroyed members stood. True when there were none.</summary>
    public bool CheckIntegrity(bool throwOnError)
    {
        // ToArray settles the keys first: the query is lazy and would otherwise read the
        // dictionary while the loop takes entries out.
        var dead = replayObjectCache.Where(static entry => !entry.Value.IsAlive()).Select(static entry => entry.Key).ToArray();
        foreach (var identity in dead) replayObjectCache.Remove(identity);
        // The entries are gone before this throws. With two of five members destroyed, the first
        // call throws or returns false, and a second returns true if nobody else has died.
        if (dead.Length > 0 && throwOnError)
            throw new InvalidOperationException("One or more replay objects have been destroyed but are still registered with a replay "
                + "scene instance. You should remove any dead objects from a replay scene before starting playback or recording");
        return dead.Length == 0;
    }

    internal void BeginRecordOperation(ReplayRecordOperation operation)
    {
        // Remembered so that objects added later join this recording too.
        recordOperations.Add(operation);
        // All present members count as newcomers, so the first snapshot taken for this recording
        // stores how each living one was created.
        foreach (var replayObject in replayObjects) Join(replayObject, operation);
    }

    internal void EndRecordOperation(ReplayRecordOperation operation)
    {
        recordOperations.Remove(operation);
        foreach (var replayObject in replayObjects) replayObject.EndRecordOperation(operation);
    }

    internal void BeginPlaybackOperation(ReplayPlaybackOperation operation)
    {
        // Thrown before anything has changed, so the running playback goes on undisturbed.
        if (playbackOperation is not null) throw new InvalidOperationException("Replay scene is already being used in another playback operation");
        playbackOperation = operation;
        foreach (var replayObject in replayObjects) replayObject.BeginPlaybackOperation(operation);
    }

    internal void EndPlaybackOperation(ReplayPlaybackOperation operation)
    {
        // Ending some other operation leaves the current one in place.
        if (playbackOperation == operation) playbackOperation = null;
        foreach (var replayObject in replayObjects) replayObject.EndPlaybackOperation(operation);
    }

    /// <summary>
    /// CaptureSnapshot reads the newcomers and then empties the list, so creation data is stored
    /// when an object joins and not again with each snapshot.
    /// </summary>
    private static void Join(ReplayObject replayObject, ReplayRecordOperation operation)
    {
        replayObject.BeginRecordOperation(operation);
        operation.Newcomers.Add(replayObject);
    }
}
