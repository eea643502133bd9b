using Whistlemark.Engine.Animation;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>What somebody's arms say while he talks: the more the angrier he is.</summary>
internal sealed class SpeakerGesture
{
    private const int Angry = 45;
    private const float Fade = 0.25f;
    private static readonly string[] calm = ["Talking", "Standing Arguing", "Waving"], angry = ["Angry Gesture", "Yelling", "Shake Fist"];
    private static readonly string[] coachCalm = ["ReactToPlayer", "Disappointed"], coachAngry = ["Yelling", "Dismissing"];

    private ArmTalk? gesture;

    /// <summary>A new line, a new gesture.</summary>
    public void Say(DialogueActor actor)
    {
        if (actor.Owner.GetInChildren<Animator>() is not { } animator) return;
        bool isAngry = actor.NpcState?.Anger >= Angry;
        if (actor.Role == DialogueActorRole.HeadCoach)
        {
            animator.SetTrigger(Chance.Pick(isAngry ? coachAngry : coachCalm));
            return;
        }

        string state = Chance.Pick(isAngry ? angry : calm);
        if (gesture is null) gesture = ArmTalk.Begin(animator, state, Fade);
        else gesture.Change(state, Fade);
    }

    public void End()
    {
        gesture?.End(Fade);
        gesture = null;
    }
}
