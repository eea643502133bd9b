using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>Everybody goes home to where he stood at the start; one plays the ball out of the centre circle.</summary>
internal sealed class KickOff(TeamAIManager manager) : Restart(manager)
{
    public void Prepare(Team team)
    {
        Team = team;
        Manager.restarts.Begin(RestartPhase.KickoffWait);
        Taker = FindTaker();
        Manager.PushTeammates();
        Tick(RestartPhase.KickoffWait);
    }

    public void Start()
    {
        Manager.restarts.Begin(RestartPhase.KickoffPlay);
        Tick(RestartPhase.KickoffPlay);
    }

    public override void Tick(RestartPhase phase)
    {
        bool isOn = phase == RestartPhase.KickoffPlay;
        KeepTaker(isOn ? AIRole.KickoffKicker : AIRole.KickoffWait);
        SendHome(Team, Taker);
        SendHome(Team.Opponents, null);
        if (isOn && Manager.restarts.IsPastGuard && (HasLeftCircle() || Manager.restarts.IsBallPlayed())) Manager.restarts.End();
    }

    /// <summary>Sends a team to its kick-off places, where it waits and looks at the ball.</summary>
    public void SendHome(Team team, AIPlayerController? except)
    {
        foreach (var player in team.Players)
        {
            if (player == except || !player.IsInPlay() || Manager.IsBusyElsewhere(player)) continue;
            if (Place(player, FormationSlots.HomeOf(team, player), Manager.restartValues.spawnArriveDist)) player.Face(Ball);
        }
    }

    private bool HasLeftCircle() =>
        Manager.centerSpot.IsAlive()
            && System.Numerics.Vector3.Distance(Ball, Manager.centerSpot.Transform.Position) > Manager.restartValues.kickoffCircleRadius;
}
