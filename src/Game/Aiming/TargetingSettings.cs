namespace Whistlemark.Aiming;

/// <summary>How the referee's look picks somebody out. A scene changes what it needs by name.</summary>
public sealed record TargetingSettings
{
    public string soccerNameObjectName { get; init; } = "soccerName";

    /// <summary>A child of this name, where there is one, is the point that is aimed at.</summary>
    public string customTargetAnchorName { get; init; } = "RefereeTargetAnchor";

    /// <summary>Metres above the feet at which people without a skeleton are aimed at.</summary>
    public float fallbackTargetHeight { get; init; } = 1.35f;

    public float coachFallbackTargetHeight { get; init; } = 1.2f;

    /// <summary>Coaches stay at their benches, so they can be picked from further away.</summary>
    public float coachMaxTargetDistance { get; init; } = 25f;

    public float maxTargetDistance { get; init; } = 15f;
    public float maxViewAngle { get; init; } = 35f;

    /// <summary>From the middle of the picture, whose sides are 1 long.</summary>
    public float maxViewportCenterDistance { get; init; } = 0.35f;

    public float viewportCenterWeight { get; init; } = 0.75f;
    public float worldDistanceWeight { get; init; } = 0.25f;
    public float refereeForwardWeight { get; init; }
    public float refreshInterval { get; init; } = 0.1f;

    /// <summary>By how much another must be better to take over, so that the choice doesn't flicker.</summary>
    public float targetSwitchThreshold { get; init; } = 0.08f;

    /// <summary>Cameras that show much of the pitch: here it counts where the referee himself is facing.</summary>
    public string wideCameraName4 { get; init; } = "Main Camera 4";

    public string wideCameraName5 { get; init; } = "Main Camera 5";
    public bool useBroadcastModeForWideProfile { get; init; } = true;
    public float wideMaxTargetDistance { get; init; } = 22f;
    public float wideMaxViewAngle { get; init; } = 60f;
    public float wideMaxViewportCenterDistance { get; init; } = 0.55f;
    public float wideMaxRefereeForwardAngle { get; init; } = 80f;
    public float wideViewportCenterWeight { get; init; } = 0.3f;
    public float wideWorldDistanceWeight { get; init; } = 0.2f;
    public float wideRefereeForwardWeight { get; init; } = 0.5f;
    public float wideTargetSwitchThreshold { get; init; } = 0.08f;
    public bool debugLogging { get; init; }

    public TargetingSettings WithinLimits() => this with
    {
        soccerNameObjectName = string.IsNullOrWhiteSpace(soccerNameObjectName) ? "soccerName" : soccerNameObjectName,
        fallbackTargetHeight = MathF.Max(0f, fallbackTargetHeight),
        coachFallbackTargetHeight = MathF.Max(0f, coachFallbackTargetHeight),
        coachMaxTargetDistance = MathF.Max(0.1f, coachMaxTargetDistance),
        maxTargetDistance = MathF.Max(0.1f, maxTargetDistance),
        wideMaxTargetDistance = MathF.Max(0.1f, wideMaxTargetDistance),
        maxViewAngle = Math.Clamp(maxViewAngle, 1f, 179f),
        wideMaxViewAngle = Math.Clamp(wideMaxViewAngle, 1f, 179f),
        maxViewportCenterDistance = Math.Clamp(maxViewportCenterDistance, 0.01f, 0.75f),
        wideMaxViewportCenterDistance = Math.Clamp(wideMaxViewportCenterDistance, 0.01f, 0.75f),
        wideMaxRefereeForwardAngle = Math.Clamp(wideMaxRefereeForwardAngle, 1f, 180f),
        viewportCenterWeight = MathF.Max(0f, viewportCenterWeight),
        worldDistanceWeight = MathF.Max(0f, worldDistanceWeight),
        refereeForwardWeight = MathF.Max(0f, refereeForwardWeight),
        wideViewportCenterWeight = MathF.Max(0f, wideViewportCenterWeight),
        wideWorldDistanceWeight = MathF.Max(0f, wideWorldDistanceWeight),
        wideRefereeForwardWeight = MathF.Max(0f, wideRefereeForwardWeight),
        refreshInterval = MathF.Max(0.02f, refreshInterval),
        targetSwitchThreshold = Math.Clamp(targetSwitchThreshold, 0f, 1f),
        wideTargetSwitchThreshold = Math.Clamp(wideTargetSwitchThreshold, 0f, 1f),
    };

    /// <summary>For cameras near the referee.</summary>
    internal TargetingProfileValues Standard => new(
        "Standard", maxTargetDistance, maxViewAngle, maxViewportCenterDistance, 180f,
        viewportCenterWeight, worldDistanceWeight, refereeForwardWeight, targetSwitchThreshold);

    internal TargetingProfileValues Wide => new(
        "Wide", wideMaxTargetDistance, wideMaxViewAngle, wideMaxViewportCenterDistance, wideMaxRefereeForwardAngle,
        wideViewportCenterWeight, wideWorldDistanceWeight, wideRefereeForwardWeight, wideTargetSwitchThreshold);
}

/// <summary>The limits and weights that hold for one kind of camera.</summary>
internal readonly record struct TargetingProfileValues(
    string name, float maxTargetDistance, float maxViewAngle, float maxViewportCenterDistance, float maxRefereeForwardAngle,
    float viewportCenterWeight, float worldDistanceWeight, float refereeForwardWeight, float targetSwitchThreshold);
