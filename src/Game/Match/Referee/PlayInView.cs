using System.Numerics;

namespace Whistlemark.Match;

/// <summary>
/// What the cameras outside look at: between the referee and the ball, so that both are in the picture. Is the ball too far
/// away for that, it stays and he leaves: a goal must not fall where nobody looks.
/// </summary>
[RunOrder(MatchOrder.Screens)]
public sealed class PlayInView : Component
{
    private Vector3 lastBall, ahead;

    public required Transform Referee { get; init; }

    public required Transform Ball { get; init; }

    /// <summary>Where more goes on than at the ball: after a goal it lies on its spot, and the scorers dance.</summary>
    public Func<Vector3?>? Elsewhere { get; init; }

    /// <summary>Where the referee is to walk. Until he is there nobody plays, and he must see himself on his way.</summary>
    public Func<Vector3?>? Errand { get; set; }

    /// <summary>While he has a way to find and play goes on, both are shown however far apart they are.</summary>
    public Func<bool>? KeepsBoth { get; set; }

    /// <summary>Metres between the two up to which both are shown.</summary>
    public float farthest = 40f;

    /// <summary>Metres a second of a ball that the cameras turn after too late: a shot was in the goal before the goal was in the picture.</summary>
    public float tooFast = 10f;

    /// <summary>Seconds that they look ahead of such a ball.</summary>
    public float lookAhead = 0.3f;

    /// <summary>On the ground, from one end of what is shown to the other.</summary>
    public Vector3 Span { get; private set; }

    protected override void OnCreate()
    {
        lastBall = Ball.Position;
        Follow();
    }

    protected override void OnUpdate() => Follow();

    private void Follow()
    {
        if (Errand?.Invoke() is { } errand)
        {
            var path = (errand - Referee.Position).Flat();
            Span = path * (farthest / MathF.Max(path.Length(), farthest));
            Transform.Position = Referee.Position + Span / 2f;
            return;
        }

        var elsewhere = Elsewhere?.Invoke();
        var way = ((elsewhere ?? Ball.Position + LookAhead()) - Referee.Position).Flat();
        float length = way.Length();
        // Too far from the ball he leaves the picture, but it keeps his side of it: there play goes on. Who dances is shown from close by.
        Span = length <= farthest || KeepsBoth?.Invoke() == true ? way : elsewhere is null ? way * (farthest / length) : Vector3.Zero;
        Transform.Position = Referee.Position + way - Span / 2f;
    }

    private Vector3 LookAhead()
    {
        const float Fastest = 40f, Noticing = 6f;
        var flown = (Ball.Position - lastBall).Flat();
        lastBall = Ball.Position;
        // Put down somewhere else it hasn't flown.
        float speed = flown.Length() > Fastest * GameTime.Delta ? 0f : flown.Length() / MathF.Max(GameTime.Delta, 0.001f);
        var wanted = flown.NormalizedOrZero() * (MathF.Max(speed - tooFast, 0f) * lookAhead);
        return ahead = Vector3.Lerp(ahead, wanted, 1f - MathF.Exp(-Noticing * GameTime.Delta));
    }
}
