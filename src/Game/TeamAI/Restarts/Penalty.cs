using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>A penalty in play, or one shot after the other in a shoot-out, which decides itself when it is over.</summary>
internal sealed class Penalty(TeamAIManager manager) : Restart(manager)
{
    private const float FirstAside = 0.75f;

    private readonly HashSet<AIPlayerController> hadTheirTurn = [];

    /// <summary>Set during a shoot-out, where all shots go to one goal.</summary>
    public SceneObject? ForcedGoal
    {
        get;
        set
        {
            field = value;
            hadTheirTurn.Clear();
        }
    }

    /// <summary>A shoot-out sees to its keepers itself.</summary>
    public bool IsGoalKept => IsShootout || Team.Opponents.Goalkeeper.OrNone()?.Get<AIGoalkeeperController>() is not { StandsInGoal: false };

    private bool IsShootout => ForcedGoal.IsAlive();

    public void Prepare(Team team, bool keepTaker)
    {
        if (!keepTaker || team != Team) Taker = null;
        Team = team;
        Manager.restarts.Begin(RestartPhase.PenaltyWait);
        if (!IsShootout) Manager.PushTeammates();
        Tick(RestartPhase.PenaltyWait);
    }

    public void Start()
    {
        Manager.restarts.Begin(RestartPhase.PenaltyPlay);
        Tick(RestartPhase.PenaltyPlay);
    }

    public override void Tick(RestartPhase phase)
    {
        bool isOn = phase == RestartPhase.PenaltyPlay;
        KeepTaker(isOn ? AIRole.PenaltyKicker : AIRole.PenaltyWait);
        // Also whoever steps in for a kicker who is sent off on his run-up.
        if (isOn && Taker is not null) hadTheirTurn.Add(Taker);
        // In a shoot-out each team keeps its side, whoever shoots.
        var first = IsShootout ? Manager.A : Team;
        LineUp(first, 1f, 0f);
        LineUp(first.Opponents, -1f, Manager.penaltyValues.penaltyOpponentRowBack);
        if (isOn && !IsShootout && Manager.restarts.IsPastGuard && Manager.restarts.IsBallPlayed()) Manager.restarts.End();
    }

    /// <summary>The nearest, but never a keeper. In a shoot-out nobody shoots again before all others have.</summary>
    protected override AIPlayerController? FindTaker()
    {
        if (!IsShootout) return FindNearest(includeAll: true);
        if (FindNearest(includeAll: false) is { } fresh) return fresh;
        hadTheirTurn.ExceptWith(Team.Players);
        return FindNearest(includeAll: true);
    }

    private AIPlayerController? FindNearest(bool includeAll)
    {
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var player in Team.Players)
        {
            if (!player.IsInPlay() || Team.IsGoalkeeper(player) || !includeAll && hadTheirTurn.Contains(player)) continue;
            float distance = Vector3.Distance(player.Place(), Ball);
            if (distance < least) (best, least) = (player, distance);
        }

        return best;
    }

    private void LineUp(Team team, float side, float furtherBack)
    {
        if ((ForcedGoal.OrNone() ?? Team.TargetGoal.OrNone()) is not { } goal) return;
        var (values, ball) = (Manager.penaltyValues, Ball);
        var toGoal = (goal.Transform.Position - ball).Flat().NormalizedOrZero();
        if (toGoal == Vector3.Zero) toGoal = Vector3.UnitZ;
        var aside = new Vector3(toGoal.Z, 0f, -toGoal.X) * side;
        float back = values.penaltyExcludeRadius + values.penaltyLineUpExtra + furtherBack;
        int placed = 0;
        foreach (var player in team.Players)
        {
            if (player == Taker || !player.IsInPlay() || team.IsGoalkeeper(player) || Manager.IsBusyElsewhere(player)) continue;
            if (Place(player, ball - toGoal * back + aside * (values.penaltyLineSpacing * placed++ + FirstAside), values.penaltyArriveDist)) player.Face(ball);
        }
    }
}
