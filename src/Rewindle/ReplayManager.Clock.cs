using Rewindle.Operations;

namespace Rewindle;

public sealed partial class ReplayManager
{
    /// <summary>Lets time pass for all operations that work in this part of the frame; for all of them when asked by hand.</summary>
    public static void ReplayTick(float deltaTime, ReplayUpdateMode updateMode = ReplayUpdateMode.Manual)
    {
        if (deltaTime <= 0f) return;
        Tick(playbackOperations, deltaTime, updateMode);
        Tick(recordOperations, deltaTime, updateMode);
        if (updateMode == ReplayUpdateMode.Update) RunLateCalls();
    }

    /// <summary>Calls an action after all operations have had their turn in the next frame.</summary>
    public static void ReplayLateCallEvent(Action action) => replayLateCall.Enqueue(action);

    /// <summary>Makes the manager, if there is none yet.</summary>
    public static ReplayManager ForceAwake()
    {
        if (managerInstance.IsAlive()) return managerInstance;
        var host = new SceneObject(nameof(ReplayManager));
        SceneManager.KeepAcrossLoads(host);
        return managerInstance = host.Add<ReplayManager>();
    }

    protected override void OnUpdate() => TickFrame(GameTime.Delta, ReplayUpdateMode.Update);

    protected override void OnAfterFrame() => TickFrame(GameTime.Delta, ReplayUpdateMode.LateUpdate);

    protected override void OnPhysicsStep() => TickFrame(GameTime.PhysicsStepSeconds, ReplayUpdateMode.FixedUpdate);

    protected override void OnDestroy()
    {
        if (managerInstance != this) return;
        playbackOperations.Clear();
        recordOperations.Clear();
        replayLateCall.Clear();
        managerInstance = null;
    }

    private static void TickFrame(float deltaTime, ReplayUpdateMode updateMode)
    {
        if (!ManualStateUpdate) ReplayTick(deltaTime, updateMode);
    }

    private static void Tick<T>(List<T> operations, float deltaTime, ReplayUpdateMode updateMode) where T : ReplayOperation
    {
        for (int i = 0; i < operations.Count; i++)
        {
            var operation = operations[i];
            if (updateMode != ReplayUpdateMode.Manual && operation.UpdateMode != updateMode) continue;
            try
            {
                operation.ReplayTick(deltaTime);
            }
            catch (Exception error)
            {
                // Its storage may have been thrown away. It ends, and the others go on.
                Log.Error($"A replay operation failed and ends: {error}");
                ReplayLateCallEvent(operation.Dispose);
            }
        }
    }

    private static void RunLateCalls()
    {
        while (replayLateCall.TryDequeue(out var action))
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log.Error($"A late call of the replay failed: {error}");
            }
        }
    }
}
