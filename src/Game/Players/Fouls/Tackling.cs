using System.Numerics;
using Whistlemark.Engine.Animation;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>The chase after a man who is to be fouled, and the tackle at its end.</summary>
internal sealed partial class Tackling(AIPlayerController player)
{
    private static readonly Bone[] limbs =
        [Bone.Hips, Bone.Chest, Bone.Head, Bone.LeftShin, Bone.RightShin, Bone.LeftFoot, Bone.RightFoot, Bone.LeftHand, Bone.RightHand];

    private AIPlayerController? target;
    private AIRole roleBefore;
    private double triesUntil, lastTackleAt = double.NegativeInfinity;
    private Sequence? tackle;
    private Vector3 direction;
    private TackleKind? lastKind;
    private int timesInARow;

    /// <summary>He slides, or gets up from it.</summary>
    public bool IsTackling { get; private set; }

    /// <summary>The director has sent him; nobody else gives him roles until he is done.</summary>
    public bool IsLocked => target is not null;

    public TackleAttempt? Attempt { get; private set; }

    /// <summary>What comes of the tackle is settled.</summary>
    public bool IsDecided { get; private set; }

    private TackleValues Values => player.tackleValues;

    public void GoAfter(AIPlayerController man, double until)
    {
        // Somebody else goes for the ball meanwhile.
        roleBefore = player.role == AIRole.BallSeeker ? AIRole.Defender : player.role;
        target = man;
        triesUntil = until;
        player.SetRole(AIRole.FoulMaker, player.anchorPoint, player.markTarget);
    }

    /// <summary>Back to what he did before.</summary>
    public void GiveUp()
    {
        if (target is null) return;
        target = null;
        if (player.role == AIRole.FoulMaker) player.SetRole(roleBefore, player.anchorPoint, player.markTarget);
    }

    /// <summary>Whatever he was at, he stands and is free.</summary>
    public void Stop()
    {
        player.StopSequence(tackle);
        if (IsTackling) EndTackle(ScramblingUp);
        GiveUp();
    }

    public void Update()
    {
        if (IsTackling || !player.CanWalk) return;
        if (target is not { } man || !CanTackle(man) || GameTime.Now >= triesUntil)
        {
            FoulDirector.Current.End();
            GiveUp();
            return;
        }

        // Nobody runs at a man who has long passed the ball on, nor with the ball at his own feet.
        if (player.HasBall || player.ball.IsAlive() && Vectors.FlatDistance(player.ball.Transform.Position, man.Position) > Values.BallIsGone)
        {
            FoulDirector.Current.End();
            FoulDirector.Current.TryAgainSoon();
            return;
        }

        // From afar he cuts off the way, or he would run after the man for ever.
        man.GetDefensivePrediction(out var ahead, out _);
        player.Walk(Vectors.Blend(man.Position, ahead, Scalars.ShareOf(3f, 8f, Vectors.FlatDistance(player.Position, man.Position))));
        if (GameTime.Now - lastTackleAt < Values.tackleCooldown || TryChoose(man) is not { } chosen) return;
        tackle = player.StartSequence(Perform(chosen));
    }

    /// <summary>Turns him along his slide; false when he isn't sliding.</summary>
    public bool Faces()
    {
        if (!IsTackling) return false;
        player.TurnTo(direction, 18f);
        return true;
    }

    private bool CanTackle(AIPlayerController man) =>
        player.teamAIManager is { IsNormalLivePlay: true } && man.IsFree && man.role is >= AIRole.BallCarrier and <= AIRole.Attacker
            && man.opponentGoal != player.opponentGoal;

