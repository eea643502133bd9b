namespace Whistlemark.TeamAI;

/// <summary>When and where players leave their place to help an attack. Metres and seconds; pairs are the ends of a range.</summary>
public sealed record RunValues
{
    public bool enableBasicAttackingIntents { get; init; } = true;
    public bool enableAdvancedAttackingIntents { get; init; } = true;

    public float attackingIntentRefreshInterval { get; init; } = 0.2f;
    public float advancedIntentRefreshInterval { get; init; } = 0.2f;
    public int maximumConcurrentAdvancedIntents { get; init; } = 3;

    /// <summary>So many others stay behind the ball before anybody runs ahead of it.</summary>
    public int minimumRestDefensePlayers { get; init; } = 3;

    public (float, float) GeneralIntentLock { get; init; } = (1f, 1.8f);

    public int supportBallMaxCount { get; init; } = 2;
    public float supportMinDistance { get; init; } = 6f;
    public float supportMaxDistance { get; init; } = 16f;
    public float supportLateralDistance { get; init; } = 6f;
    public float supportDepthDistance { get; init; } = 3.5f;

    public int stayWideMaxPerSide { get; init; } = 1;
    public float stayWideDuration { get; init; } = 2.2f;

    public int runBehindMaxCount { get; init; } = 2;
    public (float, float) RunBehindDepth { get; init; } = (2f, 6f);
    public float runBehindDuration { get; init; } = 2.5f;
    public (float, float) RunBehindCooldown { get; init; } = (4f, 8f);

    public int diagonalRunMaxCount { get; init; } = 1;
    public float diagonalForwardDistance { get; init; } = 10f;
    public float diagonalLateralDistance { get; init; } = 7f;
    public float diagonalRunDuration { get; init; } = 2f;

    /// <summary>The passer moves on and offers himself for the return.</summary>
    public int offerPassingLaneMaxCount { get; init; } = 1;
    public float postPassOfferDuration { get; init; } = 1.4f;

    /// <summary>Share of the pitch from which the ball is near the other goal.</summary>
    public float finalThirdThreshold { get; init; } = 0.67f;

    /// <summary>A forward further than this from his midfield comes back to it.</summary>
    public float maximumLineConnectionGap { get; init; } = 17f;

    public int overlapMaxCount { get; init; } = 1;
    public (float, float) OverlapDuration { get; init; } = (1.8f, 3.2f);
    public (float, float) OverlapCooldown { get; init; } = (6f, 12f);
    public (float, float) OverlapForwardDistance { get; init; } = (8f, 18f);
    public (float, float) OverlapOutsideDistance { get; init; } = (3f, 7f);

    public int underlapMaxCount { get; init; } = 1;
    public (float, float) UnderlapDuration { get; init; } = (1.6f, 3f);
    public (float, float) UnderlapCooldown { get; init; } = (6f, 12f);
    public (float, float) UnderlapForwardDistance { get; init; } = (7f, 16f);
    public (float, float) UnderlapInsideDistance { get; init; } = (3f, 7f);

    public int thirdManRunMaxCount { get; init; } = 1;
    public (float, float) ThirdManRunDuration { get; init; } = (1.2f, 2.4f);
    public (float, float) ThirdManRunCooldown { get; init; } = (4f, 8f);
    public (float, float) ThirdManRunForwardDistance { get; init; } = (6f, 14f);

    /// <summary>Seconds after a pass in which a third man may start.</summary>
    public (float, float) ThirdManRunEventWindow { get; init; } = (0.15f, 0.6f);

    public int dropToLinkMaxCount { get; init; } = 1;
    public (float, float) DropToLinkDepth { get; init; } = (5f, 12f);
    public (float, float) DropToLinkDuration { get; init; } = (1.2f, 2.5f);
    public (float, float) DropToLinkCooldown { get; init; } = (4f, 8f);

    public int farPostRunMaxCount { get; init; } = 1;
    public float farPostDepthOffset { get; init; } = 8f;
    public float farPostLateralOffset { get; init; } = 8f;
    public (float, float) FarPostRunDuration { get; init; } = (1.5f, 3f);
    public (float, float) FarPostRunCooldown { get; init; } = (5f, 10f);

    public int edgeSupportMaxCount { get; init; } = 1;
    public (float, float) EdgeOutsideDistance { get; init; } = (2f, 6f);
    public (float, float) EdgeSupportDuration { get; init; } = (1.5f, 3f);
    public (float, float) EdgeSupportCooldown { get; init; } = (3f, 7f);
}
