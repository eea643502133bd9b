namespace Whistlemark.Engine.Physics;

/// <summary>
/// On the visible child of a body: keeps it where the eye expects the body between two physics steps, so that a
/// rolling ball glides instead of stuttering.
/// </summary>
public sealed class BodyView : Component
{
    private RigidBody? body;

    protected internal override void OnCreate() => body = Owner.GetInParents<RigidBody>(includeInactive: true);

    protected internal override void OnAfterFrame()
    {
        if (body.IsAlive()) Transform.Position = body.SmoothPosition;
    }
}
