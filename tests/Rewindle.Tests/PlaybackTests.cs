/*
 * Plays recordings back in a running scene and checks what is seen on the way, at the end, and
 * after the scene has been handed back. The helper Record runs a player for some seconds and
 * returns him with the storage and his pose at every step, which the tests compare with what
 * playback shows. Playback takes over the recorded objects and keeps their Running scripts
 * switched off until it ends or is stopped, so many tests check that the objects are given back.
 * Clumsy throws from the callbacks it overrides, to show that one failing behaviour doesn't hold
 * up the rest.
 */
using System.Numerics;
using Rewindle.Operations;
using Rewindle.Recorders;
using Rewindle.Storage;
using Whistlemark.Engine.Diagnostics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Rewindle.Tests;

public class PlaybackTests
{
    [Fact]
    public void Whatever_was_recorded_is_seen_again_and_then_all_is_as_before()
    {
        var (runner, storage, seen) = Record(seconds: 2);
        var before = runner.Transform.Position;
        var playback = ReplayManager.BeginPlayback(storage);
        // Compares before stepping, so the first moment has to be on view as soon as BeginPlayback
        // returns. The loop leaves out the last pose, which falls on the end.
        for (int i = 0; i < seen.Count - 1; i++)
        {
            Assert.InRange(Vector3.Distance(runner.Transform.Position, seen[i].Position), 0f, 0.02f);
            Assert.InRange(Rotations.AngleBetween(runner.Transform.Rotation, seen[i].Rotation), 0f, 1f);
            Runtime.Step();
        }

        playback.StopPlayback();
        Assert.Equal(before, runner.Transform.Position);
        Assert.True(runner.Owner.Get<Running>()!.Enabled);
        Runtime.Step();
        // One step later he has moved on from where he stood: the lower bound shows that his
        // script runs again, the upper one that he didn't jump.
        Assert.InRange(Vector3.Distance(before, runner.Transform.Position), 0.005f, 0.2f);
    }

    [Fact]
    public void What_is_no_number_is_refused_and_the_playback_goes_on()
    {
        var playback = ReplayManager.BeginPlayback(Record(seconds: 2).Storage);
        Assert.Throws<ArgumentOutOfRangeException>(() => playback.SeekPlayback(float.NaN));
        Assert.Throws<ArgumentOutOfRangeException>(() => playback.SeekPlaybackNormalized(float.NaN));
        Assert.Throws<ArgumentOutOfRangeException>(() => playback.PlaybackTimeScale = float.NaN);
        Stage.Steps(30);
        Assert.Equal(0.5f, playback.PlaybackTime, 0.05f);
    }

    [Theory]
    [InlineData(0f, 0)]
    [InlineData(0.5f, 60)]
    [InlineData(1f, 120)]
    [InlineData(7f, 120)]
    [InlineData(-1f, 0)]
    public void A_seek_shows_its_moment_also_while_paused(float share, int frame)
    {
        var (runner, storage, seen) = Record(seconds: 2);
        var playback = ReplayManager.BeginPlayback(storage);
        playback.PausePlayback();
        Stage.Steps(5);
        // Seeks to 0.3 first, so that even the start has to be reached from somewhere else and
        // can't be right merely by standing still.
        foreach (float other in new[] { 0.3f, share })
        {
            playback.SeekPlaybackNormalized(other);
            Stage.Steps(2);
        }

        Assert.InRange(Vector3.Distance(runner.Transform.Position, seen[frame].Position), 0f, 0.02f);
        Assert.Equal(Math.Clamp(share, 0f, 1f), playback.PlaybackTimeNormalized, 0.001f);
    }

    [Theory]
    [InlineData(0.25f, PlaybackDirection.Forward)]
    [InlineData(0.25f, PlaybackDirection.Backward)]
    [InlineData(1f, PlaybackDirection.Backward)]
    [InlineData(2f, PlaybackDirection.Forward)]
    public void Motion_is_even_at_any_speed_and_in_both_directions(float speed, PlaybackDirection direction)
    {
        var (runner, storage, _) = Record(seconds: 3);
        var playback = ReplayManager.BeginPlayback(storage);
        playback.PlaybackTimeScale = -speed;
        playback.PlaybackDirection = direction;
        // Starting in the middle leaves 1.5 s on either side. Forty steps at speed 2 use 40 * 2 /
        // 60 = 1.33 s, so neither end is reached and each step has its full length.
        playback.SeekPlaybackNormalized(0.5f);
        // The runner covers 3 units a second, so a step is 0.0125 long at a quarter of the speed
        // and 0.1 at double speed. Only the length is compared, not the way he goes.
        float expected = 3f * speed / 60f;
        for (int i = 0; i < 40; i++)
        {
            var before = runner.Transform.Position;
            Runtime.Step();
            Assert.InRange(Vector3.Distance(before, runner.Transform.Position), expected * 0.85f, expected * 1.15f);
        }
    }

