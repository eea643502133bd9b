/*
 * Passes playback and capture notifications to a list of behaviours, in list order. The public
 * methods here hand Invoke a static lambda that picks the virtual method, and the value goes along
 * as an argument, so no closure is needed. Events without a value pass a 0 that their lambda
 * ignores.
 */
namespace Rewindle;

/// <summary>Tells several behaviours at once. One that fails must not keep the rest from hearing it.</summary>
public abstract partial class ReplayBehaviour
{
    public static void InvokeReplayStartEvent(IReadOnlyList<ReplayBehaviour> behaviours) =>
        Invoke(behaviours, static (behaviour, _) => behaviour.OnReplayStart(), 0);

    public static void InvokeReplayEndEvent(IReadOnlyList<ReplayBehaviour> behaviours) =>
        Invoke(behaviours, static (behaviour, _) => behaviour.OnReplayEnd(), 0);

    public static void InvokeReplayPlayPauseEvent(IReadOnlyList<ReplayBehaviour> behaviours, bool paused) =>
        Invoke(behaviours, static (behaviour, paused) => behaviour.OnReplayPlayPause(paused), paused);

    public static void InvokeReplayResetEvent(IReadOnlyList<ReplayBehaviour> behaviours) =>
        Invoke(behaviours, static (behaviour, _) => behaviour.OnReplayReset(), 0);

    public static void InvokeReplayCaptureEvent(IReadOnlyList<ReplayBehaviour> behaviours) =>
        Invoke(behaviours, static (behaviour, _) => behaviour.OnReplayCapture(), 0);

    public static void InvokeReplayUpdateEvent(IReadOnlyList<ReplayBehaviour> behaviours, float t) =>
        Invoke(behaviours, static (behaviour, t) => behaviour.OnReplayUpdate(t), t);

    /// <summary>
    /// Invoke carries one value, so position and rotation travel as a tuple. Its element names come
    /// from the parameter names: renaming a parameter breaks the lambda.
    /// </summary>
    public static void InvokeReplaySpawnedEvent(IReadOnlyList<ReplayBehaviour> behaviours, Vector3 position, Quaternion rotation) =>
        Invoke(behaviours, static (behaviour, place) => behaviour.OnReplaySpawned(place.position, place.rotation), (position, rotation));

    /// <summary>By index: whoever hears it may add or remove others.</summary>
    internal static void Invoke<T>(IReadOnlyList<ReplayBehaviour> behaviours, Action<ReplayBehaviour, T> notification, T value)
    {
        // Count is read anew on each turn, so a behaviour appended meanwhile is still told in this
        // pass. A foreach over a List would throw once the list had changed.
        for (int i = 0; i < behaviours.Count; i++)
        {
            var behaviour = behaviours[i];
            if (!behaviour.IsAlive()) continue;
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
