using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Several ways to have the same conversation, so that nobody hears it twice in a row.</summary>
public sealed class MatchDialogueDefinitionPool
{
    public required string PoolId { get; init; }

    /// <summary>How many of the last choices are avoided.</summary>
    public int AntiRepeatHistorySize { get; init; } = 3;

    public MatchDialogueDefinition[] Variants { get; init; } = [];

    public bool HasEligibleVariant(DialogueActorRole role, MatchDialogueInitiationMode mode)
    {
        foreach (var variant in Variants)
            if (IsEligible(variant, role, mode)) return true;
        return false;
    }

    public int CountEligible(DialogueActorRole role, MatchDialogueInitiationMode mode)
    {
        int count = 0;
        foreach (var variant in Variants)
            if (IsEligible(variant, role, mode)) count++;
        return count;
    }

    public static bool IsEligible(MatchDialogueDefinition variant, DialogueActorRole role, MatchDialogueInitiationMode mode) =>
        variant.ActorRole == role && (variant.CanNpcInitiate || mode != MatchDialogueInitiationMode.NpcInitiated) && variant.IsValid(out _);
}
