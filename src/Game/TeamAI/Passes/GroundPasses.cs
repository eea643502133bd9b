using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;
using Reason = Whistlemark.TeamAI.TeamAIManager.GroundSpacePassFallbackReason;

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

    private float ShortestLead => MathF.Max(0.1f, Values.minimumGroundLeadDistance);

    private float Margin => MathF.Max(0f, Values.groundSpacePassFieldMargin);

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

    /// <summary>
    /// Turns the plan into a pass into space, or tells why not: he must be on a run and have room ahead, the ball must get
    /// through, he must be there in time and first, and it must be worth it.
    /// </summary>
    private Reason TryLeadRunner(in PassView view, AIPlayerController receiver, Vector3 from, float usualSpeed, ref OpenPlayGroundPassPlan plan)
    {
        var run = receiver.CurrentTacticalAssignment;
        if (JudgeRun(view, receiver, run, out var direction) is not Reason.None and var noRun) return noRun;
        if (FindRoom(view, receiver, run, direction, plan, out var target) is not Reason.None and var noRoom) return noRoom;

        float distance = Vectors.FlatDistance(from, target);
        if (distance <= 0.1f || distance > MathF.Max(1f, MathF.Min(Values.maximumGroundSpacePassDistance, view.Values.maximumNormalPassDistance)))
            return Reason.OutsideDistance;
        float risk = Danger.OnLane(from, target, view.Opponents, view.Values);
        if (risk > Scalars.Clamp01(Values.maximumGroundSpaceLaneRisk)) return Reason.LaneBlocked;

        float speed = ResolveSpeed(distance, usualSpeed);
        var ball = new SpaceBall(target, risk, distance / MathF.Max(0.1f, speed),
            Vectors.FlatDistance(receiver.Place(), target) / Runner.SpeedOf(receiver, run.intent), Danger.FirstArrival(target, view.Opponents));
        if (ball.RunnerThere > ball.BallThere + Values.LatestAfterBall) return Reason.ReceiverLate;
        if (ball.Advantage < Values.minimumReceiverRaceAdvantage) return Reason.OpponentWinsRace;

        float score = Score(view, receiver, direction, plan.score, ball);
        if (score < Values.minimumGroundSpacePassScore) return Reason.BelowMinimumScore;
        if (score < plan.score + Values.groundSpacePassRequiredAdvantageOverDirect) return Reason.InsufficientDirectAdvantage;

        (plan.mode, plan.targetPoint, plan.passDistance, plan.requestedSpeed, plan.score) = (ModeFor(run.intent), target, distance, speed, score);
        return Reason.None;
    }

    /// <summary>He is on a run for which a ball into space is meant, and has set off.</summary>
    private Reason JudgeRun(in PassView view, AIPlayerController receiver, in TacticalAssignment run, out Vector3 direction)
    {
        direction = default;
        if (receiver.CurrentDefensiveAssignment != DefensiveAssignment.None) return Reason.DefensiveAssignment;
        if (ModeFor(run.intent) == OpenPlayGroundPassMode.Direct) return Reason.DirectIntent;
        if (!receiver.HasActiveTacticalAssignment || run.expiresAt <= GameTime.Now) return Reason.InvalidAssignment;
        if (view.Team.Passes.NextSpacePass > GameTime.Now) return Reason.Cooldown;
        direction = Runner.RunDirection(receiver, run, view.Field);
        if (direction == Vector3.Zero) return Reason.NoRunDirection;
        return Alignment(receiver, direction) < Values.minimumRunnerDirectionAlignment ? Reason.DirectionMisaligned : Reason.None;
    }

    /// <summary>The place ahead of him where he meets the ball: not beyond the end of his run, and on the pitch.</summary>
    private Reason FindRoom(in PassView view, AIPlayerController receiver, in TacticalAssignment run, Vector3 direction,
        in OpenPlayGroundPassPlan plan, out Vector3 target)
    {
        var place = receiver.Place();
        float least = ShortestLead, share = ModeFor(run.intent) == OpenPlayGroundPassMode.Through ? 0.72f : 0.52f;
        float lead = Runner.SpeedOf(receiver, run.intent) * plan.passDistance / MathF.Max(0.1f, plan.requestedSpeed) * share + 0.25f
            + 1.25f * Scalars.ShareOf(6f, 20f, plan.passDistance);
        lead = Math.Clamp(lead, least, LongestLead(run.intent));
        float left = Vectors.FlatDistance(place, run.target);
        if (left > 0.1f) lead = MathF.Min(lead, left);
        if (run.intent == FootballMovementIntent.RunBehind) direction = TurnTowards(direction, view.Field.Forward, 0.45f);

        var raw = place + direction * lead;
        target = manager.fieldBounds.Clamp(raw, Margin);
        if (lead < 0.75f * least) return Reason.InvalidAssignment;
        if (Vectors.FlatDistance(raw, target) > MathF.Max(1.5f, 0.4f * lead) || Vectors.FlatDistance(place, target) < 0.7f * least
            || Vector3.Dot(target - place, direction) <= 0.1f) return Reason.FieldClampTooLarge;
        return Vectors.FlatDistance(target, view.Field.TargetGoal) <= GoalMouth ? Reason.GoalMouthRisk : Reason.None;
    }

    /// <summary>A good part of what the ball to his feet is worth, and what speaks for this run.</summary>
    private float Score(in PassView view, AIPlayerController receiver, Vector3 direction, float toFeet, in SpaceBall ball)
    {
        var intent = receiver.CurrentFootballMovementIntent;
        float gain = Vector3.Dot(ball.Target - receiver.Place(), view.Field.Forward);
        float timing = 1f - MathF.Min(1f, MathF.Abs(ball.RunnerThere - ball.BallThere) / 1.25f);
        float room = Scalars.Clamp01((manager.fieldBounds.DistanceToEdge(ball.Target) - Margin) / 3f);
        float merits = Values.OpenLaneWeight * (1f - ball.Risk)
            + Values.RunWeight * Fit(intent)
            + Values.GainWeight * Scalars.ShareOf(-1f, MathF.Max(3f, LongestLead(intent)), gain)
            + Values.RaceWeight * Scalars.ShareOf(Values.minimumReceiverRaceAdvantage, Values.minimumReceiverRaceAdvantage + 1f, ball.Advantage)
            + Values.LonelinessWeight * Scalars.ShareOf(0.45f, 1.8f, ball.OpponentThere)
            + Values.AlignmentWeight * Scalars.ShareOf(Values.minimumRunnerDirectionAlignment, 1f, Alignment(receiver, direction))
            + Values.TimingWeight * timing
            + Values.PressureWeight * view.Pressure;
        return Values.ToFeetShare * toFeet + Values.MeritsShare * merits - Values.LaneRiskPenalty * ball.Risk - Values.EdgePenalty * (1f - room);
    }

    /// <summary>1: he runs exactly where his run leads, or stands and may still do so.</summary>
    private static float Alignment(AIPlayerController receiver, Vector3 direction)
    {
        var heading = Runner.Heading(receiver);
        return heading == Vector3.Zero ? 1f : Vector3.Dot(heading, direction);
    }

    private float LongestLead(FootballMovementIntent intent) => MathF.Max(ShortestLead,
        ModeFor(intent) == OpenPlayGroundPassMode.Through ? Values.maximumGroundThroughLeadDistance : Values.maximumGroundLeadDistance);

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

    /// <param name="Target">Where it is played to, ahead of the runner.</param>
    /// <param name="Risk">That it is cut off.</param>
    /// <param name="BallThere">Seconds until it is there, and until the runner and the first opponent are.</param>
    private readonly record struct SpaceBall(Vector3 Target, float Risk, float BallThere, float RunnerThere, float OpponentThere)
    {
        public float Advantage => OpponentThere - RunnerThere;
    }
}
