/*
 * Gives two men something to do after a pass. Offer first has LookForThirdMan name a runner beyond
 * the receiver, then checks whether the passer himself is free to move and the team can spare him,
 * and hands his run to the team's Runs. Each failed check simply ends it without a run for the
 * passer.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>Who has passed goes on, a little behind and beside the receiver, and is there for the return.</summary>
internal static class GiveAndGo
{
    public static void Offer(Team team, AIPlayerController passer, AIPlayerController receiver)
    {
        // Comes before the checks on the passer, so a third man is looked for even when the passer
        // has to stay.
        LookForThirdMan(team, passer, receiver);
        var (view, values) = (team.Runs.View, team.Runs.View.Values);
        if (!view.CanRun(passer, evenWithBall: true) || !receiver.IsInPlay() || passer.HasActiveTacticalAssignment) return;
        if (!passer.IsAttackingIntentCooldownReady(FootballMovementIntent.OfferPassingLane)
            || team.Runs.Count(FootballMovementIntent.OfferPassingLane) >= values.offerPassingLaneMaxCount) return;
        if (Vectors.FlatDistance(passer.Place(), receiver.Place()) is < 4f or > 25f || team.PostOf(passer).Anchor is not { } anchor) return;

        float aside = Vector3.Dot(view.Field.Aside, receiver.Place() - passer.Place());
        // He keeps to his own side of the receiver instead of crossing behind him; when they are
        // nearly in line, SupportSide decides.
        float side = MathF.Abs(aside) > 0.5f ? -MathF.Sign(aside) : view.SupportSide(passer, receiver);
        // Three quarters of the way from his post to the support point: with a post 20 m behind
        // the receiver he ends up 6.5 m behind.
        var target = view.OnField(Vector3.Lerp(anchor, receiver.Place() - view.Field.Forward * 2f + view.Field.Aside * (6f * side), 0.75f));
        bool leavesGap = passer.CurrentFootballLineGroup == FootballLineGroup.BackLine || view.IsAheadOfBall(target);
        // The count of men staying back matters only if he leaves a gap; the crowding test holds
        // for everyone.
        if (leavesGap && view.CountRestDefence(passer) < values.minimumRestDefensePlayers || Crowding.At(target, view.Opponents, 6f) > 2.2f) return;

        var offer = new RunOffer(float.NegativeInfinity);
        offer.Consider(passer, view.NumberOf(passer), FootballMovementIntent.OfferPassingLane, target, receiver,
            Math.Clamp(values.postPassOfferDuration, 1f, 1.8f), 0f);
        team.Runs.Give(team, offer);
    }

    /// <summary>The nearest who could run on beyond the receiver is asked first.</summary>
    private static void LookForThirdMan(Team team, AIPlayerController passer, AIPlayerController receiver)
    {
        // Only men 6 to 18 m from the receiver count, and of two equally near the first stays.
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var player in team.Available)
        {
            if (player == passer || player == receiver || player.HasActiveTacticalAssignment || player.CurrentFootballLineGroup == FootballLineGroup.BackLine
                || !team.Runs.View.CanRun(player)) continue;
            float distance = Vectors.FlatDistance(player.Place(), receiver.Place());
            if (distance is >= 6f and <= 18f && distance < least) (best, least) = (player, distance);
        }

        if (best is not null) team.Runs.LookFirstAt(team, best);
    }
}
