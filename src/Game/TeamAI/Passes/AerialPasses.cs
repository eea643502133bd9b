using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>
/// Long balls: to a man far off, into a long run, or from a crowded wing to the empty one. The whole team is looked
/// through, and the best must be clearly better than what can be played along the ground.
/// </summary>
internal sealed class AerialPasses(TeamAIManager manager)
{
    private int decisions;

    private AerialPassValues Values => manager.aerialPassValues;

    private float Shortest => MathF.Max(1f, MathF.Min(Values.minimumAerialPassDistance, Values.maximumAerialPassDistance));

    private float Longest => MathF.Max(Shortest + 0.1f, MathF.Max(Values.minimumAerialPassDistance, Values.maximumAerialPassDistance));

    public bool TryPlan(AIPlayerController passer, AIPlayerController receiver, in OpenPlayGroundPassPlan ground, Vector3 from, out OpenPlayAerialPassPlan plan)
    {
        plan = new OpenPlayAerialPassPlan { passDecisionId = ++decisions, fallbackReason = OpenPlayAerialPassFallbackReason.InvalidOpenPlayState };
        if (!passer.IsEligibleForNormalOpenPlayPassReceiver(false) || !manager.TryLookUp(passer, receiver, out var view)) return false;
        if (view.Team.Passes.NextAerialPass > GameTime.Now)
        {
            plan.fallbackReason = OpenPlayAerialPassFallbackReason.Cooldown;
            return false;
        }

        float toBeat = ground.isValid ? ground.score : MathF.Max(0f, PassChoice.Score(view, receiver).Total);
        plan.fallbackReason = OpenPlayAerialPassFallbackReason.NoCandidate;
        var best = plan;
        foreach (var mate in view.Team.Players)
        {
            if (mate == passer || !mate.IsEligibleForNormalOpenPlayPassReceiver(false) || mate.CurrentDefensiveAssignment != DefensiveAssignment.None) continue;
            var candidate = plan;
            candidate.receiver = mate;
            candidate.fallbackReason = Judge(view, mate, from, ref candidate);
            // One who was refused is only remembered while there is nobody better, for his reason.
            if (candidate.score > best.score || best.receiver is null) best = candidate;
        }

        plan = best;
        if (plan.fallbackReason != OpenPlayAerialPassFallbackReason.None) return false;
        if (plan.score < Values.minimumOpenPlayAerialPassScore) plan.fallbackReason = OpenPlayAerialPassFallbackReason.BelowMinimumScore;
        else if (plan.score < toBeat + Values.aerialPassRequiredAdvantageOverGround)
            plan.fallbackReason = OpenPlayAerialPassFallbackReason.InsufficientGroundAdvantage;
        return plan.isValid = plan.fallbackReason == OpenPlayAerialPassFallbackReason.None;
    }

    public void Executed(AIPlayerController passer, in OpenPlayAerialPassPlan plan)
    {
        if (!Values.enableOpenPlayAerialPasses || !plan.isValid || !plan.receiver.IsAlive() || manager.TeamOf(passer) is not { } team) return;
        team.Passes.NextAerialPass = GameTime.Now + Variation.Within(Values.AerialPassCooldown, plan.passDecisionId * 419 ^ (int)team.Side);
        if (plan.mode == OpenPlayAerialPassMode.SwitchPlay)
            team.Passes.NextSwitchPlay = GameTime.Now + Variation.Within(Values.SwitchPlayCooldown, plan.passDecisionId * 463 ^ (int)team.Side);
        plan.receiver.SetOpenPlayReceiveTarget(passer, plan.passDecisionId, plan.targetPoint,
            (float)GameTime.Now + manager.ReceiveSeconds(plan.travelTime + 0.9f),
            useSprint: plan.mode == OpenPlayAerialPassMode.LongLead, OpenPlayReceiveTargetSource.Aerial);
    }

