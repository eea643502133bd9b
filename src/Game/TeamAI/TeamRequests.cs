using Whistlemark.Engine.UI;

namespace Whistlemark.TeamAI;

/// <summary>Shows the referee's answers to the teams while there is something to answer: substitutes at the line, protesters before him.</summary>
public sealed class TeamRequests : Component
{
    public required TeamAIManager teams { get; init; }

    public required Button LetOn { get; init; }

    public required Button WaveOff { get; init; }

    /// <summary>The fourth official has a question of his own, and one notice of his is enough.</summary>
    public required Func<bool> IsOfficialAsking { get; init; }

    protected override void OnCreate()
    {
        LetOn.Click.Wire(teams.ExecutePendingSubstitutions);
        WaveOff.Click.Wire(teams.DismissNearestFoulProtester);
    }

    protected override void OnUpdate()
    {
        LetOn.Owner.SetActive(teams.HasPendingSubstitutionApproval && !IsOfficialAsking());
        WaveOff.Owner.SetActive(teams.IsFacingProtest);
    }
}
