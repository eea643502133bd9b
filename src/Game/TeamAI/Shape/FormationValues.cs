namespace Whistlemark.TeamAI;

/// <summary>Which place in the formation a player has, read from where he stands at kick-off.</summary>
public sealed record FormationValues
{
    /// <summary>Shares of the way to the other goal up to which he is a back, and a midfielder.</summary>
    public float backLineDepthThreshold { get; init; } = 0.23f;
    public float midfieldDepthThreshold { get; init; } = 0.58f;

    /// <summary>Share of half the width beyond which he plays on a wing.</summary>
    public float sideGroupThreshold { get; init; } = 0.2f;
}
