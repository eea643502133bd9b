/*
 * Weighs one candidate that TryPlan has filled with receiver, kind and zone. Judge first refuses
 * what the man's position, run and zone rule out, has PlaceFor choose the landing point and
 * TryKick the kick, and then compares pressure, keeper and race there. Only a candidate that
 * passes everything gets a score, target and flight; otherwise the first failed check names the
 * reason. The order matters: the race needs the flight time from TryKick, and the score needs
 * every value worked out before it.
 */
using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;
using Reason = Whistlemark.TeamAI.TeamAIManager.OpenPlayCrossFallbackReason;

namespace Whistlemark.TeamAI;

// What a cross of one kind to one place for one man is worth.
internal sealed partial class Crosses
{
    /// <summary>
    /// Writes to the plan only after the last check, so a refused candidate keeps the score it came
    /// with, and TryPlan can compare it with the others.
    /// </summary>
    private Reason Judge(in PassView view, AIPlayerController mate, in Wing wing, ref OpenPlayCrossPlan plan)
    {
        var (zone, field, run) = (plan.targetZone, view.Field, mate.CurrentTacticalAssignment);
        bool isCutback = plan.mode == OpenPlayCrossMode.Cutback;
        float ahead = Vector3.Dot(field.Forward, mate.Place() - wing.From), mateAside = field.AsideOf(mate.Place());
        if (run.intent == FootballMovementIntent.FarPostRun && zone != CrossTargetZone.FarPost) return Reason.InvalidReceiver;
        // A cutback starts within 15 m of the goal line and goes to a man at least 0.75 m behind
        // the ball; a negative value of ahead means behind.
        if (isCutback && (field.Length - field.DepthOf(wing.From) > 15f || ahead >= -0.75f)) return Reason.InvalidReceiver;
        // Aside times Side is positive on the ball's half. With the ball on the left (Side -1) and
        // a man 2 m to the right the product is -2: too far over for the near post, but right for
        // the far post.
        if (zone == CrossTargetZone.NearPost && mateAside * wing.Side < -1.5f || zone == CrossTargetZone.FarPost && mateAside * wing.Side >= -0.35f)
            return Reason.InvalidReceiver;
        float fit = Fit(plan, run.intent, mate, mateAside * wing.Side);
        if (fit <= 0f) return Reason.InvalidZone;

        var raw = PlaceFor(mate, zone, field, wing, mateAside);
        var target = manager.fieldBounds.Clamp(raw, MathF.Max(0f, Values.crossFieldMargin));
        // Near a line the margin may push the place inwards. Beyond 1.5 m it would no longer be
        // the place the zone stands for.
        if (Vectors.FlatDistance(raw, target) > 1.5f) return Reason.FieldClampTooLarge;
        var way = (target - wing.From).Flat();
        float distance = way.Length(), length = Scalars.ShareOf(Shortest, Longest, distance);
        // Being behind the ball isn't enough: the depth band may move the target forward of the
        // man, so the ball's own way must lead back too.
        if (isCutback && Vector3.Dot(field.Forward, way) >= -0.5f) return Reason.InvalidZone;
        if (distance < Shortest || distance > Longest) return Reason.OutsideDistance;
        float left = Vectors.FlatDistance(mate.Place(), target);
        // With the default distances he may be up to 22.3 m (0.62 of 36) from the target.
        if (left > MathF.Max(12f, 0.62f * Longest)) return Reason.InvalidReceiver;

        // An assignment that has expired no longer tells where he goes, so then his actual heading
        // counts.
        var heading = run.expiresAt > GameTime.Now ? Runner.RunDirection(mate, run, field) : Runner.Heading(mate);
        float alignment = Vector3.Dot(heading, (target - mate.Place()).Flat().NormalizedOrZero());
        // A man without a heading is refused only at the near post. One who is already on the
        // target has alignment 0 and passes.
        if (heading == Vector3.Zero ? zone == CrossTargetZone.NearPost : alignment < -0.1f) return Reason.InvalidReceiver;

        var refusal = TryKick(view, wing.From, target, way, length, plan.mode, out var flight, out float risk);
        if (refusal != Reason.None) return refusal;
        float pressure = Danger.PressureOn(target, view.Opponents, view.Values);
        if (pressure > Values.maximumCrossLandingPressure) return Reason.LandingPressure;
        // Without a living keeper the distance is infinite, so this check can't refuse the cross.
        float fromKeeper = view.Team.Opponents.Goalkeeper.IsAlive()
            ? Vectors.FlatDistance(view.Team.Opponents.Goalkeeper.Transform.Position, target) : float.PositiveInfinity;
        if (fromKeeper < KeeperReach) return Reason.GoalkeeperRisk;
        // The advantage is the seconds he has over the first opponent, and infinite when none can
        // challenge.
        float runTime = left / Runner.SpeedOf(mate, run.intent), advantage = Danger.FirstArrival(target, view.Opponents) - runTime;
        // A high ball that flies 1.5 s needs him there within 1.1 s; a cutback of 1 s still lets
        // him come after 1.7 s.
        if (runTime > flight.Time + LatestFor(plan.mode)) return Reason.ReceiverLate;
        if (advantage < Values.minimumCrossReceiverRaceAdvantage) return Reason.OpponentWinsRace;

        // He is among the team's players himself, so he is taken off again when he already stands
        // within the circle.
        int near = Crowding.CountAt(target, view.Team.Players, 2.25f) - (left <= 2.25f ? 1 : 0);
        // Crowding costs 0.06 for each teammate near the target, and no more from the third on.
        // Timing gives its full 0.06 when man and ball arrive together, 0.036 when they are 0.5 s
        // apart and nothing from 1.25 s. The keeper's penalty shrinks from 0.1 at the edge of his
        // reach to nothing at 6.1 m.
        plan.score = wing.Merit + 0.15f * fit + (mate.CurrentFootballLineGroup == FootballLineGroup.ForwardLine ? 0.05f : 0.038f)
            + 0.06f * Suits(plan.mode, zone) + 0.08f * Scalars.ShareOf(-0.1f, 1f, alignment) + 0.15f * (1f - risk)
            + 0.12f * Scalars.Clamp01(1f - pressure - MathF.Min(0.18f, 0.06f * near))
            + 0.11f * Scalars.ShareOf(Values.minimumCrossReceiverRaceAdvantage, Values.minimumCrossReceiverRaceAdvantage + 1f, advantage)
            + 0.06f * (1f - MathF.Min(1f, MathF.Abs(runTime - flight.Time) / 1.25f)) + 0.04f * view.Pressure
            + 0.06f * (1f - MathF.Abs(length - 0.48f)) + (isCutback && ahead < -2f ? 0.05f : 0f)
            - 0.1f * (1f - Scalars.ShareOf(KeeperReach, 6.1f, fromKeeper));
        (plan.targetPoint, plan.initialVelocity, plan.travelTime) = (target, flight.Velocity, flight.Time);
        return Reason.None;
    }

