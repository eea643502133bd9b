namespace Whistlemark.Dialogue;

/// <summary>What a reply, or silence, does to the referee's ratings.</summary>
public struct MatchDialogueStatDelta
{
    public int authorityDelta;
    public int communicationDelta;
    public int respectDelta;
}
