/*
 * Holds a snapshot of one team's attack that the run classes read: ball, carrier, depths and who
 * guards behind. AttackingRuns.Update calls Look before anything else, and the rest is usable only
 * after that, since manager and Team are null until then. Depth is measured along the team's own
 * attacking direction, so the other team's last men have the greatest depth. Only the opposing
 * back line carries over from one Look to the next.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>The attack of a team as it stands: what its players look at before they run.</summary>
internal sealed class AttackView
{
    private TeamAIManager manager = null!;
    private float opponentBackLine;

    public Team Team { get; private set; } = null!;

    public FieldFrame Field { get; private set; }

    public TeamShape Shape => Team.Shape;

    public RunValues Values => manager.runValues;

    public Vector3 Ball { get; private set; }

    public float BallDepth { get; private set; }

    public float BallForwardSpeed { get; private set; }

    public AIPlayerController? Carrier { get; private set; }

    /// <summary>1: the carrier goes straight for the goal, -1: straight away from it.</summary>
    public float CarrierAlignment { get; private set; }

    /// <summary>Depth of the other team's last men, as seen lately.</summary>
    public float OpponentBackLine => opponentBackLine;

    public List<AIPlayerController> Mates => Team.Available;

    public List<AIPlayerController> Opponents => Team.Opponents.Available;

    public void Look(TeamAIManager from, Team team, in FieldFrame field)
    {
        manager = from;
        Team = team;
        Field = field;
        Ball = manager.ball!.Transform.Position;
        BallDepth = field.DepthOf(Ball);
        BallForwardSpeed = Vector3.Dot(field.Forward, manager.ballRb.OrNone()?.Velocity ?? Vector3.Zero);
        Carrier = manager.possession.Holder == team && manager.possession.Carrier.IsInPlay() ? manager.possession.Carrier : null;
        CarrierAlignment = Vector3.Dot(DirectionOf(Carrier), field.Forward);
        float seen = Math.Clamp(EstimateBackLine(), manager.shapeValues.shapeFieldMargin, field.Length - manager.shapeValues.shapeFieldMargin);
        // Takes 35% of the change per call, so one man stepping out does not jerk the line: from
        // 60 with 70 seen it goes to 63.5, then to about 65.8. Zero means nothing seen yet, and
        // the first estimate is taken whole.
        opponentBackLine = opponentBackLine > 0f ? opponentBackLine + (seen - opponentBackLine) * 0.35f : seen;
    }

    public Vector3 OnField(Vector3 point) => manager.fieldBounds.Clamp(point, manager.shapeValues.shapeFieldMargin);

    public int NumberOf(AIPlayerController player) => Team.PostOf(player).Number;

    public float DepthOf(AIPlayerController player) => Field.DepthOf(player.Place());

    /// <summary>
    /// A quarter of a metre of slack: with the ball at 50, a point at 49.8 still counts as ahead,
    /// so cover must be clearly behind.
    /// </summary>
    public bool IsAheadOfBall(Vector3 point) => Field.DepthOf(point) > BallDepth - 0.25f;

    /// <summary>Who stays behind the ball, or is on his way there, and could stop a counter-attack.</summary>
    public int CountRestDefence(AIPlayerController? except)
    {
        int count = 0;
        foreach (var player in Mates)
        {
            if (player == except || player == Carrier || !player.IsInPlay() || Team.IsGoalkeeper(player)) continue;
            // A man with a run is counted by where it leads, so a run given a moment ago weighs on
            // the next decision before he has moved.
            if (!IsAheadOfBall(player.HasActiveTacticalAssignment ? player.CurrentTacticalAssignment.target : player.Place())) count++;
        }

        return count;
    }

    /// <summary>He is free to leave his place.</summary>
    public bool CanRun(AIPlayerController player, bool evenWithBall = false) =>
        player.IsInPlay() && player.IsEligibleForAttackingIntent(evenWithBall) && !Team.IsGoalkeeper(player);

    /// <summary>-1: he helps on the left of a teammate, 1: on the right.</summary>
    public float SupportSide(AIPlayerController player, AIPlayerController mate)
    {
        if (player.CurrentFootballSideGroup != FootballSideGroup.Center) return SideSign(player);
        float aside = Vector3.Dot(Field.Aside, player.Place() - mate.Place());
        // Within half a metre the side comes from his number, so small steps across the line do
        // not flip it.
        return MathF.Abs(aside) > 0.5f ? MathF.Sign(aside) : Variation.Of(NumberOf(player)) < 0.5f ? -1f : 1f;
    }

    /// <summary>-1 on the left, 1 on the right, 0 in the middle.</summary>
    public static float SideSign(AIPlayerController player) => (float)player.CurrentFootballSideGroup - 1f;

    private Vector3 DirectionOf(AIPlayerController? player)
    {
        if (player is null) return Field.Forward;
        var way = player.agent is { IsActiveAndEnabled: true } agent ? agent.Velocity.Flat() : Vector3.Zero;
        // Below 0.5 m/s the velocity says little, so the way he faces is used; if that has almost
        // no flat part, the field's forward.
        if (way.LengthSquared() < 0.25f) way = (player.visual.OrNone() ?? player.Owner).Transform.Forward.Flat();
        return way.LengthSquared() < 0.001f ? Field.Forward : way.NormalizedOrZero();
    }

    /// <summary>The mean of their three last men.</summary>
    private float EstimateBackLine()
    {
        float first = float.NegativeInfinity, second = first, third = first;
        int count = 0;
        foreach (var player in Opponents)
        {
            if (!player.IsInPlay() || Team.Opponents.IsGoalkeeper(player)) continue;
            float depth = DepthOf(player);
            count++;
            // Keeps the three deepest in order: depths 50, 70, 60 end as 70, 60, 50, a mean of 60.
            // The switch below leaves out places not filled, which still hold negative infinity.
            if (depth > first) (first, second, third) = (depth, first, second);
            else if (depth > second) (second, third) = (depth, second);
            else if (depth > third) third = depth;
        }

        return count switch
        {
            0 => 0.75f * Field.Length,
            1 => first,
            2 => (first + second) / 2f,
            _ => (first + second + third) / 3f,
        };
    }
}
