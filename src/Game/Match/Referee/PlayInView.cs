namespace Whistlemark.Match;

/// <summary>
/// What the cameras outside look at: between the referee and the ball, so that both are in the picture. Is the ball too far
/// away for that, it stays and he leaves: a goal must not fall where nobody looks.
/// </summary>
[RunOrder(MatchOrder.Screens)]
public sealed class PlayInView : Component
{
    public required Transform Referee { get; init; }

    public required Transform Ball { get; init; }

    /// <summary>Metres between the two up to which both are shown.</summary>
    public float farthest = 40f;

    /// <summary>Metres between them, as far as they are shown.</summary>
    public float Apart { get; private set; }

    protected override void OnCreate() => Follow();

    protected override void OnUpdate() => Follow();

    private void Follow()
    {
        var way = (Ball.Position - Referee.Position).Flat();
        float length = way.Length();
        Apart = MathF.Min(length, farthest);
        Transform.Position = Referee.Position + way.NormalizedOrZero() * (length - Apart / 2f);
    }
}
