using System.Numerics;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>The run to where a pass will come down, from the kick until somebody has the ball or it is gone.</summary>
internal sealed class ReceiveRun(AIPlayerController player)
{
    private AIPlayerController? passer;
    private Vector3 passDirection;
    private double expireTime;
    private bool sprints;
    private OpenPlayReceiveTargetSource source;

    public bool IsActive { get; private set; }

    public int PassId { get; private set; } = -1;

    public Vector3 Target { get; private set; }

    public bool TryStart(AIPlayerController? from, int passId, Vector3 target, float expiresAt, bool useSprint, OpenPlayReceiveTargetSource kind)
    {
        if (passId < 0 || !from.IsAlive() || !IsWanted(kind) || !player.IsEligibleForNormalOpenPlayPassReceiver(false)) return false;
        if (player.role == AIRole.BallCarrier || player.CurrentDefensiveAssignment != DefensiveAssignment.None || !player.CanWalk) return false;
        if (!player.TryFindGround(target, MathF.Max(player.teamAIManager!.shapeNavMeshSampleRadius, 0.35f), out var place)) return false;
        var way = (place - (player.ball.OrNone() ?? player.Owner).Transform.Position).Flat();
        if (way.LengthSquared() < 0.001f) return false;

        IsActive = true;
        passer = from;
        PassId = passId;
        Target = place;
        passDirection = way.NormalizedOrZero();
        sprints = useSprint;
        source = kind;
        expireTime = Math.Max(expiresAt, GameTime.Now + 0.1);
        player.ForgetPathTarget();
        return true;
    }

    public void Clear()
    {
        if (!IsActive) return;
        IsActive = false;
        passer = null;
        PassId = -1;
        Target = player.Position;
        player.ForgetPathTarget();
    }

    public void KeepUp()
    {
        if (IsActive && !GoesOn()) Clear();
    }

    public bool TryMove()
    {
        if (!IsActive || !player.CanWalk) return false;
        player.RunAt(sprints ? player.sprintSpeed : player.jogSpeed);
        player.agent.IsStopped = false;
        player.SetDestinationSmart(Target, needsBoth: true);
        return true;
    }

    private bool IsWanted(OpenPlayReceiveTargetSource kind) =>
        player.teamAIManager is { IsActiveAndEnabled: true } team && team.OpenPlayReceiveTargetsEnabled() && kind switch
        {
            OpenPlayReceiveTargetSource.Cross => team.OpenPlayCrossesEnabled(),
            OpenPlayReceiveTargetSource.Aerial => team.OpenPlayAerialPassesEnabled(),
            _ => team.GroundSpacePassesEnabled(),
        };

    private bool GoesOn()
    {
        if (!IsWanted(source) || !player.IsFree || player.CurrentDefensiveAssignment != DefensiveAssignment.None) return false;
        if (player.role is < AIRole.BallSeeker or > AIRole.Attacker || GameTime.Now >= expireTime || player.HasBall) return false;
        var possessor = player.teamAIManager!.currentPossessor.OrNone();
        return (possessor is null || possessor == passer) && !BallHasPassed(player.teamAIManager);
    }

    private bool BallHasPassed(TeamAIManager team)
    {
        if (!player.ball.IsAlive()) return false;
        float beyond = Vector3.Dot((player.ball.Transform.Position - Target).Flat(), passDirection);
        float speed = Vector3.Dot(player.ballRb.OrNone()?.Velocity ?? Vector3.Zero, passDirection);
        return beyond > MathF.Max(team.receiveTargetReachDistance, 0.1f) && speed >= -0.1f;
    }
}
