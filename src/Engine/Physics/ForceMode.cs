namespace Whistlemark.Engine.Physics;

/// <summary>What the vector given to <see cref="RigidBody.AddForce"/> means.</summary>
public enum ForceMode
{
    /// <summary>Newtons, for one physics step.</summary>
    Force,

    /// <summary>A blow in newton seconds: the heavier the body, the less it gains.</summary>
    Impulse,

    /// <summary>Metres per second, whatever the mass.</summary>
    VelocityChange,

    /// <summary>Metres per second squared, for one physics step, whatever the mass.</summary>
    Acceleration,
}
