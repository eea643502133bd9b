using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>
/// Passes along the ground: to the feet or, for somebody on a run that the team wants, into the space before him. Into
/// space only when he gets there in time and first, and when that is clearly better.
/// </summary>
internal sealed class GroundPasses(TeamAIManager manager)
{
    /// <summary>Into the goalkeeper's hands is no pass.</summary>
    public const float GoalMouth = 3f;

    private int decisions;

    private GroundPassValues Values => manager.groundPassValues;

    /// <summary>How hard a ball is played over a distance.</summary>
    public float ResolveSpeed(float distance, float usual)
    {
        usual = MathF.Max(0.1f, usual);
        if (!Values.enableDistanceScaledGroundPassSpeed) return usual;
        float slowest = MathF.Max(0.1f, MathF.Min(Values.minimumGroundPassSpeed, Values.maximumGroundPassSpeed));
        float fastest = MathF.Max(slowest, MathF.Max(Values.minimumGroundPassSpeed, Values.maximumGroundPassSpeed));
        float near = MathF.Max(0.1f, Values.shortPassDistance), ideal = MathF.Max(near + 0.1f, Values.idealPassDistance);
        float far = MathF.Max(ideal + 0.1f, manager.passValues.maximumNormalPassDistance);
        distance = Math.Clamp(distance, 0.01f, far);
        usual = Math.Clamp(usual, slowest, fastest);

        float shortTime = MathF.Max(0.05f, Values.desiredShortPassTravelTime), idealTime = ideal / usual;
        float time = distance <= ideal ? Scalars.Blend(shortTime, idealTime, Scalars.ShareOf(near, ideal, distance))
            : Scalars.Blend(idealTime, MathF.Max(0.05f, Values.desiredLongPassTravelTime), Scalars.ShareOf(ideal, far, distance));
        float speed = distance / MathF.Max(0.05f, time);
        return Math.Clamp(distance >= ideal ? MathF.Max(speed, usual) : speed, slowest, fastest);
    }

    public bool TryPlan(AIPlayerController passer, AIPlayerController receiver, Vector3 from, Vector3 feet, float usualSpeed, out OpenPlayGroundPassPlan plan)
    {
        plan = default;
        if (!Values.enableGroundLeadAndThroughPasses || receiver == passer || !receiver.IsEligibleForNormalOpenPlayPassReceiver(false)) return false;
        if (!manager.TryLookUp(passer, receiver, out var view)) return false;

        feet = feet.WithY(receiver.Place().Y);
        float distance = Vectors.FlatDistance(from, feet), score = PassChoice.Score(view, receiver).Total;
        plan = new OpenPlayGroundPassPlan
        {
            receiver = receiver, targetPoint = feet, passDistance = distance, requestedSpeed = ResolveSpeed(distance, usualSpeed),
            score = score, passDecisionId = ++decisions, isValid = true,
        };
        plan.fallbackReason = TryLeadRunner(view, receiver, from, usualSpeed, ref plan);
        return true;
    }

    /// <summary>After the kick: the receiver goes for the ball, and after one into space the team waits a little before the next.</summary>
    public void Executed(AIPlayerController passer, in OpenPlayGroundPassPlan plan)
    {
        if (!plan.isValid || !plan.receiver.IsAlive() || manager.TeamOf(passer) is not { } team) return;
        bool isDirect = plan.mode == OpenPlayGroundPassMode.Direct;
        if (!isDirect) team.Passes.NextSpacePass = GameTime.Now + Variation.Within(Values.GroundSpacePassCooldown, plan.passDecisionId * 397 ^ (int)team.Side);
        var (shortest, longest) = Values.ReceiveTargetDuration;
        float seconds = Math.Clamp(plan.passDistance / MathF.Max(0.1f, plan.requestedSpeed) + 0.75f, MathF.Min(shortest, longest),
            MathF.Max(shortest, longest));
        // Who waits for a ball to his feet loses it to the first who doesn't.
        var target = isDirect ? Vectors.MoveTowards(plan.targetPoint, passer.Place(), MathF.Min(Values.StepTowardsBall, 0.3f * plan.passDistance))
            : plan.targetPoint;
        plan.receiver.SetOpenPlayReceiveTarget(passer, plan.passDecisionId, target, (float)GameTime.Now + seconds,
            useSprint: plan.mode == OpenPlayGroundPassMode.Through, OpenPlayReceiveTargetSource.Ground);
    }

    private static OpenPlayGroundPassMode ModeFor(FootballMovementIntent intent) => intent switch
    {
        FootballMovementIntent.StayWide or FootballMovementIntent.Overlap or FootballMovementIntent.Underlap => OpenPlayGroundPassMode.Lead,
        FootballMovementIntent.RunBehind or FootballMovementIntent.DiagonalRun or FootballMovementIntent.ThirdManRun => OpenPlayGroundPassMode.Through,
        _ => OpenPlayGroundPassMode.Direct,
    };

