using System.Numerics;
using Whistlemark.Engine.Animation;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

// The moment when the leg is there: it meets the ball, the man, both or nothing.
internal sealed partial class Tackling
{
    /// <summary>A ball this near to a man is his.</summary>
    private const float BallReach = 1.5f;

    private double nextDiveAt = double.NegativeInfinity;

    private void ResolveContact(TackleAttempt attempt)
    {
        var man = attempt.Target;
        if (player.ball.IsAlive())
        {
            var ball = player.ball.Transform.Position;
            var foot = FootNear(ball);
            float reach = Math.Clamp(0.65f * Values.tackleImpactRadius, 0.45f, 0.9f);
            float toMan = MathF.Min(Vectors.FlatDistance(foot, man.Position), Vectors.FlatDistance(player.Position, man.Position));
            float toBall = Vectors.FlatDistance(foot, ball);
            (attempt.PlayerDistance, attempt.BallDistance) = (toMan, toBall);
            bool meetsMan = toMan <= Values.playerContactRadius, meetsBall = toBall <= reach;
            if (meetsMan && (!meetsBall || toMan / Values.playerContactRadius + 0.15f < toBall / reach))
                HitMan(attempt, toMan, ballIsGone: !meetsBall && Vector3.Distance(ball, attempt.BallAtStart) > 0.4f);
            else if (meetsBall) HitBall(attempt, foot, ball, isClean: toBall / reach <= 0.7f);
            else TryDive(attempt);
        }

        // Some men fall because somebody came at them.
        if (attempt.CausedFall || !man.IsFree || !Chance.Happens(Values.TargetedTackleFallbackFallChance)) return;
        Fell(attempt);
        if (attempt.Outcome is not (DefensiveOutcome.PlayerContact or DefensiveOutcome.LateContact)) FoulDirector.Current.Report.Take(player, man);
    }

    private void HitMan(TackleAttempt attempt, float distance, bool ballIsGone)
    {
        bool isLate = attempt.TargetHadBall && ballIsGone;
        attempt.Outcome = isLate ? DefensiveOutcome.LateContact : DefensiveOutcome.PlayerContact;
        FoulDirector.Current.Report.Take(player, attempt.Target);

        float relative = MathF.Max((VelocityOf(player) - VelocityOf(attempt.Target)).Length(), attempt.RelativeSpeedAtStart);
        float severity = 0.75f * (1f - Scalars.Clamp01(distance / Values.playerContactRadius)) + MathF.Max(attempt.ClosingSpeed, 0.75f * relative)
            + (attempt.Approach == DefensiveApproachDirection.Rear ? Values.rearContactFallBonus : 0f) + (isLate ? Values.lateContactFallBonus : 0f);
        if (severity < Values.minimumFallClosingSpeed) return;
        Fell(attempt);
        if (severity >= Values.minimumFallClosingSpeed + Values.InjurySeverityMargin) attempt.Target.injury.Roll();
    }

    private void HitBall(TackleAttempt attempt, Vector3 foot, Vector3 ball, bool isClean)
    {
        isClean &= attempt.Approach != DefensiveApproachDirection.Rear && (player.ballRb.OrNone()?.Velocity.Length() ?? 0f) <= Values.maxBallSpeedForTackle
            && attempt.ClosingSpeed <= MathF.Max(attempt.Kind.ClosingSpeed.X, 0.8f * attempt.Kind.ClosingSpeed.Y);
        attempt.Outcome = isClean ? DefensiveOutcome.CleanBallWin : DefensiveOutcome.BallDeflection;
        TakePossession(attempt.Target);
        if (player.ballRb.OrNone() is not { IsKinematic: false } body) return;
        var way = (ball - foot).Flat();
        way = way.Length() > 0.03f ? way.NormalizedOrZero() : direction;
        way = Vector3.Lerp(way, direction, isClean ? 0.65f : 0.35f).NormalizedOrZero();
        body.Velocity += isClean
            ? Vectors.ClampLength(way * Math.Clamp(0.35f * attempt.ClosingSpeed, 1f, 3f) - body.Velocity, 1.5f)
            : way * 1.35f;
    }

    /// <summary>A man with the ball who was nearly hit may act as if he had been.</summary>
    private void TryDive(TackleAttempt attempt)
    {
        var man = attempt.Target;
        var (near, far) = (Values.DiveDistance.X, Values.DiveDistance.Y);
        if (!Values.enableSimulationDive || GameTime.Now < man.tackling.nextDiveAt || man.role != AIRole.BallCarrier) return;
        if (attempt.ClosestDistance < near || attempt.ClosestDistance > far) return;
        if (Vectors.FlatDistance(player.ball!.Transform.Position, man.Position) > BallReach) return;
        float temptation = 0.55f * (1f - Scalars.ShareOf(near, far, attempt.ClosestDistance))
            + attempt.Approach switch { DefensiveApproachDirection.Rear => 0.25f, DefensiveApproachDirection.Side => 0.1625f, _ => 0f }
            + 0.2f * Scalars.Clamp01((VelocityOf(man).Length() - 3f) * 0.25f);
        float chance = Scalars.Blend(Values.DiveChance.X, Values.DiveChance.Y, temptation);
        attempt.DiveChance = chance;
        if (!Chance.Happens(chance)) return;
        attempt.WasDive = true;
        man.tackling.nextDiveAt = GameTime.Now + Chance.Range(Values.DivePause.X, Values.DivePause.Y);
        Fell(attempt);
    }

    private static void Fell(TackleAttempt attempt)
    {
        attempt.CausedFall = true;
        TakePossession(attempt.Target);
        attempt.Target.falling.Fall();
        FoulDirector.Current.Victim = attempt.Target;
    }

    private static void TakePossession(AIPlayerController man)
    {
        man.divereKick.OrNone()?.ReleaseDribbleOwnership(0.25f);
        man.teamAIManager.OrNone()?.ReleasePossessionIfCurrent(man);
    }

    private Vector3 FootNear(Vector3 ball)
    {
        var animator = player.animator!;
        var bones = animator.BoneMatrices;
        var left = animator.Transform.ToWorldPoint(bones[(int)Bone.LeftFoot].Translation);
        var right = animator.Transform.ToWorldPoint(bones[(int)Bone.RightFoot].Translation);
        return Vectors.FlatDistanceSquared(left, ball) <= Vectors.FlatDistanceSquared(right, ball) ? left : right;
    }
}
