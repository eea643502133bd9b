using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>The kick of a corner. The ball goes when the foot gets to it, whatever the motion does, and bends away from the keeper.</summary>
internal sealed class CornerCross(TeamAIManager manager, CornerKick corner)
{
    /// <summary>For how long nobody can claim a ball that has just been set down or kicked.</summary>
    public const float ReleaseGuard = 0.24f;

    private Sequence? kick;

    private CornerValues Values => manager.cornerValues;

    public bool Begin(AIPlayerController kicker, CornerContext context)
    {
        if (context.HasContact) return false;
        if (kick is null or { IsDone: true }) kick = manager.StartSequence(Kick(kicker, context));
        return true;
    }

    public void Stop()
    {
        manager.StopSequence(kick);
        kick = null;
    }

    private IEnumerator<Wait> Kick(AIPlayerController kicker, CornerContext context)
    {
        var animator = kicker.animator.OrNone();
        float contact = Scalars.Clamp01(Values.cornerKickContactNormalizedTime), before = PlaceInKick(animator?.CurrentState() ?? default);
        // The end of an earlier kick is not this one.
        bool mustBeginAnew = before >= contact, hasBegun = false, isFootLed = false;
        if (animator is not null)
        {
            if (animator.HasParameter(Values.cornerKickTriggerParam, ParameterType.Trigger)) animator.SetTrigger(Values.cornerKickTriggerParam);
            else animator.CrossFade(animator.HasState(0, Values.cornerKickAnimationState)
                ? Values.cornerKickAnimationState : Values.cornerKickAnimationFallbackState, 0.08f);
        }

        double begun = GameTime.Now;
        float entryTimeout = MathF.Max(0.1f, Values.cornerKickStateEntryTimeout), hardTimeout = MathF.Max(entryTimeout + 0.1f, Values.cornerKickHardTimeout);
        while (GameTime.Now - begun < hardTimeout)
        {
            yield return Wait.Frame;
            if (!IsWanted(kicker, context)) yield break;
            float place = animator.IsAlive() ? PlaceInKick(animator.CurrentState()) : -1f;
            if (mustBeginAnew && (place < before - 0.05f || animator.IsAlive() && PlaceInKick(animator.NextState()) >= 0f)) mustBeginAnew = false;
            hasBegun |= !mustBeginAnew && (place >= 0f || animator.IsAlive() && PlaceInKick(animator.NextState()) >= 0f);
            if (!isFootLed && !mustBeginAnew && place >= contact - AIDivereKick.Swing / animator!.CurrentState().Length)
            {
                isFootLed = true;
                kicker.aiDivereKick.OrNone()?.LeadFoot(isRight: true);
            }

            if (!mustBeginAnew && place >= contact || !hasBegun && GameTime.Now - begun >= entryTimeout) break;
        }

        Launch(kicker, context);
    }

    /// <summary>How far the kick has come; -1 when he does something else.</summary>
    private float PlaceInKick(in StateInfo state) =>
        state.Is(Values.cornerKickAnimationState) || state.Is(Values.cornerKickAnimationFallbackState) ? state.NormalizedTime : -1f;

    private bool IsWanted(AIPlayerController kicker, CornerContext context) =>
        corner.Context == context && !context.HasContact && manager.CurrentRestartPhase == RestartPhase.CornerPlay
            && kicker == corner.Taker && kicker.IsInPlay();

    private void Launch(AIPlayerController kicker, CornerContext context)
    {
        if (!IsWanted(kicker, context) || manager.ballRb.OrNone() is not { } ball) return;
        var from = ball.Position;
        var velocity = Aim(from, context.kickPlan.targetPoint + Vector3.UnitY * (context.kickPlan.isLow ? Headers.LowHeight : Headers.Height));
        var spin = Vector3.UnitY * (MathF.Max(0f, Values.cornerVisualSpin) * corner.Frame.NearSide);
        corner.ReleaseBall();
        if (!kicker.ExecuteCornerCross(velocity, spin, ReleaseGuard))
        {
            // His foot isn't where it should be; the corner is taken all the same.
            BallPossessionArbiter.ResolveFromBall(ball, createIfMissing: false)?.ForceReleaseOwner(ReleaseGuard);
            ball.Velocity = velocity;
            ball.AngularVelocity = spin;
        }

        var bend = Bend(kicker, context, from, velocity);
        Log.Debug($"[CornerCross] {kicker.Name} to {context.kickPlan.targetPoint:0.0} at {velocity.Length():0.0} m/s", manager);
        corner.NoteContact(kicker, context.kickPlan.targetPoint + bend);
    }

    /// <summary>High enough over everybody, and down at the target in the time that it is to take.</summary>
    private Vector3 Aim(Vector3 from, Vector3 target)
    {
        float down = MathF.Max(0.1f, -PhysicsWorld.Gravity.Y), rise = target.Y - from.Y;
        float peak = MathF.Max(MathF.Max(0.5f, Values.cornerCrossApexHeight), rise + 0.25f);
        float time = MathF.Max(MathF.Sqrt(2f * peak / down) + MathF.Sqrt(2f * (peak - rise) / down), MathF.Max(0.4f, Values.cornerCrossTravelTime));
        return ((target - from).Flat() / time).WithY((rise + down * time * time / 2f) / time);
    }

    /// <summary>Away from the goal's near side, towards the far post. Returns how far beside the target that brings it down.</summary>
    private Vector3 Bend(AIPlayerController kicker, CornerContext context, Vector3 from, Vector3 velocity)
    {
        var way = velocity.Flat().NormalizedOrZero();
        var aside = new Vector3(way.Z, 0f, -way.X);
        if (Vector3.Dot(aside, corner.Frame.Right * -corner.Frame.NearSide) < 0f) aside = -aside;
        var curve = manager.ball!.Get<CornerBallCurveForce>() ?? manager.ball.Add<CornerBallCurveForce>();
        curve.BeginCornerFlight(manager, context.sessionToken, kicker.Owner, from, aside, Values.cornerCurveAcceleration,
            Values.cornerCurveDuration, Values.cornerCurveStartDelay, Values.cornerCurveCollisionGrace);
        return aside * curve.DriftAfter(Values.cornerCrossTravelTime);
    }
}
