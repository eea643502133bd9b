using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>Runs along his touchline, level with the last defender of one end, and has an opinion when he is asked.</summary>
[RunOrder(MatchOrder.Players)]
public sealed class AssistantRefereeController : Component
{
    private const double SignalSeconds = 2.6;

    private Vector3 place;
    private Quaternion facing;
    private double signalsUntil;

    public TeamAIManager? teamAIManager;
    public Animator? animator;
    public NavigationAgent? agent;

    /// <summary>The end whose last defender he follows, in both halves.</summary>
    public TeamSide trackedSide = TeamSide.A;

    /// <summary>How far along the touchline he runs.</summary>
    public float minAxis = -102f, maxAxis = 8f;

    public float moveSpeed = 10f;

    /// <summary>Metres a second above which he runs.</summary>
    public float runThreshold = 0.08f;

    /// <summary>How often he is right when he has seen it.</summary>
    public float positionAccuracy = 0.82f;

    /// <summary>How often he hasn't seen it.</summary>
    public float uncertainChance = 0.15f;

    public bool ShouldBeUncertain() => Chance.Value <= uncertainChance;

    public bool ShouldJudgeCorrectly() => Chance.Value <= positionAccuracy;

    /// <summary>Raises the flag in one of the ways of his trade, and stands: running, he would be turned away and point elsewhere.</summary>
    public void Signal(string flag)
    {
        signalsUntil = GameTime.Now + SignalSeconds;
        animator.OrNone()?.SetTrigger(flag);
    }

    /// <summary>Points the flag along the line, the way a team attacks, or down at the corner there.</summary>
    public void PointTowards(TeamSide attacking, bool atCorner = false)
    {
        float ahead = attacking == TeamSide.A ? 1f : -1f;
        Signal((atCorner ? "flagCorner" : "flag") + (Transform.Right.Z * ahead > 0f ? "Right" : "Left"));
    }

    protected override void OnCreate()
    {
        animator ??= Owner.GetInChildren<Animator>(includeInactive: true);
        agent ??= Get<NavigationAgent>();
        (place, facing) = (Transform.Position, Transform.Rotation);
        if (agent is null) return;
        (agent.Speed, agent.AngularSpeed, agent.Acceleration, agent.StoppingDistance) = (moveSpeed, 720f, 36f, 0.02f);
        (agent.AutoBraking, agent.UpdateRotation) = (true, false);
    }

    protected override void OnUpdate()
    {
        if (GameTime.Now < signalsUntil) agent.OrNone()?.ResetPath();
        else if (FindDeepestDefender() is { } defender)
            agent.OrNone()?.SetDestination(place with { Z = Math.Clamp(defender.Transform.Position.Z, minAxis, maxAxis) });
        Transform.Rotation = facing;
        ShowRun(agent.OrNone()?.Velocity ?? Vector3.Zero);
    }

    protected override void OnDisable()
    {
        agent.OrNone()?.ResetPath();
        ShowRun(Vector3.Zero);
    }

    private AIPlayerController? FindDeepestDefender()
    {
        if (!teamAIManager.IsAlive()) return null;
        var (players, goal) = trackedSide == TeamSide.A ? (teamAIManager.teamA, teamAIManager.goalTeamA) : (teamAIManager.teamB, teamAIManager.goalTeamB);
        if (!goal.IsAlive()) return null;
        AIPlayerController? deepest = null;
        float least = float.MaxValue;
        foreach (var player in players)
        {
            if (!player.IsActiveAndEnabled || player.IsSendOffLocked) continue;
            float distance = Vectors.FlatDistanceSquared(player.Transform.Position, goal.Transform.Position);
            if (distance < least) (deepest, least) = (player, distance);
        }

        return deepest;
    }

    private void ShowRun(Vector3 velocity)
    {
        if (!animator.IsAlive()) return;
        var own = Transform.ToLocalDirection(velocity.Flat());
        animator.SetFloat("x", own.Z);
        animator.SetFloat("y", own.X);
        animator.SetBool("isRunning", velocity.Flat().Length() > runThreshold);
    }
}
