namespace Whistlemark.Engine.Animation;

/// <summary>Advances every animator and poses its skeleton, with or without a window.</summary>
public static class AnimationWorld
{
    private static readonly List<Animator> animators = [];

    internal static void Step(float seconds)
    {
        for (int i = 0; i < animators.Count; i++) animators[i].Evaluate(seconds);
    }

    internal static void Join(Animator animator) => animators.Add(animator);

    internal static void Leave(Animator animator) => animators.Remove(animator);
}
