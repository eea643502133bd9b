using System.Numerics;

namespace Whistlemark.Veterans;

// Free kicks and penalties.
public sealed partial class SoccerPlayer
{
    /// <summary>Metres to the goal up to which he shoots.</summary>
    private const float ShotFromFreeKick = 25f;

    /// <summary>Metres that opponents keep away.</summary>
    private const float FreeKickRoom = 9.15f;

    /// <summary>Goes behind the ball and takes the kick.</summary>
    public void PerformFreeKick(Action onComplete) => errand = StartSequence(TakeFreeKick(onComplete));

    private IEnumerator<Wait> TakeFreeKick(Action onComplete)
    {
        // From there to the foot that kicks when he stands.
        const float BehindBall = 0.75f;
        currentFreeKickTaker = this;
        var aim = (GoalTransform.Position - Ball.Position).Flat().NormalizedOrZero();
        while (!legs.RunTo(Ball.Position - aim * BehindBall, RunningSpeed, within: 0.15f)) yield return Wait.Frame;
        for (double ready = GameTime.Now + 1; GameTime.Now < ready;)
        {
            legs.Watch(GoalTransform.Position);
            yield return Wait.Frame;
        }

        var swing = SwingStanding();
        while (swing.MoveNext()) yield return swing.Current;
        Ball.IsKinematic = false;
        if (Vector3.Distance(Transform.Position, GoalTransform.Position) <= ShotFromFreeKick) Shoot();
        else PassBall();
        currentFreeKickTaker = null;
        onComplete();
    }

    /// <summary>Up to the moment at which the foot meets the ball.</summary>
    private IEnumerator<Wait> SwingStanding()
    {
        Animator.SetBool("IsKicking", true);
        yield return Wait.Seconds(0.42f);
        Animator.SetBool("IsKicking", false);
    }

    /// <summary>Everybody watches the ball, and its opponents give it room.</summary>
    private void WaitForFreeKick()
    {
        legs.Watch(Ball.Position);
        if (currentFreeKickTaker is not { } taker || taker.isHomeTeamPlayer == isHomeTeamPlayer) return;
        var away = (Transform.Position - Ball.Position).Flat();
        if (away.Length() < FreeKickRoom) legs.RunTo(Ball.Position + away.NormalizedOrZero() * FreeKickRoom, WalkingSpeed * 1.5f);
    }
}
