/*
 * Finds the run that suits a single player around the carrier, and later says whether it still
 * does. Offer first asks if enough men stay behind without him, then lets the private methods for
 * his line and side build a target from his anchor and score it; they compete in one RunOffer that
 * starts at LeastScore. AttackingRuns calls it for the player whose turn it is, and calls IsGood
 * for runs already given. A passing lane is only judged here, not offered.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using Intent = Whistlemark.Players.AIPlayerController.FootballMovementIntent;

namespace Whistlemark.TeamAI;

/// <summary>The runs that a player makes by himself: to the ball, to the line, behind the last man, across him.</summary>
internal static class BasicRuns
{
    /// <summary>A run worth less is not made.</summary>
    public const float LeastScore = 2.25f;

    public static void Offer(AttackView view, AttackingRuns runs, AIPlayerController player, ref RunOffer offer)
    {
        if (view.Carrier is not { } carrier || view.Team.PostOf(player).Anchor is not { } anchor) return;
        // Without cover a back gets no support run and nobody runs behind or across the last man,
        // yet a wide player may still be offered the touchline.
        bool isCovered = view.CountRestDefence(player) >= view.Values.minimumRestDefensePlayers;
        if (isCovered || player.CurrentFootballLineGroup != FootballLineGroup.BackLine) OfferSupport(view, runs, player, carrier, anchor, isCovered, ref offer);
        if (player.CurrentFootballSideGroup != FootballSideGroup.Center) OfferWidth(view, runs, player, carrier, anchor, ref offer);
        bool goesForward = player.CurrentFootballLineGroup == FootballLineGroup.ForwardLine
            || player.CurrentFootballLineGroup == FootballLineGroup.Midfield && view.DepthOf(player) >= view.Shape.MidfieldDepth - 1f;
        if (!isCovered || !goesForward) return;
        OfferRunBehind(view, runs, player, carrier, anchor, ref offer);
        OfferDiagonal(view, runs, player, carrier, anchor, ref offer);
    }

    /// <summary>The run still helps the one with the ball, and is neither over nor cut off.</summary>
    public static bool IsGood(AttackView view, AIPlayerController player, in TacticalAssignment run)
    {
        bool offersReturn = run.intent == Intent.OfferPassingLane;
        // Only a passing lane bears his having the ball, and only for its first 0.75 s; after that
        // it ends like the others.
        if (!view.CanRun(player, evenWithBall: offersReturn && GameTime.Now - run.assignedAt < 0.75)) return false;
        var mate = run.relatedPlayer.OrNone()?.Get<AIPlayerController>();
        // The others were given with the carrier as partner, so a change of carrier ends them; a
        // passing lane stays tied to its own mate whether or not he has the ball.
        if (!mate.IsInPlay() || !view.Team.Players.Contains(mate) || !offersReturn && mate != view.Carrier) return false;
        if (view.IsAheadOfBall(run.target) && view.CountRestDefence(player) < view.Values.minimumRestDefensePlayers) return false;
        switch (run.intent)
        {
            case Intent.SupportBall:
                float distance = Vectors.FlatDistance(player.Place(), mate.Place());
                if (distance is < 3f or > 22f || MathF.Abs(Vector3.Dot(view.Field.Aside, run.target - view.Ball)) > 0.48f * view.Shape.Width) return false;
                return Crowding.At(run.target, view.Opponents, 6f) <= 2.5f;
            case Intent.OfferPassingLane:
                return Crowding.At(run.target, view.Opponents, 6f) <= 2.5f;
            case Intent.RunBehind or Intent.DiagonalRun:
                var left = (run.target - player.Place()).Flat();
                // Looser than at the start, where 0.35 is needed to run behind and 0.2 for a
                // diagonal, so a slight turn of the carrier does not end the run. It is over
                // within 1 m of the target, or once that lies more than 1 m behind him.
                if (view.CarrierAlignment < 0.15f || left.Length() < 1f || Vector3.Dot(left, view.Field.Forward) < -1f) return false;
                float beyond = view.Field.DepthOf(run.target) - view.OpponentBackLine;
                // The target is fixed but the back line moves. With depths of 3 to 7, the run
                // behind holds while its target lies from 2 m before the line to 11 m beyond it.
                return run.intent == Intent.DiagonalRun
                    || beyond >= -2f && beyond <= MathF.Max(view.Values.RunBehindDepth.Item1, view.Values.RunBehindDepth.Item2) + 4f;
            default:
                return true;
        }
    }

    /// <summary>Near the ball, a little behind it, so that it can always be given away.</summary>
    private static void OfferSupport(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, Vector3 anchor,
        bool isCovered, ref RunOffer offer)
    {
        var values = view.Values;
        float distance = Vectors.FlatDistance(player.Place(), carrier.Place());
        if (runs.Count(Intent.SupportBall) >= values.supportBallMaxCount || !player.IsAttackingIntentCooldownReady(Intent.SupportBall)) return;
        if (distance < values.supportMinDistance || distance > values.supportMaxDistance) return;

        // A forward supports slightly ahead of the carrier, the others behind him: a depth of 4
        // gives 1.4 ahead for the forward and 4 back for the rest.
        float ahead = player.CurrentFootballLineGroup == FootballLineGroup.ForwardLine ? MathF.Min(0.35f * values.supportDepthDistance, 1.5f)
            : -MathF.Max(values.supportDepthDistance, 2f);
        var beside = carrier.Place() + view.Field.Aside * (view.SupportSide(player, carrier) * MathF.Max(values.supportLateralDistance, 4f))
            + view.Field.Forward * ahead;
        var target = view.OnField(Vector3.Lerp(anchor, beside, 0.75f));
        if (!isCovered && view.IsAheadOfBall(target)) return;
        // Best at 10 m: at 15 m it loses 0.9. A midfielder 10 m off, standing on his anchor with
        // nobody near the target, gets 6.8; having strayed 5 m or more from the anchor adds 0.25.
        float score = 5.4f - 0.18f * MathF.Abs(distance - 10f) + (player.CurrentFootballLineGroup == FootballLineGroup.Midfield ? 1.4f : 0.6f)
            - 0.8f * Crowding.At(target, view.Mates, 4f, player) - 0.35f * Crowding.At(target, view.Opponents, 6f)
            + 0.25f * MathF.Min(Vectors.FlatDistanceSquared(player.Place(), anchor) / 25f, 1f);
        // Works with the two ends in either order and never yields a reversed range: 2 and 0.5
        // give 0.8 to 1.4.
        float least = Math.Clamp(MathF.Min(values.GeneralIntentLock.Item1, values.GeneralIntentLock.Item2), 0.8f, 1.4f);
        float most = Math.Clamp(MathF.Max(values.GeneralIntentLock.Item1, values.GeneralIntentLock.Item2), least, 1.4f);
        offer.Consider(player, view.NumberOf(player), Intent.SupportBall, target, carrier, runs.Draw((least, most), player, 43), score);
    }

    /// <summary>Out to the touchline, most of all on the side where the ball is not.</summary>
    private static void OfferWidth(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, Vector3 anchor,
        ref RunOffer offer)
    {
        if (runs.CountOnSide(Intent.StayWide, player) >= view.Values.stayWideMaxPerSide || !player.IsAttackingIntentCooldownReady(Intent.StayWide)) return;
        float side = AttackView.SideSign(player);
        var target = view.OnField(anchor + view.Field.Aside * (side * MathF.Max(0.75f * view.Values.supportLateralDistance, 3f)));
        // A ball exactly in the middle counts as on his side, so both wings then get the lower
        // base of 4.55.
        bool isOnBallSide = side * Vector3.Dot(view.Field.Aside, view.Ball - view.Shape.Center) >= 0f;
        float score = (isOnBallSide ? 4.55f : 5.3f) + (player.CurrentFootballLineGroup == FootballLineGroup.ForwardLine ? 0.8f : 0.4f)
            - 0.65f * Crowding.At(target, view.Mates, 4f, player);
        offer.Consider(player, view.NumberOf(player), Intent.StayWide, target, carrier, Math.Clamp(view.Values.stayWideDuration, 1.2f, 2.5f), score);
    }

    private static void OfferRunBehind(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, Vector3 anchor,
        ref RunOffer offer)
    {
        float depth = view.DepthOf(player);
        if (view.CarrierAlignment < 0.35f || runs.Count(Intent.RunBehind) >= view.Values.runBehindMaxCount) return;
        if (!player.IsAttackingIntentCooldownReady(Intent.RunBehind) || depth > view.OpponentBackLine + 3f) return;
        // Drawn in towards the middle: an anchor 20 m aside gives a target 16.4 m aside, at a
        // depth counted from the smoothed back line.
        var target = view.OnField(view.Field.At(view.OpponentBackLine + runs.Draw(view.Values.RunBehindDepth, player, 17), 0.82f * view.Field.AsideOf(anchor)));
        // How straight the carrier goes weighs heavily: 1.7 at full alignment, about 0.6 at 0.35,
        // the least allowed. Being 20 m ahead of the ball costs 0.6.
        float score = 4.5f + 1.7f * view.CarrierAlignment + (player.CurrentFootballLineGroup == FootballLineGroup.ForwardLine ? 1.2f : 0.25f)
            - 0.45f * Crowding.At(target, view.Opponents, 7f) - 0.03f * MathF.Max(depth - view.BallDepth, 0f);
        offer.Consider(player, view.NumberOf(player), Intent.RunBehind, target, carrier, Math.Clamp(view.Values.runBehindDuration, 1.2f, 3f), score);
    }

    private static void OfferDiagonal(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, Vector3 anchor,
        ref RunOffer offer)
    {
        if (view.CarrierAlignment < 0.2f || runs.Count(Intent.DiagonalRun) >= view.Values.diagonalRunMaxCount
            || !player.IsAttackingIntentCooldownReady(Intent.DiagonalRun)) return;
        var forward = view.Field.Forward * Math.Clamp(view.Values.diagonalForwardDistance, 5f, 14f);
        // From a wing towards the middle, unless it is crowded there.
        float inwards = player.CurrentFootballSideGroup != FootballSideGroup.Center ? -AttackView.SideSign(player)
            : Variation.Of(view.NumberOf(player)) < 0.5f ? -1f : 1f;
        var across = view.Field.Aside * (inwards * Math.Clamp(view.Values.diagonalLateralDistance, 4f, 10f));
        var (first, second) = (view.OnField(anchor + forward + across), view.OnField(anchor + forward - across));
        float firstCrowd = Crowding.At(first, view.Opponents, 8f), secondCrowd = Crowding.At(second, view.Opponents, 8f);
        // The first way is preferred, and given up only when clearly fuller: a crowd of 2 against
        // 1 sends him the other way, 1.5 against 1 does not.
        var target = firstCrowd > secondCrowd + 0.75f ? second : first;
        float score = 4.35f + 1.25f * view.CarrierAlignment + (player.CurrentFootballLineGroup == FootballLineGroup.ForwardLine ? 0.9f : 0.2f)
            - 0.55f * MathF.Min(firstCrowd, secondCrowd) - 0.5f * Crowding.At(target, view.Mates, 4f, player);
        offer.Consider(player, view.NumberOf(player), Intent.DiagonalRun, target, carrier, Math.Clamp(view.Values.diagonalRunDuration, 1f, 2.2f), score);
    }
}
