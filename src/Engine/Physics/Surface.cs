namespace Whistlemark.Engine.Physics;

/// <summary>How a ball leaves what it hits.</summary>
/// <param name="Bounce">Share of the speed against the surface that comes back, 0 to 1.</param>
/// <param name="Friction">How much the surface holds back what slides along it.</param>
public readonly record struct Surface(float Bounce, float Friction)
{
    public static readonly Surface Default = new(0.3f, 0.4f);

    /// <summary>
    /// A moving surface makes a ball no faster than this, unless it already was: a body that gives way,
    /// such as catching hands, does not bat the ball away.
    /// </summary>
    public float FastestPush { get; init; } = float.PositiveInfinity;
}
