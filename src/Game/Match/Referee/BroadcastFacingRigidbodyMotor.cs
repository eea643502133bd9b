/*
 * Moves and turns a rigid body in each physics step by the input router's run axis, read relative
 * to a camera. The axis gives only a direction: its length is checked against the dead zone and
 * doesn't change the pace.
 */
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>Walks a body without an avatar's mind as the picture shows it, always at the same pace.</summary>
public sealed class BroadcastFacingRigidbodyMotor : Component
{
    public CameraModeInputRouter? inputRouter;
    public RigidBody? rb;
    public float moveSpeed = 5f;

    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 540f;

    public float inputDeadZone = 0.1f;
    public bool onlyBroadcastMode = true;
    public Transform? movementReferenceCameraOverride;

    protected override void OnCreate() => rb ??= Get<RigidBody>();

    protected override void OnPhysicsStep()
    {
        if (!rb.IsAlive() || !inputRouter.IsAlive() || (onlyBroadcastMode && !inputRouter.IsBroadcastMode)) return;
        var axis = inputRouter.RunAxis;
        if (axis.LengthSquared() < inputDeadZone * inputDeadZone || (movementReferenceCameraOverride ?? inputRouter.ActiveCameraTransform) is not { } view)
            return;
        var way = view.IntoPicture(axis);
        if (way.LengthSquared() < 0.0001f) return;
        rb.Position += way.NormalizedOrZero() * (moveSpeed * GameTime.PhysicsStepSeconds);
        // At 540 degrees a second a half turn takes a third of a second, while the body already
        // moves in the new direction.
        rb.Transform.Rotation = Rotations.Towards(rb.Transform.Rotation, Rotations.Look(way), rotationSpeed * GameTime.PhysicsStepSeconds);
    }
}
