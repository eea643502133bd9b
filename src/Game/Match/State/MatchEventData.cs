using System.Globalization;

namespace Whistlemark.Match;

public enum MatchEventType
{
    Goal = 0,
    YellowCard = 1,
    RedCard = 2,
    YellowCardWithdrawn = 3,
    RedCardWithdrawn = 4,
}

public enum MatchEventPeriod
{
    FirstHalf = 0,
    SecondHalf = 1,
    ExtraTimeFirstHalf = 2,
    ExtraTimeSecondHalf = 3,
}

/// <summary>Who did something that the match report names.</summary>
public readonly struct MatchEventActor(MatchDialogueLogicalTeam team, string? name, string? identity, DialogueActorRole targetRole)
{
    public readonly MatchDialogueLogicalTeam Team = team;
    public readonly string Name = string.IsNullOrWhiteSpace(name) ? "—" : name.Trim();
    public readonly string Identity = identity ?? "";
    public readonly DialogueActorRole TargetRole = targetRole;
}

/// <summary>One line of the match report.</summary>
public sealed class MatchEventData(
    MatchEventType type, MatchEventActor actor, float seconds, MatchEventPeriod period, long sequence, long decisionId, long relatedEventId)
{
    public readonly MatchEventType EventType = type;
    public readonly MatchDialogueLogicalTeam Team = actor.Team;
    public readonly string PlayerName = actor.Name;
    public readonly string ActorIdentity = actor.Identity;
    public readonly DialogueActorRole TargetRole = actor.TargetRole;
    public readonly float MatchSeconds = MathF.Max(0f, seconds);
    public readonly MatchEventPeriod Period = period;

    /// <summary>Place in the report. A goal keeps the place of its decision while the review looks at it.</summary>
    public readonly long Sequence = sequence;

    /// <summary>The referee's decision behind it; a second yellow makes two events of one decision.</summary>
    public readonly long DecisionId = decisionId;

    /// <summary>For a withdrawn card, the <see cref="Sequence"/> of the card it takes back; else 0.</summary>
    public readonly long RelatedEventId = relatedEventId;

    /// <summary>The minute as a match report writes it: 27' or, in added time, 45+2'.</summary>
    public static string FormatMinute(float seconds, MatchEventPeriod period)
    {
        int minute = Math.Max(0, (int)MathF.Floor(seconds / 60f));
        int full = period switch
        {
            MatchEventPeriod.FirstHalf => 45,
            MatchEventPeriod.SecondHalf => 90,
            MatchEventPeriod.ExtraTimeFirstHalf => 105,
            _ => 120,
        };
        return minute > full
            ? string.Format(CultureInfo.InvariantCulture, "{0}+{1}'", full, minute - full)
            : string.Format(CultureInfo.InvariantCulture, "{0}'", minute);
    }
}
