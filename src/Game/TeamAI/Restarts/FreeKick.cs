using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>A free kick outside the box, with or without a wall.</summary>
internal sealed class FreeKick(TeamAIManager manager) : Restart(manager)
{
    /// <summary>The taker's own mates leave him so much room, or he would kick the ball into one.</summary>
    private const float MatesKeep = 4f;

    public Wall Wall { get; } = new(manager);

    public void Prepare(Team team)
    {
        Wall.Clear();
        Wall.Rearm();
        Team = team;
        Manager.restarts.Begin(RestartPhase.FreeKickWait);
        Taker = FindTaker();
        Manager.PushTeammates();
        Tick(RestartPhase.FreeKickWait);
    }

    public void Start()
    {
        Manager.restarts.Begin(RestartPhase.FreeKickPlay);
        Tick(RestartPhase.FreeKickPlay);
    }

    public override void Tick(RestartPhase phase)
    {
        bool isOn = phase == RestartPhase.FreeKickPlay;
        KeepTaker(isOn ? AIRole.FoulKicker : AIRole.FoulWait);
        Spread(Team, AIRole.Attacker, MatesKeep);
        Spread(Team.Opponents, AIRole.Defender, Manager.wallValues.wallDistanceFromBall);
        Wall.Tick(Ball);
        if (!isOn || !Manager.restarts.IsPastGuard || !Manager.restarts.IsBallPlayed()) return;
        Wall.Jump();
        Manager.restarts.End();
    }

    private void Spread(Team team, AIRole role, float distance)
    {
        foreach (var player in team.Players)
            if (player != Taker && player.IsInPlay() && !Wall.Contains(player) && !Manager.IsBusyElsewhere(player) && !KeepsAway(player, distance))
                player.TakeRole(role);
    }

    /// <summary>Nobody comes nearer than he may, or waits beyond a line.</summary>
    private bool KeepsAway(AIPlayerController player, float distance)
    {
        const float Slack = 0.4f, Step = 15f;
        var away = (player.Place() - Ball).Flat();
        if (away.Length() > distance + 2f * Slack) return false;
        if (away.Length() < 0.1f) away = -player.Transform.Forward;
        away = away.NormalizedOrZero() * (distance + Slack);
        // Round the ball to the nearer side, until he is on the pitch.
        var round = Rotations.About(Vector3.UnitY, Vectors.SignedAngle(away, Manager.fieldBounds.Middle - Ball, Vector3.UnitY) < 0f ? -Step : Step);
        for (float turned = 0f; turned < 180f && Manager.fieldBounds.DistanceToEdge(Ball + away) < 0f; turned += Step) away = Vector3.Transform(away, round);
        if (Place(player, Ball + away, Slack)) player.Face(Ball);
        return true;
    }
}
