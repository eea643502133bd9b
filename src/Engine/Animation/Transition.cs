namespace Whistlemark.Engine.Animation;

/// <summary>Something that must hold for a transition.</summary>
public sealed record Condition(string Parameter, ParameterType Type, Func<float, bool> Holds)
{
    public static Condition On(string boolean) => new(boolean, ParameterType.Bool, static value => value != 0f);

    public static Condition Off(string boolean) => new(boolean, ParameterType.Bool, static value => value == 0f);

    /// <summary>The trigger has been pulled; taking the transition uses it up.</summary>
    public static Condition Pulled(string trigger) => new(trigger, ParameterType.Trigger, static value => value != 0f);

    public static Condition Above(string number, float limit) => new(number, ParameterType.Float, value => value > limit);

    public static Condition Below(string number, float limit) => new(number, ParameterType.Float, value => value < limit);
}

/// <summary>A way from one state to another that is taken by itself.</summary>
/// <param name="Fade">Seconds in which the new state takes over.</param>
/// <param name="From">Part of the old state that must have been played, 1 = all of it; 0 for at any time.</param>
internal sealed record Transition(AnimatorState To, float Fade, float From, Condition[] Conditions)
{
    /// <summary>Where the conditions' parameters stand in the controller.</summary>
    public int[] Indices { get; } = new int[Conditions.Length];

    public bool IsOpen(double place, ParameterValues parameters)
    {
        if (place < From) return false;
        for (int i = 0; i < Conditions.Length; i++)
            if (!Conditions[i].Holds(parameters[Indices[i]])) return false;
        return true;
    }

    public void UseUpTriggers(ParameterValues parameters)
    {
        for (int i = 0; i < Conditions.Length; i++)
            if (Conditions[i].Type == ParameterType.Trigger) parameters[Indices[i]] = 0f;
    }
}
