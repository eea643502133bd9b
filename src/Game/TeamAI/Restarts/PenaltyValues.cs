namespace Whistlemark.TeamAI;

/// <summary>Where the others wait while a penalty is taken: in two rows behind the ball. Metres.</summary>
public sealed record PenaltyValues
{
    public float penaltyExcludeRadius { get; init; } = 9.15f;
    public float penaltyLineUpExtra { get; init; } = 1.75f;
    public float penaltyLineSpacing { get; init; } = 1.25f;
    public float penaltyArriveDist { get; init; } = 0.45f;

    /// <summary>The row of the team that doesn't shoot stands this much further back.</summary>
    public float penaltyOpponentRowBack { get; init; } = 1.25f;
}
