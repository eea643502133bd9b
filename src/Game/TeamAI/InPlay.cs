using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

internal static class InPlay
{
    /// <summary>
    /// He takes part in what his team does. Who is hurt, sent off or on his way off the pitch stays in the list of
    /// his team, but nobody reckons with him.
    /// </summary>
    public static bool IsInPlay([NotNullWhen(true)] this AIPlayerController? player) =>
        player is { IsActiveAndEnabled: true, IsSendOffLocked: false, IsSubstitutionControlled: false, IsInjured: false };

    /// <summary>He is on his feet and free to run for a ball.</summary>
    public static bool CanChallenge([NotNullWhen(true)] this AIPlayerController? player) =>
        player.IsInPlay() && player is { IsKnockedDown: false, IsTackling: false };

    /// <summary>One of the two is the other, or hangs below it.</summary>
    public static bool IsPartOf(this SceneObject thing, SceneObject? other) =>
        other.IsAlive() && (thing.Transform.IsBelow(other.Transform) || other.Transform.IsBelow(thing.Transform));

    public static Vector3 Place(this AIPlayerController player) => player.Transform.Position;

    /// <summary>A role is given only when it is another one; the player may still refuse it.</summary>
    public static void TakeRole(this AIPlayerController player, AIPlayerController.AIRole role)
    {
        if (player.role != role) player.SetRole(role);
    }
}
