using System.Numerics;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Players;

/// <summary>
/// Takes the goal kicks of his side: finds the ball on its spot, goes behind it, waits for as long as the referee
/// wants, runs up and kicks.
/// </summary>
internal sealed class GoalKick(AIGoalkeeperController keeper)
{
    private Step step;
    private double waitUntil, cooldownUntil;
    private Vector3 ballSpot;

    private enum Step
    {
        None,
        GoToSpot,
        Wait,
        RunUp,
        Kick,
    }

    public bool IsOn => step != Step.None;

    /// <summary>A foul was given after all, and the ball may lie on the same spot for that.</summary>
    private bool IsFreeKick => keeper.teamAIManager.OrNone()?.CurrentRestartPhase
        is RestartPhase.FreeKickWait or RestartPhase.FreeKickWallWait or RestartPhase.FreeKickPlay;

    private GoalKickValues Values => keeper.values.GoalKick;

    /// <summary>True while a goal kick has him.</summary>
    public bool Update()
    {
        if (IsFreeKick)
        {
            Abort();
            return false;
        }

        if (!IsOn && !TryStart()) return false;
        if (step != Step.Kick && Vectors.FlatDistance(keeper.Ball, ballSpot) > Values.gkActiveBallLeaveTolerance)
        {
            keeper.GiveUpBall("the goal kick was broken off");
            return false;
        }

        switch (step)
        {
            case Step.GoToSpot: GoToSpot(); break;
            case Step.Wait: WaitForReferee(); break;
            case Step.RunUp: RunUp(); break;
            default: Kick(); break;
        }

        return true;
    }

    /// <summary>The ball has gone, or something more important has come.</summary>
    public void Abort()
    {
        if (IsOn) End(Values.gkAbortCooldown);
    }

    private bool TryStart()
    {
        if (GameTime.Now < cooldownUntil || keeper.BallVelocity.Flat().Length() > Values.gkMinSpeedToStart) return false;
        if (!(keeper.isTeamA && Lies(Values.gkBallPosA)) && !(keeper.isTeamB && Lies(Values.gkBallPosB))) return false;
        ballSpot = keeper.Ball;
        step = Step.GoToSpot;
        return true;

        bool Lies(Vector2 spot) => Vectors.FlatDistance(keeper.Ball, OnGround(spot)) <= Values.gkDetectTol;
    }

    private void GoToSpot()
    {
        var spot = OnGround(keeper.isTeamA ? Values.gkSpotA : Values.gkSpotB);
        keeper.SetKeeperDestination(spot);
        if (Vectors.FlatDistance(keeper.Position, spot) > Values.gkReachSpotTol) return;
        waitUntil = GameTime.Now + Values.gkWaitAtSpot;
        step = Step.Wait;
    }

    private void WaitForReferee()
    {
        keeper.agent!.ResetPath();
        if (AIGoalkeeperController.IsGoalKickDelayPaused || GameTime.Now < waitUntil) return;
        step = Step.RunUp;
        AIGoalkeeperController.NoteGoalKickRunUp();
    }

    /// <summary>With nobody to kick it to he stays at the ball and tries again.</summary>
    private void RunUp()
    {
        if (Vectors.FlatDistance(keeper.Position, keeper.Ball) > Values.gkReachBallTol)
        {
            keeper.SetKeeperDestination(keeper.Ball);
            return;
        }

        keeper.Halt();
        if (keeper.aiDivereKick.OrNone()?.PerformGoalkeeperPass() == true) step = Step.Kick;
    }

    private void Kick()
    {
        if (keeper.aiDivereKick is { IsDestroyed: false, IsPlayingFromGoal: true }) return;
        End(Values.gkCooldown);
        keeper.LeaveBall();
    }

    private void End(float cooldown)
    {
        step = Step.None;
        cooldownUntil = GameTime.Now + cooldown;
        AIGoalkeeperController.NoteGoalKickEnd();
    }

    private Vector3 OnGround(Vector2 spot) => new(spot.X, keeper.Position.Y, spot.Y);
}
