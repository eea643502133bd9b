/*
 * Picks two defenders against the ball carrier and passes them their assignments. Refresh scores
 * the available players and stores a primary and a cover, which Give then hands out, so Refresh
 * has to come first for Give to use the current carrier. A choice stands for a short interval, and
 * a lock plus a required improvement keep two similar players from swapping the job back and
 * forth. Clear drops the choice and both timers, as happens when a restart begins.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>Of a team without the ball: who goes for its carrier and who stands behind him.</summary>
internal sealed class DefenceOrders
{
    private AIPlayerController? carrier;
    /// <summary>
    /// Both are GameTime.Now values: the first spaces out the searches, the second bars a change of
    /// primary.
    /// </summary>
    private double nextLookTime, lockedUntil;

    public AIPlayerController? Primary { get; private set; }

    public AIPlayerController? Cover { get; private set; }

    public void Clear(Team team)
    {
        foreach (var player in team.Players)
            if (player.IsAlive()) player.ClearDefensiveAssignment();
        carrier = Primary = Cover = null;
        nextLookTime = lockedUntil = 0;
    }

    public void Refresh(Team team, AIPlayerController against, DefenceValues values)
    {
        bool isKnown = against == carrier, isFit = CanDefend(team, Primary);
        // A new carrier or an unfit primary forces a search at once; an unfit cover alone waits
        // for the next one.
        if (isKnown && isFit && GameTime.Now < nextLookTime) return;

        against.GetDefensivePrediction(out var predicted, out var velocity);
        // The incumbent is passed on only against the same carrier, so a new carrier means an open
        // choice without lock or penalty.
        var chosen = Choose(team, against, predicted, isKnown && isFit ? Primary : null, values);
        // Runs from a change of primary or carrier; confirming the same man doesn't extend it.
        if (chosen != Primary || !isKnown) lockedUntil = GameTime.Now + MathF.Max(values.primaryAssignmentLock, 0f);
        // Set before ChooseCover, which places the cover relative to Primary.
        Primary = chosen;
        carrier = against;
        Cover = ChooseCover(team, against, velocity, values);
        nextLookTime = GameTime.Now + MathF.Max(values.defensiveAssignmentRefresh, 0.05f);
    }

    /// <summary>Tells everybody what he has to do against the carrier.</summary>
    public void Give(Team team, DefenceValues values)
    {
        foreach (var player in team.Available)
        {
            // Players with neither job are cleared, so a former primary or cover loses his old
            // assignment.
            if (player == Primary) player.SetDefensiveAssignment(DefensiveAssignment.Primary, carrier, null, 0f, 0f);
            else if (player == Cover)
                player.SetDefensiveAssignment(DefensiveAssignment.Cover, carrier, Primary, values.assignedCoverDepth, values.assignedCoverLateralOffset);
            else player.ClearDefensiveAssignment();
        }
    }

    private static bool CanDefend(Team team, AIPlayerController? player) =>
        player.IsInPlay() && player.IsEligibleForDefensiveAssignment && !team.IsGoalkeeper(player);

    /// <summary>
    /// Returns the lowest score, or null if nobody can defend. A challenger carries the
    /// reassignment penalty and must still beat the incumbent clearly once the lock is over: with
    /// an own score of 10, a penalty of 0.5 and an improvement of 0.1, he needs a raw score of 8.5
    /// or less.
    /// </summary>
    private AIPlayerController? Choose(Team team, AIPlayerController against, Vector3 predicted, AIPlayerController? incumbent, DefenceValues values)
    {
        var best = incumbent;
        float own = incumbent is null ? float.PositiveInfinity : Score(incumbent, against, predicted, values), least = own;
        foreach (var player in team.Available)
        {
            if (player == incumbent || !CanDefend(team, player)) continue;
            float score = Score(player, against, predicted, values) + (incumbent is null ? 0f : values.primaryReassignmentPenalty);
            if (score < least) (best, least) = (player, score);
        }

        if (incumbent is null) return best;
        bool takesOver = GameTime.Now >= lockedUntil && least <= own - MathF.Max(own * values.primarySwitchImprovement, 0.01f);
        return takesOver ? best : incumbent;
    }

    /// <summary>How badly placed he is to stop the carrier: far, slow, on the wrong side of him, looking away.</summary>
    private static float Score(AIPlayerController player, AIPlayerController against, Vector3 predicted, DefenceValues values)
    {
        var toGoal = player.ourGoal.IsAlive() ? (player.ourGoal.Transform.Position - against.Place()).Flat() : -against.Transform.Forward.Flat();
        var fromCarrier = (player.Place() - against.Place()).Flat();
        // Near 1 when he stands between carrier and goal, -1 when he is behind the carrier;
        // standing on top of him also counts as -1.
        float goalSide = fromCarrier.LengthSquared() <= 0.001f ? -1f : Vector3.Dot(toGoal.NormalizedOrZero(), fromCarrier.NormalizedOrZero());

        var way = (predicted - player.Place()).Flat();
        float distance = way.Length();
        // From 0, facing the predicted point, to 1, facing away; 0 as well when he is practically
        // there, where the direction means little.
        float turn = distance * distance <= 0.001f ? 0f : Vectors.Angle((player.visual.OrNone() ?? player.Owner).Transform.Forward, way) / 180f;
        return distance * values.primaryInterceptDistanceWeight
            + distance / Speed(player, player.sprintSpeed) * values.primaryInterceptTimeWeight
            + MathF.Max(values.primaryMinimumGoalSideDot - goalSide, 0f) * values.primaryGoalSidePenaltyWeight
            + turn * values.primaryTurnPenaltyWeight;
    }

    /// <summary>Behind the one who attacks the ball, on the side to which the carrier moves or else the open one.</summary>
    private AIPlayerController? ChooseCover(Team team, AIPlayerController against, Vector3 velocity, DefenceValues values)
    {
        if (Primary is null) return null;
        var toGoal = (Primary.ourGoal.IsAlive() ? (Primary.ourGoal.Transform.Position - against.Place()).Flat() : -against.Transform.Forward.Flat())
            .NormalizedOrZero();
        // At right angles to the way to the goal: toGoal (0, 0, 1) gives aside (1, 0, 0).
        var aside = toGoal == Vector3.Zero ? Primary.Transform.Right.Flat().NormalizedOrZero() : new Vector3(toGoal.Z, 0f, -toGoal.X);
        float drift = Vector3.Dot(velocity, aside);
        // Slow sideways drift, up to 0.35, is ignored; the cover then takes the side opposite the
        // primary. With the aside above, a velocity of -2 along x, depth 4 and offset 2, the place
        // is the primary's plus (-2, 0, 4).
        float side = MathF.Abs(drift) > 0.35f ? MathF.Sign(drift) : Vector3.Dot(aside, Primary.Place() - against.Place()) > 0.1f ? -1f : 1f;
        var place = Primary.Place() + toGoal * MathF.Max(values.assignedCoverDepth, 0.1f) + aside * (side * MathF.Max(values.assignedCoverLateralOffset, 0f));

        AIPlayerController? best = null;
        float least = float.PositiveInfinity;
        foreach (var player in team.Available)
        {
            if (player == Primary || !CanDefend(team, player)) continue;
            float distance = Vectors.FlatDistance(player.Place(), place);
            float cost = distance + distance / Speed(player, player.jogSpeed) * values.coverInterceptTimeWeight;
            if (cost < least) (best, least) = (player, cost);
        }

        return best;
    }

    /// <summary>
    /// The floor of 0.1 keeps the divisions by speed finite for a player who has no agent or a
    /// speed of zero.
    /// </summary>
    private static float Speed(AIPlayerController player, float atLeast) => MathF.Max(MathF.Max(player.agent.OrNone()?.Speed ?? 0f, atLeast), 0.1f);
}
