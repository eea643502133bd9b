using Whistlemark.Dialogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Match;

namespace Whistlemark.TeamAI;

/// <summary>The referee's arm that sends protesters away. Each further one keeps it up a little longer.</summary>
internal sealed class RefereeGesture(TeamAIManager manager)
{
    private ArmTalk? gesture;
    private Sequence? holding;
    private double until;

    private ReactionValues Values => manager.reactionValues;

    public void Play(SceneObject referee)
    {
        until = GameTime.PlayNow + MathF.Max(0.1f, Values.refereeDismissProtestDuration);
        if (gesture is not null) return;
        var animator = referee.Get<DivereComponents>()?.divereAnimator.OrNone() ?? referee.GetInChildren<Animator>(includeInactive: true);
        gesture = ArmTalk.Begin(animator, Values.refereeDismissProtestStateName, Values.foulProtestCrossFadeDuration);
        if (gesture is not null) holding = manager.StartSequence(Hold());
    }

    public void Stop()
    {
        manager.StopSequence(holding);
        gesture?.End(Values.foulProtestCrossFadeDuration);
        gesture = null;
    }

    private IEnumerator<Wait> Hold()
    {
        while (GameTime.PlayNow < until) yield return Wait.Frame;
        gesture?.End(Values.foulProtestCrossFadeDuration);
        gesture = null;
    }
}
