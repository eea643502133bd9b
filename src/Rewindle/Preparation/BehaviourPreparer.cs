using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;

namespace Rewindle.Preparation;

/// <summary>Switches a component off.</summary>
internal abstract class SwitchPreparer<T> : ComponentPreparer<T> where T : Component
{
    protected override void PrepareForPlayback(T component, ReplayState additionalData)
    {
        additionalData.Write(component.Enabled);
        component.Enabled = false;
    }

    protected override void PrepareForGameplay(T component, ReplayState additionalData) => component.Enabled = additionalData.ReadBool();
}

/// <summary>Scripts, agents and whatever has no preparer of its own.</summary>
[ReplayComponentPreparer(typeof(Component), priority: 200)]
internal sealed class BehaviourPreparer : SwitchPreparer<Component>;

/// <summary>Buttons and sliders go on working: whoever watches uses them.</summary>
[ReplayComponentPreparer(typeof(Control), priority: 50)]
internal sealed class UIComponentPreparer : ComponentPreparer<Control>
{
    protected override void PrepareForPlayback(Control component, ReplayState additionalData) { }

    protected override void PrepareForGameplay(Control component, ReplayState additionalData) { }
}

[ReplayComponentPreparer(typeof(Animator))]
internal sealed class AnimatorPreparer : SwitchPreparer<Animator>;

[ReplayComponentPreparer(typeof(Collider))]
internal sealed class ColliderPreparer : SwitchPreparer<Collider>;

/// <summary>Lets a body go only where it is put, and gives it back the motion it had.</summary>
[ReplayComponentPreparer(typeof(RigidBody))]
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
