using System.Numerics;
using Rewindle;
using Whistlemark.Players;

namespace Whistlemark.Benches;

/// <summary>Walks people in straight lines who never get onto the pitch and need no way round others.</summary>
internal static class Stroll
{
    /// <summary>One frame on the way, at the height where he is; true once he is there. A replay that shows him elsewhere keeps him waiting.</summary>
    /// <param name="body">Whom to move.</param>
    /// <param name="place">Where to.</param>
    /// <param name="speed">Metres a second.</param>
    /// <param name="turnRate">Share of the turn that is left, in a second.</param>
    /// <param name="within">Metres that count as there.</param>
    public static bool Step(Transform body, Vector3 place, float speed, float turnRate, float within)
    {
        if (body.Owner.Get<ReplayObject>() is { IsReplayingOrPaused: true }) return false;
        place = place.WithY(body.Position.Y);
        if (Vectors.FlatDistance(body.Position, place) <= within) return true;
        Face(body, place, turnRate * GameTime.Delta);
        body.Position = Vectors.MoveTowards(body.Position, place, speed * GameTime.Delta);
        return false;
    }

    /// <summary>Turns him a share of the way towards a place.</summary>
    public static void Face(Transform body, Vector3 place, float share)
    {
        body.TurnTowards(place - body.Position, share, deadZone: 0.03f);
    }
}
