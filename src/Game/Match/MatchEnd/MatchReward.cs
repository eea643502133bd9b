namespace Whistlemark.Match;

/// <summary>What a match brought the referee.</summary>
public readonly record struct MatchReward(float Rating, int Experience, int Coins)
{
    /// <summary>How many offers the referee had accepted, how many the match has met, and what those paid on top.</summary>
    public (int Accepted, int Met, int Coins) Offers { get; init; }

    /// <summary>Every card costs: a referee whom nobody notices is a ten.</summary>
    public static MatchReward For(int yellowCards, int redCards)
    {
        float raw = Math.Clamp(10f - 0.4f * (yellowCards + 2 * redCards), 4f, 10f);
        float rating = MathF.Round(raw * 2f, MidpointRounding.ToEven) / 2f;
        int experience = (int)MathF.Round(rating * 10f, MidpointRounding.ToEven);
        return new MatchReward(rating, experience, experience + 100);
    }
}
