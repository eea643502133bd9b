using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Players;

// Everything that is aimed at a goal, and the deliveries of set pieces.
public sealed partial class AIDivereKick
{
    private const float FreeKickReach = 2f;

    /// <summary>A shot out of play. False when the ball isn't at his feet.</summary>
    public bool PerformPowerShot()
    {
        if (!IsBallWithin(Reach) || !targetGoal.IsAlive()) return false;
        PlayKickGesture(0.5f);
        ShootAt(targetGoal, Between(values.ShotSpeed), values.ShotSpread);
        return true;
    }

    public void PerformPenaltyShot(SceneObject? goal)
    {
        if (!goal.IsAlive() || !IsBallWithin(1.8f)) return;
        float side = MathF.Max(0.5f, goalWidthMeters / 2f - values.goalMargin);
        float draw = Chance.Value * (values.wLeft + values.wCenter + values.wRight);
        float aside = draw < values.wLeft ? Chance.Range(-side, -0.35f)
            : draw < values.wLeft + values.wCenter ? Chance.Range(-0.25f, 0.25f)
            : Chance.Range(0.35f, side);
        Launch(Towards(AsideOf(goal, aside)) * Between(values.PenaltySpeed) + Vector3.UnitY * Between(values.PenaltyLift));
        Ball!.AngularVelocity = Vector3.UnitY * Between(values.Spin);
        PlayKick(Chance.Range(0.95f, 1.08f));
    }

    public void PerformFreeKickShot(SceneObject? goal)
    {
        if (!goal.IsAlive() || !IsBallWithin(FreeKickReach)) return;
        ShootAt(goal, Between(values.FreeKickSpeed), values.ShotSpread);
    }

    public void PerformFreeKickPass()
    {
        if (!IsBallWithin(FreeKickReach)) return;
        if (PickPassTarget() is not { } mate) return;
        PlayKickGesture();
        var way = Towards(mate.Transform.Position);
        var right = new Vector3(way.Z, 0f, -way.X);
        float aside = AimAside(0.25f, values.FreeKickMateAimSide, values.freeKickMateCenterBias);
        Launch(Towards(mate.Transform.Position + right * aside) * Between(values.FreeKickPassSpeed) + Vector3.UnitY * Between(values.FreeKickPassLift));
        PlayPass();
    }

    /// <summary>Plays a corner as the team planned it. False when he can't.</summary>
    public bool PerformCornerCross(Vector3 launchVelocity, Vector3 visualAngularVelocity, float releaseGuardSeconds)
    {
        if (!float.IsFinite(launchVelocity.LengthSquared()) || !IsBallWithin(1.65f)) return false;
        Launch(launchVelocity, Math.Clamp(releaseGuardSeconds, 0.1f, 0.3f));
        Ball!.AngularVelocity = visualAngularVelocity;
        PlayKick();
        return true;
    }

    /// <summary>At some spot between the posts or, now and then, just beside or over them.</summary>
    private void ShootAt(SceneObject goal, float speed, float spread)
    {
        float aside = (goalWidthMeters / 2f + spread) * Chance.Range(-1f, 1f), height = Chance.Range(0f, values.goalHeightMeters + spread);
        var way = AsideOf(goal, aside).WithY(Ball!.Position.Y + height) - Ball.Position;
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
