using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>One change: who goes, who comes, when, and how far it has come.</summary>
internal sealed class SubstitutionPlan
{
    public required Team Team { get; init; }

    /// <summary>The club, whose bench doesn't change sides.</summary>
    public required MatchDialogueLogicalTeam Club { get; init; }

    public required int Minute { get; init; }

    /// <summary>Changes of one occasion are made together.</summary>
    public required int Occasion { get; init; }

    public required int Order { get; init; }

    public required AIPlayerController Outgoing { get; init; }

    public required SceneObject Bench { get; init; }

    /// <summary>The substitute as a player, from when he was called.</summary>
    public AIPlayerController? Incoming { get; set; }

    public Vector3 WaitingPlace { get; set; }

    public SubstitutionState State { get; set; }

    public ArmTalk? Gesture { get; set; }

    public double NextGestureAt { get; set; }

    public bool IsUnderWay => State is SubstitutionState.CalledToLine or SubstitutionState.WaitingForApproval or SubstitutionState.InProgress;

    public bool IsTogetherWith(SubstitutionPlan other) => Team == other.Team && Minute == other.Minute && Occasion == other.Occasion;
}

internal enum SubstitutionState
{
    Scheduled,
    CalledToLine,
    WaitingForApproval,
    InProgress,

    /// <summary>Made, or dropped because somebody couldn't take part any more.</summary>
    Completed,
}
