using Whistlemark.Engine.Animation;

namespace Whistlemark.Players;

/// <summary>A booked player shows once what he thinks of it, with his arms, while he plays on.</summary>
internal sealed class YellowReaction(AIPlayerController player)
{
    private const string Layer = "Yellow React Upper Body", Nothing = "YellowReactEmpty";
    private const float Fade = 0.12f;

    private static readonly string[] gestures =
    [
        "Clapping Upper Body", "Angry Gesture", "Dismissing Gesture", "Shake Fist", "Standing Arguing", "Waving", "Pointing Forward", "Yelling",
    ];

    private Sequence? reaction;
    private bool hasReacted;

    public bool IsActive => reaction is { IsDone: false };

    public void Start()
    {
        if (hasReacted || player.animator.OrNone() is not { } animator) return;
        hasReacted = true;
        player.teamAIManager.OrNone()?.CancelFoulProtestForPlayer(player);
        reaction = player.StartSequence(Gesture(animator, animator.LayerIndex(Layer)));
    }

    public void Stop()
    {
        if (!IsActive) return;
        player.StopSequence(reaction);
        End(player.animator!);
    }

    private static IEnumerator<Wait> Gesture(Animator animator, int layer)
    {
        string gesture = Chance.Pick(gestures);
        animator.SetLayerWeight(layer, 1f);
        animator.CrossFade(gesture, Fade, layer);
        yield return Wait.Frame;
        yield return Wait.Seconds(0.95f * (animator.NextState(layer) is { Exists: true } next ? next : animator.CurrentState(layer)).Length);
        animator.CrossFade(Nothing, Fade, layer);
        yield return Wait.Seconds(Fade);
        End(animator);
    }

    private static void End(Animator animator)
    {
        int layer = animator.LayerIndex(Layer);
        animator.CrossFade(Nothing, 0f, layer);
        animator.SetLayerWeight(layer, 0f);
    }
}
