using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Remembers for one match, half time included, what everybody thinks of the referee.</summary>
public static class MatchDialogueNpcStateStore
{
    private static MatchDialogueSettings settings = new();

    public static int Count => States.Count;

    /// <summary>How people begin who are met from now on.</summary>
    public static void ConfigureInitialValues(MatchDialogueSettings dialogueSettings) => settings = dialogueSettings;

    /// <summary>None for somebody who isn't known.</summary>
    public static MatchDialogueNpcState? GetOrCreateState(MatchDialogueNpcIdentity identity)
    {
        if (!identity.IsValid) return null;
        if (!States.TryGetValue(identity, out var state))
            States[identity] = state = new MatchDialogueNpcState(identity, settings.InitialNpcPersonalRespect, settings.InitialNpcAnger);
        return state;
    }

    private static Dictionary<MatchDialogueNpcIdentity, MatchDialogueNpcState> States =>
        MatchMemory.Current.Of<Dictionary<MatchDialogueNpcIdentity, MatchDialogueNpcState>>();
}
