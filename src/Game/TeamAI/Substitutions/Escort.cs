using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Walks somebody who isn't in play to a place: on his own legs where he can, else by the hand.</summary>
internal static class Escort
{
    private const float ShownFor = 0.2f;

    /// <summary>Called in each frame. True once he is there.</summary>
    public static bool Lead(AIPlayerController player, Vector3 place, float within, float speed)
    {
        if (player.IsGettingUp) return false;
        var way = (place - player.Place()).Flat();
        if (way.Length() <= MathF.Max(within, 0.05f)) return true;
        speed = MathF.Max(speed, 0.5f);
        if (player.CanWalk)
        {
            player.agent.Speed = MathF.Max(player.agent.Speed, speed);
            player.agent.StoppingDistance = MathF.Min(player.agent.StoppingDistance, MathF.Max(within, 0.05f) * 0.5f);
            player.WalkUpTo(place);
            if (player.agent.HasPath) return false;
        }

        player.Transform.Position = Vectors.MoveTowards(player.Place(), place.WithY(player.Place().Y), speed * GameTime.Delta);
        player.SetSubstitutionControlAnimatorVelocity(way.NormalizedOrZero() * speed, ShownFor);
        return false;
    }

    public static void Stop(AIPlayerController player, Vector3 looksAt)
    {
        player.Halt();
        player.ClearSubstitutionControlAnimatorVelocity();
        player.Face(looksAt);
    }
}
