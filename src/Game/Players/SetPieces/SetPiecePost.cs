using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>
/// A player's post at a corner: he goes there, jostles about it, keeps to the goal side of his man, and looks for a
/// way round when others block him. The same corner always looks the same.
/// </summary>
internal sealed partial class SetPiecePost(AIPlayerController player)
{
    private const float SameAnchor = 0.5f;

    private readonly RunningOnTheSpot stall = new();
    private SetPieceSlotContext slot;
    private Vector3 assignedAnchor, lastPosition;
    private bool isSampled, reachedAnchor;
    private (float StoppingDistance, Avoidance Avoidance, int Priority)? agentBefore;

    public bool IsHeld { get; private set; }

    public SetPieceSlotContext Slot => slot;

    /// <summary>Where he is going now.</summary>
    public Vector3 Target { get; private set; }

    public bool WasRecentlyBlocked => GameTime.Now - lastBlockedAt <= 2;

    /// <summary>What he looks at: his man and the ball at once, if he has a man.</summary>
    public Vector3 FacingPoint
    {
        get
        {
            if (slot.markTarget.OrNone() is not { } man) return slot.facingPoint;
            return player.ball.IsAlive() ? Vector3.Lerp(man.Position, player.ball.Transform.Position, 0.45f) : man.Position;
        }
    }

    private float ArriveRadius => MathF.Max(slot.arriveRadius, 0.1f);

    private int Seed => NameHash.Of(player.Name);

    public void Take(in SetPieceSlotContext given)
    {
        bool goesOn = IsHeld && slot.sessionToken == given.sessionToken && slot.assignmentId == given.assignmentId
            && Vectors.FlatDistance(given.anchorPosition, assignedAnchor) < MathF.Max(given.departureRadius, SameAnchor);
        slot = given;
        IsHeld = true;
        Target = given.anchorPosition;
        if (!goesOn)
        {
            assignedAnchor = given.anchorPosition;
            isSampled = reachedAnchor = false;
            StopJostling();
            stall.Reset();
        }

        if (player.CanWalk)
        {
            var agent = player.agent;
            agentBefore ??= (agent.StoppingDistance, agent.Avoidance, agent.AvoidancePriority);
            agent.Avoidance = Avoidance.Low;
            agent.AvoidancePriority = 20 + (Seed & int.MaxValue) % 60;
        }

        player.SetRole(AIRole.SetPiecePosition, player.anchorPoint);
        if (player.role != AIRole.SetPiecePosition) Leave();
    }

    public void Leave()
    {
        if (!IsHeld) return;
        IsHeld = false;
        slot = default;
        isSampled = reachedAnchor = false;
        StopJostling();
        stall.Reset();
        if (agentBefore is not { } before || player.agent.OrNone() is not { } agent) return;
        player.ResetPathSafe();
        agent.IsStopped = false;
        (agent.StoppingDistance, agent.Avoidance, agent.AvoidancePriority) = before;
        agentBefore = null;
    }

    public void Update()
    {
        if (!IsHeld || !player.CanWalk) return;
        float speed = MeasureSpeed();
        if (!reachedAnchor && Vectors.FlatDistance(player.Position, slot.anchorPosition) <= ArriveRadius) ReachAnchor();
        if (reachedAnchor) Jostle();

        var target = KeepNearAnchor(PlaceFor(offset));
        Target = TryPlace(target, orAnchor: true, out var place) ? place : slot.microMovementAnchorRadius > 0f ? slot.anchorPosition : target;
        player.agent.StoppingDistance = ArriveRadius;
        float distance = Vectors.FlatDistance(player.Position, Target);
        // Who stands waits until it is worth the walk; who walks arrives.
        bool moves = distance > MathF.Max(ArriveRadius + 0.1f, slot.departureRadius) || distance > ArriveRadius && !player.agent.IsStopped;
        stall.Update(moves, speed);
        if (isStuck)
        {
            stall.Force();
            player.Halt();
            return;
        }

        if (moves && reachedAnchor && offsetTarget.Length() > 0.05f) moves = GetRoundOthers(speed);
        if (isStuck) return;
        if (!moves)
        {
            player.Halt();
            blockedFor = 0f;
            return;
        }

        player.agent.IsStopped = false;
        player.SetDestinationSmart(player.AtOwnHeight(Target), force: needsNewWay, minInterval: 0.35f, minDelta: 0.16f, needsBoth: true);
        needsNewWay = false;
    }

    /// <summary>What his legs show: nobody runs on the spot because others stand in his way.</summary>
    public Vector3 Show(Vector3 velocity) => velocity * stall.Share;

    private void ReachAnchor()
    {
        reachedAnchor = true;
        isSampled = false;
        offset = offsetTarget = Vector3.Zero;
        nextStepAt = GameTime.Now + Interval(step);
        GiveGrace();
    }

    private float MeasureSpeed()
    {
        float speed = isSampled && GameTime.Delta > 0.0001f ? Vectors.FlatDistance(player.Position, lastPosition) / GameTime.Delta : 0f;
        lastPosition = player.Position;
        isSampled = true;
        return speed;
    }
}
