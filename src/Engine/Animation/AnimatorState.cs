namespace Whistlemark.Engine.Animation;

/// <summary>A named thing that a body can be doing, with the ways out of it.</summary>
public sealed class AnimatorState
{
    private readonly List<Transition> transitions = [];

    internal AnimatorState(AnimatorLayer layer, string name, Motion motion, float speed)
    {
        Layer = layer;
        Name = name;
        Motion = motion;
        Speed = speed;
        NameHash = Animation.NameHash.Of(name);
        FullPathHash = Animation.NameHash.Of($"{layer.Name}.{name}");
    }

    public AnimatorLayer Layer { get; }

    public string Name { get; }

    public Motion Motion { get; }

    public float Speed { get; }

    public int NameHash { get; }

    /// <summary>Hash of the layer's name, a full stop and the state's name.</summary>
    public int FullPathHash { get; }

    /// <summary>
    /// Each person begins the state somewhere else in its loop, so that a team that stands around doesn't breathe as one.
    /// </summary>
    public bool StartsAnywhere { get; init; }

    /// <summary>The float by which the speed is multiplied, if the game may change it.</summary>
    public string? SpeedParameter { get; init; }

    internal int SpeedIndex { get; set; } = -1;

    internal List<Transition> Transitions => transitions;

    public bool HasHash(int hash) => hash == FullPathHash || hash == NameHash;

    /// <summary>Goes on to another state when it has been played and the conditions hold.</summary>
    public AnimatorState Then(AnimatorState to, float fade, float after = 1f, params Condition[] when)
    {
        transitions.Add(new Transition(to, fade, after, when));
        return this;
    }
}
