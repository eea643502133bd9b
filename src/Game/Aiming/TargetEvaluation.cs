using System.Globalization;

namespace Whistlemark.Aiming;

/// <summary>How well a person fits the referee's look; all zero when he can't be meant.</summary>
internal readonly record struct TargetEvaluation(
    bool valid, float worldDistance, float viewAngle, float refereeForwardAngle, float viewportCenterDistance, float score, string? profileName)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"Distance={worldDistance:F2}m Angle={viewAngle:F1}deg RefereeForwardAngle={refereeForwardAngle:F1}deg "
        + $"ViewportCenter={viewportCenterDistance:F3} Score={score:F3}");
}
