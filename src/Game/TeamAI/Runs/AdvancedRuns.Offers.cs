/*
 * Works out, for one player at a time, where six combined attacking moves would lead and scores
 * them. The methods share a pattern: tests of line, cap and cooldown first, then a target built
 * from anchor, teammate or pitch and pulled onto the field, then a score lowered by crowding. They
 * write only to the RunOffer passed by reference, where the moves compete; giving the run is left
 * to AttackingRuns. Distances and durations come from runs.Draw, so they stay the same for a
 * player until another run is given or the ball is won anew.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using Intent = Whistlemark.Players.AIPlayerController.FootballMovementIntent;

namespace Whistlemark.TeamAI;

// Where each of the combined moves leads, and what it is worth.
internal static partial class AdvancedRuns
{
    // What is drawn for a player, so that his draws don't depend on one another.
    private enum Draw
    {
        /// <summary>
        /// For one player these keys must differ from one another and from the 17 and 43 that
        /// BasicRuns passes to the same Draw, or two of his values would rise and fall together.
        /// </summary>
        Outside = 101, OverlapLength = 103, OverlapTime = 107, Inside = 109, UnderlapLength = 113, UnderlapTime = 127,
        ThirdManLength = 131, ThirdManTime = 137, LinkDepth = 139, LinkTime = 149, FarPostTime = 151, EdgeDepth = 157, EdgeTime = 163,
    }

    /// <summary>A back runs outside past his winger.</summary>
    private static void OfferOverlap(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController mate, Vector3 anchor,
        ref RunOffer offer)
    {
        float side = AttackView.SideSign(player);
        if (player.CurrentFootballLineGroup != FootballLineGroup.BackLine || !IsReady(runs, player, Intent.Overlap, view.Values.overlapMaxCount)) return;
        if (runs.RunsOnSide(Intent.Underlap, player) || view.DepthOf(player) > view.BallDepth + 4f || view.BallForwardSpeed < -3.5f) return;
        var pace = mate.GetEstimatedVelocityForDefense();
        float mateAside = side * Vector3.Dot(view.Field.Aside, mate.Place() - view.Shape.Center);
        // A winger already on the touchline leaves no room outside him, unless he is coming in.
        // With a shape 40 wide, 18 aside is the limit; at 19 the run can be offered only if he
        // moves inwards faster than 0.2.
        if (mateAside >= 0.45f * view.Shape.Width && side * Vector3.Dot(view.Field.Aside, pace) >= -0.2f) return;

        var forward = view.Field.Forward * runs.Draw(view.Values.OverlapForwardDistance, player, (int)Draw.OverlapLength);
        var outside = view.Field.Aside * (side * runs.Draw(view.Values.OverlapOutsideDistance, player, (int)Draw.Outside));
        // The winger is projected 0.35 s ahead so that the run aims past where he will be, and
        // going only 62% of the way from the anchor keeps the back tied to his own place.
        var target = view.OnField(Vector3.Lerp(anchor + forward, mate.Place() + pace * 0.35f + outside + forward, 0.62f));
        float lane = Lane(view, player, target);
        if (lane > 2.4f) return;
        float score = 7.1f - 0.7f * Crowding.At(target, view.Opponents, 5f) - 0.55f * lane - 0.45f * Crowding.At(target, view.Mates, 3.5f, player);
        offer.Consider(player, view.NumberOf(player), Intent.Overlap, target, mate,
            runs.Draw(view.Values.OverlapDuration, player, (int)Draw.OverlapTime), score);
    }

    /// <summary>He runs inside past a winger who holds the line.</summary>
    private static void OfferUnderlap(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController mate, Vector3 anchor,
        ref RunOffer offer)
    {
        float side = AttackView.SideSign(player);
        if (!IsReady(runs, player, Intent.Underlap, view.Values.underlapMaxCount) || runs.RunsOnSide(Intent.Overlap, player)) return;
        if (side * Vector3.Dot(view.Field.Aside, mate.Place() - view.Shape.Center) < 0.22f * view.Shape.Width) return;

        var place = mate.Place() - view.Field.Aside * (side * runs.Draw(view.Values.UnderlapInsideDistance, player, (int)Draw.Inside))
            + view.Field.Forward * runs.Draw(view.Values.UnderlapForwardDistance, player, (int)Draw.UnderlapLength);
        // Not into the middle, where everybody is.
        float aside = MathF.Abs(view.Field.AsideOf(place)), least = MathF.Max(0.1f * view.Shape.Width, 3f);
        // Pushes the target outwards to the minimum. With a shape 60 wide the minimum is 6, so a
        // place 4 aside on his own side moves out by 2.
        if (aside < least) place += view.Field.Aside * (side * (least - aside));
        var target = view.OnField(Vector3.Lerp(anchor, place, 0.72f));
        float lane = Lane(view, player, target), crowd = Crowding.At(target, view.Opponents, 5f);
        if (lane > 2.4f || crowd > 2.3f) return;
        float score = 6.8f - 0.75f * crowd - 0.55f * lane - 0.65f * Crowding.At(target, view.Mates, 4f, player);
        offer.Consider(player, view.NumberOf(player), Intent.Underlap, target, mate,
            runs.Draw(view.Values.UnderlapDuration, player, (int)Draw.UnderlapTime), score);
    }

    /// <summary>Two have passed to each other; a third runs beyond the receiver.</summary>
    private static void OfferThirdMan(AttackView view, AttackingRuns runs, AIPlayerController player, ref RunOffer offer)
    {
        // Neither passer nor receiver can be the third man, and the pass must not have been used
        // for such a run before; AttackingRuns marks it when it gives one.
        if (view.Team.Passes.Unused is not { } pass || pass.Passer == player || pass.Receiver == player
            || player.CurrentFootballLineGroup == FootballLineGroup.BackLine) return;
        double age = GameTime.Now - pass.Time;
        var window = view.Values.ThirdManRunEventWindow;
        if (age < window.Item1 || age > window.Item2 || pass.ForwardProgress < -0.5f
            || !IsReady(runs, player, Intent.ThirdManRun, view.Values.thirdManRunMaxCount)) return;
        if (Vectors.FlatDistance(pass.Receiver.Place(), player.Place()) is < 6f or > 18f) return;

        float forward = runs.Draw(view.Values.ThirdManRunForwardDistance, player, (int)Draw.ThirdManLength), side = AttackView.SideSign(player);
        // A central player has no side of his own, so he runs on the side opposite to the pass:
        // one played towards positive aside sends him to -1.
        if (side == 0f) side = Vector3.Dot(view.Field.Aside, pass.Receiver.Place() - pass.Passer.Place()) >= 0f ? -1f : 1f;
        // The sideways share grows with the length: 10 m forward gives 3.5 m, while 4 m is lifted
        // to 2.5 and 20 m held at 5.
        var target = view.OnField(pass.Receiver.Place() + view.Field.Forward * forward + view.Field.Aside * (side * Math.Clamp(0.35f * forward, 2.5f, 5f)));
        float score = 7.5f + 0.12f * Math.Clamp(pass.ForwardProgress, -1f, 6f) - 0.75f * Crowding.At(target, view.Opponents, 5f)
            - 0.45f * Lane(view, player, target);
        offer.Consider(player, view.NumberOf(player), Intent.ThirdManRun, target, pass.Receiver,
            runs.Draw(view.Values.ThirdManRunDuration, player, (int)Draw.ThirdManTime), score);
    }

    /// <summary>A forward whom his midfield has lost comes back to it.</summary>
    private static void OfferLink(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, Vector3 anchor,
        ref RunOffer offer)
    {
        if (player.CurrentFootballLineGroup != FootballLineGroup.ForwardLine || !IsReady(runs, player, Intent.DropToLink, view.Values.dropToLinkMaxCount))
            return;
        if (player.CurrentFootballSideGroup != FootballSideGroup.Center && MathF.Abs(player.FootballSlotLateral) >= 0.45f) return;
        float gap = GapToMidfield(view, player);
        if (gap < LinkGap(view) || view.DepthOf(carrier) > view.Shape.MidfieldDepth + 4f) return;

        var aside = view.Field.Aside * view.SupportSide(player, carrier);
        var target = anchor - view.Field.Forward * runs.Draw(view.Values.DropToLinkDepth, player, (int)Draw.LinkDepth) + aside * 2.5f;
        // Too close to the carrier he would only take his space, so the same side step is extended
        // from 2.5 m to 6 m.
        if (Vectors.FlatDistance(target, carrier.Place()) < 3.5f) target += aside * 3.5f;
        target = view.OnField(target);
        float score = 6.7f + Scalars.Clamp01(gap / LinkGap(view)) - 0.55f * Crowding.At(target, view.Opponents, 5f)
            - 0.65f * Crowding.At(target, view.Mates, 3.5f, player);
        offer.Consider(player, view.NumberOf(player), Intent.DropToLink, target, carrier,
            runs.Draw(view.Values.DropToLinkDuration, player, (int)Draw.LinkTime), score);
    }

    /// <summary>
    /// Reached only with the ball on one wing and the player on the other, so ballSide is -1 or 1
    /// here and the target lies across from the ball. A zero would put it on the centre line.
    /// </summary>
    private static void OfferFarPost(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, float ballSide,
        ref RunOffer offer)
    {
        if (player.CurrentFootballLineGroup == FootballLineGroup.BackLine || view.DepthOf(player) < 0.48f * view.Field.Length) return;
        if (!IsReady(runs, player, Intent.FarPostRun, view.Values.farPostRunMaxCount)) return;
        var target = view.OnField(view.Field.At(view.Field.Length - MathF.Max(view.Values.farPostDepthOffset, 3f),
            -ballSide * MathF.Max(view.Values.farPostLateralOffset, 3f)));
        float score = 7f - 0.65f * Crowding.At(target, view.Opponents, 5f) - 0.55f * Crowding.At(target, view.Mates, 4f, player);
        offer.Consider(player, view.NumberOf(player), Intent.FarPostRun, target, carrier,
            runs.Draw(view.Values.FarPostRunDuration, player, (int)Draw.FarPostTime), score);
    }

    /// <summary>While others crowd the box somebody waits before it.</summary>
    private static void OfferEdgeOfBox(AttackView view, AttackingRuns runs, AIPlayerController player, AIPlayerController carrier, float ballSide,
        ref RunOffer offer)
    {
        bool fits = player.CurrentFootballLineGroup == FootballLineGroup.Midfield
            || player.CurrentFootballLineGroup == FootballLineGroup.ForwardLine && view.DepthOf(player) < view.Shape.ForwardLineDepth + 1f;
        if (!fits || !IsReady(runs, player, Intent.EdgeOfBoxSupport, view.Values.edgeSupportMaxCount)) return;
        // Waiting before the box pays only when at least two others are in the last 36% of the
        // pitch; on 100 m that is a depth of 64 or more.
        int ahead = 0;
        foreach (var mate in view.Mates)
            if (mate != player && mate.IsInPlay() && view.DepthOf(mate) >= 0.64f * view.Field.Length) ahead++;
        if (ahead < 2) return;

        // Measured back from the goal line: 100 m of length gives 16 m plus the draw, and the
        // clamp holds short and long pitches between 12 and 18 m before the draw is added.
        float back = Math.Clamp(0.16f * view.Field.Length, 12f, 18f) + runs.Draw(view.Values.EdgeOutsideDistance, player, (int)Draw.EdgeDepth);
        float side = ballSide != 0f ? ballSide : view.SupportSide(player, carrier);
        var target = view.OnField(view.Field.At(view.Field.Length - back, side * MathF.Min(0.12f * view.Shape.Width, 6f)));
        float score = 6.6f - 0.55f * Crowding.At(target, view.Opponents, 5f) - 0.8f * Crowding.At(target, view.Mates, 4f, player);
        offer.Consider(player, view.NumberOf(player), Intent.EdgeOfBoxSupport, target, carrier,
            runs.Draw(view.Values.EdgeSupportDuration, player, (int)Draw.EdgeTime), score);
    }
}
