using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>
/// A shape that balls bounce off and questions find, or, as a trigger, one that only notices the balls inside it.
/// It follows its object; a ball feels the speed at which it does.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Nothing runs or swings faster, so a longer way in a frame means that the object was put somewhere.</summary>
    private const float FastestMove = 30f;

    private int seenVersion = -1;
    private int boundsVersion = -1;
    private Bounds bounds;
    private bool atRest, wasOutOfPlay;
    private Core frameStart, frameEnd;

    public bool IsTrigger { get; set; }

    public Surface Surface { get; set; } = Surface.Default;

    /// <summary>The body that the shape belongs to: on its own object or the nearest one above.</summary>
    public RigidBody? Body => Owner.GetInParents<RigidBody>(includeInactive: true);

    /// <summary>The space that the shape takes up in the world now.</summary>
    public Bounds Bounds
    {
        get
        {
            if (!KeepsShape) return BoundsAround(MeasureCore());
            if (boundsVersion != Transform.Version)
            {
                boundsVersion = Transform.Version;
                bounds = BoundsAround(MeasureCore());
            }

            return bounds;
        }
    }

    /// <summary>Where the shape's core begins and ends the current physics step.</summary>
    internal Core StepStart { get; private set; }
    internal Core StepEnd { get; private set; }
    internal Bounds StepBounds { get; private set; }

    /// <summary>Changes whenever the shape may lie elsewhere.</summary>
    protected virtual int PoseVersion => Transform.Version;

    /// <summary>No ball can get here within a frame, and so none has to know where the shape is.</summary>
    protected virtual bool IsOutOfPlay => false;

    /// <summary>The shape only moves with its object.</summary>
    protected virtual bool KeepsShape => true;

    /// <summary>Whether the shape may reach into a space; cheaper than asking for its bounds where those take a pose.</summary>
    internal virtual bool MayMeet(in Bounds space) => Bounds.Meets(space);

    /// <summary>The distance from the skin to a point, negative inside, and the way out at the nearest spot.</summary>
    public float DistanceTo(Vector3 point, out Vector3 normal) => Distance(MeasureCore(), point, out normal);

    internal abstract Core MeasureCore();

    internal abstract Bounds BoundsAround(in Core core);

    internal abstract float Distance(in Core core, Vector3 point, out Vector3 normal);

    /// <summary>Takes note, once a frame, of where the object has gone.</summary>
    internal void FollowObject(float frameSeconds)
    {
        // A ball goes through a trigger, whatever its speed.
        if (IsTrigger || IsOutOfPlay)
        {
            wasOutOfPlay = atRest = true;
            StepBounds = Bounds.Nowhere;
            return;
        }

        if (wasOutOfPlay)
        {
            wasOutOfPlay = atRest = false;
            Warp();
            return;
        }

        int version = PoseVersion;
        if (version == seenVersion)
        {
            frameStart = frameEnd;
            return;
        }

        seenVersion = version;
        var now = MeasureCore();
        if (now.DistanceTo(frameEnd) > FastestMove * MathF.Max(frameSeconds, GameTime.StepSeconds)) JumpTo(now);
        frameStart = frameEnd;
        frameEnd = now;
        atRest = false;
    }

    /// <summary>
    /// Moves the shape to where it is at the end of a physics step. Objects move once a frame and physics in
    /// steps of its own: without the blend a runner would hit the ball with 0.8 and then 1.7 times his speed.
    /// </summary>
    internal void FollowStep(float shareOfFrame)
    {
        if (atRest) return;
        StepStart = StepEnd;
        StepEnd = Core.Blend(frameStart, frameEnd, shareOfFrame);
        StepBounds = BoundsAround(StepStart).With(BoundsAround(StepEnd));
        atRest = StepStart == StepEnd && frameStart == frameEnd && StepEnd == frameEnd;
    }

    /// <summary>Puts the shape where its object is, without the speed of having gone there.</summary>
    internal void Warp()
    {
        seenVersion = PoseVersion;
        JumpTo(MeasureCore());
    }

    protected void ShapeChanged() => seenVersion = boundsVersion = -1;

    protected internal override void OnEnable()
    {
        Warp();
        PhysicsWorld.Join(this);
    }

    protected internal override void OnDisable() => PhysicsWorld.Leave(this);

    private void JumpTo(in Core place)
    {
        frameStart = frameEnd = StepStart = StepEnd = place;
        StepBounds = BoundsAround(place);
    }
}
