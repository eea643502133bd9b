/*
 * Decides which combined moves a player may be offered and whether one under way still makes
 * sense. Offer checks what they have in common, enough men left behind and an anchor, then sends
 * the player through the methods for the single moves, which compete in one RunOffer. IsGood is
 * asked on later updates about runs already given, with some limits looser than at the start, so
 * that a run does not flicker on and off at the threshold. Helpers such as Lane and GapToMidfield
 * serve both.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using Intent = Whistlemark.Players.AIPlayerController.FootballMovementIntent;

namespace Whistlemark.TeamAI;

/// <summary>Combined moves, which need a teammate who plays along: past the winger, beyond the receiver of a pass, to the far post.</summary>
internal static partial class AdvancedRuns
{
    /// <summary>A combined move worth less is not made.</summary>
    public const float LeastScore = 5f;

    private const float LaneRadius = 4f;

    public static void Offer(AttackView view, AttackingRuns runs, AIPlayerController player, ref RunOffer offer)
    {
        // The player himself is left out of the count, so his going cannot thin the cover below
        // the minimum.
        if (view.Carrier is not { } carrier || view.CountRestDefence(player) < view.Values.minimumRestDefensePlayers) return;
        if (view.Team.PostOf(player).Anchor is not { } anchor) return;
        float ballAside = Vector3.Dot(view.Field.Aside, view.Ball - view.Shape.Center);
        // Near the middle the ball belongs to neither side: with a shape 50 wide, up to 4 m aside
        // gives 0. Then both wings may go past a winger, but nobody gets a far-post run.
        float ballSide = MathF.Abs(ballAside) > 0.08f * view.Shape.Width ? MathF.Sign(ballAside) : 0f, side = AttackView.SideSign(player);
        if (side != 0f && (ballSide == 0f || ballSide == side) && player.CurrentFootballLineGroup != FootballLineGroup.ForwardLine
            && FindWideMate(view, player) is { } mate && !OtherBackRuns(view, player)
            && (Vectors.FlatDistance(mate.Place(), view.Ball) <= 20f || mate.HasActiveTacticalAssignment))
        {
            OfferOverlap(view, runs, player, mate, anchor, ref offer);
            OfferUnderlap(view, runs, player, mate, anchor, ref offer);
        }

        OfferThirdMan(view, runs, player, ref offer);
        OfferLink(view, runs, player, carrier, anchor, ref offer);
        if (!IsInFinalThird(view)) return;
        if (side != 0f && side == -ballSide) OfferFarPost(view, runs, player, carrier, ballSide, ref offer);
        OfferEdgeOfBox(view, runs, player, carrier, ballSide, ref offer);
    }

    /// <summary>
    /// KeepUp calls this with the carrier known, since Update clears the runs and returns without
    /// one; that is what allows view.Carrier! below.
    /// </summary>
    public static bool IsGood(AttackView view, AIPlayerController player, in TacticalAssignment run)
    {
        if (!view.CanRun(player) || !player.CanWalk || Vectors.FlatDistance(player.Place(), run.target) < 1f) return false;
        var mate = run.relatedPlayer.OrNone()?.Get<AIPlayerController>();
        if (!mate.IsInPlay() || mate == player || !view.Team.Players.Contains(mate)) return false;
        if (view.IsAheadOfBall(run.target) && view.CountRestDefence(player) < view.Values.minimumRestDefensePlayers) return false;
        switch (run.intent)
        {
            case Intent.Overlap or Intent.Underlap:
                var opposite = run.intent == Intent.Overlap ? Intent.Underlap : Intent.Overlap;
                float ballAside = Vector3.Dot(view.Field.Aside, view.Ball - view.Shape.Center);
                bool ballIsElsewhere = MathF.Abs(ballAside) > 0.2f * view.Shape.Width && MathF.Sign(ballAside) != AttackView.SideSign(player);
                // An overlap or underlap starts with a lane of at most 2.4 and may go on up to
                // 2.8.
                return mate.CurrentFootballSideGroup == player.CurrentFootballSideGroup && !ballIsElsewhere
                    && !view.Team.Runs.RunsOnSide(opposite, player) && Lane(view, player, run.target) <= 2.8f;
            case Intent.DropToLink:
                // With a link gap of 10 the drop starts at 10 m and goes on until the gap is under
                // 6.5; the carrier gets 3 m more leeway than at the start.
                return view.DepthOf(view.Carrier!) <= view.Shape.MidfieldDepth + 7f && GapToMidfield(view, player) >= 0.65f * LinkGap(view);
            case Intent.FarPostRun or Intent.EdgeOfBoxSupport:
                // These two were given with the carrier as partner, so a pass to somebody else
                // ends them.
                return mate == view.Carrier && IsInFinalThird(view);
            default:
                // A third-man run has no test of its own beyond those above, and otherwise lasts
                // until it expires.
                return true;
        }
    }

    private static bool IsReady(AttackingRuns runs, AIPlayerController player, Intent intent, int most) =>
        runs.Count(intent) < most && player.IsAttackingIntentCooldownReady(intent);

    private static bool IsInFinalThird(AttackView view) => view.BallDepth / view.Field.Length >= Math.Clamp(view.Values.finalThirdThreshold, 0.5f, 0.9f);

    private static float Lane(AttackView view, AIPlayerController player, Vector3 target) => Crowding.Along(player.Place(), target, view.Opponents, LaneRadius);

    /// <summary>
    /// At least 1, so that OfferLink can divide by it.
    /// </summary>
    private static float LinkGap(AttackView view) => MathF.Max(view.Values.maximumLineConnectionGap, 1f);

    /// <summary>Metres from him back to the foremost midfielder.</summary>
    private static float GapToMidfield(AttackView view, AIPlayerController player)
    {
        float foremost = float.NegativeInfinity;
        foreach (var mate in view.Mates)
            if (mate != player && mate.IsInPlay() && mate.CurrentFootballLineGroup == FootballLineGroup.Midfield)
                foremost = MathF.Max(foremost, view.DepthOf(mate));
        // Zero when no other midfielder is in play, which both OfferLink and IsGood take as no gap
        // to close; negative when he stands behind the foremost one.
        return float.IsInfinity(foremost) ? 0f : view.DepthOf(player) - foremost;
    }

    /// <summary>The nearest teammate ahead of the backs on the same side.</summary>
    private static AIPlayerController? FindWideMate(AttackView view, AIPlayerController player)
    {
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var mate in view.Mates)
        {
            if (mate == player || !mate.IsInPlay() || mate.CurrentFootballSideGroup != player.CurrentFootballSideGroup
                || mate.CurrentFootballLineGroup == FootballLineGroup.BackLine) continue;
            float distance = Vectors.FlatDistanceSquared(mate.Place(), player.Place());
            if (distance < least) (best, least) = (mate, distance);
        }

        return best;
    }

    /// <summary>Only one of the backs goes forward at a time.</summary>
    private static bool OtherBackRuns(AttackView view, AIPlayerController player)
    {
        foreach (var mate in view.Mates)
            if (mate != player && mate.IsInPlay() && mate.CurrentFootballLineGroup == FootballLineGroup.BackLine
                && mate.CurrentFootballMovementIntent is Intent.Overlap or Intent.Underlap or Intent.ThirdManRun or Intent.FarPostRun) return true;
        return false;
    }
}
