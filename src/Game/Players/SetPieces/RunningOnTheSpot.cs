namespace Whistlemark.Players;

/// <summary>Fades a player's running out while he wants to move and can't, and in again once he gets on.</summary>
internal sealed class RunningOnTheSpot
{
    private const float Still = 0.05f, Moving = 0.11f;

    private float stillFor, movingFor, blend;
    private bool isStalled;

    /// <summary>How much of his running shows.</summary>
    public float Share
    {
        get
        {
            blend = Scalars.MoveTowards(blend, isStalled ? 1f : 0f, (isStalled ? 8f : 5f) * GameTime.Delta);
            return 1f - blend;
        }
    }

    public void Force() => isStalled = true;

    public void Reset()
    {
        (stillFor, movingFor, blend) = (0f, 0f, 0f);
        isStalled = false;
    }

    public void Update(bool wantsToMove, float speed)
    {
        movingFor = wantsToMove && speed >= Moving ? movingFor + GameTime.Delta : 0f;
        if (!wantsToMove || speed >= Moving) stillFor = 0f;
        else if (speed <= Still) stillFor += GameTime.Delta;

        if (!wantsToMove || movingFor >= 0.08f) isStalled = false;
        else if (stillFor >= 0.25f) isStalled = true;
    }
}
