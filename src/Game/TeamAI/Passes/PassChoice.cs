using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// Whom a player passes to. Distance, way forward, free lanes and free men count, and how much he is pressed himself;
/// going straight back, backwards, or square before the own goal counts against it.
/// </summary>
internal static class PassChoice
{
    /// <summary>The same situation keeps its ranking for half a second.</summary>
    private const double LooksPerSecond = 2;

    /// <summary>Finds the best teammate. With nobody good there is still the one whom the passer sees, or the least bad.</summary>
    public static SceneObject? Choose(in PassView view, List<SceneObject> candidates, SceneObject? seen)
    {
        SceneObject? best = null, leastBad = null;
        float bestScore = float.NegativeInfinity, leastBadScore = float.NegativeInfinity;
        bool seenIsPossible = false;
        foreach (var candidate in candidates)
        {
            if (candidate.GetInParents<AIPlayerController>() is not { } receiver || receiver == view.Passer) continue;
            var score = Score(view, receiver);
            if (!score.IsPossible) continue;
            if (candidate == seen) seenIsPossible = true;
            if (score.Total > leastBadScore) (leastBad, leastBadScore) = (candidate, score.Total);
            if (score.IsGood && score.Total > bestScore) (best, bestScore) = (candidate, score.Total);
        }

        return best ?? (seenIsPossible ? seen : leastBad);
    }

    public static PassScore Score(in PassView view, AIPlayerController receiver)
    {
        var (values, passer) = (view.Values, view.Passer);
        if (receiver == passer || !view.Team.Players.Contains(receiver) || !receiver.IsEligibleForNormalOpenPlayPassReceiver(view.Team.IsGoalkeeper(receiver)))
            return default;
        float distance = Vectors.FlatDistance(passer.Place(), receiver.Place());
        if (distance < 0.1f || distance > values.LongestPass) return default;

        float pressure = view.Pressure;
        float progress = Vector3.Dot(view.Field.Forward, receiver.Place() - passer.Place());
        float progressScore = progress >= 0f ? 0.52f + 0.48f * Scalars.Clamp01(progress / 14f) : 0.5f - 0.38f * Scalars.Clamp01(-progress / 12f);
        float risk = Danger.OnLane(passer.Place(), receiver.Place(), view.Opponents, values);
        float space = 1f - Danger.PressureOn(receiver.Place(), view.Opponents, values);
        // Under pressure a short pass to a free man is worth more than a way forward.
        float nearness = 1f - Scalars.Clamp01(distance / MathF.Max(1f, values.maximumNormalPassDistance));
        float safety = Scalars.Clamp01((1f - pressure) * progressScore + pressure * (0.3f * (1f - risk) + 0.45f * nearness + 0.25f * space));

        float total = Weigh(values.passDistanceWeight, ScoreDistance(distance, values))
            + Weigh(values.forwardProgressionWeight, progressScore)
            + Weigh(values.passLaneWeight, 1f - risk)
            + Weigh(values.receiverSpaceWeight, space)
            + Weigh(values.passerPressureSafetyWeight, safety)
            + Weigh(values.tacticalIntentWeight, ScoreRun(receiver, distance, risk, space, values))
            + Weigh(values.positionalBalanceWeight, ScoreBalance(view, receiver))
            - Weigh(values.repeatPassPenaltyWeight, GoesStraightBack(view, receiver, risk))
            - Weigh(values.centralTurnoverRiskWeight, RiskBeforeOwnGoal(view, receiver, risk, space))
            + Vary(view, receiver);
        if (progress < 0f)
            total -= Weigh(values.backwardPassPenaltyWeight,
                (1f - 0.65f * pressure) * Scalars.Clamp01(-progress / MathF.Max(4f, 0.4f * values.maximumNormalPassDistance)));
        return new PassScore(total, risk, IsPossible: true,
            IsGood: risk < Scalars.Clamp01(values.maximumHardLaneRisk) && total >= values.minimumPassCandidateScore);
    }

    internal static float ScoreDistance(float distance, PassValues values)
    {
        if (distance < 2f) return 0.02f + 0.23f * (distance / 2f);
        float from = MathF.Max(0.5f, MathF.Min(values.idealPassDistanceMin, values.idealPassDistanceMax));
        if (distance < from) return 0.35f + 0.65f * Scalars.ShareOf(2f, from, distance);
        float to = MathF.Max(from + 0.1f, MathF.Max(values.idealPassDistanceMin, values.idealPassDistanceMax));
        return 1f - 0.88f * Scalars.ShareOf(to, MathF.Max(values.maximumNormalPassDistance, to + 0.5f), distance);
    }

