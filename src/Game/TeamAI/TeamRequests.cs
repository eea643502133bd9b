using Whistlemark.Engine.UI;

namespace Whistlemark.TeamAI;

/// <summary>Shows the referee's answers to the teams while there is something to answer: substitutes at the line, protesters before him.</summary>
public sealed class TeamRequests : Component
{
    public required TeamAIManager teams { get; init; }

    public required Button LetOn { get; init; }

    public required Button WaveOff { get; init; }

    protected override void OnCreate()
    {
        LetOn.Click.Wire(teams.ExecutePendingSubstitutions);
        WaveOff.Click.Wire(teams.DismissNearestFoulProtester);
    }

    protected override void OnUpdate()
    {
        LetOn.Owner.SetActive(teams.HasPendingSubstitutionApproval);
        WaveOff.Owner.SetActive(teams.IsFacingProtest);
    }
}
