using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

/// <summary>In a penalty shoot-out one keeper guards the goal, and the other waits his turn beside it.</summary>
internal sealed class ShootoutDuty(AIGoalkeeperController keeper)
{
    private Vector3 post;
    private SceneObject? faceTarget;
    private (Vector3 Place, Vector3 Facing)? homeBefore;
    private bool defends;

    public bool IsOn { get; private set; }

    public void Begin(bool defends, Vector3 place, SceneObject? target)
    {
        homeBefore ??= (keeper.HomePosition, keeper.HomeFacingDirection);
        keeper.DropEverything();
        IsOn = true;
        this.defends = defends;
        faceTarget = target;
        post = (NavigationWorld.TryNearest(place.WithY(keeper.Position.Y), 2f, out var walkable) ? walkable : place).WithY(keeper.Position.Y);
        if (!defends) return;
        var facing = (AimPoint - post).Flat();
        keeper.SetHome(post, facing);
        keeper.Facing.TurnTowards(facing, share: 1f, deadZone: 0.01f);
    }

    public void End()
    {
        if (!IsOn) return;
        IsOn = false;
        keeper.DropEverything();
        if (homeBefore is { } home) keeper.SetHome(home.Place, home.Facing);
        homeBefore = null;
        keeper.SetKeeperDestination(keeper.HomePosition);
    }

    public void Update()
    {
        if (keeper.HoldsDive()) return;
        keeper.Face(AimPoint, keeper.values.Positioning.turnLerp);
        if (!defends) Wait();
        else if (!keeper.TryDive()) keeper.KeepPlace();
        keeper.ShowMovement();
    }

    private Vector3 AimPoint => faceTarget.IsAlive() ? faceTarget.Transform.Position : keeper.Ball;

    private void Wait()
    {
        if (Vectors.FlatDistance(keeper.Position, post) > 0.35f) keeper.SetKeeperDestination(post);
        else keeper.Halt();
    }
}