    private static float Weigh(float weight, float merit) => MathF.Max(0f, weight) * merit;

    /// <summary>Who comes to help wants the ball now; who runs behind the last man wants another kind of pass.</summary>
    private static float ScoreRun(AIPlayerController receiver, float distance, float risk, float space, PassValues values)
    {
        float merit = receiver.CurrentFootballMovementIntent switch
        {
            FootballMovementIntent.SupportBall => 0.9f,
            FootballMovementIntent.OfferPassingLane => 1f,
            FootballMovementIntent.DropToLink => 0.88f,
            FootballMovementIntent.ThirdManRun => 0.72f,
            FootballMovementIntent.StayWide or FootballMovementIntent.Underlap or FootballMovementIntent.EdgeOfBoxSupport => 0.58f,
            FootballMovementIntent.Overlap => 0.52f,
            FootballMovementIntent.DiagonalRun => 0.3f,
            FootballMovementIntent.RunBehind => 0.14f,
            FootballMovementIntent.FarPostRun => 0.05f,
            _ => 0f,
        };
        float nearness = distance <= 14f ? 1f : 1f - 0.8f * Scalars.ShareOf(14f, MathF.Max(14.1f, values.maximumNormalPassDistance), distance);
        return Scalars.Clamp01(merit * nearness * (1f - risk) * (0.55f + 0.45f * space));
    }

    /// <summary>To where few teammates are, out to the wings, and from the backs into midfield.</summary>
    private static float ScoreBalance(in PassView view, AIPlayerController receiver)
    {
        var passer = view.Passer;
        int near = 0;
        foreach (var mate in view.Team.Players)
            if (mate != passer && mate != receiver && mate.IsInPlay() && Vectors.FlatDistance(mate.Place(), receiver.Place()) <= 5f) near++;
        float merit = 0.58f - MathF.Min(0.38f, 0.12f * near);
        if (receiver.CurrentFootballSideGroup != FootballSideGroup.Center) merit += 0.1f;
        if (passer.CurrentFootballLineGroup == FootballLineGroup.BackLine && receiver.CurrentFootballLineGroup == FootballLineGroup.Midfield) merit += 0.12f;
        if (passer.CurrentFootballSideGroup == receiver.CurrentFootballSideGroup) merit += 0.06f;
        if (view.Team.Shape.IsValid && receiver.HasActiveTacticalAssignment) merit += 0.06f;
        return Scalars.Clamp01(merit);
    }

    private static float GoesStraightBack(in PassView view, AIPlayerController receiver, float risk)
    {
        if (view.Team.Passes.Last is not { } last || last.Receiver != view.Passer || last.Passer != receiver) return 0f;
        float faded = Scalars.Clamp01((float)(GameTime.Now - last.Time) / 6f);
        return (1f - 0.7f * view.Pressure) * (1f - faded) * (0.55f + 0.45f * risk);
    }

    /// <summary>A ball lost in the middle before the own goal is half a goal.</summary>
    private static float RiskBeforeOwnGoal(in PassView view, AIPlayerController receiver, float risk, float space)
    {
        const float OwnThird = 0.34f;
        float way = Scalars.Clamp01(view.Field.DepthOf(view.Passer.Place()) / view.Field.Length);
        if (way >= OwnThird || receiver.CurrentFootballSideGroup != FootballSideGroup.Center) return 0f;
        return (1f - way / OwnThird) * (0.65f + 0.35f * view.Pressure) * (0.45f * (1f - space) + 0.55f * risk);
    }

    private static float Vary(in PassView view, AIPlayerController receiver)
    {
        int time = (int)Math.Floor(GameTime.Now * LooksPerSecond);
        int key = ((int)view.Team.Side * 71) ^ (time * 31) ^ (view.Team.Players.IndexOf(view.Passer) * 397) ^ (view.Team.Players.IndexOf(receiver) * 193);
        return (2f * Variation.Of(key) - 1f) * Math.Clamp(view.Values.deterministicScoreVariation, 0f, 0.07f);
    }
}

/// <param name="Total">What the pass is worth.</param>
/// <param name="Risk">That it is cut off.</param>
/// <param name="IsPossible">He could be passed to at all.</param>
/// <param name="IsGood">It is worth enough and its way is open.</param>
internal readonly record struct PassScore(float Total, float Risk, bool IsPossible, bool IsGood);
