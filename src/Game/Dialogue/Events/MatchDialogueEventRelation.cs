using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>What somebody has to do with an event.</summary>
public enum MatchDialogueEventRelation
{
    Unrelated = 0,
    FoulOffender = 1,
    FoulVictim = 2,
    PenaltyOffender = 3,
    PenaltyVictim = 4,
    CardedPlayer = 5,
    WallDefender = 6,
    FreeKickAttackingPlayer = 7,
    BenefitedTeamPlayer = 8,
    PenalizedTeamPlayer = 9,
    BenefitedTeamGoalkeeper = 10,
    PenalizedTeamGoalkeeper = 11,
    BenefitedHeadCoach = 12,
    PenalizedHeadCoach = 13,
}

public static class MatchDialogueEventRelationResolver
{
    /// <summary>The part somebody played himself or, without one, what it means for his club.</summary>
    public static MatchDialogueEventRelation Resolve(MatchDialogueEventContext? eventContext, MatchDialogueNpcIdentity person)
    {
        if (eventContext is null || !person.IsValid) return MatchDialogueEventRelation.Unrelated;
        bool isPrimary = eventContext.PrimaryActor == person, isSecondary = eventContext.SecondaryActor == person;
        switch (eventContext.EventType)
        {
            case MatchDialogueEventType.FreeKickWallActive when eventContext.ContainsParticipant(person): return MatchDialogueEventRelation.WallDefender;
            case MatchDialogueEventType.FreeKickWallActive when isPrimary: return MatchDialogueEventRelation.FreeKickAttackingPlayer;
            case MatchDialogueEventType.YellowCardGiven or MatchDialogueEventType.RedCardGiven when isPrimary: return MatchDialogueEventRelation.CardedPlayer;
            // Players talk of a card as of a tackle. What a coach has shouted is no affair of theirs.
            case MatchDialogueEventType.YellowCardGiven or MatchDialogueEventType.RedCardGiven
                when eventContext.PrimaryActor.Role == DialogueActorRole.HeadCoach && person.Role != DialogueActorRole.HeadCoach:
                return MatchDialogueEventRelation.Unrelated;
            case MatchDialogueEventType.PenaltyAwarded when isPrimary: return MatchDialogueEventRelation.PenaltyOffender;
            case MatchDialogueEventType.PenaltyAwarded when isSecondary: return MatchDialogueEventRelation.PenaltyVictim;
        }

        if (person.LogicalTeam == eventContext.BenefitedTeam) return ResolveTeamRelation(person.Role, benefited: true);
        return person.LogicalTeam == eventContext.PenalizedTeam ? ResolveTeamRelation(person.Role, benefited: false) : MatchDialogueEventRelation.Unrelated;
    }

    public static MatchDialogueEventRelation ResolveTeamRelation(DialogueActorRole role, bool benefited) => role switch
    {
        DialogueActorRole.FieldPlayer => benefited ? MatchDialogueEventRelation.BenefitedTeamPlayer : MatchDialogueEventRelation.PenalizedTeamPlayer,
        DialogueActorRole.Goalkeeper => benefited ? MatchDialogueEventRelation.BenefitedTeamGoalkeeper : MatchDialogueEventRelation.PenalizedTeamGoalkeeper,
        DialogueActorRole.HeadCoach => benefited ? MatchDialogueEventRelation.BenefitedHeadCoach : MatchDialogueEventRelation.PenalizedHeadCoach,
        _ => MatchDialogueEventRelation.Unrelated,
    };
}
