using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Running;

/// <summary>
/// Runs the game in steps of logic. A window calls <see cref="Step"/> as often as time demands; a simulation
/// without a window calls it as fast as it can.
/// </summary>
public static class Runtime
{
    private static double physicsDue;

    /// <summary>Raised at the start of each step, before anything moves: what draws keeps the last pose here.</summary>
    public static event Action? StepStarting;

    /// <summary>
    /// Raised once by <see cref="Start"/>, before the first scene: the place to put static state back to its
    /// initial values and to create what lives as long as the app. Subscribe from a static register call.
    /// </summary>
    public static event Action? Starting;

    public static event Action? Quitting;

    public static bool QuitRequested { get; private set; }

    /// <summary>Begins a run of the app with all clocks at zero and no scene loaded.</summary>
    public static void Start(ulong seed)
    {
        SceneManager.Clear();
        GameTime.Reset();
        Chance.Seed(seed);
        MainThread.Install();
        UserInput.Reset();
        ScreenInput.Reset();
        Standstill.Reset();
        physicsDue = 0;
        QuitRequested = false;
        Starting?.Invoke();
    }

    /// <summary>One step of game logic. The order of its phases is a promise that the whole game leans on.</summary>
    public static void Step()
    {
        SceneManager.CarryOutPendingLoad();
        StepStarting?.Invoke();
        Standstill.Settle();
        GameTime.Advance();
        UserInput.Step();
        ComponentLife.RunFirstFrames();

        if (!Standstill.IsOn) PhysicsWorld.BeginFrame(GameTime.Delta);
        physicsDue += GameTime.Delta;
        while (physicsDue >= GameTime.PhysicsStepSeconds - 1e-6)
        {
            physicsDue -= GameTime.PhysicsStepSeconds;
            ComponentLife.RunPhysicsSteps();
            PhysicsWorld.Step(GameTime.PhysicsStepSeconds, 1f - (float)physicsDue / GameTime.Delta);
        }

        ScreenInput.Step();
        PhysicsWorld.ShareOfNextStep = (float)physicsDue / GameTime.PhysicsStepSeconds;

        ComponentLife.RunUpdates();
        MainThread.RunPosted();
        SequenceRunner.Resume();
        if (!Standstill.IsOn)
        {
            NavigationWorld.Step(GameTime.Delta);
            AnimationWorld.Step(GameTime.Delta);
        }

        ComponentLife.RunAfterFrames();
        ComponentLife.BuryTheDead();
        // What has opened or closed is seen with its highlight at once.
        Focus.Settle();
    }

    /// <summary>Asks the window's loop to end after this frame.</summary>
    public static void Quit()
    {
        if (QuitRequested) return;
        QuitRequested = true;
        Quitting?.Invoke();
    }

    public static void SetPaused(bool paused) => SceneManager.TellPaused(paused);
}
