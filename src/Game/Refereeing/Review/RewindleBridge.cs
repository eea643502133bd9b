using System.Reflection;
using Rewindle;
using Whistlemark.Benches;
using Whistlemark.Engine.Diagnostics;
using Whistlemark.Players;
using Whistlemark.Presentation;

namespace Whistlemark.Refereeing;

/// <summary>
/// Shows the last seconds of play again while everybody on the pitch waits, and gives them the pitch back. Should the replay
/// engine fail, the log says why, and the match goes on without a replay.
/// </summary>
public sealed class RewindleBridge : Component
{
    private readonly List<AIPlayerController> waiting = [];

    public ReviewReplay Replay { get; } = new();

    /// <summary>Those that film the replay.</summary>
    public VARRTMultiCamController? cameras;

    /// <summary>The last recording or replay began as it should.</summary>
    public bool IsReady => LastInitError.Length == 0;

    /// <summary>Why it didn't.</summary>
    public string LastInitError { get; private set; } = "";

    /// <summary>Begins a new recording in place of the one before. False when it can't.</summary>
    public bool EnsureRecording()
    {
        if (Replay.IsShown) StopVARPlaybackAndRestore();
        return Try("BeginRecording", Replay.Record);
    }

    /// <summary>What happens from now on isn't part of it.</summary>
    public void FreezeRecordingForVAR() => Replay.Freeze();

    /// <summary>False, and nobody waits, when there is nothing to be shown.</summary>
    public bool StartPlaybackLoopFromLastSeconds(float lastSeconds)
    {
        if (GameTime.Scale == 0f) GameTime.Scale = 1f;
        waiting.Clear();
        SceneManager.FindAll(waiting);
        foreach (var player in waiting) player.SetReplayPaused(true);
        // The goal is still to come in what is shown now.
        BillboardGoalLedDisplay.HideGoalOnAll();
        if (!Try("BeginPlayback", Replay.Show))
        {
            StopVARPlaybackAndRestore();
            return false;
        }

        if (Replay.Duration > 0f) Replay.Position = MathF.Max(0f, 1f - lastSeconds / Replay.Duration);
        return true;
    }

    public void StopVARPlaybackAndRestore()
    {
        Replay.Stop();
        foreach (var player in waiting)
            if (player.IsAlive()) player.SetReplayPaused(false);
        waiting.Clear();
        foreach (var bench in SceneManager.FindAll<BenchPlayerExit>()) bench.ReapplyBenchStateAfterReplay();
    }

    /// <summary>The chosen camera films as long as there is a replay.</summary>
    public void ApplyCameraIndex()
    {
        if (Replay.IsShown) cameras.OrNone()?.ActivateVAR();
        else cameras.OrNone()?.DeactivateVAR();
    }

    /// <summary>Another camera, now or for the next replay.</summary>
    public void NextCamera(int dir)
    {
        if (!cameras.IsAlive()) return;
        cameras.index += dir;
        if (Replay.IsShown) ApplyCameraIndex();
    }

    /// <summary>Tells the log what the replay engine offers to keep a recording in.</summary>
    public void DumpUsefulTypes()
    {
        var manager = typeof(ReplayManager);
        var candidates = manager.Assembly.GetTypes().Where(static type => type.Name.Contains("Replay", StringComparison.OrdinalIgnoreCase)
            && ((string[])["Memory", "Storage", "Target"]).Any(word => type.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
            .OrderBy(static type => type.FullName, StringComparer.Ordinal).ToArray();
        Log.Info("----- [RWBridge] DUMP START -----");
        Log.Info($"ReplayManagerType: {manager.FullName}");
        Log.Info($"ReplayManager Assembly: {manager.Assembly.GetName().Name}");
        Log.Info($"Candidate types count: {candidates.Length}");
        foreach (var type in candidates)
        {
            Log.Info($"TYPE: {type.FullName}");
            foreach (var constructor in type.GetConstructors())
                Log.Info($"  ctor({string.Join(", ", constructor.GetParameters().Select(static parameter => parameter.ParameterType.Name))})");
        }

        Log.Info($"BeginRecording: {Operation(nameof(ReplayManager.BeginRecording))}");
        Log.Info($"BeginPlayback : {Operation(nameof(ReplayManager.BeginPlayback))}");
        Log.Info($"Storage type  : {nameof(Rewindle.Storage.ReplayMemoryStorage)}");
        Log.Info("----- [RWBridge] DUMP END -----");

        MethodInfo Operation(string name) => manager.GetMethods().First(method => method.Name == name);
    }

    /// <summary>A recording must not outlive what it records.</summary>
    protected override void OnEnable() => SceneManager.SceneUnloading += Stop;

    protected override void OnDisable()
    {
        SceneManager.SceneUnloading -= Stop;
        Replay.Stop();
    }

    protected override void OnDestroy() => Replay.Dispose();

    private void Stop(Scene scene) => Replay.Stop();

    private bool Try(string what, Action begin)
    {
        LastInitError = "";
        try
        {
            begin();
        }
        catch (Exception error)
        {
            LastInitError = error.Message;
            Log.Error($"[RWBridge] {what} exception: {error}", this);
        }

        return IsReady;
    }
}
