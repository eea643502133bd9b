using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// What the referee asks of the teams when play stops and starts again.
public sealed partial class TeamAIManager
{
    /// <summary>True when the throw-in is held back, false when it may go on.</summary>
    public event Action<bool>? ThrowInDelayPauseChanged;

    public event Action? ThrowInExecutionStarted;

    /// <summary>Thrown, called off or overtaken by another decision.</summary>
    public event Action? ThrowInEnded;

    public enum RestartPhase
    {
        Live = 0,
        KickoffWait = 1,
        KickoffPlay = 2,
        FreeKickWait = 3,
        FreeKickPlay = 4,
        FreeKickWallWait = 5,
        CornerWait = 6,
        CornerPlay = 7,
        ThrowPlay = 8,
        PenaltyWait = 9,
        PenaltyPlay = 10,
    }

    public RestartPhase CurrentRestartPhase => restarts.Phase;

    public bool IsThrowInDelayPaused => restarts.ThrowIn.IsPaused;

    public bool CanDelayCurrentThrowIn => restarts.ThrowIn.CanPause;

    /// <summary>A penalty is still to be struck, and nobody stands in the goal.</summary>
    public bool IsPenaltyWithoutKeeper =>
        (restarts.Phase == RestartPhase.PenaltyWait || (restarts.Phase == RestartPhase.PenaltyPlay && !restarts.IsBallPlayed())) && !restarts.Penalty.IsGoalKept;

    /// <summary>During a shoot-out all shots go to one goal.</summary>
    public SceneObject? forcedPenaltyTargetGoal { get => restarts.Penalty.ForcedGoal; set => restarts.Penalty.ForcedGoal = value; }

    public void PrepareKickoff(TeamSide side)
    {
        if (ball.IsAlive()) restarts.KickOff.Prepare(TeamOf(side));
    }

    public void StartKickoff()
    {
        if (ball.IsAlive()) restarts.KickOff.Start();
    }

    /// <summary>The whistle for whatever waits to be taken.</summary>
    public void StartRestartFromUI()
    {
        if (!ball.IsAlive()) return;
        if (restarts.Phase is RestartPhase.FreeKickWait or RestartPhase.FreeKickWallWait) restarts.FreeKick.Start();
        else if (restarts.Phase == RestartPhase.CornerWait) restarts.Corner.Start();
        else if (restarts.Phase == RestartPhase.PenaltyWait) restarts.Penalty.Start();
    }

    /// <summary>A free kick for a side, outside the box.</summary>
    public void PrepareFoul(TeamSide side)
    {
        if (ball.IsAlive()) restarts.FreeKick.Prepare(TeamOf(side));
    }

    /// <summary>The referee takes the foul back.</summary>
    public void EndFoulImmediate() => restarts.End();

    /// <summary>The wall stands where the referee has drawn the line.</summary>
    public void SetFreeKickWallFromSpray(SceneObject marker)
    {
        if (ball.IsAlive()) restarts.FreeKick.Wall.Build(restarts.FreeKick.Team.Opponents, marker.Transform.Position, marker);
    }

    /// <summary>The wall stands at the right distance on the way to the goal.</summary>
    public void SetupFreeKickWallAuto()
    {
        var defenders = restarts.FreeKick.Team.Opponents;
        if (!ball.IsAlive() || !defenders.OwnGoal.IsAlive()) return;
        var place = ball.Transform.Position;
        var way = (defenders.OwnGoal.Transform.Position - place).Flat().NormalizedOrZero();
        restarts.FreeKick.Wall.Build(defenders, place + (way == Vector3.Zero ? Vector3.UnitZ : way) * wallValues.wallDistanceFromBall, follows: null);
    }

    /// <summary>The taker's foot is at the ball.</summary>
    internal void NoteFreeKickStruck()
    {
        if (restarts.FreeKick.Wall.IsUp) restarts.FreeKick.Wall.Jump();
    }

    /// <summary>A second award while one is under way counts only when it is forced.</summary>
    public void BeginThrowIn(TeamSide side, Vector3 spot, bool forceRestart)
    {
        if (ball.IsAlive() && (forceRestart || restarts.Phase != RestartPhase.ThrowPlay)) restarts.ThrowIn.Begin(TeamOf(side), spot);
    }

    public void SetThrowInDelayPaused(bool paused) => restarts.ThrowIn.Pause(paused);

    public void NotifyThrowInExecutionStarted(AIPlayerController player) => restarts.ThrowIn.NoteStarted(player);

    /// <param name="side">Whose penalty it is.</param>
    /// <param name="keepExistingKicker">The same man shoots again if he can.</param>
    public void PreparePenalty(TeamSide side, bool keepExistingKicker)
    {
        if (ball.IsAlive()) restarts.Penalty.Prepare(TeamOf(side), keepExistingKicker);
    }

    internal void RaiseThrowInDelayPause(bool paused) => ThrowInDelayPauseChanged?.Invoke(paused);

    internal void RaiseThrowInStarted() => ThrowInExecutionStarted?.Invoke();

    internal void RaiseThrowInEnded() => ThrowInEnded?.Invoke();
}