    /// <summary>
    /// The risk stays 1 when no flight is found. Length is the share of the allowed distance range
    /// and sets how high a lofted ball rises or how long a low one should take.
    /// </summary>
    private Reason TryKick(in PassView view, Vector3 from, Vector3 target, Vector3 way, float length, OpenPlayCrossMode mode,
        out BallFlight flight, out float risk)
    {
        risk = 1f;
        if (mode == OpenPlayCrossMode.LoftedCross)
        {
            float height = Scalars.Blend(Values.minimumCrossArcHeight, Values.maximumCrossArcHeight, length);
            var limits = new FlightLimits(Values.minimumCrossArcHeight, Values.maximumCrossArcHeight, Values.minimumCrossTravelTime,
                Values.maximumCrossTravelTime, Values.maximumCrossLaunchSpeed);
            // The flight ends above the target at Headers.Height, not on the ground, so its time
            // is that of the header. The one reason stands for each failure of TryTo: height and
            // time as well as speed.
            if (!BallFlight.TryTo(from, target + Vector3.UnitY * Headers.Height, height, limits, out flight)) return Reason.LaunchSpeedExceeded;
            risk = Danger.OnFlight(from, flight, view.Opponents);
            return risk > Values.maximumCrossTrajectoryRisk ? Reason.TrajectoryBlocked : Reason.None;
        }

        float time = Scalars.Blend(Values.DesiredLowCrossTravelTime.Item1, Values.DesiredLowCrossTravelTime.Item2, length);
        // The wanted time gives the speed, but the speed limits win, so the time is worked out
        // again below. With the defaults 8 m in 0.65 s is 12.3 m/s; 36 m in 1.25 s would need
        // 28.8, is held to 24 and takes 1.5 s.
        float speed = Math.Clamp(way.Length() / MathF.Max(0.1f, time), Values.minimumLowCrossSpeed,
            MathF.Max(Values.minimumLowCrossSpeed, Values.maximumLowCrossSpeed));
        flight = new BallFlight(way.NormalizedOrZero() * speed, way.Length() / speed);
        risk = Danger.OnLane(from, target, view.Opponents, view.Values);
        return risk > Values.maximumCrossLaneRisk ? Reason.LaneBlocked : Reason.None;
    }

