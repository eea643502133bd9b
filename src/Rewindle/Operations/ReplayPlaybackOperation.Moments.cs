namespace Rewindle.Operations;

public sealed partial class ReplayPlaybackOperation
{
    private ReplaySnapshot? current;
    private bool endIsDue;

    /// <summary>The recording has been played to its end and the operation has stopped.</summary>
    public event Action? OnPlaybackEnd;

    /// <summary>The playback stands at an end of the recording. Raised at every update until it is brought back.</summary>
    public event Action? OnPlaybackStop;

    /// <summary>The playback went on from the other end.</summary>
    public event Action? OnPlaybackLooped;

    public void SeekPlayback(float time, PlaybackOrigin origin = PlaybackOrigin.Start)
    {
        this.time = Math.Clamp(origin switch
        {
            PlaybackOrigin.Current => PlaybackTime + time,
            PlaybackOrigin.End => Duration - time,
            _ => time,
        }, 0f, Duration);
        current = null;
        ShowMoment(snap: SeekSnap == PlaybackSeekSnap.SnapToFrame);
    }

    public void SeekPlaybackNormalized(float timeNormalized) => SeekPlayback(Duration * Scalars.Clamp01(timeNormalized));

    private void UpdatePlayback()
    {
        bool isForward = PlaybackDirection == PlaybackDirection.Forward;
        if (isForward ? time > Duration : time < 0f)
        {
            switch (EndBehaviour)
            {
                case PlaybackEndBehaviour.LoopPlayback:
                    SeekPlayback(0f, isForward ? PlaybackOrigin.Start : PlaybackOrigin.End);
                    OnPlaybackLooped?.Invoke();
                    return;
                case PlaybackEndBehaviour.StopPlayback:
                    // However long it has stood there, it turns round at once.
                    time = Math.Clamp(time, 0f, Duration);
                    OnPlaybackStop?.Invoke();
                    return;
                case PlaybackEndBehaviour.EndPlayback when !endIsDue:
                    endIsDue = true;
                    ReplayManager.ReplayLateCallEvent(End);
                    break;
            }
        }

        ShowMoment(snap: false);
    }

    /// <summary>Listeners hear of the end once everything is as it was, so that they can begin the next playback.</summary>
    private void End()
    {
        if (IsDisposed) return;
        StopPlayback();
        OnPlaybackEnd?.Invoke();
    }

    /// <summary>
    /// Shows the scene as it was at the playback time. The two snapshots around it are restored when the playback
    /// comes between them; from then on the recorders only move from one to the other.
    /// </summary>
    private bool ShowMoment(bool snap)
    {
        if (!Storage.FetchAround(time, out var from, out var to, out float share)) return false;
        if (from != current)
        {
            current = from;
            Scene.RestoreSnapshot(from, Storage, ignoreUpdate: true);
            Scene.RestoreSnapshot(to, Storage, ignoreUpdate: from == to);
        }

        ShowBetween(snap ? 0f : share);
        return true;
    }

    private void ShowBetween(float share) => Scene.Notify(static (behaviour, share) => behaviour.OnReplayUpdate(share), share);
}
