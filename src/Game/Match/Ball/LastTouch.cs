using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>Sits on the ball and remembers whose body it met last: a save or a shin turns a corner into one, not only a kick.</summary>
public sealed class LastTouch : Component
{
    /// <summary>None until somebody was hit.</summary>
    public SceneObject? Person { get; private set; }

    /// <summary>Takes what has been seen, so that an older touch never counts again.</summary>
    public SceneObject? Take()
    {
        var seen = Person;
        Person = null;
        return seen;
    }

    /// <summary>For hands that get to the ball before it meets them.</summary>
    public void Note(SceneObject person) => Person = person;

    protected override void OnCollisionEnter(Collision collision)
    {
        if (collision.Other is CapsuleCollider or LimbCollider) Person = collision.Object;
    }
}
