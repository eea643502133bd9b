using System.Numerics;

namespace Whistlemark.TeamAI;

/// <summary>When and how coaches change players. Minutes are of the match, the rest in metres and seconds; places are x and z.</summary>
public sealed record SubstitutionValues
{
    public bool enableSubstitutions { get; init; } = true;
    public string benchHomePrefix { get; init; } = "benchHomePlayer";
    public string benchAwayPrefix { get; init; } = "benchAwayPlayer";
    public int benchPlayersPerTeam { get; init; } = 5;

    /// <summary>Changes at most, and on how many occasions.</summary>
    public int maxSubstitutionPlayersPerTeam { get; init; } = 5;
    public int maxSubstitutionWindowsPerTeam { get; init; } = 3;
    public int substitutionStartMinute { get; init; } = 50;
    public int substitutionEndMinute { get; init; } = 90;

    /// <summary>The same two in their order, however they were set.</summary>
    internal (int First, int Last) Minutes =>
        (Math.Min(substitutionStartMinute, substitutionEndMinute), Math.Max(substitutionStartMinute, substitutionEndMinute));

    public Vector2 homeSubstitutionWaitXZ { get; init; } = new(36f, -51f);
    public Vector2 awaySubstitutionWaitXZ { get; init; } = new(36f, -46f);
    public float substitutionWaitingSpacing { get; init; } = 1.05f;
    public float substitutionArriveDistance { get; init; } = 0.6f;
    public float substitutionMeetDistance { get; init; } = 1f;
    public float substitutionManualMoveSpeed { get; init; } = 4.5f;
    public float substitutionApprovalPauseSeconds { get; init; } = 0.2f;
    public float substitutionUpperBodyChangeInterval { get; init; } = 1.35f;

    /// <summary>Who isn't off by then is brought to the line, so that the match goes on.</summary>
    public float LongestWalk { get; init; } = 25f;
}
