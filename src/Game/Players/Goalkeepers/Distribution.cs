using System.Numerics;
using Whistlemark.Art.Stadium;

namespace Whistlemark.Players;

/// <summary>Gets behind a loose ball near his goal and plays it on, with his foot or out of his hands.</summary>
internal sealed class Distribution(AIGoalkeeperController keeper)
{
    private Step step;
    private double passAtTime, nextHandThrow;

    private enum Step
    {
        None,
        Align,
        Approach,
        Play,
    }

    public bool IsOn => step != Step.None;

    /// <summary>While he kicks or throws he stands where he is.</summary>
    public bool HoldsStill => step == Step.Play;

    private KeeperPossessionValues Values => keeper.values.Possession;

    public bool TryTakeBall()
    {
        if (Vectors.FlatDistance(keeper.Position, keeper.Ball) > Values.takePossessionDist || keeper.Ball.Y >= Values.HighestBallToTake) return false;
        step = Step.Align;
        return true;
    }

    /// <summary>The ball is in his hands already.</summary>
    public void BeginWithBall() => Play();

    public void Stop()
    {
        if (step == Step.Play) keeper.aiDivereKick.OrNone()?.CancelGoalkeeperAction();
        step = Step.None;
    }

    public void Update()
    {
        if (step == Step.Play)
        {
            if (keeper.aiDivereKick is { IsDestroyed: false, IsPlayingFromGoal: true }) keeper.ShowMovement(Vector3.Zero);
            else Finish();
        }
        else if (IsOutOfReach()) keeper.GiveUpBall("the ball got away from him");
        else if (step == Step.Align) Align();
        else Approach();
    }

    private void Align()
    {
        var place = BehindBall(Values.possessBackOffset);
        keeper.SetKeeperDestination(place);
        if (Vectors.FlatDistance(keeper.Position, place) > Values.possessAlignTol) return;
        passAtTime = GameTime.Now + Values.possessionTimeout;
        step = Step.Approach;
    }

    private void Approach()
    {
        bool isAtBall = Vectors.FlatDistance(keeper.Position, keeper.Ball) <= Values.minPassDistance;
        if (!isAtBall && GameTime.Now < passAtTime)
        {
            keeper.SetKeeperDestination(BehindBall(Values.approachBehindOffsetWhilePassing));
            return;
        }

        if (keeper.aiDivereKick.OrNone() is not { } feet) step = Step.None;
        else if (isAtBall && ShouldUseHandDistribution() && feet.TryPerformGoalkeeperHandThrow())
        {
            nextHandThrow = GameTime.Now + Values.handDistributionCooldown;
            Play();
        }
        else if (feet.PerformGoalkeeperPass()) Play();
        else step = Step.Align;
    }

    private void Play()
    {
        keeper.Halt();
        step = Step.Play;
    }

    private void Finish()
    {
        step = Step.None;
        keeper.LeaveBall();
    }

    /// <summary>On the line from the other goal through the ball, but never behind his own: there a post may stand between him and the ball.</summary>
    private Vector3 BehindBall(float offset)
    {
        var ahead = keeper.opponentGoal.IsAlive() ? keeper.opponentGoal.Transform.Position - keeper.Ball : keeper.HomeFacingDirection;
        var place = keeper.Ball - ahead.Flat().NormalizedOrZero() * offset;
        return place with { Z = Math.Clamp(place.Z, Pitch.GoalLineA + Values.RoomAtGoalLine, Pitch.GoalLineB - Values.RoomAtGoalLine) };
    }

    private bool IsOutOfReach() =>
        Vector3.Distance(keeper.Position, keeper.Ball) >= Values.possessionBailDistanceFromKeeper
        || Vectors.FlatDistance(keeper.HomePosition, keeper.Ball) >= Values.possessionBailDistanceFromHome;

    private bool ShouldUseHandDistribution() =>
        GameTime.Now >= nextHandThrow && keeper.Ball.Y - keeper.Position.Y <= Values.handDistributionMaxBallHeight
        && Vectors.FlatDistance(keeper.HomePosition, keeper.Ball) <= Values.handDistributionMaxDistanceFromHome
        && keeper.BallVelocity.Length() <= Values.handDistributionMaxBallSpeed && Chance.Happens(Values.handDistributionChance);
}