    private TackleAttempt? TryChoose(AIPlayerController man)
    {
        if (!player.ball.IsAlive() || player.animator.OrNone() is not { } animator) return null;
        var way = (man.Position - player.Position).Flat();
        float distance = way.Length();
        if (distance < 0.01f) return null;
        way /= distance;
        Vector3 own = VelocityOf(player), his = VelocityOf(man), ball = player.ball.Transform.Position;
        float closing = Vector3.Dot(way, own - his);
        if (own.Length() < Values.minApproachSpeed || closing <= 0f || Vectors.Angle(player.Forward, way) > Values.tackleApproachAngleMax) return null;
        if (player.ballRb.OrNone()?.Velocity.Length() > Values.maxBallSpeedForTackle) return null;
        bool hasBall = Vectors.FlatDistance(ball, man.Position) <= BallReach;
        if (!hasBall && Vectors.FlatDistance(ball, player.Position) > MathF.Max(Values.tackleImpactRadius + 0.65f, 1.5f)) return null;

        var approach = ApproachTo(man, his, way);
        // From behind there is no way to the ball but through the man.
        var aim = hasBall && approach != DefensiveApproachDirection.Rear
            ? (ball + player.ballRb.OrNone()?.Velocity * Values.LegSeconds ?? ball).Flat()
            : man.Position.Flat() + his * Values.LegSeconds;
        if (Draw(animator, distance, closing, approach, Vectors.FlatDistance(player.Position, aim)) is not { } drawn) return null;
        return new TackleAttempt
        {
            Defender = player, Target = man, Kind = drawn, Approach = approach, ClosingSpeed = closing,
            BallAtStart = ball, Aim = aim, TargetHadBall = hasBall, RelativeSpeedAtStart = (own - his).Length(),
        };
    }

    /// <summary>By weight, of those that suit the moment.</summary>
    private TackleKind? Draw(Animator animator, float distance, float closing, DefensiveApproachDirection approach, float toAim)
    {
        float sum = 0f;
        foreach (var kind in Values.Kinds) sum += Weight(kind);
        float draw = Chance.Value * sum;
        foreach (var kind in Values.Kinds)
        {
            float weight = Weight(kind);
            if (weight <= 0f || (draw -= weight) > 0f) continue;
            timesInARow = kind == lastKind ? timesInARow + 1 : 1;
            return lastKind = kind;
        }

        return null;

        // He doesn't go down for what he can't reach.
        float Weight(TackleKind kind) =>
            toAim > kind.Slide / kind.SlideSeconds * Values.LegSeconds + Values.LegReach ? 0f : WeightOf(kind, animator, distance, closing, approach);
    }

    /// <summary>The same one again is rare, and a third time it doesn't come.</summary>
    private float WeightOf(TackleKind kind, Animator animator, float distance, float closing, DefensiveApproachDirection approach)
    {
        if (!IsIn(kind.Distance, distance) || !IsIn(kind.ClosingSpeed, closing) || !animator.HasState(0, kind.State)) return 0f;
        if (approach == DefensiveApproachDirection.Rear && !kind.FromBehind) return 0f;
        return kind != lastKind ? kind.Weight : timesInARow < 2 ? 0.2f * kind.Weight : 0f;

        static bool IsIn(Vector2 range, float value) => value >= range.X && value <= range.Y;
    }

    private static DefensiveApproachDirection ApproachTo(AIPlayerController man, Vector3 velocity, Vector3 way)
    {
        var heading = velocity.Length() >= 0.5f ? velocity.NormalizedOrZero() : man.Forward;
        float ahead = Vector3.Dot(heading, -way);
        return ahead >= 0.45f ? DefensiveApproachDirection.Front : ahead <= -0.45f ? DefensiveApproachDirection.Rear : DefensiveApproachDirection.Side;
    }

    private static Vector3 VelocityOf(AIPlayerController who) => who.agent is { IsActiveAndEnabled: true } agent ? agent.Velocity.Flat() : Vector3.Zero;

    private IEnumerator<Wait> Perform(TackleAttempt attempt)
    {
        var (kind, man) = (attempt.Kind, attempt.Target);
        SetOff(attempt);
        while (!IsDecided)
        {
            attempt.ClosestDistance = MathF.Min(attempt.ClosestDistance, Vectors.FlatDistance(player.Position, man.Position));
            yield return Wait.Frame;
            Decide(attempt);
        }

        // He doesn't slide on into the man he has felled. Where they lie together already he slides past him.
        bool stopsBeforeHim = attempt.CausedFall && Vectors.FlatDistance(player.Position, man.Position) > Values.BodyRoom;

        // He plays on once he is back on his feet.
        while (attempt.Seconds < Values.defensiveTackleAttemptHardTimeout && player.animator!.CurrentState() is var now
            && now.Is(kind.State) && now.NormalizedTime < 0.98f)
        {
            bool isAtHim = stopsBeforeHim && Vectors.FlatDistance(player.Position, man.Position) < Values.BodyRoom;
            if (isAtHim || attempt.Seconds > kind.SlideSeconds) player.Halt();
            if (attempt.CausedFall) SlideOff(man);
            yield return Wait.Frame;
        }

        EndTackle(0.1f);
        FoulDirector.Current.EndSoon(0.05f);
        GiveUp();
    }

