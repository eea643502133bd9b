/*
 * Base for tests that need the whole match scene: it loads the scene, finds the referee and his
 * cameras, and offers helpers that let time pass and press buttons. Begin runs from the
 * constructor, so a derived test starts with everything in place.
 */
using System.Numerics;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Bench.Scenes;

namespace Whistlemark.Tests.Match.Referee;

/// <summary>The referee alone on the real pitch, with all that the match scene gives him.</summary>
public abstract class RefereeOnPitch : IDisposable
{
    /// <summary>
    /// Made before the constructor's body, so it is there when Begin loads the scene.
    /// </summary>
    private readonly CareerFolder folder = new();

    protected RefereeOnPitch() => Begin();

    private protected DivereFPSController Avatar { get; private set; } = null!;

    private protected CameraSwitcher Cameras { get; private set; } = null!;

    private protected CameraModeInputRouter Router { get; private set; } = null!;

    public void Dispose() => folder.Dispose();

    private protected void Begin()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(RefereeDrill.Definition);
        SceneManager.Load(RefereeDrill.Definition.Name);
        // The first steps come before the lookups, so the scene is already running when its parts
        // are found.
        Run(0.1f);
        Avatar = SceneManager.Find<DivereFPSController>()!;
        Cameras = SceneManager.Find<CameraSwitcher>()!;
        Router = SceneManager.Find<CameraModeInputRouter>()!;
    }

    /// <summary>
    /// Sixty steps make a second, and the count is rounded: 0.1 gives 6 and 0.02 gives 1.
    /// </summary>
    private protected static void Run(float seconds, Action? each = null)
    {
        for (int i = 0; i < MathF.Round(seconds * 60f); i++)
        {
            Runtime.Step();
            each?.Invoke();
        }
    }

    private protected static void Press(string button) => Assert.True(SceneManager.FindByName(button)!.Get<Button>()!.Press());

    /// <summary>Metres a second over a second, on the ground.</summary>
    private protected Vector3 Velocity()
    {
        // This is an average, and asking for it moves the game on by a second.
        var start = Avatar.Transform.Position;
        Run(1f);
        return (Avatar.Transform.Position - start) with { Y = 0f };
    }
}
