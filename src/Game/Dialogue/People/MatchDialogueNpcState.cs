using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>What somebody thinks of the referee today: respect and anger, 0 to 100 each.</summary>
public sealed class MatchDialogueNpcState(MatchDialogueNpcIdentity identity, int personalRespect, int anger)
{
    public MatchDialogueNpcIdentity Identity { get; } = identity;

    public int PersonalRespect { get; private set; } = Math.Clamp(personalRespect, 0, 100);

    public int Anger { get; private set; } = Math.Clamp(anger, 0, 100);

    public int ConversationCount { get; private set; }

    /// <summary>How often he was left without an answer.</summary>
    public int IgnoredCount { get; private set; }

    public string LastDialogueId { get; private set; } = "";

    public void Apply(MatchDialogueNpcStatDelta delta)
    {
        PersonalRespect = Math.Clamp(PersonalRespect + delta.personalRespectDelta, 0, 100);
        Anger = Math.Clamp(Anger + delta.angerDelta, 0, 100);
    }

    public void RecordConversation(string dialogueId)
    {
        ConversationCount++;
        if (!string.IsNullOrWhiteSpace(dialogueId)) LastDialogueId = dialogueId.Trim();
    }

    public void RecordIgnored() => IgnoredCount++;
}
