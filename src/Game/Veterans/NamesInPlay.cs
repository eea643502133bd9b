using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>Shows only the names that matter now: who is at the ball, and who would be or is shown a card.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class NamesInPlay : Component
{
    /// <summary>Metres from the referee and from the ball.</summary>
    private const float Near = 9f, AtBall = 3f;

    private const float FadePerSecond = 4f;

    private readonly List<WorldLabel> names = [];

    public required Referee Referee { get; init; }

    public required Transform Ball { get; init; }

    protected override void OnFirstFrame()
    {
        SceneManager.FindAll(names);
        foreach (var name in names) name.Alpha = 0f;
    }

    protected override void OnUpdate()
    {
        var meant = Referee.FindClosestSoccerPlayer()?.NameLabel;
        var player = names.MinBy(name => Vectors.FlatDistanceSquared(name.Transform.Position, Ball.Position));
        foreach (var name in names)
        {
            bool shows = name == Referee.ShownTo || (name == meant && IsNear(name, Referee.Transform, Near)) || (name == player && IsNear(name, Ball, AtBall));
            name.Alpha = Scalars.MoveTowards(name.Alpha, shows ? 1f : 0f, FadePerSecond * GameTime.RealDelta);
        }
    }

    private static bool IsNear(WorldLabel name, Transform other, float metres) => Vectors.FlatDistance(name.Transform.Position, other.Position) < metres;
}
