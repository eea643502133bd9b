using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Navigation;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Refereeing;

/// <summary>One keeper guards the goal that everybody shoots at, the other waits beside it.</summary>
internal sealed class ShootoutKeepers(TeamAIManager teams, SceneObject spot)
{
    private const float AtHisPost = 3f;
    private static readonly Vector3 post = new(0f, 0f, Pitch.GoalLineB - 1.5f), waiting = new(14f, 0f, 3f);
    private readonly HashSet<AIGoalkeeperController> arrived = [];
    private AIGoalkeeperController? guard, other;

    /// <summary>Somebody stands there who is back on his feet after the last ball.</summary>
    public bool IsGoalGuarded => !guard.IsAlive()
        || guard is { IsActiveAndEnabled: true, IsSentOff: false, IsReadyToDive: true } && Vectors.FlatDistance(guard.Transform.Position, post) < AtHisPost;

    /// <summary>Somebody has taken the gloves of a keeper who was sent off.</summary>
    public bool AreReplaced => !IsKeeper(guard) || !IsKeeper(other);

    /// <param name="kicking">Whose turn it is: the other team's keeper is in goal.</param>
    public void Send(TeamAIManager.TeamSide kicking)
    {
        (guard, other) = (Of(kicking.Opposite()), Of(kicking));
        if (guard is { IsSentOff: false })
        {
            PutAt(guard, post);
            guard.BeginShootoutDefending(post, spot);
        }

        if (other is not { IsSentOff: false }) return;
        PutAt(other, waiting);
        other.BeginShootoutWaiting(waiting, spot);
    }

    public void Release()
    {
        teams.goalkeeperA.OrNone()?.Get<AIGoalkeeperController>()?.EndShootoutOverride();
        teams.goalkeeperB.OrNone()?.Get<AIGoalkeeperController>()?.EndShootoutOverride();
    }

    /// <summary>One of them would come from the other end of the pitch, and nobody wants to watch that.</summary>
    private void PutAt(AIGoalkeeperController keeper, Vector3 place)
    {
        if (arrived.Add(keeper)) keeper.Get<NavigationAgent>()?.Warp(place.WithY(keeper.Transform.Position.Y));
    }

    private bool IsKeeper(AIGoalkeeperController? keeper) =>
        !keeper.IsAlive() || keeper.Owner == teams.goalkeeperA || keeper.Owner == teams.goalkeeperB;

    private AIGoalkeeperController? Of(TeamAIManager.TeamSide side) =>
        (side == TeamAIManager.TeamSide.A ? teams.goalkeeperA : teams.goalkeeperB).OrNone()?.Get<AIGoalkeeperController>();
}