    /// <summary>He slides to where the ball will be when the leg gets there, or the man if he hasn't got it.</summary>
    private void SetOff(TackleAttempt attempt)
    {
        var (kind, agent) = (attempt.Kind, player.agent!);
        Attempt = attempt;
        IsTackling = true;
        IsDecided = false;
        lastTackleAt = attempt.StartedAt = GameTime.Now;
        player.teamAIManager.OrNone()?.tackleStatistics.NoteStart();

        var way = (attempt.Aim - player.Position).Flat();
        direction = way.NormalizedOrZero();
        player.TryFindGround(player.Position + direction * Math.Clamp(way.Length(), kind.Slide / 2f, kind.Slide), 2f, out var end);
        agent.Speed = MathF.Max(agent.Speed, kind.Slide / kind.SlideSeconds);
        agent.StoppingDistance = 0f;
        agent.IsStopped = false;
        player.SetDestinationSmart(end, force: true);
        player.animator!.CrossFade(kind.State, 0.06f);
    }

    /// <summary>It is decided when the leg is there, or when nothing can come of it any more. Until then he slides on.</summary>
    private void Decide(TackleAttempt attempt)
    {
        var (kind, animator) = (attempt.Kind, player.animator!);
        var state = animator.NextState().Is(kind.State) ? animator.NextState() : animator.CurrentState();
        bool slides = state.Is(kind.State);
        if (slides) (attempt.HasBegun, attempt.NormalizedTime) = (true, state.NormalizedTime);

        if (player.teamAIManager is not { IsNormalLivePlay: true } team || !attempt.Target.IsFree)
        {
            Cancel(attempt, attempt.HasBegun
                ? DefensiveAttemptCancellationReason.ExternalCancellationBeforeContact
                : DefensiveAttemptCancellationReason.ExternalCancellationBeforeState);
        }
        else if (slides && state.NormalizedTime >= kind.Contact)
        {
            IsDecided = true;
            ResolveContact(attempt);
            team.tackleStatistics.NoteResult(attempt);
        }
        else if (attempt.HasBegun && !slides) Cancel(attempt, DefensiveAttemptCancellationReason.StateExitedBeforeContact);
        else if (slides && attempt.Seconds > Values.defensiveTackleAttemptHardTimeout) Cancel(attempt, DefensiveAttemptCancellationReason.AttemptHardTimeout);
        else if (!slides && attempt.Seconds > Values.defensiveTackleStateEntryTimeout) Cancel(attempt, DefensiveAttemptCancellationReason.StateEntryTimeout);
    }

    /// <summary>Moves him off the man he has felled while both are down, or he would get up through him.</summary>
    private void SlideOff(AIPlayerController man)
    {
        Span<Vector3> own = stackalloc Vector3[limbs.Length], his = stackalloc Vector3[limbs.Length];
        Place(player, own);
        Place(man, his);
        var way = Vector3.Zero;
        foreach (var here in own)
            foreach (var there in his)
                way += (here - there).Flat().NormalizedOrZero() * MathF.Max(0f, Values.LimbRoom - Vector3.Distance(here, there));
        player.agent!.NextPosition += Vectors.ClampLength(way / Values.LimbRoom, 1f) * (Values.SlideOffSpeed * GameTime.Delta);

        static void Place(AIPlayerController who, Span<Vector3> places)
        {
            var animator = who.animator!;
            for (int i = 0; i < limbs.Length; i++) places[i] = animator.Transform.ToWorldPoint(animator.BoneMatrices[(int)limbs[i]].Translation);
        }
    }

    private void Cancel(TackleAttempt attempt, DefensiveAttemptCancellationReason reason)
    {
        IsDecided = true;
        attempt.Cancellation = reason;
        player.teamAIManager.OrNone()?.tackleStatistics.NoteCancellation(attempt);
    }

    private void EndTackle(float fade)
    {
        if (!IsDecided && Attempt is { } broken) Cancel(broken, DefensiveAttemptCancellationReason.ExternalCancellationBeforeContact);
        IsTackling = false;
        player.Resume();
        player.ReturnToLocomotion(fade);
    }
}
