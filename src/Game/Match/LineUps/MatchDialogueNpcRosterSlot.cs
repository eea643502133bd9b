namespace Whistlemark.Match;

/// <summary>Says which place of which club's roster a character stands for in this half.</summary>
public sealed class MatchDialogueNpcRosterSlot : Component
{
    public MatchDialogueLogicalTeam LogicalTeam { get; private set; }

    public DialogueActorRole Role { get; private set; }

    public MatchDialogueRosterSource RosterSource { get; private set; }

    public int RosterIndex { get; private set; } = -1;

    public bool IsConfigured { get; private set; }

    public void Configure(MatchDialogueLogicalTeam logicalTeam, DialogueActorRole role, MatchDialogueRosterSource rosterSource, int rosterIndex)
    {
        LogicalTeam = logicalTeam;
        Role = role;
        RosterSource = rosterSource;
        RosterIndex = rosterIndex;
        IsConfigured = logicalTeam != MatchDialogueLogicalTeam.None;
    }

    public MatchDialogueNpcIdentity ToIdentity() => new(LogicalTeam, Role, RosterSource, RosterIndex);
}
