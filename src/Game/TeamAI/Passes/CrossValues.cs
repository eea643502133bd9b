/*
 * Limits for crosses from open play, which Crosses reads through its manager. TryPlan first checks
 * how far up and out the ball is and whether the cooldown has run out, Judge then applies the
 * limits on distance, depth, risk and race, and TryPlan tests the score last. The distances and
 * depth bands may be given in either order, as their readers sort them.
 */
namespace Whistlemark.TeamAI;

/// <summary>Balls from the wing in front of the goal. Metres and seconds; depths count from the goal into the pitch.</summary>
public sealed record CrossValues
{
    public bool enableOpenPlayCrosses { get; init; } = true;

    /// <summary>The ball must be so far up the pitch and so far out, both as shares.</summary>
    public float crossFinalThirdThreshold { get; init; } = 0.68f;
    /// <summary>
    /// Share of the half width, from the middle: on a pitch 68 m wide 0.52 means about 17.7 m out.
    /// </summary>
    public float crossWideThreshold { get; init; } = 0.52f;
    public float minimumCrossDistance { get; init; } = 8f;
    public float maximumCrossDistance { get; init; } = 36f;
    public float crossFieldMargin { get; init; } = 1.2f;

    public (float, float) NearPostDepth { get; init; } = (3f, 7f);
    public (float, float) CentralTargetDepth { get; init; } = (6f, 11f);
    public (float, float) FarPostDepth { get; init; } = (3f, 8f);
    public (float, float) CutbackDepth { get; init; } = (9f, 13f);
    public (float, float) EdgeOfBoxDepth { get; init; } = (16f, 20f);

    public float minimumLowCrossSpeed { get; init; } = 12f;
    public float maximumLowCrossSpeed { get; init; } = 24f;
    public (float, float) DesiredLowCrossTravelTime { get; init; } = (0.65f, 1.25f);
    /// <summary>
    /// BallFlight.TryTo lets the real apex miss these a little: 0.82 of the lower and 1.08 of the
    /// higher, here about 1.48 to 4.86 m.
    /// </summary>
    public float minimumCrossArcHeight { get; init; } = 1.8f;
    public float maximumCrossArcHeight { get; init; } = 4.5f;
    public float minimumCrossTravelTime { get; init; } = 0.8f;
    public float maximumCrossTravelTime { get; init; } = 1.8f;
    public float maximumCrossLaunchSpeed { get; init; } = 26f;

    public float minimumOpenPlayCrossScore { get; init; } = 0.68f;
    /// <summary>
    /// With 0.08, a cross must reach 0.73 to replace a pass worth 0.65.
    /// </summary>
    public float crossRequiredAdvantageOverExistingPlan { get; init; } = 0.08f;
    public float minimumCrossReceiverRaceAdvantage { get; init; } = 0.2f;
    public float maximumCrossLaneRisk { get; init; } = 0.62f;
    public float maximumCrossTrajectoryRisk { get; init; } = 0.55f;
    public float maximumCrossLandingPressure { get; init; } = 0.62f;
    public (float, float) OpenPlayCrossCooldown { get; init; } = (1.5f, 3.5f);
}
