using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.TeamAI;

namespace Whistlemark.Refereeing;

/// <summary>One keeper guards the goal that everybody shoots at, the other waits beside it.</summary>
internal sealed class ShootoutKeepers(TeamAIManager teams, SceneObject spot)
{
    private static readonly Vector3 guarding = new(0f, 0f, Pitch.GoalLineB - 0.3f), waiting = new(25f, 0f, 1f);

    /// <param name="kicking">Whose turn it is: the other team's keeper is in goal.</param>
    public void Place(TeamAIManager.TeamSide kicking)
    {
        Stand(Of(kicking.Opposite()), guarding);
        Stand(Of(kicking), waiting);
    }

    private SceneObject? Of(TeamAIManager.TeamSide side) => side == TeamAIManager.TeamSide.A ? teams.goalkeeperA : teams.goalkeeperB;

    private void Stand(SceneObject? keeper, Vector3 place)
    {
        if (!keeper.IsAlive()) return;
        keeper.Transform.Position = place.WithY(keeper.Transform.Position.Y);
        keeper.Transform.Rotation = Rotations.Look((spot.Transform.Position - place).Flat());
    }
}
