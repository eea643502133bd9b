namespace Whistlemark.TeamAI;

// Changes of players.
public sealed partial class TeamAIManager
{
    internal readonly Substitutions substitutions;

    public SubstitutionValues substitutionValues = new();

    /// <summary>The changes are about to be made: the fourth official shows his board.</summary>
    public event Action? SubstitutionBoardRaised;

    /// <summary>Substitutes stand at the line and wait for the referee.</summary>
    public bool HasPendingSubstitutionApproval => substitutions.AreWaiting;

    /// <summary>The referee lets them on.</summary>
    public void ExecutePendingSubstitutions() => substitutions.Approve();

    internal void RaiseSubstitutionBoard() => SubstitutionBoardRaised?.Invoke();
}
