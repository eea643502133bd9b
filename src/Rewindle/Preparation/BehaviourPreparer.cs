using Whistlemark.Engine.Physics;

namespace Rewindle.Preparation;

/// <summary>Switches a component off: scripts, agents, animators and colliders alike.</summary>
internal sealed class BehaviourPreparer : ComponentPreparer<Component>
{
    public override int Priority => 200;

    protected override void PrepareForPlayback(Component component, ReplayState additionalData)
    {
        additionalData.Write(component.Enabled);
        component.Enabled = false;
    }

    protected override void PrepareForGameplay(Component component, ReplayState additionalData) => component.Enabled = additionalData.ReadBool();
}

/// <summary>Lets a body go only where it is put, and gives it back the motion it had.</summary>
internal sealed class RigidBodyPreparer : ComponentPreparer<RigidBody>
{
    protected override void PrepareForPlayback(RigidBody component, ReplayState additionalData)
    {
        additionalData.Write(component.IsKinematic);
        additionalData.Write(component.Velocity);
        additionalData.Write(component.AngularVelocity);
        component.IsKinematic = true;
    }

    protected override void PrepareForGameplay(RigidBody component, ReplayState additionalData)
    {
        component.IsKinematic = additionalData.ReadBool();
        component.Velocity = additionalData.ReadVector3();
        component.AngularVelocity = additionalData.ReadVector3();
    }
}