    private OpenPlayAerialPassFallbackReason Judge(in PassView view, AIPlayerController mate, Vector3 from, ref OpenPlayAerialPassPlan plan)
    {
        var run = mate.CurrentTacticalAssignment;
        float away = Vectors.FlatDistance(from, mate.Place());
        if (run.intent == FootballMovementIntent.FarPostRun) return OpenPlayAerialPassFallbackReason.InvalidIntent;
        if (away < Shortest || away > Longest) return OpenPlayAerialPassFallbackReason.OutsideDistance;

        float congestion = 0f, space = 0f;
        if (IsOnOtherWing(view, mate, away))
        {
            plan.mode = OpenPlayAerialPassMode.SwitchPlay;
            congestion = Scalars.Clamp01((Crowding.CountAt(from, view.Team.Players, 9f) + Crowding.CountAt(from, view.Opponents, 9f) - 1) / 6f);
            space = 1f - Danger.PressureOn(mate.Place(), view.Opponents, view.Values);
            if (view.Team.Passes.NextSwitchPlay > GameTime.Now || congestion < Values.minimumSwitchSideCongestion || space < Values.minimumSwitchTargetSpace)
                return OpenPlayAerialPassFallbackReason.SwitchConditionsNotMet;
        }
        else if (Runner.IsSprint(run.intent))
        {
            plan.mode = OpenPlayAerialPassMode.LongLead;
            if (run.expiresAt <= GameTime.Now) return OpenPlayAerialPassFallbackReason.InvalidIntent;
        }
        else
        {
            plan.mode = OpenPlayAerialPassMode.LongDirect;
            if (away < MathF.Max(Shortest, 0.78f * view.Values.maximumNormalPassDistance)) return OpenPlayAerialPassFallbackReason.OutsideDistance;
        }

        if (plan.mode != OpenPlayAerialPassMode.SwitchPlay && Vector3.Dot(view.Field.Forward, mate.Place() - from) < -Values.LongestWayBack)
            return OpenPlayAerialPassFallbackReason.InvalidTarget;
        float speed = Runner.SpeedOf(mate, run.intent);
        float flightGuess = Scalars.Blend(Values.minimumAerialTravelTime, Values.maximumAerialTravelTime, Scalars.ShareOf(Shortest, Longest, away));
        if (!TryLead(view, mate, run, plan.mode, flightGuess * speed, out var lead)) return OpenPlayAerialPassFallbackReason.InvalidIntent;
        var raw = mate.Place() + lead;
        var target = manager.fieldBounds.Clamp(raw, MathF.Max(0f, Values.aerialPassFieldMargin));
        if (plan.mode == OpenPlayAerialPassMode.LongLead && lead.Length() < 3.5f || Vectors.FlatDistance(raw, target) > MathF.Max(1.5f, 0.45f * lead.Length())
            || Vectors.FlatDistance(target, view.Field.TargetGoal) <= GroundPasses.GoalMouth) return OpenPlayAerialPassFallbackReason.InvalidTarget;

        float distance = Vectors.FlatDistance(from, target);
        if (distance < Shortest || distance > Longest) return OpenPlayAerialPassFallbackReason.OutsideDistance;
        if (!TryFly(from, target, distance, plan.mode, out var flight)) return OpenPlayAerialPassFallbackReason.LaunchSpeedExceeded;
        float risk = Danger.OnFlight(from, flight, view.Opponents), pressure = Danger.PressureOn(target, view.Opponents, view.Values);
        if (risk > Values.maximumAerialTrajectoryRisk) return OpenPlayAerialPassFallbackReason.TrajectoryBlocked;
        if (pressure > Values.maximumAerialLandingPressure) return OpenPlayAerialPassFallbackReason.LandingPressure;
        float runTime = Vectors.FlatDistance(mate.Place(), target) / speed, advantage = Danger.FirstArrival(target, view.Opponents) - runTime;
        if (runTime > flight.Time + (plan.mode == OpenPlayAerialPassMode.SwitchPlay ? 1f : 0.75f)) return OpenPlayAerialPassFallbackReason.ReceiverLate;
        if (advantage < Values.minimumAerialReceiverRaceAdvantage) return OpenPlayAerialPassFallbackReason.OpponentWinsRace;

        // Over a closed way a ball through the air gains most.
        float need = plan.mode == OpenPlayAerialPassMode.SwitchPlay ? 0.5f * (space + congestion) : Danger.OnLane(from, target, view.Opponents, view.Values);
        float way = Scalars.Clamp01(view.Field.DepthOf(target) / view.Field.Length);
        plan.score = 0.12f * (1f - MathF.Abs(Scalars.ShareOf(Shortest, Longest, distance) - 0.56f))
            + 0.1f * Scalars.ShareOf(-8f, 24f, Vector3.Dot(view.Field.Forward, target - from))
            + 0.16f * (1f - pressure) + 0.12f * Fit(plan.mode, run.intent, mate) + 0.15f * (1f - risk)
            + 0.13f * Scalars.ShareOf(Values.minimumAerialReceiverRaceAdvantage, Values.minimumAerialReceiverRaceAdvantage + 1.2f, advantage)
            + 0.07f * (1f - MathF.Min(1f, MathF.Abs(runTime - flight.Time) / 1.5f)) + 0.05f * view.Pressure + 0.14f * need
            - (way < 0.48f && mate.CurrentFootballSideGroup == FootballSideGroup.Center ? 0.08f * pressure * (1f - way / 0.48f) : 0f);
        (plan.targetPoint, plan.initialVelocity, plan.travelTime, plan.horizontalSpeed) =
            (target, flight.Velocity, flight.Time, flight.Velocity.Flat().Length());
        return OpenPlayAerialPassFallbackReason.None;
    }

