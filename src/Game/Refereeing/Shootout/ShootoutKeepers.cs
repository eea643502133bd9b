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
    private AIGoalkeeperController? guard;
    private bool areThere;

    /// <summary>Somebody stands there who is back on his feet after the last ball.</summary>
    public bool IsGoalGuarded => !guard.IsAlive() || guard.IsReadyToDive && Vectors.FlatDistance(guard.Transform.Position, post) < AtHisPost;

    /// <param name="kicking">Whose turn it is: the other team's keeper is in goal.</param>
    public void Send(TeamAIManager.TeamSide kicking)
    {
        guard = Of(kicking.Opposite());
        // One of them would come from the other end of the pitch, and nobody wants to watch that.
        if (!areThere)
        {
            PutAt(guard, post);
            PutAt(Of(kicking), waiting);
        }

        areThere = true;
        guard?.BeginShootoutDefending(post, spot);
        Of(kicking)?.BeginShootoutWaiting(waiting, spot);
    }

    public void Release()
    {
        teams.goalkeeperA.OrNone()?.Get<AIGoalkeeperController>()?.EndShootoutOverride();
        teams.goalkeeperB.OrNone()?.Get<AIGoalkeeperController>()?.EndShootoutOverride();
    }

    private static void PutAt(AIGoalkeeperController? keeper, Vector3 place) =>
        keeper.OrNone()?.Get<NavigationAgent>()?.Warp(place.WithY(keeper!.Transform.Position.Y));

    private AIGoalkeeperController? Of(TeamAIManager.TeamSide side) =>
        (side == TeamAIManager.TeamSide.A ? teams.goalkeeperA : teams.goalkeeperB).OrNone()?.Get<AIGoalkeeperController>();
}
