using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>A free kick outside the box, with or without a wall.</summary>
internal sealed class FreeKick(TeamAIManager manager) : Restart(manager)
{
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
        GiveRole(Team, AIRole.Attacker);
        foreach (var player in Team.Opponents.Players)
            if (player.IsInPlay() && !Wall.Contains(player) && !Manager.IsBusyElsewhere(player)) player.TakeRole(AIRole.Defender);
        Wall.Tick(Ball);
        if (!isOn || !Manager.restarts.IsPastGuard || !Manager.restarts.IsBallPlayed()) return;
        Wall.Jump();
        Manager.restarts.End();
    }
}
