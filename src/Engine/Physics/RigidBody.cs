using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>
/// Gives an object a velocity. With a <see cref="SphereCollider"/> it is a ball that flies, bounces and rolls.
/// A kinematic body goes only where its object is put, and what it meets feels how fast it went there.
/// </summary>
public sealed class RigidBody : Component
{
    private Vector3 velocity, angularVelocity;
    private Vector3 stepStart, stepEnd;
    private bool isKinematic;
    private int shapesSeen = -1;

    public RigidBody() => Touches = new Touches(this);

    public float Mass { get; set; } = 1f;

    public bool UseGravity { get; set; } = true;

    /// <summary>Drag: without any other force the speed is v e^(-damping t) after t seconds.</summary>
    public float LinearDamping { get; set; }

    /// <summary>Turning this on takes the body's velocities away, for good.</summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set
        {
            if (value) velocity = angularVelocity = Vector3.Zero;
            isKinematic = value;
        }
    }

    /// <summary>Metres per second; zero, and deaf to writing, while the body is kinematic.</summary>
    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            if (!isKinematic) velocity = value;
        }
    }

    /// <summary>Radians per second about each axis. It shows, but doesn't bend the flight.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity;
        set
        {
            if (!isKinematic) angularVelocity = value;
        }
    }

    /// <summary>Where the object is. Writing it puts the body there with the velocity it has.</summary>
    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <summary>
    /// Where to draw the body and aim cameras: physics steps don't keep time with frames, and the raw position
    /// would stand still in every sixth of them.
    /// </summary>
    public Vector3 SmoothPosition =>
        isKinematic || Position != stepEnd ? Position : Vector3.Lerp(stepStart, stepEnd, PhysicsWorld.ShareOfNextStep);

    /// <summary>Asked before each step about everything solid nearby; false lets the ball through. None: it hits all.</summary>
    public Func<Collider, bool>? CollidesWith { get; set; }

    internal Touches Touches { get; }

    /// <summary>The round shape that makes this body a ball, if it has one.</summary>
    internal SphereCollider? Ball
    {
        get
        {
            if (!Shape.IsAlive() && shapesSeen != PhysicsWorld.BallsJoined)
            {
                shapesSeen = PhysicsWorld.BallsJoined;
                Shape = Owner.Get<SphereCollider>();
            }

            return Shape is { Running: true, IsTrigger: false } ? Shape : null;
        }
    }

    /// <summary>The same shape, also when it is switched off or gone: those whom the ball leaves are told who left.</summary>
    internal SphereCollider? Shape { get; private set; }

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        Velocity += mode switch
        {
            ForceMode.Force => force / Mass * GameTime.PhysicsStepSeconds,
            ForceMode.Impulse => force / Mass,
            ForceMode.Acceleration => force * GameTime.PhysicsStepSeconds,
            _ => force,
        };
    }

    /// <summary>Takes all motion out of the body. It moves again as soon as something moves it; there is no waking.</summary>
    public void Sleep() => Velocity = AngularVelocity = Vector3.Zero;

    protected internal override void OnEnable() => PhysicsWorld.Join(this);

    protected internal override void OnDisable()
    {
        PhysicsWorld.Leave(this);
        Touches.EndAll();
    }

    /// <summary>Ends a physics step with the body moved along and turned by its spin.</summary>
    internal void Move(Vector3 way, Vector3 newVelocity, Vector3 newSpin, float seconds)
    {
        stepStart = Transform.Position;
        velocity = newVelocity;
        angularVelocity = newSpin;
        if (way != Vector3.Zero) Transform.Position = stepStart + way;
        stepEnd = Transform.Position;

        float speed = newSpin.Length();
        if (speed < 0.01f) return;
        Transform.Rotation = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(newSpin / speed, speed * seconds) * Transform.Rotation);
    }
}
