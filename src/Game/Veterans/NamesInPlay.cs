using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>Shows only the names that matter now: who is at the ball, and who would be shown a card.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class NamesInPlay : Component
{
    /// <summary>Metres from the referee and from the ball.</summary>
    private const float Near = 9f, AtBall = 3f;

    private const float FadePerSecond = 4f;

    public required Referee Referee { get; init; }

    public required Transform Ball { get; init; }

    protected override void OnUpdate()
    {
        var meant = Referee.FindClosestSoccerPlayer();
        var player = SoccerPlayer.All.MinBy(player => Vector3.DistanceSquared(player.Transform.Position, Ball.Position));
        foreach (var other in SoccerPlayer.All)
        {
            bool shows = (other == meant && Vector3.Distance(other.Transform.Position, Referee.Transform.Position) < Near)
                || (other == player && Vector3.Distance(other.Transform.Position, Ball.Position) < AtBall);
            if (other.NameLabel is WorldLabel label) label.Alpha = Scalars.MoveTowards(label.Alpha, shows ? 1f : 0f, FadePerSecond * GameTime.RealDelta);
        }
    }
}
