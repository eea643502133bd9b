namespace Whistlemark.Match;

/// <summary>Knows who somebody is in this match, once that has been found out.</summary>
public interface IHasIdentity
{
    MatchDialogueNpcIdentity Identity { get; }
}
