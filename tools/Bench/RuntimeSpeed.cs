using System.Diagnostics;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Bench;

/// <summary>Measures what the runtime itself costs: a scene as large as a match in which nobody has anything to decide.</summary>
internal static class RuntimeSpeed
{
    private const int Objects = 60, Components = 150, Bodies = 26, WarmUp = 600, Frames = 36000;

    public static string Measure()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Empty match", static _ => Build()));
        SceneManager.Load("Empty match");
        for (int i = 0; i < WarmUp; i++) Runtime.Step();

        long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++) Runtime.Step();
        var took = Stopwatch.GetElapsedTime(start);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        return $"empty match of {Objects} objects, {Components} components and {Bodies} animated bodies: "
            + $"{Frames * GameTime.StepSeconds / took.TotalSeconds:F0} times real time; {bytes} bytes allocated in {Frames} frames";
    }

    private static void Build()
    {
        var objects = Enumerable.Range(1, Objects).Select(static number => new SceneObject($"Object {number}")).ToArray();
        for (int i = 0; i < Components; i++) objects[i % Objects].Add<Busy>();
        foreach (var body in objects[..Bodies]) body.Add(new Animator { Controller = People.Player }).SetFloat("x", 4f);
    }

    private sealed class Busy : Component
    {
        private float turned;

        protected override void OnUpdate() => turned += GameTime.Delta;

        protected override void OnAfterFrame() => Transform.LocalPosition = new(turned, 0f, 0f);

        protected override void OnPhysicsStep() => turned -= GameTime.PhysicsStepSeconds;
    }
}
