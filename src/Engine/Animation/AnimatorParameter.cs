namespace Whistlemark.Engine.Animation;

/// <summary>The numbers are those that recordings store.</summary>
public enum ParameterType
{
    Float = 1,
    Int = 3,
    Bool = 4,
    Trigger = 9,
}

/// <summary>A value by which the game steers an animator. A bool and a trigger may share a name.</summary>
/// <param name="Easing">Seconds that motions take to follow a float, so that a player who stops dead doesn't freeze.</param>
public sealed record AnimatorParameter(string Name, ParameterType Type, float Easing = 0f)
{
    public int NameHash { get; } = Animation.NameHash.Of(Name);
}
