/*
 * Fills a scene with simple components and animated bodies, steps it thousands of times and
 * reports how much faster than real time it ran. Measure loads the scene and has Run time it twice
 * while it keeps going: once with nothing after a step, once with the bone matrices of the bodies
 * read after it. Steps drives both the warm-up and the timed part, and Build fills the scene.
 */
using System.Globalization;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Bench.Benchmarks;

/// <summary>Measures what the runtime itself costs: a scene as large as a match in which nobody has anything to decide.</summary>
internal static class RuntimeSpeed
{
    private const int Objects = 60, Components = 150, Bodies = 26, WarmUp = 6000, Frames = 36000;

    public static string Measure()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Empty match", static _ => Build()));
        SceneManager.Load("Empty match");
        var (unseen, bytes) = Run(static () => { });
        // Without a window nobody looks at the bodies, and the runtime saves itself the trouble of posing them.
        var bodies = SceneManager.FindAll<Animator>();
        var (posed, bytesPosed) = Run(() =>
        {
            foreach (var body in bodies) _ = body.BoneMatrices;
        });
        return string.Create(CultureInfo.InvariantCulture,
            $"empty match of {Objects} objects, {Components} components and {Bodies} animated bodies on one core: ")
            + string.Create(CultureInfo.InvariantCulture,
                $"{unseen:F0} times real time, {posed:F0} with every body posed; {bytes + bytesPosed} bytes allocated in {Frames * 2} frames");
    }

    private static (double TimesRealTime, long Bytes) Run(Action afterStep)
    {
        // Runs the same callback as the timed part, so that first-time costs such as compiling
        // fall before the readings.
        Steps(WarmUp, afterStep);
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        double start = ProcessorClock.Thread;
        Steps(Frames, afterStep);
        double took = ProcessorClock.Thread - start;
        // Simulated over spent milliseconds: if a step is 1/60 s, 36000 frames are 600000 ms, and
        // 3000 ms of processor time give 200.
        return (Frames * GameTime.StepSeconds * 1000.0 / took, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    private static void Steps(int count, Action after)
    {
        for (int i = 0; i < count; i++)
        {
            Runtime.Step();
            after();
        }
    }

    private static void Build()
    {
        var objects = Enumerable.Range(1, Objects).Select(static number => new SceneObject($"Object {number}")).ToArray();
        // Deals the components round the objects: 150 over 60 gives the first 30 objects three
        // each and the others two.
        for (int i = 0; i < Components; i++) objects[i % Objects].Add<Busy>();
        foreach (var body in objects[..Bodies]) body.Add(new Animator { Controller = People.Player }).SetFloat("x", 4f);
    }

    private sealed class Busy : Component
    {
        /// <summary>
        /// Updates add time and physics steps take it away, so this stays near zero while both
        /// cover the same time.
        /// </summary>
        private float turned;

        protected override void OnUpdate() => turned += GameTime.Delta;

        protected override void OnAfterFrame() => Transform.LocalPosition = new(turned, 0f, 0f);

        protected override void OnPhysicsStep() => turned -= GameTime.PhysicsStepSeconds;
    }
}
