using System.Globalization;

namespace Whistlemark.Match;

/// <summary>Which club, whatever end of the pitch it plays at.</summary>
public enum MatchDialogueLogicalTeam
{
    None = 0,
    Home = 1,
    Away = 2,
}

public enum MatchDialogueRosterSource
{
    None = 0,
    Starting = 1,
    Bench = 2,
}

public enum DialogueActorRole
{
    FieldPlayer = 0,
    Goalkeeper = 1,
    Substitute = 2,
    HeadCoach = 3,
    AssistantCoach = 4,
    MedicalStaff = 5,
    OtherStaff = 6,
}

/// <summary>
/// A person the referee can talk to, the same for the whole match although scene objects change hands at half time.
/// </summary>
public readonly record struct MatchDialogueNpcIdentity(
    MatchDialogueLogicalTeam LogicalTeam, DialogueActorRole Role, MatchDialogueRosterSource RosterSource, int RosterIndex)
{
    public bool IsValid => LogicalTeam != MatchDialogueLogicalTeam.None && Role switch
    {
        DialogueActorRole.FieldPlayer => RosterSource != MatchDialogueRosterSource.None && RosterIndex >= 0,
        DialogueActorRole.Goalkeeper or DialogueActorRole.HeadCoach => RosterSource == MatchDialogueRosterSource.None && RosterIndex == -1,
        _ => false,
    };

    public override int GetHashCode() =>
        unchecked((((((int)LogicalTeam * 397) ^ (int)Role) * 397) ^ (int)RosterSource) * 397) ^ RosterIndex;

    /// <summary>A short key such as H|FP|S|3, by which people are also put in order.</summary>
    public override string ToString()
    {
        string club = LogicalTeam == MatchDialogueLogicalTeam.Home ? "H" : "A";
        return Role switch
        {
            DialogueActorRole.FieldPlayer => string.Create(CultureInfo.InvariantCulture,
                $"{club}|FP|{(RosterSource == MatchDialogueRosterSource.Starting ? "S" : "B")}|{RosterIndex}"),
            DialogueActorRole.Goalkeeper => $"{club}|GK",
            DialogueActorRole.HeadCoach => $"{club}|HC",
            _ => $"{club}|{Role}",
        };
    }
}
