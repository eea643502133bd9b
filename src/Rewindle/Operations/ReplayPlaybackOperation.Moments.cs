namespace Rewindle.Operations;

public sealed partial class ReplayPlaybackOperation
{
    private ReplaySnapshot? current;
    private ReplayStorage? currentPart;
    private int currentSequenceId;
    private PlaybackDirection currentDirection;
    private bool endIsDue;
    private bool seekIsDue;
    private bool isShowing;

    /// <summary>The recording has been played to its end and the operation has stopped.</summary>
    public event Action? OnPlaybackEnd;

    /// <summary>The playback stands at an end of the recording. Raised at every update until it is brought back.</summary>
    public event Action? OnPlaybackStop;

    /// <summary>The playback went on from the other end.</summary>
    public event Action? OnPlaybackLooped;

    /// <summary>Shows another moment. Whoever asks while one is being shown, because of something that happens in it, sees it at the next tick.</summary>
    /// <param name="time">Seconds from the origin; from the end they count backwards.</param>
    /// <param name="origin">From where the time counts.</param>
    /// <param name="simulateMissedFrames">Changes nothing: a seek is a jump, and nothing lies between to be made up for.</param>
    public void SeekPlayback(float time, PlaybackOrigin origin = PlaybackOrigin.Start, bool simulateMissedFrames = false)
    {
        if (float.IsNaN(time)) throw new ArgumentOutOfRangeException(nameof(time), time, "There is no such moment in a recording");
        this.time = Math.Clamp(origin switch
        {
            PlaybackOrigin.Current => PlaybackTime + time,
            PlaybackOrigin.End => Duration - time,
            _ => time,
        }, 0f, Duration);
        seekIsDue = true;
        if (!isShowing) ShowSought();
    }

    public void SeekPlaybackNormalized(float timeNormalized, bool simulateMissedFrames = false) =>
        SeekPlayback(Duration * Scalars.Clamp01(timeNormalized), PlaybackOrigin.Start, simulateMissedFrames);

    private void ShowSought()
    {
        seekIsDue = false;
        current = null;
        ShowMoment(snap: SeekSnap == PlaybackSeekSnap.SnapToFrame);
    }

    private void UpdatePlayback()
    {
        bool isForward = PlaybackDirection == PlaybackDirection.Forward;
        bool isOver = isForward ? time > Duration : time < 0f;
        // However long it has stood there, it turns round at once.
        if (EndBehaviour == PlaybackEndBehaviour.StopPlayback) time = Math.Clamp(time, 0f, Duration);
        ShowMoment(snap: false);
        if (!isOver || seekIsDue) return;
        switch (EndBehaviour)
        {
            case PlaybackEndBehaviour.LoopPlayback:
                SeekPlayback(0f, isForward ? PlaybackOrigin.Start : PlaybackOrigin.End);
                OnPlaybackLooped?.Invoke();
                break;
            case PlaybackEndBehaviour.StopPlayback:
                OnPlaybackStop?.Invoke();
                break;
            case PlaybackEndBehaviour.EndPlayback when !endIsDue:
                endIsDue = true;
                ReplayManager.ReplayLateCallEvent(End);
                break;
        }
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
        isShowing = true;
        try
        {
            if (from != current)
            {
                float placeInPart = time;
                if (current is not null)
                {
                    HearSkipped(from.SequenceID);
                    // What was skipped may have taken its room in memory.
                    if (!Storage.FetchAround(placeInPart, out from, out to, out share)) return false;
                }

                (current, currentPart, currentSequenceId) = (from, Storage.PartAt(ref placeInPart), from.SequenceID);
                currentDirection = PlaybackDirection;
                Scene.RestoreMoment(from, to, currentPart!);
            }

            Scene.ShowBetween(snap ? 0f : share);
            return true;
        }
        finally
        {
            isShowing = false;
        }
    }

    /// <summary>
    /// A fast playback leaves out snapshots, but nothing that happened in them. Each moment's later snapshot has been
    /// heard with it. Between the recordings of a reel there is a cut.
    /// </summary>
    private void HearSkipped(int nextSequenceId)
    {
        float placeInPart = time;
        if (Storage.PartAt(ref placeInPart) != currentPart) return;
        int step = Math.Sign(nextSequenceId - currentSequenceId);
        // The same recording may follow itself.
        if (step != (PlaybackDirection == PlaybackDirection.Forward ? 1 : -1)) return;
        int first = step > 0 ? currentSequenceId + 2 : currentSequenceId, end = nextSequenceId + 1;
        // What was heard on the way here is passed once more by a playback that has turned round since.
        if (currentDirection != PlaybackDirection) first -= step;
        for (int id = first; step > 0 ? id < end : id > end; id += step)
            if (currentPart!.FetchSnapshot(id) is { } skipped) Scene.RestoreSnapshot(skipped, currentPart, simulate: true);
    }
}
