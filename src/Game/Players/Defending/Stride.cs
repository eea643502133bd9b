using System.Numerics;

namespace Whistlemark.Players;

/// <summary>How a player has been running lately, and from it where he will be in a moment. Defenders ask this of the carrier.</summary>
internal sealed class Stride(AIPlayerController player)
{
    private const float Walking = 0.2f;

    private Vector3 lastPosition, velocity, heading;
    private double lastTime = -1;
    private int lastFrame = -1;
    private float turnScale = 1f;

    private DefendingValues Values => player.defendingValues;

    public void Begin()
    {
        lastPosition = player.Position;
        lastTime = GameTime.Now;
    }

    /// <summary>His speed over the ground, smoothed. However many ask in a frame, he is looked at once.</summary>
    public Vector3 EstimateVelocity()
    {
        if (lastFrame == GameTime.Frame) return velocity;
        lastFrame = GameTime.Frame;
        float seconds = MathF.Max(lastTime < 0 ? GameTime.Delta : (float)(GameTime.Now - lastTime), 0.0001f);
        var seen = Look(seconds);
        lastPosition = player.Position;
        lastTime = GameTime.Now;

        var oldHeading = Heading(velocity, heading);
        var newHeading = Heading(seen, oldHeading);
        bool turnsSharply = oldHeading != Vector3.Zero && newHeading != Vector3.Zero && Vectors.Angle(oldHeading, newHeading) >= Values.defenseSharpTurnAngle;
        turnScale = turnsSharply ? Values.defenseSharpTurnLookAheadMultiplier : 1f;

        velocity = Vectors.Blend(velocity, seen, 1f - MathF.Exp(-MathF.Max(Values.defenseVelocitySmoothing, 0.01f) * seconds));
        heading = Heading(velocity, heading);
        return velocity;
    }

    public Vector3 Predict(out Vector3 estimatedVelocity)
    {
        estimatedVelocity = EstimateVelocity();
        float speed = estimatedVelocity.Length();
        float normal = MathF.Max(Values.defensePredictionNormalSpeed, 0.51f), sprint = MathF.Max(Values.defensePredictionSprintSpeed, normal + 0.01f);
        float seconds = speed < normal
            ? Scalars.Blend(Values.defensePredictionMinSeconds, Values.defensePredictionNormalSeconds, Scalars.ShareOf(0.5f, normal, speed))
            : Scalars.Blend(Values.defensePredictionNormalSeconds, Values.defensePredictionMaxSeconds, Scalars.ShareOf(normal, sprint, speed));
        return player.Position + Vectors.ClampLength(estimatedVelocity * (seconds * turnScale), MathF.Max(Values.defenseMaxPredictionLead, 0f));
    }

    /// <summary>What his legs say or, when something else moves him, how far he has come.</summary>
    private Vector3 Look(float seconds)
    {
        var seen = player.CanWalk ? player.agent.Velocity.Flat() : Vector3.Zero;
        if (!Moves(seen) && player.CanWalk) seen = player.agent.DesiredVelocity.Flat();
        if (!Moves(seen) && lastTime >= 0) seen = (player.Position - lastPosition).Flat() / seconds;
        return Vectors.ClampLength(seen, 1.25f * MathF.Max(MathF.Max(player.jogSpeed, player.sprintSpeed), MathF.Max(player.dribblerSpeed, 0.1f)));
    }

    private static bool Moves(Vector3 velocity) => velocity.LengthSquared() > Walking * Walking;

    private static Vector3 Heading(Vector3 velocity, Vector3 otherwise) => Moves(velocity) ? velocity.NormalizedOrZero() : otherwise;
}
