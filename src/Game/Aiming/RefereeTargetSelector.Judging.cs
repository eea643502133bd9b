/*
 * Judges how well one person fits the look through one camera. EvaluateTargets picks a profile
 * with ResolveTargetingProfile and passes it to EvaluateCandidate for each target, then compares
 * the scores. A person outside any limit gets the default value, whose valid is false; the cheap
 * distance check runs before the aim point is worked out.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Aiming;

// Whom the picture and the referee point at.
public sealed partial class RefereeTargetSelector
{
    /// <summary>Nobody's chest is further from his feet.</summary>
    private const float ArmsLength = 3f;

    /// <summary>
    /// Wide for a camera with one of the two names, whatever their case, or for the one that the
    /// switcher is showing in broadcast mode; otherwise Standard.
    /// </summary>
    internal TargetingProfileValues ResolveTargetingProfile(Camera camera)
    {
        bool wide = IsNamed(settings.wideCameraName4) || IsNamed(settings.wideCameraName5)
            || (settings.useBroadcastModeForWideProfile && cameraSwitcher.IsAlive()
                && cameraSwitcher.CurrentCamera == camera && cameraSwitcher.CurrentMode == CameraMode.BroadcastTV);
        return wide ? settings.Wide : settings.Standard;

        bool IsNamed(string name) => camera.Name.Equals(name, StringComparison.OrdinalIgnoreCase);
    }

    internal TargetEvaluation EvaluateCandidate(RefereeTarget candidate, Camera camera, in TargetingProfileValues profile)
    {
        if (!candidate.IsActiveAndValid) return default;
        float most = profile.maxTargetDistance;
        // Only ever widens the reach: with the default settings 15 m becomes 25 m for a coach,
        // while a profile limit of 30 m would stay.
        if (candidate.TargetType == RefereeTargetType.Coach) most = MathF.Max(most, settings.coachMaxTargetDistance);
        var referee = refereeTransform is { Owner.IsDestroyed: false } ? refereeTransform : null;
        // Most people are too far away, and only those who may count need to be posed.
        if (Vectors.FlatDistance((referee ?? camera.Transform).Position, candidate.RootObject.Transform.Position) > most + ArmsLength) return default;

        var aim = candidate.GetAimPosition(settings.fallbackTargetHeight);
        var view = camera.Transform;
        var toAim = aim - view.Position;
        if (toAim.LengthSquared() <= 0.0001f) return default;

        var shown = camera.WorldToViewport(aim);
        if (shown.Z <= 0f) return default;
        // Measured in shares of the picture's width and height: a point at (0.7, 0.5) is 0.2 from
        // the middle.
        float centre = Vector2.Distance(new Vector2(shown.X, shown.Y), new Vector2(0.5f));
        if (centre > profile.maxViewportCenterDistance) return default;
        float viewAngle = Vectors.Angle(view.Forward, toAim);
        if (viewAngle > profile.maxViewAngle) return default;

        float distance = Vector3.Distance((referee ?? view).Position, aim);
        // The exact check, to the aim point; the rough one above let through up to 3 m more.
        if (distance > most) return default;

        float forwardAngle = 0f, forwardTerm = 1f;
        if (referee is not null)
        {
            Vector3 facing = referee.Forward.Flat(), way = (aim - referee.Position).Flat();
            // Flattened, a look or way straight up or down has no direction left to measure; the
            // angle then stays 0 and the term 1.
            if (facing.LengthSquared() > 0.0001f && way.LengthSquared() > 0.0001f)
            {
                forwardAngle = Vectors.Angle(facing, way);
                if (profile.refereeForwardWeight > 0f && forwardAngle > profile.maxRefereeForwardAngle) return default;
                forwardTerm = 1f - Scalars.Clamp01(forwardAngle / MathF.Max(profile.maxRefereeForwardAngle, 1f));
            }
        }

        float centreTerm = 1f - Scalars.Clamp01(centre / MathF.Max(profile.maxViewportCenterDistance, 0.01f));
        float distanceTerm = 1f - Scalars.Clamp01(distance / MathF.Max(most, 0.1f));
        float centreWeight = MathF.Max(profile.viewportCenterWeight, 0f), distanceWeight = MathF.Max(profile.worldDistanceWeight, 0f);
        float forwardWeight = MathF.Max(profile.refereeForwardWeight, 0f), weights = centreWeight + distanceWeight + forwardWeight;
        // A weighted mean from 0 to 1, so the switch threshold means the same whatever the weights
        // add up to. With the Standard defaults, 0.07 from the middle gives 1 - 0.07 / 0.35 = 0.8
        // and 6 m of 15 gives 0.6, so the score is 0.8 * 0.75 + 0.6 * 0.25 = 0.75.
        float score = weights > 0.0001f
            ? (centreTerm * centreWeight + distanceTerm * distanceWeight + forwardTerm * forwardWeight) / weights
            : centreTerm;
        return new TargetEvaluation(true, distance, viewAngle, forwardAngle, centre, score, profile.name);
    }
}
