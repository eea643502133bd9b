namespace Whistlemark.Engine.Running;

/// <summary>
/// The clocks of the game. All are virtual: without a window they run as fast as the machine can step.
/// </summary>
public static class GameTime
{
    /// <summary>Game logic runs at a fixed rate, so that a match does not change with the monitor.</summary>
    public const float StepSeconds = 1f / 60f;

    /// <summary>Length of a physics step in scaled seconds.</summary>
    public const float PhysicsStepSeconds = 0.02f;

    /// <summary>How fast the game runs: 1 is normal, 0 is paused.</summary>
    public static float Scale { get; set; } = 1f;

    /// <summary>Scaled seconds since the last frame of game logic.</summary>
    public static float Delta { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public static double Now { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>Unscaled seconds since the start.</summary>
    public static double RealNow { get; private set; }

    /// <summary>Unscaled seconds since the start, without those in which play stood still: for what happens on the pitch.</summary>
    public static double PlayNow { get; private set; }

    /// <summary>Number of the current frame of game logic.</summary>
    public static int Frame { get; private set; }

    internal static void Advance()
    {
        RealDelta = StepSeconds;
        bool stands = Standstill.IsOn;
        Delta = stands ? 0f : StepSeconds * MathF.Max(0f, Scale);
        Frame++;
        // In double precision and from the frame's number, so that waits don't drift over a long evening.
        RealNow = Frame / 60.0;
        if (stands) return;
        PlayNow += 1 / 60.0;
        Now += MathF.Max(0f, Scale) / 60.0;
    }

    internal static void Reset()
    {
        Scale = 1f;
        Delta = RealDelta = 0f;
        Now = RealNow = PlayNow = 0;
        Frame = 0;
    }
}
