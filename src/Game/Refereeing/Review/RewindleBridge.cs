using Whistlemark.Benches;
using Whistlemark.Players;
using Whistlemark.Presentation;

namespace Whistlemark.Refereeing;

/// <summary>Shows the last seconds of play again while everybody on the pitch waits, and gives them the pitch back.</summary>
public sealed class RewindleBridge : Component
{
    private readonly List<AIPlayerController> waiting = [];

    public ReviewReplay Replay { get; } = new();

    /// <summary>Begins a new recording in place of the one before.</summary>
    public void EnsureRecording() => Replay.Record();

    /// <summary>What happens from now on isn't part of it.</summary>
    public void FreezeRecordingForVAR() => Replay.Freeze();

    public void StartPlaybackLoopFromLastSeconds(float lastSeconds)
    {
        if (GameTime.Scale == 0f) GameTime.Scale = 1f;
        waiting.Clear();
        SceneManager.FindAll(waiting);
        foreach (var player in waiting) player.SetReplayPaused(true);
        // The goal is still to come in what is shown now.
        BillboardGoalLedDisplay.HideGoalOnAll();
        Replay.Show();
        if (Replay.Duration > 0f) Replay.Position = MathF.Max(0f, 1f - lastSeconds / Replay.Duration);
    }

    public void StopVARPlaybackAndRestore()
    {
        Replay.Stop();
        foreach (var player in waiting)
            if (player.IsAlive()) player.SetReplayPaused(false);
        waiting.Clear();
        foreach (var bench in SceneManager.FindAll<BenchPlayerExit>()) bench.ReapplyBenchStateAfterReplay();
    }

    /// <summary>A recording must not outlive what it records.</summary>
    protected override void OnEnable() => SceneManager.SceneUnloading += Stop;

    protected override void OnFirstFrame() => EnsureRecording();

    protected override void OnDisable()
    {
        SceneManager.SceneUnloading -= Stop;
        Replay.Stop();
    }

    protected override void OnDestroy() => Replay.Dispose();

    private void Stop(Scene scene) => Replay.Stop();
}
