using System.Numerics;

namespace Whistlemark.Veterans;

/// <summary>Lets a slide tackle bring down the opponents around it.</summary>
public sealed class InteractionManager : Component
{
    /// <summary>Metres.</summary>
    public float fallRadius = 3f;

    /// <summary>The scene's, or none.</summary>
    public static InteractionManager? Instance => Single<InteractionManager>.Existing;

    public void TriggerFallAnimation(Vector3 slidePosition, bool isHomeTeam)
    {
        foreach (var player in SoccerPlayer.All)
            if (player.isHomeTeamPlayer != isHomeTeam && Vector3.Distance(player.Transform.Position, slidePosition) <= fallRadius) player.PlayFallAnimation();
    }

    protected override void OnCreate() => Single<InteractionManager>.Claim(this);
}
