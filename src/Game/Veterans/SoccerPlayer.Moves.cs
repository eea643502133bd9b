using System.Numerics;

namespace Whistlemark.Veterans;

// Where he goes, with the ball and without it.
public sealed partial class SoccerPlayer
{
    /// <summary>Metres from his place at which he runs back to it, and at which he is there.</summary>
    private const float OutOfPlace = 6f, InPlace = 1f;

    private const float WalkingSpeed = 1.7f;

    /// <summary>However slow a dribble has made him, he runs after a ball.</summary>
    private const float SlowestRun = 4.4f;

    /// <summary>How far the teams follow the play, as shares of its way: aside, towards the other goal and back to their own.</summary>
    private const float FollowsAside = 0.3f, FollowsAhead = 0.8f, FollowsBack = 0.3f;

    private bool runsBack;

    private float RunningSpeed => MathF.Max(moveSpeed, SlowestRun);

    /// <summary>Those who lie on the ground or were sent off don't keep a mate from the ball.</summary>
    private bool IsClosestTeammateToBall()
    {
        float own = ToBall;
        foreach (var mate in all)
            if (mate != this && mate.isHomeTeamPlayer == isHomeTeamPlayer && mate.CanPlay && mate.ToBall <= own) return false;
        return true;
    }

    /// <summary>A goalkeeper has the ball or is about to fetch it.</summary>
    private bool IsBallInGoalkeeperZone()
    {
        const float Zone = 2f;
        var ball = Ball.Position;
        return Vector3.Distance(ball, Goalkeeper.Position) <= Zone || Vector3.Distance(ball, Goalkeeper2.Position) <= Zone
            || Vector3.Distance(ball, OldGround.HighGoalKick) < Zone || Vector3.Distance(ball, OldGround.LowGoalKick) < Zone;
    }

    /// <summary>Runs back into his place when he has lost it, and else walks along with the play.</summary>
    private void KeepPlace()
    {
        var shift = MiddlePoint.Position - OldGround.Centre;
        shift *= new Vector3(FollowsAside, 0f, shift.Z > 0f == isHomeTeamPlayer ? FollowsAhead : FollowsBack);
        var place = OldGround.Within(SoccerTargetPoint.Position + shift, margin: 2f);
        float away = Vectors.FlatDistance(Transform.Position, place);
        runsBack = away > (runsBack ? InPlace : OutOfPlace);
        legs.RunTo(place, runsBack ? RunningSpeed : WalkingSpeed, InPlace);
        if (!runsBack) legs.Watch(Ball.Position);
    }

    /// <summary>To where he and the ball will meet.</summary>
    private void RunTowardsBall()
    {
        float soon = MathF.Min(ToBall / RunningSpeed, 1f) * 0.6f;
        legs.RunTo(OldGround.Within(Ball.Position + Ball.Velocity.Flat() * soon, margin: 0f), RunningSpeed, within: 0.35f);
    }
}
