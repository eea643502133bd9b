using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Refereeing;

public enum CardType
{
    Yellow = 0,
    Red = 1,
}

/// <summary>
/// How many cards the referee may show in this half. People who respect him let him show more. Every half begins anew,
/// because it is a scene of its own.
/// </summary>
public sealed class CardAllowance : Component
{
    private readonly int[] limits = new int[2], used = new int[2];

    public CardPocket? pocket;

    /// <summary>What is bought comes as so many cards of each colour.</summary>
    public int cardLimitRewardCountPerType = 2;

    /// <summary>Yellow and red cards for a level of the authority upgrade.</summary>
    public static (int Yellow, int Red) OfAuthority(int level) => level switch
    {
        <= 10 => (4, 2),
        <= 30 => (5, 3),
        <= 50 => (7, 4),
        <= 80 => (10, 5),
        _ => (12, 6),
    };

    public int LimitOf(CardType card) => limits[(int)card];

    public int UsedOf(CardType card) => used[(int)card];

    public bool HasLeft(CardType card) => used[(int)card] < limits[(int)card];

    public void Use(CardType card)
    {
        used[(int)card]++;
        ShowPocket();
    }

    public void GiveBack(CardType card)
    {
        used[(int)card] = Math.Max(0, used[(int)card] - 1);
        ShowPocket();
    }

    /// <summary>More of both colours until the half ends.</summary>
    public void Restock()
    {
        limits[0] += cardLimitRewardCountPerType;
        limits[1] += cardLimitRewardCountPerType;
        ShowPocket();
        Log.Debug($"[CardLimitPopup] Current-half reward granted. +{cardLimitRewardCountPerType} yellow / +{cardLimitRewardCountPerType} red.", this);
    }

    protected override void OnCreate()
    {
        (limits[0], limits[1]) = OfAuthority(RefereeData.Load().upgrades.authorityLevel);
        ShowPocket();
    }

    private void ShowPocket()
    {
        if (!pocket.IsAlive()) return;
        (pocket.YellowLimit, pocket.RedLimit) = (limits[0], limits[1]);
        (pocket.YellowLeft, pocket.RedLeft) = (Math.Max(0, limits[0] - used[0]), Math.Max(0, limits[1] - used[1]));
    }
}
