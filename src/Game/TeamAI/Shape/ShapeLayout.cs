/*
 * Turns ball, possession and formation into a movement target for each available player of both
 * teams. At a limited rate, Update moves each team's TeamShape, renews formation slots where
 * needed and writes an anchor and a target into each player's post; then the runs are updated,
 * close targets are parted and the result goes to the players. Each step reads what earlier ones
 * wrote, so their order matters. Release drops the shape, anchors and player targets, and lets the
 * next Update lay out without waiting.
 */
using System.Numerics;
using Whistlemark.Engine.Navigation;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// Several times a second lays both teams out anew: everybody gets his place in the shape of his team, or the way of
/// the run that he makes, and nobody is sent onto a teammate's feet.
/// </summary>
internal sealed class ShapeLayout(TeamAIManager manager)
{
    private double nextUpdate;
    private bool isOn;

    private ShapeValues Values => manager.shapeValues;

    public void Update()
    {
        if (!Values.enableDynamicTeamShape)
        {
            Release();
            return;
        }

        isOn = true;
        // The clamp below keeps the interval between 0.1 and 0.25 s whatever the setting, zero
        // included; 6 a second gives about 0.17 s.
        if (GameTime.Now < nextUpdate) return;
        nextUpdate = GameTime.Now + 1f / Math.Clamp(Values.shapeUpdateHz, 4f, 10f);
        LayOut(manager.A);
        LayOut(manager.B);
    }

    /// <summary>Lets all players go their own ways, for as long as play rests.</summary>
    public void Release()
    {
        // Runs are stopped on each call, but the rest happens only once after an active Update, so
        // repeated calls don't clear the players again.
        manager.StopRuns();
        if (!isOn) return;
        isOn = false;
        nextUpdate = 0;
        Release(manager.A);
        Release(manager.B);
    }

    private static void Release(Team team)
    {
        team.Shape.Reset();
        foreach (var player in team.Players)
        {
            if (player.IsAlive()) player.ClearDynamicTeamShapeTarget();
            team.PostOf(player).Anchor = null;
        }
    }

    private void LayOut(Team team)
    {
        // Cleared for the whole team before the early return, so nobody who has become unavailable
        // keeps an anchor from the last layout.
        foreach (var player in team.Players) team.PostOf(player).Anchor = null;
        if (team.Available.Count == 0 || !team.TryGetField(out var field)) return;

        var ball = manager.ball!.Transform.Position;
        float halfWidth = MathF.Max(manager.fieldBounds.HalfExtent(field.Aside) - Values.shapeFieldMargin, 1f);
        team.Shape.Update(field, ball, manager.ballRb.OrNone()?.Velocity ?? Vector3.Zero, manager.possession.Holder == team, halfWidth, Values);
        // Must come before the loop, because PlaceInShape reads the line, side and offsets that
        // Derive sets.
        if (FormationSlots.NeedsDerivation(team)) FormationSlots.Derive(team, manager.formationValues, manager.fieldBounds);
        foreach (var player in team.Available)
        {
            var post = team.PostOf(player);
            var anchor = PlaceInShape(team, player, field.AsideOf(ball) >= 0f);
            // Both start as the same place; the anchor keeps the place in the shape while the
            // target may still be moved below.
            post.Anchor = post.Target = manager.fieldBounds.Clamp(anchor, Values.shapeFieldMargin).WithY(player.Place().Y);
        }

        team.Runs.Update(manager, team, field);
        if (Values.enableTargetSeparation) SeparateTargets(team, field.Aside);
        SendAll(team);
    }

