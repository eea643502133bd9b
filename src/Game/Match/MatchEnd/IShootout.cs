namespace Whistlemark.Match;

/// <summary>The penalty shoot-out as the match's clockwork sees it.</summary>
public interface IShootout : IMortal
{
    /// <summary>Goals of both teams in it; none when there was no shoot-out.</summary>
    (int Home, int Away)? Goals { get; }

    /// <summary>Starts the shoot-out if the tie is to be decided by one; true when it runs now.</summary>
    bool TryStartFromMatchEnd();
}
