using System.Numerics;
using Rewindle.Operations;
using Rewindle.Storage;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;

namespace Rewindle.Tests;

public class PlaybackTests
{
    private static readonly ReplayRecordOptions everyOtherFrame = new() { RecordFPS = 30f, RecordUpdateMode = ReplayUpdateMode.LateUpdate };

    [Fact]
    public void Whatever_was_recorded_is_seen_again_and_then_all_is_as_before()
    {
        ReplayObject runner = null!;
        Stage.Set(() => runner = Stage.Runner());
        var storage = new ReplayMemoryStorage("Test");
        var recording = ReplayManager.BeginRecording(storage, recordOptions: everyOtherFrame);
        var seen = new List<(Vector3 Position, Quaternion Rotation)> { (runner.Transform.Position, runner.Transform.Rotation) };
        for (int i = 0; i < 120; i++)
        {
            Runtime.Step();
            seen.Add((runner.Transform.Position, runner.Transform.Rotation));
        }

        recording.StopRecording();
        var before = runner.Transform.Position;
        var playback = ReplayManager.BeginPlayback(storage);
        for (int i = 0; i < 119; i++)
        {
            Assert.InRange(Vector3.Distance(runner.Transform.Position, seen[i].Position), 0f, 0.02f);
            Assert.InRange(Rotations.AngleBetween(runner.Transform.Rotation, seen[i].Rotation), 0f, 1f);
            Runtime.Step();
        }

        playback.StopPlayback();
        Assert.Equal(before, runner.Transform.Position);
        Assert.True(runner.Owner.Get<Running>()!.Enabled);
        Runtime.Step();
        Assert.InRange(Vector3.Distance(before, runner.Transform.Position), 0.005f, 0.2f);
    }
}
