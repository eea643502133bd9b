using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// Changes of players.
public sealed partial class TeamAIManager
{
    internal readonly Substitutions substitutions;
    private readonly GoalkeeperSuccession succession;

    public SubstitutionValues substitutionValues = new();

    /// <summary>The referee has let substitutes on.</summary>
    public event Action? SubstitutionApproved;

    /// <summary>Substitutes stand at the line and wait for the referee.</summary>
    public bool HasPendingSubstitutionApproval => substitutions.AreWaiting;

    /// <summary>The referee lets them on.</summary>
    public void ExecutePendingSubstitutions() => substitutions.Approve();

    internal void TellOfSubstitution() => SubstitutionApproved?.Invoke();

    /// <summary>The keeper has left after his red card: somebody else must keep the goal.</summary>
    public void NotifyGoalkeeperSendOffCompleted(AIGoalkeeperController outgoingGoalkeeper)
    {
        if (outgoingGoalkeeper.Owner.IsPartOf(A.Goalkeeper)) succession.Replace(A);
        else if (outgoingGoalkeeper.Owner.IsPartOf(B.Goalkeeper)) succession.Replace(B);
    }

    /// <summary>No half and no shoot-out begins without a keeper, however late the last one was sent off.</summary>
    internal void ReplaceSentOffGoalkeepers()
    {
        succession.ReplaceAtOnce(A);
        succession.ReplaceAtOnce(B);
    }
}
