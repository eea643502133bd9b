using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>
/// Where a player without the ball goes: to the place that the shape of his team or a planned run gives him or, when
/// he is told neither, ahead of or behind the ball in his own lane and row.
/// </summary>
internal sealed class Positioning(AIPlayerController player)
{
    private readonly float[] intentReadyAt = new float[12];
    private double nextReplanTime;
    private double nextShapeMoveTime;
    private int followedInFrame;
    private Vector3 smoothedTarget;
    private float anchorMoveSpeed = 2.2f, refreshInterval = 0.2f, targetDelta = 0.55f;

    public bool HasShape { get; private set; }

    public Vector3 ShapeAnchor { get; private set; }

    public Vector3 ShapeTarget { get; private set; }

    public TacticalAssignment? Assignment { get; private set; }

    private PositioningValues Values => player.positioningValues;

    public void RememberPlace()
    {
        if (player.lockToLane) player.laneX = (player.anchorPoint.OrNone() ?? player.Owner).Transform.Position.X;
        if (player.lockRowToSpawn) player.rowZSpawn = player.Position.Z;
    }

    public void UpdateAttacker()
    {
        if (player.ball.IsAlive() && !TryFollowShape()) HoldPlaceTowards(player.opponentGoal, player.Forward, Values.attackerAdvanceMeters);
    }

    public void UpdateDefender()
    {
        if (player.ball.IsAlive() && player.agent.IsAlive() && !TryFollowShape()) HoldPlaceTowards(player.ourGoal, -player.Forward, Values.defenderDropMeters);
    }

    public void SetShape(Vector3 anchor, Vector3 target, float speed, float interval, float delta, float stagger)
    {
        ShapeAnchor = player.AtOwnHeight(anchor);
        ShapeTarget = player.AtOwnHeight(target);
        anchorMoveSpeed = MathF.Max(speed, 0.1f);
        refreshInterval = MathF.Max(interval, 0.05f);
        targetDelta = MathF.Max(delta, 0.05f);
        if (HasShape) return;
        HasShape = true;
        nextShapeMoveTime = GameTime.Now + MathF.Max(stagger, 0f);
    }

    public void ClearShape()
    {
        if (!HasShape) return;
        HasShape = false;
        ShapeAnchor = ShapeTarget = player.Position;
        nextShapeMoveTime = 0;
        if (player.role is AIRole.Support or AIRole.Defender or AIRole.Attacker) player.ApplyAgentTuning();
    }

    public void SetTacticalAssignment(in TacticalAssignment assignment) =>
        Assignment = assignment.intent == FootballMovementIntent.HoldShape ? null : assignment with { target = player.AtOwnHeight(assignment.target) };

    public void MoveTacticalTarget(Vector3 target)
    {
        if (Assignment is { } assignment) Assignment = assignment with { target = player.AtOwnHeight(target) };
    }

    public void ClearTacticalAssignment() => Assignment = null;

    public bool IsReadyFor(FootballMovementIntent intent) => !IsRun(intent) || GameTime.Now >= intentReadyAt[(int)intent];

    /// <summary>Never makes a pause shorter.</summary>
    public void Rest(FootballMovementIntent intent, float readyAt)
    {
        if (IsRun(intent)) intentReadyAt[(int)intent] = MathF.Max(intentReadyAt[(int)intent], readyAt);
    }

    private static bool IsRun(FootballMovementIntent intent) => (int)intent is > 0 and < 12;

    private void HoldPlaceTowards(SceneObject? goal, Vector3 otherwise, float metres)
    {
        var ball = player.ball!.Transform.Position;
        var way = goal.IsAlive() ? (goal.Transform.Position - ball).Flat() : otherwise;
        if (way.LengthSquared() < 0.0001f) way = otherwise;
        if (GameTime.Now < nextReplanTime) return;
        nextReplanTime = GameTime.Now + Values.roleReplanCooldown;
        var place = InOwnRow(InOwnLane(player.AtOwnHeight(ball + way.NormalizedOrZero() * metres)));
        player.SetDestinationSmart(place, minInterval: Values.roleReplanCooldown, needsBoth: true);
    }

