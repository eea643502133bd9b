using System.Numerics;
using Whistlemark.Art.Stadium;

namespace Whistlemark.Refereeing;

/// <summary>
/// Tells from the ball's place alone whether it is in play, in a goal or over a line. Metres; bounds belong to their
/// zone.
/// </summary>
public sealed record BallZones
{
    public float tacZMin { get; init; } = Pitch.GoalLineA;
    public float tacZMax { get; init; } = Pitch.GoalLineB;
    public float tacRightXMin { get; init; } = Pitch.Right;
    public float tacLeftXMax { get; init; } = Pitch.Left;

    public float goalB_xMin { get; init; } = -3.62f;
    public float goalB_xMax { get; init; } = 3.64f;
    public float goalB_yMin { get; init; } = 0.215f;
    public float goalB_yMax { get; init; } = 2.5f;

    /// <summary>Here the whole ball is behind the line.</summary>
    public float goalB_zMin { get; init; } = 6.3f;

    public float goalB_zMax { get; init; } = 8.41f;
    public float goalA_zThreshold { get; init; } = -103.15f;

    /// <summary>Both goals are equally deep.</summary>
    public float goalA_zBackThreshold => goalA_zThreshold - MathF.Abs(goalB_zMax - goalB_zMin);

    public bool IsInField(Vector3 ball) => ball.Z >= tacZMin && ball.Z <= tacZMax && ball.X >= tacLeftXMax && ball.X <= tacRightXMin;

    /// <summary>Goals first, then goal lines, then touchlines. The goal lines reach past the corner flags.</summary>
    public DecisionType Judge(Vector3 ball)
    {
        bool mouth = ball.X >= goalB_xMin && ball.X <= goalB_xMax && ball.Y >= goalB_yMin && ball.Y <= goalB_yMax;
        if (mouth && ball.Z >= goalB_zMin && ball.Z <= goalB_zMax) return DecisionType.GoalB_Goal;
        if (mouth && ball.Z >= goalA_zBackThreshold && ball.Z <= goalA_zThreshold) return DecisionType.GoalA_Goal;
        if (ball.Z > goalB_zMin) return DecisionType.GoalB_Corner;
        if (ball.Z < goalA_zThreshold) return DecisionType.GoalA_Corner;
        bool between = ball.Z >= tacZMin && ball.Z <= tacZMax;
        return between && (ball.X > tacRightXMin || ball.X < tacLeftXMax) ? DecisionType.ThrowIn : DecisionType.None;
    }

    /// <summary>For a ball that lies dead on the edge, where no zone claims it.</summary>
    public DecisionType JudgeAtRest(Vector3 ball)
    {
        var judged = Judge(ball);
        if (judged != DecisionType.None || IsInField(ball)) return judged;
        return ball.Z > tacZMax ? DecisionType.GoalB_Corner : DecisionType.GoalA_Corner;
    }
}
