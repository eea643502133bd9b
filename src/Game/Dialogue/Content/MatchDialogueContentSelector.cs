using System.Diagnostics.CodeAnalysis;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>
/// Draws a conversation from a pool: none of those that were held last, and not the one that this person had last time,
/// as far as the pool allows. It remembers for one match.
/// </summary>
public static class MatchDialogueContentSelector
{
    private static readonly Dictionary<string, List<MatchDialogueDefinition>> histories = [];
    private static readonly Dictionary<(string Pool, MatchDialogueNpcIdentity Person), MatchDialogueDefinition> lastOfPerson = [];

    public static bool TrySelect(
        MatchDialogueDefinitionPool pool, DialogueActorRole role, MatchDialogueNpcIdentity person, MatchDialogueInitiationMode mode,
        [NotNullWhen(true)] out MatchDialogueDefinition? definition)
    {
        if (!histories.TryGetValue(pool.PoolId, out var recent)) histories[pool.PoolId] = recent = [];
        var last = person.IsValid ? lastOfPerson.GetValueOrDefault((pool.PoolId, person)) : null;
        definition = Draw(pool, role, mode, recent, last) ?? Draw(pool, role, mode, recent, null)
            ?? Draw(pool, role, mode, [], last) ?? Draw(pool, role, mode, [], null);
        if (definition is null) return false;

        int kept = Math.Min(Math.Max(0, pool.AntiRepeatHistorySize), pool.CountEligible(role, mode) - 1);
        recent.Remove(definition);
        recent.Add(definition);
        recent.RemoveRange(0, Math.Max(0, recent.Count - kept));
        if (person.IsValid) lastOfPerson[(pool.PoolId, person)] = definition;
        return true;
    }

    public static void ResetForNewMatch()
    {
        histories.Clear();
        lastOfPerson.Clear();
    }

    /// <summary>Each candidate with the same chance.</summary>
    private static MatchDialogueDefinition? Draw(
        MatchDialogueDefinitionPool pool, DialogueActorRole role, MatchDialogueInitiationMode mode, List<MatchDialogueDefinition> without, MatchDialogueDefinition? last)
    {
        MatchDialogueDefinition? drawn = null;
        int seen = 0;
        foreach (var variant in pool.Variants)
        {
            if (variant == last || without.Contains(variant) || !MatchDialogueDefinitionPool.IsEligible(variant, role, mode)) continue;
            if (Chance.Range(0, ++seen) == 0) drawn = variant;
        }

        return drawn;
    }
}
