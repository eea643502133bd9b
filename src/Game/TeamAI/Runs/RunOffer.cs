using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>The best run found so far, for one player or for several.</summary>
internal struct RunOffer(float leastScore)
{
    public float Score { get; private set; } = leastScore;

    public AIPlayerController? Player { get; private set; }

    public FootballMovementIntent Intent { get; private set; }

    public Vector3 Target { get; private set; }

    /// <summary>The teammate for whom he runs.</summary>
    public AIPlayerController? Mate { get; private set; }

    public float Duration { get; private set; }

    /// <summary>Takes a run if it is better than what is there. A little variety decides between equals.</summary>
    public void Consider(AIPlayerController player, int number, FootballMovementIntent intent, Vector3 target, AIPlayerController? mate,
        float duration, float score)
    {
        score += 0.08f * Variation.Of((int)intent * 101 + number * 31);
        if (score <= Score) return;
        (Score, Player, Intent, Target, Mate, Duration) = (score, player, intent, target, mate, duration);
    }
}
