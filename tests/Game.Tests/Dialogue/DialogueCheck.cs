/*
 * Gathers the faults of a dialogue script as plain messages and never stops at the first, so that
 * all can be mended in one go. FindFaults begins with those that the script has itself, lets
 * CheckWays follow the replies of each definition, and compares the keys in use with the text
 * table in both directions. An empty list means that nothing was found.
 */
using Whistlemark.Dialogue;
using Whistlemark.Engine.Localization;

namespace Whistlemark.Tests.Dialogue;

/// <summary>Reads everything that people say, for whoever writes it: what can't be reached, isn't written or won't fit.</summary>
internal static class DialogueCheck
{
    /// <summary>Letters that a page and a reply have room for; Japanese ones are twice as wide.</summary>
    private const int LongestLine = 125, LongestReply = 105;

    public static List<string> FindFaults(DialogueScript script)
    {
        // A copy, so that the script's own list doesn't grow.
        var faults = new List<string>(script.Faults);
        var table = Texts.Table(MatchDialogueText.DefaultTable);
        var lines = new HashSet<string>();
        var replies = new HashSet<string>();
        foreach (var definition in script.Definitions)
        {
            if (!definition.IsValid(out string reason)) faults.Add($"{definition.DialogueId}: {reason}");
            CheckWays(definition, faults);
            foreach (var node in definition.AdditionalNodes.Prepend(definition.Opening))
            {
                lines.Add(node.NpcLine.Key);
                // Only interactive nodes wait for a reply, so only they need words for silence.
                if (node.NodeType == MatchDialogueNodeType.Interactive) lines.Add(node.NoResponseReaction.Key);
                replies.UnionWith(node.Replies.Select(static reply => reply.Text.Key));
            }
        }

        foreach (string key in lines.Concat(replies).Where(key => !table.Keys.Contains(key))) faults.Add($"{key} has no text");
        foreach (string key in table.Keys.Where(key => !lines.Contains(key) && !replies.Contains(key))) faults.Add($"nobody says {key}");
        foreach (string key in table.Keys)
            foreach (string language in table.Languages(key))
            {
                // "abc" and three Japanese letters make 3 + 6 = 9. Sixty Japanese ones make 120:
                // fine for a page, too long for a reply.
                int length = table.Find(key, language)!.Sum(static letter => letter > '\u2E80' ? 2 : 1);
                // A key used for both has to keep to the shorter limit.
                if (length > (replies.Contains(key) ? LongestReply : LongestLine)) faults.Add($"{key} is too long in {language}: {length}");
            }

        return [.. faults.Distinct()];
    }

    /// <summary>Every question can be reached, and no way stands behind one that everybody takes.</summary>
    private static void CheckWays(MatchDialogueDefinition definition, List<string> faults)
    {
        var reached = new HashSet<string> { definition.DialogueId };
        foreach (var reply in definition.AdditionalNodes.Prepend(definition.Opening).SelectMany(static node => node.Replies))
        {
            // A node counts as reached once any reply names it.
            reached.Add(reply.NextNodeId);
            reached.UnionWith(reply.ConditionalTransitions.Select(static way => way.NextNodeId));
            // Drops what comes before the first default way, then that way itself. Of A, default,
            // B only B is left, a fault; without a default nothing is.
            if (reply.ConditionalTransitions.SkipWhile(static way => !way.IsDefault).Skip(1).Any()) faults.Add($"{reply.Text.Key}: a way behind the last one");
        }

        // An empty id names no node and is passed over.
        faults.AddRange(reached.Where(id => id.Length > 0 && !definition.TryResolveNode(id, out _))
            .Select(id => $"{definition.DialogueId} leads to {id}, which isn't there"));
        faults.AddRange(definition.AdditionalNodes.Where(node => !reached.Contains(node.NodeId))
            .Select(node => $"{definition.DialogueId} never gets to {node.NodeId}"));
    }
}
