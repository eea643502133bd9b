using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.TeamAI;

namespace Whistlemark.Players;

// Passes out of play: whom to, how, and telling the team.
public sealed partial class AIDivereKick
{
    private readonly List<SceneObject> candidates = [];

    /// <summary>The pass of a player in the field. False when there is no ball at his feet or nobody to pass to.</summary>
    public bool PerformPass()
    {
        if (IsStriking || !IsBallWithin(Reach) || selfCtrl is null) return false;
        if (PickPassTarget() is not { } target) return false;
        // Where he plays it may be far from where the receiver stands, and his leg is to swing that way.
        PlannedPass? settled = null;
        BeginStrike(Aim, isShot: false, Contact, settle: () =>
        {
            target = LastMoment(target);
            settled = Plan(target, selfCtrl);
        });
        return true;

        Vector3 Aim() => Ball!.Position + (settled?.Velocity?.Flat() ?? (target.IsAlive() ? target.Transform.Position - Ball.Position : Forward));

        void Contact()
        {
            if (!target.IsAlive()) return;
            var pass = Plan(target, selfCtrl);
            if (settled is { } earlier && Vectors.Angle(pass.Velocity!.Value.Flat(), strikeWay) > values.SameWay) pass = earlier;
            Play(pass, selfCtrl);
        }
    }

    /// <summary>The same at once, for a foot that is at the ball already.</summary>
    public bool PassAtOnce()
    {
        if (!IsBallWithin(Reach) || selfCtrl is not { } passer || PickPassTarget() is not { } target) return false;
        Play(Plan(target, passer), passer);
        return true;
    }

    /// <summary>Whom the team thinks best or, without a team that thinks, whom he sees.</summary>
    public SceneObject? PickPassTarget()
    {
        candidates.Clear();
        foreach (var mate in teammates)
            if (IsTeammate(mate)) candidates.Add(mate);
        var seen = PickLegacyPassTarget();
        if (seen is null || selfCtrl?.teamAIManager.OrNone() is not { } team) return seen;
        return team.TrySelectIntelligentOpenPlayPassTarget(selfCtrl, candidates, seen, out var selected) ? selected : seen;
    }

    /// <summary>Somebody better placed by now, if the foot can still send the ball there.</summary>
    private SceneObject LastMoment(SceneObject target) =>
        PickPassTarget() is { } better && Vectors.Angle(better.Transform.Position - Ball!.Position, strikeWay) < values.TurnedWithin ? better : target;

    /// <summary>What the team makes of a pass to somebody; without a plan the ball simply rolls to him.</summary>
    private PlannedPass Plan(SceneObject target, AIPlayerController passer)
    {
        var team = passer.teamAIManager.OrNone();
        var receiver = target.GetInParents<AIPlayerController>();
        bool isPlanned = team is not null && team.CanUseNormalOpenPlayPassExecution(passer);
        var pass = isPlanned && receiver is not null ? Plan(team!, passer, receiver, target) : default;
        pass.Receiver ??= receiver;
        if (pass.Velocity is not null) return pass;
        var way = (target.Transform.Position - Ball!.Position).Flat();
        pass.Velocity = AlongGround(way, isPlanned ? team!.ResolveNormalGroundPassSpeed(way.Length(), passSpeed) : passSpeed);
        return pass;
    }

    private void Play(in PlannedPass pass, AIPlayerController passer)
    {
        var team = passer.teamAIManager.OrNone();
        bool isPlanned = team is not null && team.CanUseNormalOpenPlayPassExecution(passer);
        Launch(pass.Velocity!.Value, isPlanned ? Math.Clamp(team!.normalPassReleaseGuardSeconds, 0.1f, 0.25f) : UsualBlock);
        PlayPass();
        if (team is null) return;
        if (isPlanned) team.passTrace.Follow(passer, pass.Receiver, Ball!);
        if (pass.Cross.isValid) team.NotifyOpenPlayCrossExecuted(passer, pass.Cross);
        else if (pass.Aerial.isValid) team.NotifyOpenPlayAerialPassExecuted(passer, pass.Aerial);
        else if (pass.Ground.isValid) team.NotifyGroundPassPlanExecuted(passer, pass.Ground);
        if (pass.Receiver is { } played) team.NotifyOpenPlayPass(passer, played);
    }

