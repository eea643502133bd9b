namespace Whistlemark.Dialogue;

/// <summary>What happens in a match that people want to talk about.</summary>
public enum MatchDialogueEventType
{
    None = 0,
    FoulAwarded = 1,
    FreeKickWallActive = 2,
    YellowCardGiven = 3,
    RedCardGiven = 4,
    PenaltyAwarded = 5,
    GoalAllowed = 6,
    GoalDisallowed = 7,
    VarGoalAllowed = 8,
    VarGoalDisallowed = 9,
}