    /// <summary>The further ahead, the further he may leave his lane.</summary>
    private Vector3 InOwnLane(Vector3 target)
    {
        if (!player.lockToLane) return target;
        if (!player.laneUseAngleClamp) return target with { X = Scalars.Blend(target.X, player.laneX, player.laneBlend) };
        float allowed = MathF.Tan(player.laneMaxAngleDeg * Rotations.ToRadians) * (MathF.Abs(target.Z - player.Position.Z) + 0.001f);
        return target with { X = player.laneX + Math.Clamp(target.X - player.laneX, -allowed, allowed) };
    }

    private Vector3 InOwnRow(Vector3 target)
    {
        if (!player.lockRowToSpawn) return target;
        float row = Math.Clamp(target.Z, player.rowZSpawn - player.rowMaxDrift, player.rowZSpawn + player.rowMaxDrift);
        return target with { Z = Scalars.Blend(target.Z, row, player.rowBlend) };
    }

    private bool TryFollowShape()
    {
        if (!HasShape || !player.CanWalk || !player.CanPlay) return false;
        // Who comes from the ball goes on from where he is, and not from where he got it. A frame in between is no work.
        if (GameTime.Frame - followedInFrame > 2) smoothedTarget = player.Position;
        followedInFrame = GameTime.Frame;
        var run = FollowedAssignment();
        bool sprints = run is { intent: var intent } ? Sprints(intent) : IsFarUpfield();
        float ahead = sprints ? player.sprintSpeed * 1.4f : run is null ? 0f : player.jogSpeed * 1.25f;
        smoothedTarget = Vectors.MoveTowards(smoothedTarget, run?.target ?? ShapeTarget, MathF.Max(ahead, anchorMoveSpeed) * GameTime.Delta);
        var way = (smoothedTarget - player.Position).Flat();
        if (way.Length() > 0.2f) player.RunAt((sprints ? player.sprintSpeed : player.jogSpeed) * (1f - TurnPenalty(way)));

        if (GameTime.Now < nextShapeMoveTime) return true;
        nextShapeMoveTime = GameTime.Now + refreshInterval;
        player.agent.IsStopped = false;
        player.SetDestinationSmart(smoothedTarget, minInterval: refreshInterval, minDelta: targetDelta, needsBoth: true);
        return true;
    }

    /// <summary>He comes from somewhere else, such as a goal that was celebrated, while the others play behind him.</summary>
    private bool IsFarUpfield() => player.ourGoal.IsAlive()
        && Vectors.FlatDistance(player.Position, player.ourGoal.Transform.Position)
            > Vectors.FlatDistance(ShapeTarget, player.ourGoal.Transform.Position) + Values.hurryHomeMeters;

    private TacticalAssignment? FollowedAssignment()
    {
        if (Assignment is not { } run) return null;
        bool follows = player.teamAIManager.OrNone() is { } team && team.BasicAttackingIntentsEnabled()
            && (!IsAdvancedAttackingIntent(run.intent) || team.AdvancedAttackingIntentsEnabled())
            && player.role is AIRole.Support or AIRole.Attacker && GameTime.Now < run.expiresAt;
        if (!follows) Assignment = null;
        return Assignment;
    }

    /// <summary>Nobody runs backwards as fast as forwards.</summary>
    private float TurnPenalty(Vector3 way)
    {
        var forward = player.Forward;
        return forward == Vector3.Zero ? 0f : 0.48f * Scalars.ShareOf(80f, 175f, Vectors.Angle(forward, way));
    }

    private static bool Sprints(FootballMovementIntent intent) =>
        intent is >= FootballMovementIntent.RunBehind and <= FootballMovementIntent.ThirdManRun or FootballMovementIntent.FarPostRun;
}

public sealed record PositioningValues
{
    /// <summary>Attackers wait this far ahead of the ball.</summary>
    public float attackerAdvanceMeters { get; init; } = 6f;

    /// <summary>Defenders wait this far behind it.</summary>
    public float defenderDropMeters { get; init; } = 5f;

    /// <summary>Whoever is so much further upfield than his place sprints back.</summary>
    public float hurryHomeMeters { get; init; } = 15f;

    public float roleReplanCooldown { get; init; } = 0.25f;
}
