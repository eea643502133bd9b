using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>One way of starting play again: its taker, and where everybody else is while it lasts.</summary>
internal abstract class Restart(TeamAIManager manager)
{
    protected TeamAIManager Manager { get; } = manager;

    /// <summary>The team that plays the ball.</summary>
    public Team Team { get; protected set; } = manager.A;

    public AIPlayerController? Taker { get; protected set; }

    protected Vector3 Ball => Manager.ball!.Transform.Position;

    /// <summary>Called in each frame of its phases; ends them when the ball has been played.</summary>
    public abstract void Tick(RestartPhase phase);

    /// <summary>Gives the taker his role, or somebody else if he can't take part any more.</summary>
    protected void KeepTaker(AIRole role)
    {
        if (!Taker.IsInPlay()) Taker = FindTaker();
        Taker?.TakeRole(role);
    }

    protected virtual AIPlayerController? FindTaker() => Team.Nearest(Ball, out _);

    protected void GiveRole(Team team, AIRole role, params ReadOnlySpan<AIPlayerController?> except)
    {
        foreach (var player in team.Players)
            if (player != Taker && player.IsInPlay() && !Manager.IsBusyElsewhere(player) && !except.Contains(player)) player.TakeRole(role);
    }

    /// <summary>Walks him to a place. True once he stands there; who talks with the referee comes later.</summary>
    public static bool Place(AIPlayerController player, Vector3 place, float within)
    {
        if (player.IsTalking) return false;
        if (Vectors.FlatDistance(player.Place(), place) > within)
        {
            player.TakeRole(AIRole.KickoffReturn);
            player.WalkUpTo(place);
            return false;
        }

        player.TakeRole(AIRole.Idle);
        player.Halt();
        return true;
    }
}
