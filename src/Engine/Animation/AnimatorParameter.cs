namespace Whistlemark.Engine.Animation;

/// <summary>The numbers are those that recordings store.</summary>
public enum ParameterType
{
    Float = 1,
    Int = 3,
    Bool = 4,
    Trigger = 9,
}

/// <summary>What an animator finds out by itself about the way its object moves.</summary>
public enum Movement
{
    None,

    /// <summary>Metres a second forward, and to the right.</summary>
    Ahead,
    Aside,

    /// <summary>Degrees a second to the right.</summary>
    Turn,
}

/// <summary>A value by which the game steers an animator. A bool and a trigger may share a name.</summary>
/// <param name="Easing">Seconds that motions take to follow a float, so that a player who stops dead doesn't freeze.</param>
/// <param name="Measures">What the animator writes into the float at each step, if anything.</param>
public sealed record AnimatorParameter(string Name, ParameterType Type, float Easing = 0f, Movement Measures = Movement.None)
{
    public int NameHash { get; } = Animation.NameHash.Of(Name);
}
