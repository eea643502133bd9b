namespace Whistlemark.Dialogue;

public enum MatchDialogueNodeType
{
    /// <summary>A line that wants an answer.</summary>
    Interactive = 0,

    /// <summary>The last word.</summary>
    Reaction = 1,
}

/// <summary>One line of somebody's, with the referee's four replies to it unless it is the last one.</summary>
public sealed class MatchDialogueNode
{
    public const int MostReplies = 4;

    public required string NodeId { get; init; }

    public required MatchDialogueText NpcLine { get; init; }

    /// <summary>Four, or none for a closing line.</summary>
    public IReadOnlyList<MatchDialogueReply> Replies { get; init; } = [];

    /// <summary>What he says when he gets no answer in time, and what that does.</summary>
    public MatchDialogueText NoResponseReaction { get; init; }

    public MatchDialogueStatDelta NoResponseStatDelta { get; init; }

    public MatchDialogueNpcStatDelta NoResponseNpcStatDelta { get; init; }

    public MatchDialogueNodeType NodeType => Replies.Count == 0 ? MatchDialogueNodeType.Reaction : MatchDialogueNodeType.Interactive;

    public bool IsValid(out string reason)
    {
        reason = FindFault();
        return reason.Length == 0;
    }

    private string FindFault()
    {
        if (string.IsNullOrWhiteSpace(NodeId)) return "Node ID is empty.";
        if (!NpcLine.HasLocalizationKey) return $"Node '{NodeId}' has no NPC line.";
        if (NodeType == MatchDialogueNodeType.Reaction) return "";
        if (Replies.Count != MostReplies) return $"Interactive node '{NodeId}' has {Replies.Count} replies instead of {MostReplies}.";
        for (int i = 0; i < Replies.Count; i++)
        {
            if (!Replies[i].Text.HasLocalizationKey) return $"Interactive node '{NodeId}' reply {i + 1} is empty.";
            if (!Replies[i].AreConditionalTransitionsValid(out string reason)) return $"Interactive node '{NodeId}' reply {i + 1}: {reason}";
        }

        return NoResponseReaction.HasLocalizationKey ? "" : $"Interactive node '{NodeId}' has no NoResponse reaction.";
    }
}