    private static Vector3 PlaceInShape(Team team, AIPlayerController player, bool ballIsRight)
    {
        var shape = team.Shape;
        float lineShare = player.CurrentFootballLineGroup switch
        {
            FootballLineGroup.BackLine => 0.45f,
            FootballLineGroup.Midfield => 0.65f,
            _ => 0.8f,
        };
        bool hasBall = shape.Phase is TeamShape.MinimalFootballPhase.HasPossession or TeamShape.MinimalFootballPhase.PossessionTransition;
        // Those on the side of the ball go with it; the far ones stay to be found, the more so with the ball.
        float sideShare = player.CurrentFootballSideGroup == FootballSideGroup.Center ? 0.55f
            : player.FootballSlotLateral >= 0f == ballIsRight ? 0.95f
            : hasBall ? 0.2f : 0.4f;
        // Example for a midfielder at lateral 0.5 on the ball's side, with width 42 and lean 5: 21
        // * 0.5 + 0.95 * 0.65 * 5 = 13.6 m to the right.
        return shape.Field.At(shape.LineDepth(player.CurrentFootballLineGroup) + player.FootballSlotDepthOffset,
            shape.Width / 2f * player.FootballSlotLateral + sideShare * lineShare * shape.Lean);
    }

    /// <summary>Pushes the targets of neighbours apart, sideways only, so that the lines keep their order.</summary>
    private void SeparateTargets(Team team, Vector3 aside)
    {
        var players = team.Available;
        float least = MathF.Max(Values.shapeTargetSeparation, 0f);
        for (int i = 0; i < players.Count; i++)
        {
            var (a, postA) = (players[i], team.PostOf(players[i]));
            for (int j = i + 1; j < players.Count; j++)
            {
                var (b, postB) = (players[j], team.PostOf(players[j]));
                if (Math.Abs(a.CurrentFootballLineGroup - b.CurrentFootballLineGroup) > 1
                    || Math.Abs(a.CurrentFootballSideGroup - b.CurrentFootballSideGroup) > 1) continue;
                // Present positions count here, not targets: two who are still far apart are left
                // alone until they come near each other.
                if (Vectors.FlatDistance(a.Place(), b.Place()) > Values.separationSearchRadius) continue;
                float distance = Vectors.FlatDistance(postA.Target, postB.Target);
                if (distance >= least) continue;
                // Each takes half of what is missing: side by side 1 m apart with 2.2 wanted, both
                // move 0.6 m. Equal targets give a dot product of zero, which sends b along aside
                // and a against it. Later pairs see the moved targets.
                var push = aside * ((least - distance) / 2f * (Vector3.Dot(aside, postB.Target - postA.Target) >= 0f ? 1f : -1f));
                postA.Target -= push;
                postB.Target += push;
            }
        }
    }

    private void SendAll(Team team)
    {
        float speed = team.Shape.MoveSpeed(Values);
        for (int i = 0; i < team.Available.Count; i++)
        {
            var player = team.Available[i];
            var post = team.PostOf(player);
            // Repeated here because separation may have pushed the target over the margin or off
            // the walkable ground.
            post.Target = OnGround(post.Target);
            if (player.CurrentDefensiveAssignment != DefensiveAssignment.None)
            {
                // A defensive assignment takes precedence, so the tactical assignment and the
                // shape target are both withdrawn.
                player.ClearTacticalAssignment();
                player.ClearDynamicTeamShapeTarget();
                continue;
            }

            var place = post.Target;
            if (player.HasActiveTacticalAssignment)
            {
                // The assignment follows the post's target, while the shape target sent below
                // falls back to the anchor. The anchor can't be null, as LayOut set it for all
                // available players.
                player.UpdateTacticalAssignmentTarget(post.Target);
                place = OnGround(post.Anchor!.Value);
            }

            // One after the other, so that they don't all start in the same step.
            float stagger = (float)i / team.Available.Count * Values.shapePlayerRefreshInterval;
            // The stagger grows with the index and stays below the interval: of 10 players at 0.2
            // s, the one at index 5 gets 0.1 s.
            player.SetDynamicTeamShapeTarget(post.Anchor!.Value, place, speed, Values.shapePlayerRefreshInterval, Values.shapeTargetDelta, stagger);
        }
    }

    private Vector3 OnGround(Vector3 point)
    {
        point = manager.fieldBounds.Clamp(point, Values.shapeFieldMargin);
        // Only the sideways and lengthwise position comes from the navigation mesh; the height
        // stays. With nothing in reach the clamped point is used.
        return NavigationWorld.TryNearest(point, MathF.Max(Values.shapeNavMeshSampleRadius, 0.1f), out var place) ? place.WithY(point.Y) : point;
    }
}
