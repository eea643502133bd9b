using System.Diagnostics.CodeAnalysis;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>
/// Draws a conversation from a pool: none of those that were heard last, whoever had them, and not the one that this
/// person had last time, as far as the pool allows. What was heard is remembered from match to match.
/// </summary>
public static class MatchDialogueContentSelector
{
    private static readonly List<string> heard = [];

    static MatchDialogueContentSelector() => Runtime.Starting += heard.Clear;

    /// <summary>The talks that were begun last, by their ids, each once, oldest first.</summary>
    public static IReadOnlyList<string> Heard => heard;

    public static bool TrySelect(
        MatchDialogueDefinitionPool pool, DialogueActorRole role, MatchDialogueNpcIdentity person, MatchDialogueInitiationMode mode,
        [NotNullWhen(true)] out MatchDialogueDefinition? definition)
    {
        definition = null;
        // Those that were never heard stand in front, then those that were heard longest ago.
        MatchDialogueDefinition[] eligible = [.. pool.Variants.Where(variant => MatchDialogueDefinitionPool.IsEligible(variant, role, mode))
            .OrderBy(static variant => heard.IndexOf(variant.DialogueId))];
        if (eligible.Length == 0) return false;

        int known = eligible.Count(static variant => heard.Contains(variant.DialogueId));
        int avoided = Math.Clamp(pool.AntiRepeatHistorySize, 0, Math.Min(known, eligible.Length - 1));
        var candidates = eligible.AsSpan(0, eligible.Length - avoided);
        definition = candidates[Chance.Range(0, candidates.Length)];
        if (person.IsValid)
        {
            if (candidates.Length > 1 && definition.DialogueId == LastOfPerson.GetValueOrDefault((pool.PoolId, person)))
                definition = candidates[(candidates.IndexOf(definition) + 1) % candidates.Length];
            LastOfPerson[(pool.PoolId, person)] = definition.DialogueId;
        }

        heard.Remove(definition.DialogueId);
        heard.Add(definition.DialogueId);
        return true;
    }

    /// <summary>After a start of the game: what the referee heard in his last matches.</summary>
    public static void Recall(IEnumerable<string> heardBefore)
    {
        if (heard.Count == 0) heard.AddRange(heardBefore);
    }

    /// <summary>Other people stand on the pitch in the next match; the referee is the same.</summary>
    private static Dictionary<(string Pool, MatchDialogueNpcIdentity Person), string> LastOfPerson =>
        MatchMemory.Current.Of<Dictionary<(string, MatchDialogueNpcIdentity), string>>();
}
