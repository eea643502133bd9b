namespace Rewindle;

public abstract partial class ReplayBehaviour
{
    /// <summary>A playback begins. May come more than once for one playback.</summary>
    protected internal virtual void OnReplayStart() { }

    /// <summary>The playback is over and the object stands as it did before.</summary>
    protected internal virtual void OnReplayEnd() { }

    protected internal virtual void OnReplayPlayPause(bool paused) { }

    /// <summary>What lies between two snapshots is of no more interest: the latest one counts.</summary>
    protected internal virtual void OnReplayReset() { }

    /// <summary>A snapshot is about to be taken.</summary>
    protected internal virtual void OnReplayCapture() { }

    /// <summary>The playback stands between two snapshots, at this share of the way, 0..1.</summary>
    protected internal virtual void OnReplayUpdate(float t) { }

    protected internal virtual void OnReplayEvent(ushort eventID, ReplayState eventData) { }

    /// <summary>The object was made again for the replay.</summary>
    protected internal virtual void OnReplaySpawned(Vector3 position, Quaternion rotation) { }
}