    /// <summary>In the band of the zone as deep as he stands, and where he can best get at it.</summary>
    private Vector3 PlaceFor(AIPlayerController mate, CrossTargetZone zone, in FieldFrame field, in Wing wing, float mateAside)
    {
        var (from, to) = zone switch
        {
            CrossTargetZone.NearPost => Values.NearPostDepth,
            CrossTargetZone.Central => Values.CentralTargetDepth,
            CrossTargetZone.FarPost => Values.FarPostDepth,
            CrossTargetZone.PenaltySpot => Values.CutbackDepth,
            _ => Values.EdgeOfBoxDepth,
        };
        float nearest = MathF.Max(0.5f, MathF.Min(from, to));
        // His own depth is kept where the band allows it: for the near post a man 5 m from the
        // goal line stays at 5, one 20 m out gets 7.
        float depth = Math.Clamp(field.Length - field.DepthOf(mate.Place()), nearest, MathF.Max(nearest, MathF.Max(from, to)));
        // The posts depend on the ball's side, the other places on where he stands. In a goal 7.32
        // m wide the near post place is 3.01 m from the middle and the far one 3.31 m on the other
        // side. A man almost in the middle is sent a little away from the ball.
        float aside = zone switch
        {
            CrossTargetZone.NearPost => wing.Side * MathF.Max(0.6f, wing.HalfGoal - 0.65f),
            CrossTargetZone.Central => MathF.Abs(mateAside) < 0.75f ? -0.95f * wing.Side : Math.Clamp(mateAside, -2.2f, 2.2f),
            CrossTargetZone.FarPost => -wing.Side * MathF.Max(0.8f, wing.HalfGoal - 0.35f),
            CrossTargetZone.PenaltySpot => MathF.Abs(mateAside) < 0.55f ? -0.7f * wing.Side : Math.Clamp(mateAside, -3f, 3f),
            _ => Math.Clamp(mateAside, -5f, 5f),
        };
        return field.At(field.Length - depth, aside).WithY(mate.Place().Y);
    }

    /// <summary>Seconds after the ball. For a high one he must be there before it, to jump: it doesn't come down until far behind him.</summary>
    private static float LatestFor(OpenPlayCrossMode mode) => mode switch
    {
        OpenPlayCrossMode.LoftedCross => -0.4f,
        OpenPlayCrossMode.Cutback => 0.7f,
        _ => 0.85f,
    };

    /// <summary>
    /// Only a mild preference: at a weight of 0.06 the worst pair here, 0.7, costs 0.018 of the
    /// score.
    /// </summary>
    private static float Suits(OpenPlayCrossMode mode, CrossTargetZone zone) => (mode, zone) switch
    {
        (OpenPlayCrossMode.LowDrivenCross, CrossTargetZone.FarPost) => 0.7f,
        (OpenPlayCrossMode.LowDrivenCross, CrossTargetZone.Central) => 0.92f,
        (OpenPlayCrossMode.LoftedCross, CrossTargetZone.PenaltySpot) => 0.82f,
        (OpenPlayCrossMode.LoftedCross, CrossTargetZone.NearPost or CrossTargetZone.Central) => 0.92f,
        _ => 1f,
    };

    /// <summary>How well a place suits who he is and how he runs; 0: not at all.</summary>
    private static float Fit(in OpenPlayCrossPlan plan, FootballMovementIntent run, AIPlayerController mate, float asideOfBall)
    {
        // A result of 0 makes Judge refuse the pair outright, so these zeros are rules and not
        // just low marks.
        bool isForward = mate.CurrentFootballLineGroup == FootballLineGroup.ForwardLine;
        if (plan.mode == OpenPlayCrossMode.Cutback)
        {
            // A forward gets a cutback only on one of the named runs; others may also come without
            // one.
            return run switch
            {
                FootballMovementIntent.EdgeOfBoxSupport => 1f,
                FootballMovementIntent.DropToLink => 0.94f,
                FootballMovementIntent.ThirdManRun => 0.88f,
                FootballMovementIntent.SupportBall => 0.84f,
                _ => isForward ? 0f : 0.78f,
            };
        }

        // The first arm that matches wins, so the order counts: at the far post a forward on a
        // diagonal run gets 0.9, not 0.86. In the last arm a man who is no forward may still go to
        // the penalty spot, but not to the centre.
        return (plan.targetZone, run) switch
        {
            (CrossTargetZone.NearPost, FootballMovementIntent.RunBehind) => 0.96f,
            (CrossTargetZone.NearPost, FootballMovementIntent.DiagonalRun) => 0.92f,
            (CrossTargetZone.NearPost, FootballMovementIntent.ThirdManRun) => 0.86f,
            (CrossTargetZone.NearPost, _) => !isForward ? 0f : mate.CurrentFootballSideGroup == FootballSideGroup.Center ? 0.9f : 0.76f,
            (CrossTargetZone.FarPost, FootballMovementIntent.FarPostRun) => 1f,
            (CrossTargetZone.FarPost, _) when asideOfBall >= 0f => 0f,
            (CrossTargetZone.FarPost, _) when isForward => 0.9f,
            (CrossTargetZone.FarPost, FootballMovementIntent.DiagonalRun) => 0.86f,
            (CrossTargetZone.FarPost, FootballMovementIntent.ThirdManRun) => 0.82f,
            (CrossTargetZone.FarPost, _) => 0.68f,
            (_, FootballMovementIntent.RunBehind) => 0.9f,
            (_, FootballMovementIntent.DiagonalRun) => 0.88f,
            (_, FootballMovementIntent.ThirdManRun) => 0.86f,
            _ => isForward ? 0.82f : plan.targetZone == CrossTargetZone.PenaltySpot ? 0.68f : 0f,
        };
    }
}
