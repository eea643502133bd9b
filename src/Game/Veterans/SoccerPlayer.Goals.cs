using System.Numerics;

namespace Whistlemark.Veterans;

// After a goal: some have a party, the others go back for the kick-off.
public sealed partial class SoccerPlayer
{
    /// <summary>Joy gives wings, and everybody wants to go on.</summary>
    private const float GoalSpeed = 6.3f;

    /// <summary>Throws his arms up, wherever he is.</summary>
    public void CelebrateGoal() => Animator.SetTrigger("Celebrate");

    private IEnumerator<Wait> CelebrateRoutine()
    {
        while (!legs.RunTo(HomeCelebrationPoint1.Position, GoalSpeed)) yield return Wait.Frame;
        CelebrateGoal();
        yield return Wait.Seconds(2f);
        var way = GoBack(InitialPosition);
        while (way.MoveNext()) yield return way.Current;
    }

    /// <summary>Whoever is nearest to the ball will kick off, and waits behind it.</summary>
    private IEnumerator<Wait> ReturnRoutine()
    {
        var behindBall = Vector3.UnitZ * (isHomeTeamPlayer ? -0.7f : 0.7f);
        return GoBack(IsClosestTeammateToBall() ? OldGround.KickOffSpot + behindBall : InitialPosition);
    }

    private IEnumerator<Wait> GoBack(Vector3 place)
    {
        while (Vector3.Distance(Ball.Position, OldGround.KickOffSpot) <= KickedOff && !legs.RunTo(place, GoalSpeed)) yield return Wait.Frame;
        goalScoredForHomeTeam = goalScoredForAwayTeam = isMatchStarted = false;
    }
}
