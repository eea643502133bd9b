using Rewindle.Operations;

namespace Rewindle;

/// <summary>What a scene is there for at the moment.</summary>
public enum ReplaySceneMode
{
    Live,
    Playback,
    Record,
}

public sealed partial class ReplayScene
{
    private ReplaySnapshot? prePlaybackState;
    private ReplayPersistentData prePlaybackData = new();

    /// <summary>
    /// In playback the members are passive and go where they are put. Live again, they stand as they did before, or where
    /// the playback took them. While a scene is recorded, those who join it live on.
    /// </summary>
    public void SetReplaySceneMode(ReplaySceneMode mode, RestoreSceneMode restoreMode = RestoreSceneMode.RestoreState)
    {
        switch (mode)
        {
            case ReplaySceneMode.Playback:
                PrepareForPlayback();
                break;
            case ReplaySceneMode.Live:
                PrepareForGameplay(restoreMode);
                break;
            case ReplaySceneMode.Record:
                ReplayEnabled = false;
                break;
        }
    }

    private void PrepareForPlayback()
    {
        // Whoever is made passive may drop what hangs from him: that is looked at last.
        PutParentsFirst();
        prePlaybackData = new ReplayPersistentData();
        prePlaybackState = CaptureSnapshot(0f, 0, prePlaybackData);
        foreach (var member in replayObjects) Prepare(member, replayPreparer.PrepareForPlayback);
        ReplayEnabled = true;
    }

    /// <summary>Everyone stands in his place again before scripts, bodies and agents wake.</summary>
    private void PrepareForGameplay(RestoreSceneMode restoreMode)
    {
        ReplayEnabled = false;
        if (prePlaybackState is { } before)
        {
            prePlaybackState = null;
            if (restoreMode == RestoreSceneMode.RestoreState)
            {
                LeaveMoment();
                Restore(before, prePlaybackData, ReplayIdentity.ByteSize, simulate: false, ignoreUpdate: false);
            }

            before.Dispose();
        }

        ShowBetween(1f);
        Notify(ReplayBehaviour.InvokeReplayResetEvent);
        LeaveMoment();
        foreach (var member in replayObjects) Prepare(member, replayPreparer.PrepareForGameplay);
    }

    /// <summary>One who can't be made passive, or woken, must not leave the others frozen.</summary>
    private static void Prepare(ReplayObject member, Action<ReplayObject> prepare)
    {
        if (!member.IsAlive()) return;
        try
        {
            prepare(member);
        }
        catch (Exception error)
        {
            Log.Error($"{member} could not be prepared: {error}", member);
        }
    }
}
