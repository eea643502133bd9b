namespace Whistlemark.Dialogue;

/// <summary>How the referee says it.</summary>
public enum DialogueReplyTone
{
    Calm = 0,
    Authoritative = 1,
    Empathetic = 2,
    Dismissive = 3,
}

/// <summary>What a reply, or silence, does to the one who is talked to.</summary>
public readonly record struct MatchDialogueNpcStatDelta(int personalRespectDelta, int angerDelta);

/// <summary>One of the referee's four answers: what it does, and where it leads.</summary>
public sealed class MatchDialogueReply
{
    public DialogueReplyTone Tone { get; init; }

    public required MatchDialogueText Text { get; init; }

    public MatchDialogueStatDelta StatDelta { get; init; }

    public MatchDialogueNpcStatDelta NpcStatDelta { get; init; }

    /// <summary>Where it leads when no condition says otherwise; empty ends the conversation.</summary>
    public string NextNodeId { get; init; } = "";

    /// <summary>Other ways for people in another mood. The first that fits counts.</summary>
    public IReadOnlyList<MatchDialogueConditionalTransition> ConditionalTransitions { get; init; } = [];

    /// <summary>Where it leads with somebody who feels like that; empty for the end.</summary>
    public string NextFor(MatchDialogueNpcState? npc)
    {
        foreach (var way in ConditionalTransitions)
            if (way.IsDefault || (npc is not null && way.Matches(npc.PersonalRespect, npc.Anger))) return way.NextNodeId;
        return NextNodeId;
    }

    public bool AreConditionalTransitionsValid(out string reason)
    {
        var ranges = new HashSet<MatchDialogueConditionalTransition>();
        for (int i = 0; i < ConditionalTransitions.Count; i++)
        {
            var way = ConditionalTransitions[i];
            if (!way.IsValid(out reason))
            {
                reason = $"Conditional transition {i + 1}: {reason}";
                return false;
            }

            if (ranges.Add(way with { NextNodeId = "" })) continue;
            reason = way.IsDefault ? "A reply has more than one default conditional transition."
                : $"Conditional transition {i + 1} duplicates an earlier condition range.";
            return false;
        }

        reason = "";
        return true;
    }
}

/// <summary>A way on for somebody whose anger and respect lie within bounds; both ends count. Without bounds, for everybody.</summary>
public sealed record MatchDialogueConditionalTransition
{
    public int? MinAnger { get; init; }

    public int? MaxAnger { get; init; }

    public int? MinPersonalRespect { get; init; }

    public int? MaxPersonalRespect { get; init; }

    /// <summary>Empty ends the conversation.</summary>
    public string NextNodeId { get; init; } = "";

    public bool IsDefault => (MinAnger ?? MaxAnger ?? MinPersonalRespect ?? MaxPersonalRespect) is null;

    public bool Matches(int personalRespect, int anger) =>
        !(anger < MinAnger || anger > MaxAnger || personalRespect < MinPersonalRespect || personalRespect > MaxPersonalRespect);

    public bool IsValid(out string reason)
    {
        reason = IsOutside(MinAnger) || IsOutside(MaxAnger) || IsOutside(MinPersonalRespect) || IsOutside(MaxPersonalRespect)
                ? "A conditional threshold is outside the inclusive 0-100 range."
            : MaxAnger < MinAnger ? "MinAnger is greater than MaxAnger."
            : MaxPersonalRespect < MinPersonalRespect ? "MinPersonalRespect is greater than MaxPersonalRespect."
            : "";
        return reason.Length == 0;

        static bool IsOutside(int? bound) => bound is < 0 or > 100;
    }
}
