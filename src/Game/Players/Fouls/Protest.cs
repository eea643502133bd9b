using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>Runs to the referee and stands before him until the team calls him back.</summary>
internal sealed class Protest(AIPlayerController player)
{
    private const float Near = 0.65f;

    private Vector3 place;
    private SceneObject? lookTarget;

    public void Begin(Vector3 target, SceneObject? lookAt)
    {
        if (player.HasBall) player.SetIsDribbling(false);
        player.SetRole(AIRole.FoulProtester, player.anchorPoint, player.markTarget);
        Move(target, lookAt);
    }

    public void Move(Vector3 target, SceneObject? lookAt) => (place, lookTarget) = (player.AtOwnHeight(target), lookAt);

    public void End(AIRole fallbackRole)
    {
        lookTarget = null;
        if (player.role == AIRole.FoulProtester) player.SetRole(fallbackRole, player.anchorPoint, player.markTarget);
    }

    public void Update()
    {
        if (Vectors.FlatDistance(player.Position, place) > Near) player.WalkUpTo(place);
        else player.Halt();
        player.Face(lookTarget.OrNone()?.Transform.Position ?? place);
    }
}
