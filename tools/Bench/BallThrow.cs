/*
 * Reads a place and, after '>', a velocity, and gives both to the body tagged Ball; without the
 * second part the ball starts at rest.
 */
using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Bench;

/// <summary>Puts the match ball where something is about to happen: "30,0.3,-40>12,2,0" flies over the touchline.</summary>
internal static class BallThrow
{
    public static void Make(string order)
    {
        var parts = Array.ConvertAll(order.Split('>'),
            static part => Array.ConvertAll(part.Split(','), static number => float.Parse(number, CultureInfo.InvariantCulture)));
        if (SceneManager.FindByTag("Ball")?.Get<RigidBody>() is not { } ball) return;
        // A ball that still hung on a parent or was kinematic would not fly freely from its new
        // place.
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
        ball.Position = new Vector3(parts[0][0], parts[0][1], parts[0][2]);
        ball.Velocity = parts.Length > 1 ? new Vector3(parts[1][0], parts[1][1], parts[1][2]) : Vector3.Zero;
    }
}
