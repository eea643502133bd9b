namespace Whistlemark.Engine.Animation;

/// <summary>Everything that a kind of person can do, and how one thing leads to another. Shared by all who move alike.</summary>
public sealed class AnimatorController
{
    private readonly List<AnimatorParameter> parameters = [];
    private readonly List<AnimatorLayer> layers = [];
    private readonly Dictionary<(int NameHash, ParameterType Type), int> indices = [];
    private bool[] conditions = [];
    private bool ready;

    public AnimatorController(string name) => Name = name;

    public string Name { get; }

    public IReadOnlyList<AnimatorParameter> Parameters => parameters;

    public IReadOnlyList<AnimatorLayer> Layers => layers;

    /// <summary>Where the parameters stand into which animators write how their objects move.</summary>
    internal List<int> Measured { get; } = [];

    public AnimatorController With(ParameterType type, params string[] names)
    {
        foreach (string name in names) With(new AnimatorParameter(name, type));
        return this;
    }

    public AnimatorController With(AnimatorParameter parameter)
    {
        if (ready) throw new InvalidOperationException($"'{Name}' is in use; it can't get the parameter '{parameter.Name}' any more.");
        if (!indices.TryAdd((parameter.NameHash, parameter.Type), parameters.Count))
            throw new ArgumentException($"'{Name}' already has the {parameter.Type} '{parameter.Name}'.");
        if (parameter.Measures != Movement.None) Measured.Add(parameters.Count);
        parameters.Add(parameter);
        return this;
    }

    public AnimatorLayer AddLayer(string name, BodyMask? mask = null, float weight = 1f)
    {
        var layer = new AnimatorLayer(name, (mask ?? BodyMask.WholeBody).Bits, weight);
        layers.Add(layer);
        return layer;
    }

    /// <summary>Where a parameter stands in the list; -1 when there is none of that name and type.</summary>
    public int IndexOf(int nameHash, ParameterType type) => indices.GetValueOrDefault((nameHash, type), -1);

    public int IndexOf(string name, ParameterType type) => IndexOf(NameHash.Of(name), type);

    /// <summary>Whether a way between two states depends on the parameter.</summary>
    internal bool IsCondition(int index) => conditions[index];

    /// <summary>Resolves what the transitions ask for. A name that nobody declared is an error of the controller.</summary>
    internal void MakeReady()
    {
        if (ready) return;
        conditions = new bool[parameters.Count];
        foreach (var layer in layers)
        {
            foreach (var transition in layer.FromAny) Resolve(transition);
            foreach (var state in layer.States)
            {
                foreach (var transition in state.Transitions) Resolve(transition);
                if (state.SpeedParameter is { } speed) state.SpeedIndex = Require(speed, ParameterType.Float, state);
            }
        }

        ready = true;
    }

    private void Resolve(Transition transition)
    {
        for (int i = 0; i < transition.Conditions.Length; i++)
        {
            transition.Indices[i] = Require(transition.Conditions[i].Parameter, transition.Conditions[i].Type, transition.To);
            conditions[transition.Indices[i]] = true;
        }
    }

    private int Require(string parameter, ParameterType type, AnimatorState state)
    {
        int index = IndexOf(parameter, type);
        return index >= 0 ? index : throw new InvalidOperationException($"'{Name}' has no {type} '{parameter}', which '{state.Name}' asks for.");
    }
}
