namespace Whistlemark.Engine.Physics;

/// <summary>Moves the ball, reports what touches what and answers questions about shapes.</summary>
public static class PhysicsWorld
{
    internal static void Step(float seconds) { }
}
