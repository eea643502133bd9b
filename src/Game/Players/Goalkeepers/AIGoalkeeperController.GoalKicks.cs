namespace Whistlemark.Players;

// What the referee hears of goal kicks, and how he holds them up. There is one ball, so this is about both keepers.
public sealed partial class AIGoalkeeperController
{
    /// <summary>The keeper sets off for the ball: from now on nobody can hold him up.</summary>
    public static event Action? GoalKickRunUpStarted;

    /// <summary>The ball has been kicked, or there is no goal kick any more.</summary>
    public static event Action? GoalKickEnded;

    public static event Action<bool>? GoalKickDelayPauseChanged;

    public static bool IsGoalKickDelayPaused { get; private set; }

    /// <summary>While this is on, a keeper waits behind the ball.</summary>
    public static void SetGoalKickDelayPaused(bool paused)
    {
        if (paused == IsGoalKickDelayPaused) return;
        IsGoalKickDelayPaused = paused;
        GoalKickDelayPauseChanged?.Invoke(paused);
    }

    internal static void NoteGoalKickRunUp()
    {
        SetGoalKickDelayPaused(false);
        GoalKickRunUpStarted?.Invoke();
    }

    internal static void NoteGoalKickEnd()
    {
        SetGoalKickDelayPaused(false);
        GoalKickEnded?.Invoke();
    }
}