    [Theory]
    [InlineData(PlaybackEndBehaviour.EndPlayback, 1, 0, 0)]
    [InlineData(PlaybackEndBehaviour.LoopPlayback, 0, 3, 0)]
    [InlineData(PlaybackEndBehaviour.StopPlayback, 0, 0, 178)]
    public void The_end_is_what_the_options_say(PlaybackEndBehaviour behaviour, int ends, int loops, int stops)
    {
        var (runner, storage, seen) = Record(seconds: 1);
        var playback = ReplayManager.BeginPlayback(storage, playbackOptions: new ReplayPlaybackOptions(behaviour));
        int ended = 0, looped = 0, stopped = 0;
        playback.OnPlaybackEnd += () => ended++;
        playback.OnPlaybackLooped += () => looped++;
        playback.OnPlaybackStop += () => stopped++;
        // Four times the length of the recording. Ending happens once and looping three times, but
        // OnPlaybackStop is raised at each step while the playback stands at its end: about 240 -
        // 60 = 180 times, hence 178 give or take 3. Only EndPlayback takes the operation away by
        // itself.
        Stage.Steps(240);
        Assert.Equal((ends, loops), (ended, looped));
        Assert.InRange(stopped, stops - 3, stops + 3);
        Assert.Equal(behaviour != PlaybackEndBehaviour.EndPlayback, ReplayManager.IsReplayingAny);
        if (behaviour == PlaybackEndBehaviour.StopPlayback) Assert.InRange(Vector3.Distance(runner.Transform.Position, seen[60].Position), 0f, 0.03f);
    }

    /// <summary>What was switched off for one review must not come back at the next whistle.</summary>
    [Fact]
    public void What_a_playback_saved_counts_once()
    {
        RigidBody body = null!;
        Running script = null!;
        Stage.Set(() => Stage.Recorded("Ball", body = new RigidBody { UseGravity = false }, script = new Running(), new ReplayTransform()));
        body.Velocity = new Vector3(1f, 0f, 2f);
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Stage.Steps(60);
        recording.StopRecording();
        var playback = ReplayManager.BeginPlayback(storage);
        Assert.Equal((true, false), (body.IsKinematic, script.Enabled));
        Stage.Steps(10);
        playback.StopPlayback();
        Assert.Equal((false, true), (body.IsKinematic, script.Enabled));
        Assert.Equal(new Vector3(1f, 0f, 2f), body.Velocity);

        body.IsKinematic = true;
        script.Enabled = false;
        // Beginning and stopping a recording must not apply again what the earlier playback saved.
        // If it did, the body would be moved by physics and the script enabled, against what was
        // set just now.
        ReplayManager.BeginRecording(storage).StopRecording();
        Assert.Equal((true, false), (body.IsKinematic, script.Enabled));
    }

    [Fact]
    public void A_player_sent_off_since_plays_his_part_and_is_gone_again()
    {
        ReplayObject player = null!;
        Running script = new();
        Stage.Set(() => player = Stage.Recorded("Player", script, new ReplayTransform(), new ReplayEnabledState()));
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Stage.Steps(60);
        player.Owner.SetActive(false);
        var left = player.Transform.Position;
        Stage.Steps(60);
        recording.StopRecording();

        var playback = ReplayManager.BeginPlayback(storage);
        // Half a second in, he was still playing when recorded, so he has to be active although
        // the live object is switched off. After 60 more steps the recording has sent him off as
        // well.
        Stage.Steps(30);
        Assert.True(player.Owner.ActiveSelf);
        Assert.False(script.Enabled);
        Assert.InRange(Vector3.Distance(left, player.Transform.Position), 0.5f, 3f);
        Stage.Steps(60);
        Assert.False(player.Owner.ActiveSelf);
        // Goes back to a moment when he was active, so that the stop really has to switch him off
        // and can't just leave him as he is.
        playback.SeekPlayback(0.2f);
        playback.StopPlayback();
        Assert.False(player.Owner.ActiveSelf);
        Assert.True(script.Enabled);
        Assert.Equal(left, player.Transform.Position);
    }

    [Fact]
    public void A_player_who_hangs_below_another_wakes_up_too()
    {
        Running carried = null!;
        Stage.Set(() =>
        {
            var player = Stage.Runner();
            var ball = new SceneObject("Ball", player.Transform);
            // The ball has a ReplayObject of its own although it hangs below the player's, so its
            // script has to be switched off and on again in its own right.
            ball.Add<ReplayObject>();
            carried = ball.Add(new Running());
            ball.Add(new ReplayTransform());
        });
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Stage.Steps(30);
        recording.StopRecording();
        var playback = ReplayManager.BeginPlayback(storage);
        Assert.False(carried.Enabled);
        playback.StopPlayback();
        Assert.True(carried.Enabled);
    }

    [Fact]
    public void A_recording_that_is_thrown_away_lets_its_players_go()
    {
        var (runner, storage, _) = Record(seconds: 1);
        var playback = ReplayManager.BeginPlayback(storage);
        // The storage goes first and the playback is stopped without it, so giving the players
        // back must not depend on the recording being readable.
        storage.Dispose();
        playback.StopPlayback();
        Assert.True(runner.Owner.Get<Running>()!.Enabled);
        Assert.Null(runner.PlaybackOperation);
    }

