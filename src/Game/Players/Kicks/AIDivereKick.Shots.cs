using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Players;

// Everything that is aimed at a goal, and the deliveries of set pieces.
public sealed partial class AIDivereKick
{
    private const float FreeKickReach = 2f;

    /// <summary>A shot out of play. False when the ball isn't at his feet.</summary>
    public bool PerformPowerShot()
    {
        if (IsStriking || !IsBallWithin(Reach) || !targetGoal.IsAlive() || selfCtrl is null) return false;
        var goal = targetGoal;
        BeginStrike(() => goal.Transform.Position, isShot: true, () => ShootAt(goal, Between(values.ShotSpeed), values.ShotSpread));
        return true;
    }

    /// <summary>High up the pitch, and towards the touchline that is nearer. False when the ball isn't at his feet.</summary>
    public bool PerformClearance()
    {
        if (IsStriking || !IsBallWithin(Reach) || selfCtrl?.ourGoal.OrNone() is not { } own || !targetGoal.IsAlive()) return false;
        var ahead = (targetGoal.Transform.Position - own.Transform.Position).Flat().NormalizedOrZero();
        var aside = (Ball!.Position - own.Transform.Position).Flat();
        aside = (aside - ahead * Vector3.Dot(aside, ahead)).NormalizedOrZero();
        var way = (ahead + aside * Between(values.ClearanceAside)).NormalizedOrZero();
        BeginStrike(() => Ball!.Position + way, isShot: true, () =>
        {
            Launch(way * Between(values.ClearanceSpeed) + Vector3.UnitY * values.ClearanceLift);
            PlayKick();
        });
        return true;
    }

    /// <summary>At the goal or, before his own, away from it: over the goal line if need be.</summary>
    public void PerformHeader(bool forGoal)
    {
        if (Ball is not { } ball || selfCtrl?.ourGoal.OrNone() is not { } own) return;
        if (forGoal && targetGoal.IsAlive())
        {
            ShootAt(targetGoal, Between(values.HeaderSpeed), values.HeaderSpread);
            return;
        }

        var away = (ball.Position - own.Transform.Position).Flat().NormalizedOrZero();
        away = Vector3.Transform(away, Rotations.About(Vector3.UnitY, Chance.Range(-100f, 100f)));
        Launch(away * Between(values.HeaderSpeed) + Vector3.UnitY * values.HeaderLift);
        PlayKick();
    }

    public void PerformPenaltyShot(SceneObject? goal)
    {
        if (!goal.IsAlive() || !IsBallWithin(1.8f)) return;
        float side = MathF.Max(0.5f, goalWidthMeters / 2f - values.goalMargin);
        float draw = Chance.Value * (values.wLeft + values.wCenter + values.wRight);
        float aside = draw < values.wLeft ? Chance.Range(-side, -values.PenaltySideFrom)
            : draw < values.wLeft + values.wCenter ? Chance.Range(-0.25f, 0.25f)
            : Chance.Range(values.PenaltySideFrom, side);
        Launch(Towards(AsideOf(goal, aside)) * Between(values.PenaltySpeed) + Vector3.UnitY * Between(values.PenaltyLift));
        Ball!.AngularVelocity = Vector3.UnitY * Between(values.Spin);
        PlayKick(Chance.Range(0.95f, 1.08f));
    }

    public void PerformFreeKickShot(SceneObject? goal)
    {
        if (!goal.IsAlive() || !IsBallWithin(FreeKickReach)) return;
        ShootAt(goal, Between(values.FreeKickSpeed), values.FreeKickSpread);
    }

    /// <summary>Somebody at a good distance on the far side of the ball; anybody when there is nobody.</summary>
    public SceneObject? PickFreeKickTarget()
    {
        const float GoodDistance = 14f;
        var axis = (Ball!.Position - selfCtrl!.Position).Flat().NormalizedOrZero();
        return PickReceiver(axis, static (_, distance, ahead) =>
            ahead < 0.7f ? float.NegativeInfinity : -MathF.Abs(distance - GoodDistance)) ?? PickPassTarget();
    }

    public void PerformFreeKickPass(SceneObject mate)
    {
        if (!IsBallWithin(FreeKickReach)) return;
        var way = Towards(mate.Transform.Position);
        var right = new Vector3(way.Z, 0f, -way.X);
        float aside = AimAside(0.25f, values.FreeKickMateAimSide, values.freeKickMateCenterBias);
        Launch(Towards(mate.Transform.Position + right * aside) * Between(values.FreeKickPassSpeed) + Vector3.UnitY * Between(values.FreeKickPassLift));
        PlayPass();
    }

    /// <summary>Plays a corner as the team planned it. False when he can't.</summary>
    public bool PerformCornerCross(Vector3 launchVelocity, Vector3 visualAngularVelocity, float releaseGuardSeconds)
    {
        if (!float.IsFinite(launchVelocity.LengthSquared()) || !IsBallWithin(1.65f))
        {
            Log.Debug($"[CornerTrace] stage=AIDivereKick.PerformCornerCross.Abort {selfCtrl?.CornerTrace()} requestedVelocity={launchVelocity:F3}", this);
            return false;
        }

        Launch(launchVelocity, Math.Clamp(releaseGuardSeconds, 0.1f, 0.3f));
        Ball!.AngularVelocity = visualAngularVelocity;
        Log.Debug($"[CornerTrace] stage=AIDivereKick.PerformCornerCross.RigidbodyAssigned {selfCtrl?.CornerTrace()} velocity={Ball.Velocity:F3}", this);
        PlayKick();
        return true;
    }

    /// <summary>At some spot between the posts or, now and then, just beside or over them.</summary>
    private void ShootAt(SceneObject goal, float speed, float spread)
    {
        float aside = (goalWidthMeters / 2f + spread) * Chance.Range(-1f, 1f), height = Chance.Range(0f, values.goalHeightMeters + spread);
        var way = AsideOf(goal, aside).WithY(Pitch.RestingBallHeight + height) - Ball!.Position;
        float seconds = way.Length() / speed;
        Launch(way / seconds - PhysicsWorld.Gravity * (seconds / 2f));
        PlayKick();
    }

    private Vector3 Towards(Vector3 place)
    {
        var way = (place - Ball!.Position).Flat();
        return way.Length() > 0.03f ? way.NormalizedOrZero() : Forward;
    }

    private static Vector3 AsideOf(SceneObject goal, float metres)
    {
        var right = goal.Transform.Right.Flat().NormalizedOrZero();
        return goal.Transform.Position + (right == Vector3.Zero ? Vector3.UnitX : right) * metres;
    }
}
