namespace Whistlemark.TeamAI;

/// <summary>The wall against a free kick. Metres.</summary>
public sealed record WallValues
{
    /// <summary>More men the nearer the wall is to the goal; off, always the fixed number.</summary>
    public bool wallCountByDistance { get; init; } = true;
    public int wallPlayerCount { get; init; } = 4;
    public float wallDistFor5 { get; init; } = 22f;
    public float wallDistFor4 { get; init; } = 26f;
    public float wallDistFor3 { get; init; } = 30f;
    public float wallDistFor2 { get; init; } = 35f;

    public float wallSpacing { get; init; } = 1.05f;
    public float wallArriveDist { get; init; } = 0.45f;
    public float wallDistanceFromBall { get; init; } = 9.15f;
}
