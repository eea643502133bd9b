using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Who sits on the benches and may still play.</summary>
internal static class SubstitutesBench
{

    /// <summary>The club that plays on a side in this half.</summary>
    public static MatchDialogueLogicalTeam ClubOf(Team team) => TeamLabels.TeamAt(team.Side);

    public static List<SceneObject> Find(MatchDialogueLogicalTeam club, SubstitutionValues values)
    {
        string prefix = club == MatchDialogueLogicalTeam.Home ? values.benchHomePrefix : values.benchAwayPrefix;
        var found = new List<SceneObject>();
        for (int number = 1; number <= values.benchPlayersPerTeam; number++)
            if (SceneManager.FindByName($"{prefix}{number}") is { } player) found.Add(player);
        return found;
    }

    public static bool CanComeOn(SceneObject bench) =>
        bench is { IsDestroyed: false, ActiveInHierarchy: true } && bench.Get<AIPlayerController>() is not { IsSendOffLocked: true } && !IsSentOff(bench);

    /// <summary>The name over his head is red, or is on the list of those who were sent off.</summary>
    public static bool IsSentOff(SceneObject person)
    {
        if (LabelOf(person) is not { } label) return false;
        if (label.Colour.IsNear(AIPlayerController.RedCard)) return true;
        string name = label.Text.Trim();
        return name.Length > 0 && FirstHalfData.RedCards.Exists(known => known.Trim().Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    public static string NameOf(SceneObject person) => LabelOf(person)?.Text.Trim() is { Length: > 0 } name ? name : person.Name;

    private static ITextLabel? LabelOf(SceneObject person) => (person.Child(TeamSetup.LabelName) ?? person.Descendant(TeamSetup.LabelName))?.Get<ITextLabel>();
}