    /// <summary>Turns the plan into a pass into space, or tells why not.</summary>
    private GroundSpacePassFallbackReason TryLeadRunner(in PassView view, AIPlayerController receiver, Vector3 from, float usualSpeed,
        ref OpenPlayGroundPassPlan plan)
    {
        var run = receiver.CurrentTacticalAssignment;
        var mode = ModeFor(run.intent);
        if (receiver.CurrentDefensiveAssignment != DefensiveAssignment.None) return GroundSpacePassFallbackReason.DefensiveAssignment;
        if (mode == OpenPlayGroundPassMode.Direct) return GroundSpacePassFallbackReason.DirectIntent;
        if (!receiver.HasActiveTacticalAssignment || run.expiresAt <= GameTime.Now) return GroundSpacePassFallbackReason.InvalidAssignment;
        if (view.Team.Passes.NextSpacePass > GameTime.Now) return GroundSpacePassFallbackReason.Cooldown;

        var direction = Runner.RunDirection(receiver, run, view.Field);
        var heading = Runner.Heading(receiver);
        float alignment = heading == Vector3.Zero ? 1f : Vector3.Dot(heading, direction);
        if (direction == Vector3.Zero) return GroundSpacePassFallbackReason.NoRunDirection;
        if (alignment < Values.minimumRunnerDirectionAlignment) return GroundSpacePassFallbackReason.DirectionMisaligned;

        bool isThrough = mode == OpenPlayGroundPassMode.Through;
        float speed = Runner.SpeedOf(receiver, run.intent), least = MathF.Max(0.1f, Values.minimumGroundLeadDistance);
        float most = MathF.Max(least, isThrough ? Values.maximumGroundThroughLeadDistance : Values.maximumGroundLeadDistance);
        float lead = speed * plan.passDistance / MathF.Max(0.1f, plan.requestedSpeed) * (isThrough ? 0.72f : 0.52f) + 0.25f
            + 1.25f * Scalars.ShareOf(6f, 20f, plan.passDistance);
        lead = Math.Clamp(lead, least, most);
        float left = Vectors.FlatDistance(receiver.Place(), run.target);
        if (left > 0.1f) lead = MathF.Min(lead, left);
        if (lead < 0.75f * least) return GroundSpacePassFallbackReason.InvalidAssignment;
        if (run.intent == FootballMovementIntent.RunBehind) direction = TurnTowards(direction, view.Field.Forward, 0.45f);

        var raw = receiver.Place() + direction * lead;
        var target = manager.fieldBounds.Clamp(raw, MathF.Max(0f, Values.groundSpacePassFieldMargin));
        float way = Vectors.FlatDistance(receiver.Place(), target);
        if (Vectors.FlatDistance(raw, target) > MathF.Max(1.5f, 0.4f * lead) || way < 0.7f * least || Vector3.Dot(target - receiver.Place(), direction) <= 0.1f)
            return GroundSpacePassFallbackReason.FieldClampTooLarge;
        if (Vectors.FlatDistance(target, view.Field.TargetGoal) <= GoalMouth) return GroundSpacePassFallbackReason.GoalMouthRisk;
        float distance = Vectors.FlatDistance(from, target);
        if (distance <= 0.1f || distance > MathF.Max(1f, MathF.Min(Values.maximumGroundSpacePassDistance, view.Values.maximumNormalPassDistance)))
            return GroundSpacePassFallbackReason.OutsideDistance;
        float risk = Danger.OnLane(from, target, view.Opponents, view.Values);
        if (risk > Scalars.Clamp01(Values.maximumGroundSpaceLaneRisk)) return GroundSpacePassFallbackReason.LaneBlocked;

        float ballSpeed = ResolveSpeed(distance, usualSpeed), ballTime = distance / MathF.Max(0.1f, ballSpeed), runTime = way / speed;
        float opponentTime = Danger.FirstArrival(target, view.Opponents), advantage = opponentTime - runTime;
        if (runTime > ballTime + 0.85f) return GroundSpacePassFallbackReason.ReceiverLate;
        if (advantage < Values.minimumReceiverRaceAdvantage) return GroundSpacePassFallbackReason.OpponentWinsRace;

        float gain = Scalars.ShareOf(-1f, MathF.Max(3f, most), Vector3.Dot(target - receiver.Place(), view.Field.Forward));
        float room = Scalars.Clamp01((manager.fieldBounds.DistanceToEdge(target) - MathF.Max(0f, Values.groundSpacePassFieldMargin)) / 3f);
        float score = 0.68f * plan.score + 0.4f * (0.22f * (1f - risk) + 0.13f * Fit(run.intent) + 0.13f * gain
            + 0.19f * Scalars.ShareOf(Values.minimumReceiverRaceAdvantage, Values.minimumReceiverRaceAdvantage + 1f, advantage)
            + 0.1f * Scalars.ShareOf(0.45f, 1.8f, opponentTime)
            + 0.1f * Scalars.ShareOf(Values.minimumRunnerDirectionAlignment, 1f, alignment)
            + 0.08f * (1f - MathF.Min(1f, MathF.Abs(runTime - ballTime) / 1.25f)) + 0.05f * view.Pressure) - 0.1f * risk - 0.06f * (1f - room);
        if (score < Values.minimumGroundSpacePassScore) return GroundSpacePassFallbackReason.BelowMinimumScore;
        if (score < plan.score + Values.groundSpacePassRequiredAdvantageOverDirect) return GroundSpacePassFallbackReason.InsufficientDirectAdvantage;

        (plan.mode, plan.targetPoint, plan.passDistance, plan.requestedSpeed, plan.score) = (mode, target, distance, ballSpeed, score);
        return GroundSpacePassFallbackReason.None;
    }

    private static float Fit(FootballMovementIntent intent) => intent switch
    {
        FootballMovementIntent.RunBehind => 1f,
        FootballMovementIntent.DiagonalRun or FootballMovementIntent.Overlap => 0.94f,
        FootballMovementIntent.Underlap => 0.92f,
        FootballMovementIntent.ThirdManRun => 0.9f,
        _ => 0.82f,
    };

    private static Vector3 TurnTowards(Vector3 from, Vector3 to, float share) =>
        Vector3.Transform(from, Rotations.About(Vector3.UnitY, Vectors.SignedAngle(from, to, Vector3.UnitY) * share)).Flat().NormalizedOrZero();
}
