namespace Whistlemark.Players;

/// <summary>A booked player shows once what he thinks of it, with his arms, while he plays on.</summary>
internal sealed class YellowReaction(AIPlayerController player)
{
    private Sequence? reaction;
    private bool hasReacted;

    public bool IsActive => reaction is { IsDone: false };

    public void Start()
    {
        if (hasReacted || player.animator.OrNone() is not { } animator) return;
        hasReacted = true;
        player.teamAIManager.OrNone()?.CancelFoulProtestForPlayer(player);
        reaction = player.StartSequence(UpperBodyGesture.Play(animator, Chance.Pick(UpperBodyGesture.All)));
    }

    /// <summary>The card is an old one.</summary>
    public void Skip() => hasReacted = true;

    public void Stop()
    {
        if (!IsActive) return;
        player.StopSequence(reaction);
        UpperBodyGesture.End(player.animator!);
    }
}
