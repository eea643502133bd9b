namespace Whistlemark.Engine.Physics;

/// <summary>What a collision call tells: whom the ball or body met, where and how hard.</summary>
public sealed class Collision;
