using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Players;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>Knows whether play is live or which restart it waits for, and notices when the ball has been played.</summary>
internal sealed class Restarts(TeamAIManager manager)
{
    private double startedAt;
    private Vector3 ballAtStart;

    public RestartPhase Phase { get; private set; }

    public KickOff KickOff { get; } = new(manager);

    public FreeKick FreeKick { get; } = new(manager);

    public ThrowIn ThrowIn { get; } = new(manager);

    public Penalty Penalty { get; } = new(manager);

    public CornerKick Corner { get; } = new(manager);

    public bool IsPastGuard => GameTime.Now - startedAt >= manager.restartValues.phaseGuardDelay;

    /// <summary>The ball lies ready for a goal kick.</summary>
    public bool IsGoalKick
    {
        get
        {
            if (Phase != RestartPhase.Live || !manager.ball.IsAlive()) return false;
            var (ball, values) = (manager.ball.Transform.Position, manager.restartValues);
            return IsAt(values.gkBallPosA) || IsAt(values.gkBallPosB);

            bool IsAt(Vector2 spot) => Vector2.Distance(new Vector2(ball.X, ball.Z), spot) <= values.gkDetectTol;
        }
    }

    /// <summary>A keeper is about to play the ball, or it lies ready for his goal kick: everybody goes home.</summary>
    public bool IsGoalkeeperKick
    {
        get
        {
            if (Phase != RestartPhase.Live || !manager.ball.IsAlive()) return false;
            // With the ball at his feet nobody leaves it to the keeper.
            return IsGoalKick || (manager.possession.Toucher is null && (HasNear(manager.A) || HasNear(manager.B)));

            bool HasNear(Team team) => team.Goalkeeper.IsAlive()
                && Vector3.Distance(team.Goalkeeper.Transform.Position, manager.ball.Transform.Position) <= manager.restartValues.gkNearDist;
        }
    }

    private Restart Current => Phase switch
    {
        RestartPhase.KickoffWait or RestartPhase.KickoffPlay => KickOff,
        RestartPhase.ThrowPlay => ThrowIn,
        RestartPhase.CornerWait or RestartPhase.CornerPlay => Corner,
        RestartPhase.PenaltyWait or RestartPhase.PenaltyPlay => Penalty,
        _ => FreeKick,
    };

    /// <summary>Enters a restart, from live play or in place of another one.</summary>
    public void Begin(RestartPhase phase)
    {
        manager.headers.Clear("authoritative-restart");
        if (!IsCorner(phase)) Corner.Clear();
        if (phase != RestartPhase.ThrowPlay) ThrowIn.Leave(wasOn: Phase == RestartPhase.ThrowPlay);
        Enter(phase);
        manager.possession.Clear();
        manager.A.Defence.Clear(manager.A);
        manager.B.Defence.Clear(manager.B);
    }

    /// <summary>Play is live again.</summary>
    public void End()
    {
        bool wasThrowIn = Phase == RestartPhase.ThrowPlay;
        Corner.Clear();
        GoLive();
        ThrowIn.Leave(wasThrowIn);
    }

    /// <summary>The ball is in play; a corner's posts last a little longer.</summary>
    public void GoLive()
    {
        Enter(RestartPhase.Live);
        FreeKick.Wall.Clear();
        manager.StopReactions();
        MatchDialogueEventContextStore.MarkRestartCompleted();
    }

    /// <summary>Who is about to play the ball; none while play is live.</summary>
    public AIPlayerController? CurrentTaker => Phase == RestartPhase.Live ? null : Current.Taker;

    public void Tick() => Current.Tick(Phase);

    public bool IsBallPlayed()
    {
        if (!manager.ball.IsAlive()) return false;
        bool isThrow = Phase == RestartPhase.ThrowPlay;
        if (manager.ballRb.OrNone() is { } body)
        {
            // While the thrower holds it the ball moves with him.
            if (isThrow && body.IsKinematic) return false;
            if (body.Velocity.Length() >= manager.restartValues.minKickSpeed) return true;
            if (isThrow) return false;
        }

        return Vector3.Distance(manager.ball.Transform.Position, ballAtStart) >= manager.restartValues.minKickTravel;
    }

    private static bool IsCorner(RestartPhase phase) => phase is RestartPhase.CornerWait or RestartPhase.CornerPlay;

    private void Enter(RestartPhase phase)
    {
        Phase = phase;
        startedAt = GameTime.Now;
        ballAtStart = manager.ball.OrNone()?.Transform.Position ?? Vector3.Zero;
    }
}
