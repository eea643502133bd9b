using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Widgets;

namespace Whistlemark.TeamAI;

/// <summary>Shows the referee's answers to the teams while there is something to answer: substitutes at the line, protesters before him.</summary>
public sealed class TeamRequests : Component
{
    /// <summary>Of its two buttons, as long as they have no more to say.</summary>
    public const float Width = 312f;

    private int waiting;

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
        // Nobody comes on while the others walk off.
        LetOn.Owner.SetActive(teams.Enabled && teams.HasPendingSubstitutionApproval && !IsOfficialAsking());
        NameSubstitutes();
        WaveOff.Owner.SetActive(teams.IsFacingProtest);
    }

    /// <summary>Who comes on for whom, by the numbers on their backs, and in whose colours.</summary>
    private void NameSubstitutes()
    {
        int count = 0;
        var plans = teams.substitutions.Plans;
        for (int i = 0; i < plans.Count; i++)
            if (plans[i].State == SubstitutionState.WaitingForApproval) count++;
        if (count == waiting) return;
        waiting = count;
        SubstitutionPlan[] changes = [.. plans.Where(static plan => plan.State == SubstitutionState.WaitingForApproval)];
        if (changes.Length == 0 || LetOn.Get<ButtonFace>() is not { } face) return;
        face.Detail = string.Join("  ", changes.Select(static plan => $"▲{NumberOf(plan.Incoming)} ▼{NumberOf(plan.Outgoing)}"));
        // Five at once are rare, and need more room.
        ((RectTransform)LetOn.Transform).Resize(MathF.Max(Width, Painter.Measure(face.Detail, Lettering.StrongNote) + 114f), 48f);
        if (Clubs.Find(TeamLabels.ClubAt(changes[0].Team.Side))?.Kit is { } kit) face.Club = (kit.Shirt, kit.Second);
    }

    private static string? NumberOf(AIPlayerController? player) =>
        ((player?.soccerNameLabel as WorldLabel)?.Plate as LabelPlate)?.Figures;
}
