using System.Numerics;

namespace Whistlemark.Veterans;

// Corners: one takes it, all others wait before the goal.
public sealed partial class SoccerPlayer
{
    /// <summary>Metres: nobody crosses the whole pitch to take a corner.</summary>
    private const float CornerWay = 60f;

    private Vector3? waitingAreaTarget;

    /// <summary>At the next corner he looks for another place.</summary>
    public void ResetWaitingState() => waitingAreaTarget = null;

    /// <summary>The corner is his team's.</summary>
    private bool IsCornerPlayer() => CornerManager.currentCornerTrigger.Contains(isHomeTeamPlayer ? "hometeam" : "awayteam");

    private void PlayCorner()
    {
        if (currentCornerKickTaker is null && IsCornerPlayer() && ToBall < CornerWay && IsClosestTeammateToBall()) errand = StartSequence(PerformCornerKick());
        else MoveToWaitingArea();
    }

    private void MoveToWaitingArea()
    {
        waitingAreaTarget ??= new Vector3(Chance.Range(190f, 230f), OldGround.GroundHeight,
            CornerManager.currentCornerTrigger.Contains("awayteam") ? Chance.Range(98f, 115f) : Chance.Range(175f, 195f));
        if (legs.RunTo(waitingAreaTarget.Value, RunningSpeed, within: 1.2f)) legs.Watch(Ball.Position);
    }

    private IEnumerator<Wait> PerformCornerKick()
    {
        const float RunUp = 3.7f, AtBall = 0.6f;
        currentCornerKickTaker = this;
        while (!legs.RunTo(Ball.Position, RunningSpeed, within: AtBall)) yield return Wait.Frame;
        var back = (Transform.Position - GoalTransform.Position).Flat().NormalizedOrZero() * RunUp;
        for (var place = Ball.Position + back; !legs.RunTo(place, RunningSpeed, within: 0.2f); legs.Watch(Ball.Position)) yield return Wait.Frame;
        for (double turned = GameTime.Now + 0.4; GameTime.Now < turned; legs.Watch(Ball.Position)) yield return Wait.Frame;

        // One arm up: it comes.
        Animator.SetTrigger("CornerIdle");
        yield return Wait.Seconds(3.5f);
        while (!legs.RunTo(Ball.Position, RunningSpeed, within: AtBall)) yield return Wait.Frame;
        PlayLeg("Shot Right");
        yield return Wait.Seconds(0.13f);
        HighPass();
        currentCornerKickTaker = null;
        CornerManager.ForgetCorner();
    }

    /// <summary>Over the head of the nearest mate into the middle.</summary>
    private void HighPass()
    {
        if (all.Where(IsMate).MinBy(mate => mate.ToBall) is not { } mate) return;
        var direction = (mate.Transform.Position - Ball.Position).NormalizedOrZero() + Vector3.UnitY * 0.8f;
        Ball.IsKinematic = false;
        Kick(direction.NormalizedOrZero() * (passForce / Ball.Mass), isShot: false);
    }
}
