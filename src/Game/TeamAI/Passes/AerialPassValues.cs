namespace Whistlemark.TeamAI;

/// <summary>Long balls through the air and changes of wing. Metres and seconds.</summary>
public sealed record AerialPassValues
{
    public bool enableOpenPlayAerialPasses { get; init; } = true;
    public float minimumAerialPassDistance { get; init; } = 18f;
    public float maximumAerialPassDistance { get; init; } = 45f;
    public float minimumAerialTravelTime { get; init; } = 1f;
    public float maximumAerialTravelTime { get; init; } = 2.4f;
    public float minimumAerialArcHeight { get; init; } = 2.5f;
    public float maximumAerialArcHeight { get; init; } = 7f;
    public float maximumAerialLaunchSpeed { get; init; } = 30f;
    public float aerialPassFieldMargin { get; init; } = 1.4f;
    public float minimumOpenPlayAerialPassScore { get; init; } = 0.68f;
    public float aerialPassRequiredAdvantageOverGround { get; init; } = 0.1f;
    public float minimumAerialReceiverRaceAdvantage { get; init; } = 0.25f;
    public float maximumAerialTrajectoryRisk { get; init; } = 0.55f;
    public float maximumAerialLandingPressure { get; init; } = 0.6f;

    /// <summary>A long ball may cost this much ground; a change of wing may cost more.</summary>
    public float LongestWayBack { get; init; } = 4f;

    /// <summary>A change of wing needs this way across, a crowd here and room there.</summary>
    public float minimumSwitchLateralDistance { get; init; } = 22f;
    public float minimumSwitchSideCongestion { get; init; } = 0.55f;
    public float minimumSwitchTargetSpace { get; init; } = 0.6f;

    public (float, float) AerialPassCooldown { get; init; } = (2f, 4.5f);
    public (float, float) SwitchPlayCooldown { get; init; } = (3f, 6f);
}
