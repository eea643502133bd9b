using Whistlemark.Engine.Animation;

namespace Whistlemark.Players;

/// <summary>Shows with his arms what somebody thinks of a card, whatever his legs do.</summary>
internal static class UpperBodyGesture
{
    private const string Layer = "Yellow React Upper Body", Nothing = "YellowReactEmpty", Booked = "isYellowReact";
    private const float Fade = 0.12f;

    /// <summary>What a footballer may say with his hands.</summary>
    public static readonly string[] All =
    [
        "Clapping Upper Body", "Angry Gesture", "Dismissing Gesture", "Shake Fist", "Standing Arguing", "Waving", "Pointing Forward", "Yelling",
    ];

    public static IEnumerator<Wait> Play(Animator animator, string gesture)
    {
        int layer = animator.LayerIndex(Layer);
        animator.SetLayerWeight(layer, 1f);
        animator.CrossFade(gesture, Fade, layer);
        yield return Wait.Frame;
        yield return Wait.Seconds(0.95f * (animator.NextState(layer) is { Exists: true } next ? next : animator.CurrentState(layer)).Length);
        animator.CrossFade(Nothing, Fade, layer);
        yield return Wait.Seconds(Fade);
        End(animator);
    }

    /// <summary>A short answer to a yellow card.</summary>
    public static IEnumerator<Wait> TakeBooking(Animator animator, float seconds)
    {
        animator.SetLayerWeight(animator.LayerIndex(Layer), 1f);
        animator.SetBool(Booked, true);
        yield return Wait.Seconds(seconds - Fade);
        animator.SetBool(Booked, false);
        yield return Wait.Seconds(Fade);
        End(animator);
    }

    public static void End(Animator animator)
    {
        animator.SetBool(Booked, false);
        int layer = animator.LayerIndex(Layer);
        animator.CrossFade(Nothing, 0f, layer);
        animator.SetLayerWeight(layer, 0f);
    }
}
