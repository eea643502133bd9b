using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>From the kick until somebody has won the ball: the attackers run to meet it, the defenders stay with their men.</summary>
internal sealed class CornerAftermath(TeamAIManager manager, CornerKick corner, CornerPosts posts)
{
    /// <summary>A ball lower than this can be played by anybody.</summary>
    private const float WithinReach = 1.2f;

    private readonly List<Vector3> runs = [];
    private double nextOrders;

    private CornerValues Values => manager.cornerValues;

    private float SinceContact => (float)(GameTime.Now - corner.Context!.ContactAt);

    /// <param name="kicker">He has just crossed.</param>
    /// <param name="landing">Where the ball comes down.</param>
    public void Begin(AIPlayerController kicker, Vector3 landing)
    {
        runs.Clear();
        for (int i = 0; i < posts.Attackers.Count; i++)
            runs.Add(RunOf(posts.Attackers[i]) + corner.Frame.Right * Variation.Between(-0.28f, 0.28f, corner.Context!.sessionToken * 31 + i));
        // To a low cross somebody dives, and mostly sideways: his marker stands between him and the goal.
        if (corner.Context!.kickPlan.isLow)
            landing += (corner.Frame.Forward / 2f - corner.Frame.Right * corner.Frame.NearSide).NormalizedOrZero() * Headers.DiveLength;
        // He who is nearest to where he can head it goes there, whatever his post.
        int nearest = -1;
        for (int i = 0; i < runs.Count; i++)
            if (posts.Attackers[i].IsInBox && (nearest < 0 || DistanceTo(landing, i) < DistanceTo(landing, nearest))) nearest = i;
        if (nearest >= 0) runs[nearest] = landing.WithY(runs[nearest].Y);
        manager.headers.Schedule(corner.Context!.sessionToken, kicker);
        nextOrders = 0;
        Tick();
    }

    public void Tick()
    {
        if (GameTime.Now < nextOrders) return;
        nextOrders = GameTime.Now + MathF.Max(0.1f, Values.cornerPostContactRepathInterval);
        var ball = manager.ball!.Transform.Position;
        var usual = new SetPieceSlotContext
        {
            sessionToken = corner.Context!.sessionToken, microMovementAxis = corner.Frame.Right, goalSideReference = corner.Frame.GoalLine,
            minimumMicroInterval = Values.cornerMinimumMicroInterval, maximumMicroInterval = Values.cornerMaximumMicroInterval,
        };
        for (int i = 0; i < posts.Attackers.Count; i++)
        {
            var attacker = posts.Attackers[i];
            if (!attacker.Player.IsInPlay()) continue;
            attacker.Player.AssignSetPieceSlot(usual with
            {
                assignmentId = 3000 + i, anchorPosition = runs[i], facingPoint = attacker.IsInBox ? corner.Frame.GoalLine : ball,
                kind = attacker.IsInBox ? SetPieceSlotKind.Attacking
                    : attacker.Slot == CornerAttackingSlot.EdgeOfBox ? SetPieceSlotKind.EdgeSupport : SetPieceSlotKind.CounterSecurity,
                arriveRadius = 0.3f, departureRadius = 0.48f, followRadius = 0.75f,
            });
        }

        for (int i = 0; i < posts.Defenders.Count; i++)
        {
            var defender = posts.Defenders[i];
            if (!defender.Player.IsInPlay()) continue;
            var man = defender.Man.IsInPlay() ? defender.Man : null;
            defender.Player.AssignSetPieceSlot(usual with
            {
                assignmentId = 4000 + i, anchorPosition = man is null ? ZoneOf(defender) : corner.Frame.GoalSideOf(man.Place()), facingPoint = ball,
                kind = man is not null ? SetPieceSlotKind.DefensiveMark
                    : defender.Duty == CornerDefensiveDuty.EdgeOutlet ? SetPieceSlotKind.EdgeSupport : SetPieceSlotKind.DefensiveZonal,
                markTarget = man, goalSideOffset = man is null ? 0f : Values.cornerMarkGoalSideOffset,
                arriveRadius = 0.32f, departureRadius = 0.5f, followRadius = man is null ? 0.8f : MathF.Max(1.2f, Values.cornerMarkFollowRadius),
            });
        }
    }

    /// <summary>Somebody has the ball, it is down, or it has left the box: from here on everybody plays football again.</summary>
    public bool IsOver()
    {
        if (SinceContact >= MathF.Max(0.5f, Values.cornerPostContactDuration)) return true;
        var ball = manager.ball!.Transform.Position;
        float depth = corner.Frame.DepthOf(ball);
        if (depth < -7f || depth > Values.cornerInteractionMaximumDepth || MathF.Abs(corner.Frame.AsideOf(ball)) > Values.cornerInteractionMaximumLateral)
            return SinceContact >= Values.cornerCrossTravelTime;
        bool isDown = SinceContact >= Values.cornerCrossTravelTime && ball.Y <= WithinReach;
        return isDown || SinceContact >= Values.cornerPossessionCleanupGrace && manager.possession.Holder == corner.Team.Opponents;
    }

    private float DistanceTo(Vector3 target, int attacker) => Vectors.FlatDistance(posts.Attackers[attacker].Player.Place(), target);

    private Vector3 RunOf(in CornerAttacker attacker) => attacker.Slot switch
    {
        CornerAttackingSlot.NearPost => corner.Frame.NearPost(3.25f, -0.75f),
        CornerAttackingSlot.FarPost => corner.Frame.FarPost(3.8f, -0.55f),
        CornerAttackingSlot.CentralBoxNear => corner.Frame.Post(4.9f, 0.65f),
        CornerAttackingSlot.CentralBoxFar => corner.Frame.Post(6.5f, -0.8f),
        CornerAttackingSlot.PenaltySpot => corner.Frame.Post(7.8f, 0.2f),
        _ => attacker.Place,
    };

    private Vector3 ZoneOf(in CornerDefender defender) => defender.Duty switch
    {
        CornerDefensiveDuty.ZonalNearPost => corner.Frame.NearPost(0.9f, -0.25f),
        CornerDefensiveDuty.ZonalCentralSixYard => corner.Frame.Post(Values.cornerSixYardDepth, 0f),
        CornerDefensiveDuty.ZonalFarPost => corner.Frame.FarPost(1.1f, -0.25f),
        CornerDefensiveDuty.EdgeOutlet => corner.Frame.Post(Values.cornerEdgeOfBoxDepth, 2.8f),
        _ => defender.Place,
    };
}