    /// <summary>The nearest teammate, with five metres in favour of those straight ahead.</summary>
    private SceneObject? PickLegacyPassTarget()
    {
        SceneObject? best = null;
        float bestScore = float.NegativeInfinity;
        var forward = Transform.Forward;
        foreach (var mate in candidates)
        {
            var way = mate.Transform.Position - Transform.Position;
            float score = 5f * Scalars.Clamp01(Vector3.Dot(way.NormalizedOrZero(), forward)) - way.Length();
            if (score <= bestScore) continue;
            (best, bestScore) = (mate, score);
        }

        return best;
    }

    /// <summary>He can take a pass, and plays for the same goal.</summary>
    private bool IsTeammate(SceneObject candidate)
    {
        if (!candidate.IsAlive() || candidate.Get<AIPlayerController>() is not { IsActiveAndEnabled: true } mate || mate == selfCtrl) return false;
        if (mate.opponentGoal is { } attacked && selfCtrl?.opponentGoal is { } mine) return attacked == mine;
        return mate.ourGoal is null || selfCtrl?.ourGoal is null || mate.ourGoal == selfCtrl.ourGoal;
    }

    /// <summary>A cross comes before a long ball, and a long ball before one along the ground.</summary>
    private PlannedPass Plan(TeamAIManager team, AIPlayerController passer, AIPlayerController receiver, SceneObject target)
    {
        var from = Ball!.Position;
        bool hasGround = team.TryBuildOpenPlayGroundPassPlan(passer, receiver, from, target.Transform.Position, passSpeed, out var ground);
        bool hasAerial = false;
        TeamAIManager.OpenPlayAerialPassPlan aerial = default;
        if (team.OpenPlayAerialPassesEnabled()) hasAerial = team.TryBuildOpenPlayAerialPassPlan(passer, receiver, ground, hasGround, from, out aerial);
        if (team.OpenPlayCrossesEnabled() && team.TryBuildOpenPlayCrossPlan(passer, receiver, ground, hasGround, aerial, hasAerial, from, out var cross)
            && cross.isValid)
            return new PlannedPass { Cross = cross, Receiver = cross.receiver, Velocity = cross.initialVelocity };
        if (hasAerial && aerial.isValid) return new PlannedPass { Aerial = aerial, Receiver = aerial.receiver, Velocity = aerial.initialVelocity };
        if (!ground.isValid) return default;
        var way = (ground.targetPoint - from).Flat();
        return new PlannedPass { Ground = ground, Receiver = receiver, Velocity = AlongGround(way, ground.requestedSpeed) };
    }

    /// <summary>Hard enough that the ball keeps up the speed on average, whatever the grass takes from it.</summary>
    private Vector3 AlongGround(Vector3 way, float speed)
    {
        if (way.Length() <= 0.01f) return Forward * speed;
        var grass = PhysicsWorld.Ground;
        float lost = grass is null ? 0f : grass.RollingLoss * way.Length() / speed + grass.RollingDrag * way.Length();
        return way.NormalizedOrZero() * (speed + lost / 2f);
    }

    /// <summary>What the team made of a pass: one of the three plans, or none.</summary>
    private struct PlannedPass
    {
        public TeamAIManager.OpenPlayCrossPlan Cross;
        public TeamAIManager.OpenPlayAerialPassPlan Aerial;
        public TeamAIManager.OpenPlayGroundPassPlan Ground;
        public AIPlayerController? Receiver;
        public Vector3? Velocity;
    }
}
