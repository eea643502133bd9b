using System.Numerics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// Which team has the ball, and who in it. The ball knows who touches it; between touches, distances tell, with
/// enough reluctance that two teams don't attack by turns.
/// </summary>
internal sealed class Possession(TeamAIManager manager)
{
    private const double Never = double.NegativeInfinity;

    private BallPossessionArbiter? arbiter;
    private double nextArbiterSearch = Never;
    private DivereKick? lastOwnerKick;
    private AIPlayerController? lastOwner;
    private AIPlayerController? successor;
    private double successorSince;
    private double lastSwitchTime = Never;
    private Team? lastHolder;

    public Team? Holder { get; private set; }

    public AIPlayerController? Carrier { get; private set; }

    /// <summary>Of each team the player nearest to the ball, as of the last look.</summary>
    public AIPlayerController? NearestA { get; private set; }

    public AIPlayerController? NearestB { get; private set; }

    /// <summary>Who the ball itself says has it, also a keeper or the referee.</summary>
    public DivereKick? PhysicalOwner => FindArbiter()?.CurrentOwner.OrNone();

    /// <summary>The player in the field who has the ball at his feet.</summary>
    public AIPlayerController? Toucher => FindToucher().Player;

    private float BallSpeed => manager.ballRb.OrNone()?.Velocity.Length() ?? 0f;

    private PossessionValues Values => manager.possessionValues;

    public void Update()
    {
        var ball = manager.ball!.Transform.Position;
        NearestA = manager.A.Nearest(ball, out float distanceA);
        NearestB = manager.B.Nearest(ball, out float distanceB);
        if (Values.enableUnifiedPossessionAuthority && FindToucher() is (not null, not null) toucher && !FliesPast(toucher.Team))
        {
            Set(toucher.Team, toucher.Player);
            return;
        }

        var (team, player) = Judge(ball, distanceA, distanceB);
        if (!Values.enableUnifiedPossessionAuthority)
        {
            ForgetTouches();
        }
        else
        {
            if (!player.CanChallenge()) (team, player) = (null, null);
            if (team is not null && team == Holder && player != Carrier && Carrier.CanChallenge() && !IsConfirmed(player!)) return;
        }

        Set(team, player);
    }

    /// <summary>He has lost it; for a moment nobody else has it either.</summary>
    public void Release(AIPlayerController? player)
    {
        if (player is null || player != Carrier) return;
        Clear();
        lastSwitchTime = GameTime.Now;
    }

    public void Clear()
    {
        Holder = null;
        Carrier = null;
        manager.ForgetPasses();
        ForgetTouches();
    }

    private void ForgetTouches()
    {
        lastOwnerKick = null;
        lastOwner = successor = null;
    }

    private BallPossessionArbiter? FindArbiter()
    {
        if (arbiter.IsAlive() || GameTime.Now < nextArbiterSearch) return arbiter.OrNone();
        nextArbiterSearch = GameTime.Now + 1;
        return arbiter = BallPossessionArbiter.ResolveFromBall(manager.ballRb, createIfMissing: false);
    }

    private (Team? Team, AIPlayerController? Player) FindToucher()
    {
        if (PhysicalOwner is not { } kick)
        {
            lastOwnerKick = null;
            lastOwner = null;
            return default;
        }

        if (kick != lastOwnerKick || !lastOwner.IsAlive())
        {
            lastOwnerKick = kick;
            lastOwner = kick.Owner.GetInParents<AIPlayerController>();
        }

        return lastOwner.CanChallenge() ? (manager.TeamOf(lastOwner), lastOwner) : default;
    }

    /// <summary>A pass that comes by his feet isn't his yet: he has it when he has stopped it.</summary>
    private bool FliesPast(Team team) => team != Holder && BallSpeed > Values.MaxBallSpeedToStop;

    /// <summary>What the distances say.</summary>
    private (Team? Team, AIPlayerController? Player) Judge(Vector3 ball, float distanceA, float distanceB)
    {
        var current = Carrier.CanChallenge() ? (Holder, Carrier) : ((Team?)null, (AIPlayerController?)null);
        if (GameTime.Now - lastSwitchTime < Values.switchCooldown) return current;

        bool nearA = distanceA <= Values.possessionAcquireRadius, nearB = distanceB <= Values.possessionAcquireRadius;
        var candidate =
            nearA && (!nearB || distanceA + Values.possessionSwitchMargin < distanceB) ? (manager.A, NearestA)
            : nearB && (!nearA || distanceB + Values.possessionSwitchMargin < distanceA) ? (manager.B, NearestB)
            : current.Item2 is { } carrier && Vector3.Distance(carrier.Place(), ball) <= Values.possessionRetainRadius ? current
            : nearA && nearB && Values.enableDeadlockBreaker && BallSpeed <= Values.deadlockMaxBallSpeed ? BreakDeadlock(distanceA, distanceB)
            : default;
        return BallSpeed > Values.maxBallSpeedToAcquire && candidate.Item1 != current.Item1 ? current : candidate;
    }

    private (Team?, AIPlayerController?) BreakDeadlock(float distanceA, float distanceB)
    {
        bool isTie = MathF.Abs(distanceA - distanceB) <= Values.deadlockTieDistanceEpsilon;
        var last = Holder ?? lastHolder;
        bool isA = !isTie ? distanceA < distanceB : last is not null ? last == manager.A : NearestA!.Owner.Id <= NearestB!.Owner.Id;
        return isA ? (manager.A, NearestA) : (manager.B, NearestB);
    }

    /// <summary>A ball between two teammates changes its carrier only after a while.</summary>
    private bool IsConfirmed(AIPlayerController player)
    {
        if (player != successor)
        {
            successor = player;
            successorSince = GameTime.Now;
            return false;
        }

        bool carrierIsNear = manager.ball.IsAlive() && Vector3.Distance(Carrier!.Place(), manager.ball.Transform.Position) <= Values.possessionRetainRadius;
        float needed = carrierIsNear ? MathF.Max(Values.sameTeamCarrierConfirmation, Values.carrierRetainGrace) : Values.sameTeamCarrierConfirmation;
        return GameTime.Now - successorSince >= needed;
    }

    private void Set(Team? team, AIPlayerController? player)
    {
        successor = null;
        if (team != Holder) lastSwitchTime = GameTime.Now;
        Holder = team;
        Carrier = team is null ? null : player;
        lastHolder = team ?? lastHolder;
    }
}