    /// <summary>One component that stumbles must not leave a whole match frozen.</summary>
    [Fact]
    public void A_behaviour_that_fails_keeps_nobody_from_playing_on()
    {
        Running script = new();
        ReplayObject runner = null!;
        // Clumsy stands between the script and the transform recorder, so a failure that broke off
        // the work on this object could keep the transform from being recorded, played or put
        // back.
        Stage.Set(() => runner = Stage.Recorded("Player", script, new Clumsy(), new ReplayTransform()));
        Log.Least = LogLevel.Error + 1;
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Stage.Steps(60);
        recording.StopRecording();
        var last = runner.Transform.Position;
        var playback = ReplayManager.BeginPlayback(storage);
        Stage.Steps(10);
        Assert.NotEqual(last, runner.Transform.Position);
        playback.StopPlayback();
        Assert.Equal(last, runner.Transform.Position);
        Assert.True(script.Enabled);
    }

    [Fact]
    public void Pausing_leaves_no_gap_in_a_recording()
    {
        Stage.Set(() => Stage.Runner());
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: Stage.EveryOtherFrame);
        Stage.Steps(60);
        recording.PauseRecording();
        Stage.Steps(300);
        recording.ResumeRecording();
        Stage.Steps(60);
        // Sixty frames before the pause, sixty after it and half a second of delay make 2.5 s. The
        // 300 paused frames must not count, and the 60 steps that follow are more than the delay
        // needs.
        recording.StopRecordingDelayed(0.5f);
        Stage.Steps(60);
        Assert.True(recording.IsDisposed);
        Assert.InRange(storage.Duration, 2.4f, 2.6f);
        Assert.Throws<ObjectDisposedException>(() => recording.PauseRecording());
    }

    [Theory]
    [InlineData(0.5f, 1f, 1f)]
    [InlineData(120f, 120f, 1f / 120f)]
    [InlineData(0f, 0f, 1f / 12f)]
    public void The_rate_stays_within_reason(float asked, float rate, float interval)
    {
        Log.Least = LogLevel.Error;
        var options = new ReplayRecordOptions { RecordFPS = asked };
        Assert.Equal(rate, options.RecordFPS);
        // A rate of 0.5 is raised to 1, and 120 is kept. Zero stays zero as a rate but still gives
        // an interval, 1/12 s, so nothing has to divide by it.
        Assert.Equal(interval, options.RecordInterval, 1e-6f);
    }

    [Fact]
    public void A_begin_that_fails_leaves_nothing_running()
    {
        var (runner, storage, _) = Record(seconds: 1);
        ReplayManager.BeginPlayback(storage);
        Assert.Throws<InvalidOperationException>(() => ReplayManager.BeginPlayback(storage));
        Assert.Throws<FormatException>(() => ReplayManager.BeginPlayback(Storage.Streams.ReplayStreamStorage.FromBytes(new byte[200]), new ReplayScene()));
        // Ninety steps outlast the one second of the first playback, which has to end by itself.
        // Had either failed attempt left an operation behind, something would still be replaying
        // here.
        Stage.Steps(90);
        Assert.False(ReplayManager.IsReplayingAny);
        Assert.Null(runner.PlaybackOperation);
        Assert.True(runner.Owner.Get<Running>()!.Enabled);
    }

    private static (ReplayObject Runner, ReplayMemoryStorage Storage, List<(Vector3 Position, Quaternion Rotation)> Seen) Record(int seconds)
    {
        ReplayObject runner = null!;
        Stage.Set(() => runner = Stage.Runner());
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: Stage.EveryOtherFrame);
        // The pose before the first step comes first, so entry n is what was seen after n steps,
        // at n / 60 s, and the list has seconds * 60 + 1 entries. The tests rely on this when they
        // turn a time into an index.
        var seen = new List<(Vector3, Quaternion)> { (runner.Transform.Position, runner.Transform.Rotation) };
        for (int i = 0; i < seconds * 60; i++)
        {
            Runtime.Step();
            seen.Add((runner.Transform.Position, runner.Transform.Rotation));
        }

        recording.StopRecording();
        return (runner, storage, seen);
    }
}

/// <summary>Fails at whatever it is asked to do.</summary>
internal sealed class Clumsy : ReplayRecordableBehaviour
{
    public override void OnReplaySerialize(States.ReplayState state)
    {
        // Something is written before the throw, so the recording also has to cope with a state
        // that was left half filled.
        state.Write(1);
        throw new InvalidOperationException("can't be recorded");
    }

    public override void OnReplayDeserialize(States.ReplayState state) => throw new InvalidOperationException("can't be restored");

    protected internal override void OnReplayStart() => throw new InvalidOperationException("can't start");

    protected internal override void OnReplayReset() => throw new InvalidOperationException("can't stop");
}
