/*
 * Turns a short line of text into the roles that have a talk, the way it starts and the events it
 * is about. Read splits the line and hands its words to RoleOf and EventOf through All; RelationOf
 * later tells, for one role and event, how the speaker is bound up with what happened. A word that
 * none of them knows raises a FormatException.
 */
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Who has the talks of a pool, and when.</summary>
internal sealed record Audience(DialogueActorRole[] Roles, MatchDialogueInitiationMode Mode, MatchDialogueEventType[] Events, string Part)
{
    /// <summary>Such as "player keeper about foul wall: against", or "coach anytime".</summary>
    public static Audience Read(string text)
    {
        int about = text.IndexOf(" about ", StringComparison.Ordinal), colon = text.IndexOf(':');
        // Without events the last word is the mode and all before it are roles: "coach anytime"
        // splits at 5 into "coach" and "anytime".
        if (about < 0)
        {
            int gap = text.LastIndexOf(' ');
            var mode = text[(gap + 1)..] switch
            {
                "anytime" => MatchDialogueInitiationMode.Manual,
                "calling" => MatchDialogueInitiationMode.NpcInitiated,
                _ => throw new FormatException("it must say 'anytime', 'calling' or 'about' what"),
            };
            return new Audience(All(text[..gap], RoleOf), mode, [], "");
        }

        // A missing colon is -1 and so fails here as well, before the slices below rely on it.
        if (colon < about) throw new FormatException("after the events comes ': for', ': against' or another part");
        // The 7 is the length of " about ". In "player keeper about foul wall: against" it starts
        // at 13 and the colon is at 29, so the events are the text from 20 up to 29.
        var audience = new Audience(All(text[..about], RoleOf), MatchDialogueInitiationMode.Any, All(text[(about + 7)..colon], EventOf),
            text[(colon + 1)..].Trim());
        // The result is dropped; the call is made for its exception, so that an unknown part is
        // reported on reading and not in the middle of a match.
        foreach (var happened in audience.Events) audience.RelationOf(audience.Roles[0], happened);
        return audience;
    }

    /// <summary>
    /// Only "for" and "against" depend on the role. "offender" and "victim" depend on the event: a
    /// foul gives the foul's relation, any other event the penalty's, so the guarded cases must
    /// stay above the plain ones. An audience without events has an empty part and ends in the
    /// exception.
    /// </summary>
    public MatchDialogueEventRelation RelationOf(DialogueActorRole role, MatchDialogueEventType happened) => Part switch
    {
        "for" => MatchDialogueEventRelationResolver.ResolveTeamRelation(role, benefited: true),
        "against" => MatchDialogueEventRelationResolver.ResolveTeamRelation(role, benefited: false),
        "carded" => MatchDialogueEventRelation.CardedPlayer,
        "wall" => MatchDialogueEventRelation.WallDefender,
        "taker" => MatchDialogueEventRelation.FreeKickAttackingPlayer,
        "offender" when happened == MatchDialogueEventType.FoulAwarded => MatchDialogueEventRelation.FoulOffender,
        "victim" when happened == MatchDialogueEventType.FoulAwarded => MatchDialogueEventRelation.FoulVictim,
        "offender" => MatchDialogueEventRelation.PenaltyOffender,
        "victim" => MatchDialogueEventRelation.PenaltyVictim,
        _ => throw new FormatException($"nobody is '{Part}'"),
    };

    private static T[] All<T>(string words, Func<string, T> read) =>
        [.. words.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(read)];

    private static DialogueActorRole RoleOf(string word) => word switch
    {
        "player" => DialogueActorRole.FieldPlayer,
        "keeper" => DialogueActorRole.Goalkeeper,
        "coach" => DialogueActorRole.HeadCoach,
        _ => throw new FormatException($"there is no '{word}'"),
    };

    /// <summary>
    /// Here "wall" is the event of a standing wall; after the colon the same word means the
    /// defender in it.
    /// </summary>
    private static MatchDialogueEventType EventOf(string word) => word switch
    {
        "foul" => MatchDialogueEventType.FoulAwarded,
        "wall" => MatchDialogueEventType.FreeKickWallActive,
        "yellow" => MatchDialogueEventType.YellowCardGiven,
        "red" => MatchDialogueEventType.RedCardGiven,
        "penalty" => MatchDialogueEventType.PenaltyAwarded,
        "goal" => MatchDialogueEventType.GoalAllowed,
        "no-goal" => MatchDialogueEventType.GoalDisallowed,
        "video-goal" => MatchDialogueEventType.VarGoalAllowed,
        "video-no-goal" => MatchDialogueEventType.VarGoalDisallowed,
        _ => throw new FormatException($"'{word}' is no event"),
    };
}
