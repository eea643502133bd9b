using System.Diagnostics.CodeAnalysis;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>
/// One conversation as it was written: somebody says something, the referee has four answers, and some of them lead
/// on. It never changes, so any number of people may have it.
/// </summary>
public sealed class MatchDialogueDefinition
{
    private string? fault;

    public required string DialogueId { get; init; }

    public required DialogueActorRole ActorRole { get; init; }

    /// <summary>It may begin with a bubble over somebody's head. Otherwise only the referee begins it.</summary>
    public bool CanNpcInitiate { get; init; }

    /// <summary>The first line with its four replies, under the id of the conversation itself.</summary>
    public required MatchDialogueNode Opening { get; init; }

    public IReadOnlyList<MatchDialogueNode> AdditionalNodes { get; init; } = [];

    public bool IsValid(out string reason)
    {
        reason = fault ??= FindFault();
        return reason.Length == 0;
    }

    public bool TryResolveNode(string? requestedNodeId, [NotNullWhen(true)] out MatchDialogueNode? node)
    {
        string wanted = requestedNodeId?.Trim() ?? "";
        node = wanted.Length == 0 ? null
            : wanted == DialogueId.Trim() ? Opening
            : AdditionalNodes.FirstOrDefault(known => known.NodeId.Trim() == wanted);
        return node is not null;
    }

    private string FindFault()
    {
        if (string.IsNullOrWhiteSpace(DialogueId)) return "Dialogue ID is empty.";
        if (Opening.NodeType != MatchDialogueNodeType.Interactive) return "The opening has no replies.";
        if (!Opening.IsValid(out string reason)) return reason;
        var ids = new HashSet<string> { DialogueId.Trim() };
        foreach (var node in AdditionalNodes)
        {
            if (!node.IsValid(out reason)) return reason;
            if (!ids.Add(node.NodeId.Trim())) return $"Duplicate node ID '{node.NodeId.Trim()}'.";
        }

        return "";
    }
}
