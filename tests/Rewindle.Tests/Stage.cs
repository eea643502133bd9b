/*
 * Gives the tests a running game and ready-made objects. A test calls Set first, which starts the
 * runtime and loads a scene filled by the given action, then Steps to let frames pass. Objects can
 * also be added after Set, through Recorded or Runner.
 */
using System.Numerics;
using Rewindle.Operations;
using Rewindle.Recorders;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Diagnostics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Rewindle.Tests;

/// <summary>A fresh run of the game with an empty scene, and a few things to put on it.</summary>
internal static class Stage
{
    public static ReplayRecordOptions EveryOtherFrame { get; } = new() { RecordFPS = 30f, RecordUpdateMode = ReplayUpdateMode.LateUpdate };

    public static void Set(Action? build = null)
    {
        Log.Least = LogLevel.Error;
        SceneManager.Register(new SceneDefinition("Stage", _ => build?.Invoke()) { Index = 3, Path = "Scenes/Stage" });
        Runtime.Start(seed: 1);
        SceneManager.Load("Stage");
        // Callers use what build assigned as soon as Set returns, so the load has to be over by
        // then.
        Runtime.Step();
    }

    public static void Steps(int count)
    {
        for (int i = 0; i < count; i++) Runtime.Step();
    }

    /// <summary>
    /// The text must define exactly one clip, otherwise Single throws.
    /// </summary>
    public static Clip Clip(string text)
    {
        var clips = new ClipText();
        clips.Read("test", text);
        return clips.Build().Values.Single();
    }

    public static ReplayObject Recorded(string name, params Component[] components)
    {
        var target = new SceneObject(name);
        var replayObject = target.Add<ReplayObject>();
        foreach (var component in components) target.Add(component);
        return replayObject;
    }

    public static ReplayObject Runner(string name = "Runner", float speed = 3f) => Recorded(name, new Running { Speed = speed }, new ReplayTransform());
}

/// <summary>Runs in a circle and turns with it.</summary>
internal sealed class Running : Component
{
    private float run;

    public float Speed { get; set; } = 3f;

    protected override void OnUpdate()
    {
        // On a radius of 5 the angle is run / 5: after one second at speed 3 that is 0.6 radians,
        // with a turn of 60 degrees. The position is set outright, so one given from outside lasts
        // only until the next update.
        run += GameTime.Delta * Speed;
        Transform.Position = new Vector3(MathF.Sin(run * 0.2f) * 5f, 0f, MathF.Cos(run * 0.2f) * 5f);
        Transform.EulerAngles = new Vector3(0f, run * 20f, 0f);
    }
}
