namespace Whistlemark.Engine.Animation;

/// <summary>Advances every animator and poses its skeleton, with or without a window.</summary>
public static class AnimationWorld
{
    internal static void Step(float seconds) { }
}
