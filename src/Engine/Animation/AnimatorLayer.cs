namespace Whistlemark.Engine.Animation;

/// <summary>States of which one plays at a time. Layers above the first move only the part of the body in their mask.</summary>
public sealed class AnimatorLayer
{
    private readonly List<AnimatorState> states = [];
    private readonly List<Transition> fromAny = [];
    private readonly Dictionary<int, AnimatorState> byHash = [];

    internal AnimatorLayer(string name, ulong mask, float weight)
    {
        Name = name;
        Mask = mask;
        Weight = weight;
    }

    public string Name { get; }

    /// <summary>How far the layer counts before the game says otherwise, 0..1.</summary>
    public float Weight { get; }

    /// <summary>The first state is the one in which a body starts.</summary>
    public IReadOnlyList<AnimatorState> States => states;

    internal ulong Mask { get; }

    internal List<Transition> FromAny => fromAny;

    public AnimatorState Add(string name, Motion motion, float speed = 1f, bool startsAnywhere = false, string? speedParameter = null)
    {
        var state = new AnimatorState(this, name, motion, speed) { StartsAnywhere = startsAnywhere, SpeedParameter = speedParameter };
        if (!byHash.TryAdd(state.NameHash, state) || !byHash.TryAdd(state.FullPathHash, state))
            throw new ArgumentException($"The layer '{Name}' already has a state '{name}'.");
        states.Add(state);
        return state;
    }

    /// <summary>Enters a state from whichever is playing, also in the middle of a fade, but never from itself.</summary>
    public void FromAnyTo(AnimatorState state, float fade, params Condition[] when) => fromAny.Add(new Transition(state, fade, 0f, when));

    /// <summary>A state by the hash of its name or of its full path.</summary>
    public AnimatorState? Find(int hash) => byHash.GetValueOrDefault(hash);
}
