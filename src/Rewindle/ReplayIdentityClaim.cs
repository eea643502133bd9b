namespace Rewindle;

/// <summary>The identity of something in the scene, and whether the registry keeps its number for it.</summary>
internal struct ReplayIdentityClaim
{
    private bool isRegistered;

    public ReplayIdentity Identity { get; private set; }

    /// <summary>Takes over a number that belongs to a recording or to another object.</summary>
    public void Assign(ReplayIdentity identity)
    {
        Release();
        Identity = identity;
    }

    /// <summary>The same, and nobody else gets the number if it is free.</summary>
    public void Borrow(ReplayIdentity identity)
    {
        Assign(identity);
        isRegistered = identity.IsValid && ReplayIdentity.IsIdentityUnique(identity);
        if (isRegistered) ReplayIdentity.RegisterIdentity(identity);
    }

    /// <summary>Keeps the number if nobody else has it, and draws a new one otherwise. True when it could stay.</summary>
    public bool Keep()
    {
        if (isRegistered) return true;
        if (!Identity.IsValid || !ReplayIdentity.IsIdentityUnique(Identity))
        {
            Regenerate();
            return false;
        }

        ReplayIdentity.RegisterIdentity(Identity);
        return isRegistered = true;
    }

    public void Regenerate()
    {
        Release();
        Identity = ReplayIdentity.Generate();
        isRegistered = true;
    }

    public void Release()
    {
        if (isRegistered) ReplayIdentity.UnregisterIdentity(Identity);
        isRegistered = false;
    }
}
