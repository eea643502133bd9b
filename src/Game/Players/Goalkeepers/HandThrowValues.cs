namespace Whistlemark.Players;

/// <summary>How a goalkeeper picks up the ball and throws it. Metres, seconds, metres a second.</summary>
public sealed record HandThrowValues
{
    /// <summary>From bending down to having the ball in his hands, and to letting it go.</summary>
    public float goalkeeperScoopAttachDelay { get; init; } = 2.18f;
    public float goalkeeperScoopReleaseDelay { get; init; } = 3.2f;
    public float goalkeeperHandThrowAgentHoldExtra { get; init; } = 0.2f;

    /// <summary>A ball that is faster, and no higher, he stops with his foot first, and how long that takes.</summary>
    public float RollsFrom { get; init; } = 0.5f;
    public float HighestForFoot { get; init; } = 0.5f;
    public float StopSeconds { get; init; } = 0.18f;

    /// <summary>So far before him his hands meet the ball. It rolls there so fast for each metre, and changes its speed so much in a second.</summary>
    public float ScoopAhead { get; init; } = 0.8f;
    public float DrawsBall { get; init; } = 4f;
    public float StopsBall { get; init; } = 25f;

    /// <summary>How long he holds a shot that he has caught before he gets ready to play it.</summary>
    public float HoldSeconds { get; init; } = 0.9f;

    /// <summary>He takes his time over it.</summary>
    public float goalkeeperScoopAnimatorSpeed { get; init; } = 0.8f;

    /// <summary>A short throw and the longest; between them both grow with the distance.</summary>
    public float ShortDistance { get; init; } = 12f;
    public float goalkeeperHandThrowSpeed { get; init; } = 18f;
    public float goalkeeperHandThrowLift { get; init; } = 4.5f;
    public float goalkeeperHandThrowMaxDistance { get; init; } = 42f;
    public float goalkeeperHandThrowSpeedMax { get; init; } = 24f;
    public float goalkeeperHandThrowLiftMax { get; init; } = 7f;

    // Whom he throws to.
    public float goalkeeperHandThrowPreferredMinTargetDistance { get; init; } = 18f;
    public float goalkeeperHandThrowPreferredMaxTargetDistance { get; init; } = 45f;
    public float goalkeeperHandThrowIdealTargetDistance { get; init; } = 32f;
    public float goalkeeperHandThrowForwardScoreWeight { get; init; } = 16f;
    public float goalkeeperHandThrowDistanceScoreWeight { get; init; } = 10f;
    public float goalkeeperHandThrowRunForwardScoreWeight { get; init; } = 8f;
}
