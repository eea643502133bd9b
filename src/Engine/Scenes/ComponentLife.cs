namespace Whistlemark.Engine.Scenes;

/// <summary>Takes components through their life: created, enabled, first frame, frames, disabled, destroyed.</summary>
internal static class ComponentLife
{
    private static readonly HookList updates = new(static component => component.OnUpdate());
    private static readonly HookList afterFrames = new(static component => component.OnAfterFrame());
    private static readonly HookList physicsSteps = new(static component => component.OnPhysicsStep());
    private static readonly List<Component> awaitingFirstFrame = [];
    private static readonly List<Component> firstFramePass = [];
    private static readonly List<SceneObject> dyingObjects = [];
    private static readonly List<Component> dyingComponents = [];
    private static int nextSerial;

    public static void Attach(SceneObject owner, Component component)
    {
        component.Owner = owner;
        component.Serial = ++nextSerial;
        component.Hooks = HookSet.Of(component.GetType());
    }

    /// <summary>Creation and enabling, in one go, as soon as the object is active. A second call does nothing.</summary>
    public static void Wake(Component component)
    {
        if (component.IsDestroyed || !component.Owner.ActiveInHierarchy) return;
        if (!component.Created)
        {
            component.Created = true;
            var hooks = component.Hooks;
            if (hooks.Update) updates.Join(component);
            if (hooks.AfterFrame) afterFrames.Join(component);
            if (hooks.PhysicsStep) physicsSteps.Join(component);
            Guarded(component, static c => c.OnCreate());
        }

        if (component.Enabled && component.Owner.ActiveInHierarchy) SetRunning(component, true);
    }

    public static void SetRunning(Component component, bool running)
    {
        if (component.Running == running || component.IsDestroyed) return;
        component.Running = running;
        if (!running)
        {
            Guarded(component, static c => c.OnDisable());
            return;
        }

        if (!component.FirstFrameDone && !component.AwaitsFirstFrame)
        {
            component.AwaitsFirstFrame = true;
            awaitingFirstFrame.Add(component);
        }

        Guarded(component, static c => c.OnEnable());
    }

    /// <summary>First-frame calls of everything that woke since the last frame; none sees an update before its own.</summary>
    public static void RunFirstFrames()
    {
        if (awaitingFirstFrame.Count == 0) return;
        firstFramePass.AddRange(awaitingFirstFrame);
        awaitingFirstFrame.Clear();
        firstFramePass.Sort(static (a, b) =>
            a.Hooks.Order != b.Hooks.Order ? a.Hooks.Order.CompareTo(b.Hooks.Order) : a.Serial.CompareTo(b.Serial));
        foreach (var component in firstFramePass)
        {
            component.AwaitsFirstFrame = false;
            // Disabled again before its first frame: it queues up anew when it is next enabled.
            if (!component.Running || component.FirstFrameDone) continue;
            component.FirstFrameDone = true;
            if (component.Hooks.FirstFrame) Guarded(component, static c => c.OnFirstFrame());
        }

        firstFramePass.Clear();
    }

    public static void RunUpdates() => updates.Run();

    public static void RunAfterFrames() => afterFrames.Run();

    public static void RunPhysicsSteps() => physicsSteps.Run();

    public static void DestroyLater(SceneObject target)
    {
        if (!target.IsDestroyed && !dyingObjects.Contains(target)) dyingObjects.Add(target);
    }

    public static void DestroyLater(Component target)
    {
        if (!target.IsDestroyed && !dyingComponents.Contains(target)) dyingComponents.Add(target);
    }

    /// <summary>Carries out what was asked for during the frame, also what the destroyed ask for while going.</summary>
    public static void BuryTheDead()
    {
        while (dyingComponents.Count > 0 || dyingObjects.Count > 0)
        {
            if (dyingComponents.Count > 0)
            {
                var component = dyingComponents[0];
                dyingComponents.RemoveAt(0);
                Bury(component);
                component.Owner.Forget(component);
            }
            else
            {
                var target = dyingObjects[0];
                dyingObjects.RemoveAt(0);
                target.Bury();
            }
        }
    }

    public static void Bury(Component component)
    {
        if (component.IsDestroyed) return;
        if (component.Running) SetRunning(component, false);
        SequenceRunner.StopAllOf(component);
        if (component.Created)
        {
            Guarded(component, static c => c.OnDestroy());
            // What it began as its last act has nobody left to act on.
            SequenceRunner.StopAllOf(component);
        }

        component.IsDestroyed = true;
        updates.NoteDeath();
        afterFrames.NoteDeath();
        physicsSteps.NoteDeath();
    }

    public static void Guarded(Component component, Action<Component> call)
    {
        try
        {
            call(component);
        }
        catch (Exception error)
        {
            Report(component, error);
        }
    }

    /// <summary>One failing component never takes the match down: it is named in the log and play goes on.</summary>
    public static void Report(Component component, Exception error) => Log.Error($"{component} failed: {error}", component);
}