    /// <summary>From one wing to the other, over the middle of the team.</summary>
    private bool IsOnOtherWing(in PassView view, AIPlayerController mate, float away)
    {
        if (AttackView.SideSign(view.Passer) * AttackView.SideSign(mate) >= 0f || away < Values.minimumAerialPassDistance) return false;
        var middle = view.Team.Shape.IsValid ? view.Team.Shape.Center : manager.fieldBounds.Middle;
        float own = Vector3.Dot(view.Field.Aside, view.Passer.Place() - middle), his = Vector3.Dot(view.Field.Aside, mate.Place() - middle);
        return own * his < 0f && MathF.Abs(own) >= MathF.Max(2f, 0.18f * Values.minimumSwitchLateralDistance)
            && MathF.Abs(his - own) >= MathF.Max(1f, Values.minimumSwitchLateralDistance);
    }

    /// <summary>How far ahead of him the ball comes down. False when he doesn't run where his run leads.</summary>
    private static bool TryLead(in PassView view, AIPlayerController mate, in TacticalAssignment run, OpenPlayAerialPassMode mode, float reach,
        out Vector3 lead)
    {
        var heading = Runner.Heading(mate);
        if (mode != OpenPlayAerialPassMode.LongLead)
        {
            lead = heading * Math.Clamp(0.28f * reach, mode == OpenPlayAerialPassMode.SwitchPlay ? 1f : 0f,
                mode == OpenPlayAerialPassMode.SwitchPlay ? 5f : 4f);
            return true;
        }

        var direction = Runner.RunDirection(mate, run, view.Field);
        float metres = Math.Clamp(0.72f * reach + 1.5f, 5f, 14f), left = Vectors.FlatDistance(mate.Place(), run.target);
        lead = direction * (left > 0.1f ? MathF.Min(metres, left) : metres);
        return direction != Vector3.Zero && (heading == Vector3.Zero || Vector3.Dot(heading, direction) >= 0.1f);
    }

    private bool TryFly(Vector3 from, Vector3 target, float distance, OpenPlayAerialPassMode mode, out BallFlight flight)
    {
        float bow = mode switch
        {
            OpenPlayAerialPassMode.LongDirect => 0.82f,
            OpenPlayAerialPassMode.LongLead => 0.96f,
            _ => 1.08f,
        };
        float height = bow * Scalars.Blend(Values.minimumAerialArcHeight, Values.maximumAerialArcHeight, Scalars.ShareOf(Shortest, Longest, distance));
        return BallFlight.TryTo(from, target, height, new FlightLimits(Values.minimumAerialArcHeight, Values.maximumAerialArcHeight,
            Values.minimumAerialTravelTime, Values.maximumAerialTravelTime, Values.maximumAerialLaunchSpeed), out flight);
    }

    private static float Fit(OpenPlayAerialPassMode mode, FootballMovementIntent intent, AIPlayerController mate) => (mode, intent) switch
    {
        (OpenPlayAerialPassMode.LongLead, FootballMovementIntent.RunBehind) => 1f,
        (OpenPlayAerialPassMode.LongLead, FootballMovementIntent.DiagonalRun) => 0.95f,
        (OpenPlayAerialPassMode.LongLead, FootballMovementIntent.ThirdManRun) => 0.92f,
        (OpenPlayAerialPassMode.LongLead, FootballMovementIntent.Overlap) => 0.72f,
        (OpenPlayAerialPassMode.LongLead, _) => 0.68f,
        (OpenPlayAerialPassMode.SwitchPlay, FootballMovementIntent.StayWide) => 1f,
        (OpenPlayAerialPassMode.SwitchPlay, _) => mate.CurrentFootballLineGroup switch
        {
            FootballLineGroup.ForwardLine => 0.9f,
            FootballLineGroup.Midfield => 0.82f,
            _ => 0.7f,
        },
        (_, FootballMovementIntent.HoldShape) => 0.72f,
        _ => 0.62f,
    };
}
