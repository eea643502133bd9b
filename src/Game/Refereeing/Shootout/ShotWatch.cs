using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Refereeing;

/// <summary>Follows one penalty from the whistle until it is clear what became of the ball.</summary>
public sealed class ShotWatch(RigidBody ball, BallZones zones)
{
    private const float PlayedSpeed = 1f, PlayedDistance = 0.75f;

    /// <summary>Metres from the spot from which on a ball that rests won't go in any more.</summary>
    private const float MissDistance = 8f;

    private const float RestSpeed = 0.2f, RestSeconds = 0.7f;

    /// <summary>Metres between two looks at a fast ball.</summary>
    private const float Stride = 0.1f;

    private const int MostLooks = 60;

    private Vector3 spot, previous;
    private double whistledAt, playedAt, movingAt;

    /// <summary>Game seconds for the run-up, and for the ball.</summary>
    public float runUpSeconds = 30f, shotSeconds = 5f;

    public enum Outcome
    {
        Open,

        /// <summary>The kicker never came: he gets another whistle.</summary>
        NotTaken,
        Goal,
        NoGoal,
    }

    public bool IsPlayed { get; private set; }

    public void Begin()
    {
        IsPlayed = false;
        (spot, previous) = (ball.Position, ball.Position);
        whistledAt = GameTime.Now;
    }

    /// <summary>In place of a look, while the ball that moves is a recorded one.</summary>
    public void Postpone()
    {
        whistledAt += GameTime.Delta;
        playedAt += GameTime.Delta;
        movingAt += GameTime.Delta;
    }

    /// <summary>To be called in each frame after the whistle.</summary>
    public Outcome Look()
    {
        var (from, to) = (previous, ball.Position);
        previous = to;
        float speed = ball.Velocity.Length(), distance = Vector3.Distance(to, spot);
        if (!IsPlayed)
        {
            if (speed < PlayedSpeed && distance < PlayedDistance) return GameTime.Now - whistledAt > runUpSeconds ? Outcome.NotTaken : Outcome.Open;
            IsPlayed = true;
            playedAt = movingAt = GameTime.Now;
        }

        if (HasEnteredGoal(from, to)) return Outcome.Goal;
        if (distance < MissDistance || speed > RestSpeed) movingAt = GameTime.Now;
        bool isOver = zones.Judge(to) != DecisionType.None || GameTime.Now - movingAt >= RestSeconds || GameTime.Now - playedAt >= shotSeconds;
        return isOver ? Outcome.NoGoal : Outcome.Open;
    }

    private bool HasEnteredGoal(Vector3 from, Vector3 to)
    {
        int looks = Math.Clamp((int)MathF.Ceiling(Vector3.Distance(from, to) / Stride), 1, MostLooks);
        for (int i = 0; i <= looks; i++)
            if (zones.Judge(Vector3.Lerp(from, to, i / (float)looks)) == DecisionType.GoalB_Goal) return true;
        return false;
    }
}
