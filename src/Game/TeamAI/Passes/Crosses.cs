using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;
using Reason = Whistlemark.TeamAI.TeamAIManager.OpenPlayCrossFallbackReason;

namespace Whistlemark.TeamAI;

/// <summary>
/// Crosses from the wing: low, high, or cut back to somebody who comes from behind. Every attacker is tried with every
/// place before the goal that suits him.
/// </summary>
internal sealed partial class Crosses(TeamAIManager manager)
{
    /// <summary>What comes down nearer to the keeper is his.</summary>
    private const float KeeperReach = 2.1f;

    private static readonly CrossTargetZone[] zones = Enum.GetValues<CrossTargetZone>();
    private static readonly OpenPlayCrossMode[] modes = Enum.GetValues<OpenPlayCrossMode>();
    private int decisions;

    private CrossValues Values => manager.crossValues;

    private float Shortest => MathF.Max(1f, MathF.Min(Values.minimumCrossDistance, Values.maximumCrossDistance));

    private float Longest => MathF.Max(Shortest + 0.1f, MathF.Max(Values.minimumCrossDistance, Values.maximumCrossDistance));

    /// <param name="passer">He has the ball.</param>
    /// <param name="receiver">Whom he would pass to along the ground.</param>
    /// <param name="toBeat">What the best other pass is worth; none when nothing else was planned.</param>
    /// <param name="from">Where the ball is.</param>
    /// <param name="plan">The cross, or why there is none.</param>
    public bool TryPlan(AIPlayerController passer, AIPlayerController receiver, float? toBeat, Vector3 from, out OpenPlayCrossPlan plan)
    {
        plan = new OpenPlayCrossPlan { passDecisionId = ++decisions, fallbackReason = Reason.InvalidOpenPlayState };
        if (!passer.IsEligibleForNormalOpenPlayPassReceiver(false) || !manager.TryLookUp(passer, receiver, out var view)) return false;
        float way = Scalars.Clamp01(view.Field.DepthOf(from) / view.Field.Length);
        var middle = view.Team.Shape.IsValid ? view.Team.Shape.Center : manager.fieldBounds.Middle;
        float aside = Vector3.Dot(view.Field.Aside, from - middle),
            width = Scalars.Clamp01(MathF.Abs(aside) / MathF.Max(1f, manager.fieldBounds.HalfExtent(view.Field.Aside)));
        plan.fallbackReason = way < Values.crossFinalThirdThreshold ? Reason.OutsideFinalThird
            : width < Values.crossWideThreshold ? Reason.NotWideEnough
            : view.Team.Passes.NextCross > GameTime.Now ? Reason.Cooldown : Reason.None;
        if (plan.fallbackReason != Reason.None) return false;

        plan.fallbackReason = Reason.NoCandidate;
        var wing = new Wing(from, aside >= 0f ? 1f : -1f, 0.1f * way + 0.09f * width,
            MathF.Max(1f, passer.aiDivereKick.OrNone()?.goalWidthMeters ?? 7.32f) / 2f);
        var best = plan;
        foreach (var mate in view.Team.Players)
        {
            if (mate == passer || mate.CurrentFootballLineGroup == FootballLineGroup.BackLine || mate.CurrentDefensiveAssignment != DefensiveAssignment.None)
                continue;
            if (view.Team.IsGoalkeeper(mate) || !mate.IsEligibleForNormalOpenPlayPassReceiver(false)) continue;
            foreach (var zone in zones)
            {
                foreach (var mode in modes)
                {
                    if (mode == OpenPlayCrossMode.Cutback ? zone < CrossTargetZone.PenaltySpot : zone == CrossTargetZone.EdgeOfBox) continue;
                    var candidate = plan;
                    (candidate.receiver, candidate.mode, candidate.targetZone) = (mate, mode, zone);
                    candidate.fallbackReason = Judge(view, mate, wing, ref candidate);
                    if (candidate.score > best.score || best.receiver is null) best = candidate;
                }
            }
        }

        plan = best;
        if (plan.fallbackReason != Reason.None) return false;
        toBeat ??= MathF.Max(0f, PassChoice.Score(view, receiver).Total);
        if (plan.score < Values.minimumOpenPlayCrossScore) plan.fallbackReason = Reason.BelowMinimumScore;
        else if (plan.score < toBeat + Values.crossRequiredAdvantageOverExistingPlan) plan.fallbackReason = Reason.InsufficientExistingPlanAdvantage;
        return plan.isValid = plan.fallbackReason == Reason.None;
    }

    public void Executed(AIPlayerController passer, in OpenPlayCrossPlan plan)
    {
        if (!Values.enableOpenPlayCrosses || !plan.isValid || !plan.receiver.IsAlive() || manager.TeamOf(passer) is not { } team) return;
        float pause = Variation.Within(Values.OpenPlayCrossCooldown, plan.passDecisionId * 487 ^ (int)team.Side);
        if (plan.mode == OpenPlayCrossMode.LoftedCross)
            pause = MathF.Min(pause + 0.35f, MathF.Max(Values.OpenPlayCrossCooldown.Item1, Values.OpenPlayCrossCooldown.Item2) + 0.5f);
        team.Passes.NextCross = GameTime.Now + pause;
        // Corners count upwards.
        if (plan.mode == OpenPlayCrossMode.LoftedCross) manager.headers.Schedule(-plan.passDecisionId, passer);
        plan.receiver.SetOpenPlayReceiveTarget(passer, plan.passDecisionId, plan.targetPoint,
            (float)GameTime.Now + manager.ReceiveSeconds(plan.travelTime + 0.85f),
            useSprint: plan.mode != OpenPlayCrossMode.Cutback, OpenPlayReceiveTargetSource.Cross);
    }

    /// <param name="From">The ball.</param>
    /// <param name="Side">1 when it is on the right, -1 on the left.</param>
    /// <param name="Merit">What the place is worth for a cross.</param>
    /// <param name="HalfGoal">Half the width of the goal.</param>
    private readonly record struct Wing(Vector3 From, float Side, float Merit, float HalfGoal);
}
