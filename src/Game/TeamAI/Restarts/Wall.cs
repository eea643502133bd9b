using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Players;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>The men who stand shoulder to shoulder against a free kick, and jump once when it is taken.</summary>
internal sealed class Wall(TeamAIManager manager)
{
    private const int MostPlayers = 5;

    private readonly List<AIPlayerController> players = [];
    private SceneObject? marker;
    private Vector3 center;
    private bool hasJumped;

    private WallValues Values => manager.wallValues;

    public bool IsUp => players.Count > 0;

    public IReadOnlyList<AIPlayerController> Players => players;

    public bool Contains(AIPlayerController player) => players.Contains(player);

    /// <summary>Calls up the nearest men of the team that didn't get the kick.</summary>
    /// <param name="defenders">They form it.</param>
    /// <param name="place">Its middle.</param>
    /// <param name="follows">A line on the grass that the wall goes with.</param>
    public void Build(Team defenders, Vector3 place, SceneObject? follows)
    {
        players.Clear();
        marker = follows;
        center = place;
        foreach (var player in defenders.Players)
            if (player.IsInPlay() && !manager.IsBusyElsewhere(player) && !defenders.IsGoalkeeper(player)) players.Add(player);
        // A stable order, so that of two equally near the same one comes every time.
        var nearest = players.OrderBy(player => Vector3.DistanceSquared(player.Place(), place)).Take(CountFor(defenders, place)).ToArray();
        players.Clear();
        players.AddRange(nearest);
        if (!IsUp) return;
        if (manager.CurrentRestartPhase is RestartPhase.FreeKickWait or RestartPhase.FreeKickPlay) manager.restarts.Begin(RestartPhase.FreeKickWallWait);
        Report(defenders);
    }

    public void Tick(Vector3 ball)
    {
        if (!IsUp) return;
        if (marker.IsAlive()) center = marker.Transform.Position;
        var toBall = (ball - center).Flat().NormalizedOrZero();
        if (toBall == Vector3.Zero) toBall = Vector3.UnitZ;
        var aside = new Vector3(toBall.Z, 0f, -toBall.X);
        for (int i = 0; i < players.Count; i++)
        {
            if (!players[i].IsInPlay() || manager.IsBusyElsewhere(players[i])) continue;
            var slot = center + aside * ((i - (players.Count - 1) / 2f) * Values.wallSpacing);
            if (players[i].IsWallJumpLocked) continue;
            if (!Restart.Place(players[i], slot, Values.wallArriveDist)) players[i].EndWallIdleAnimation();
            else if (players[i].BeginWallIdleAnimation()) players[i].Face(ball);
        }
    }

    /// <summary>As the taker's foot comes down on the ball or, at the latest, once the ball is on its way. Who is still running to his place runs on.</summary>
    public void Jump()
    {
        if (hasJumped) return;
        hasJumped = true;
        foreach (var player in players)
            if (player.IsInPlay() && player.role == AIPlayerController.AIRole.Idle) player.BeginWallJumpAnimation();
    }

    /// <summary>A new free kick: the wall may jump again.</summary>
    public void Rearm() => hasJumped = false;

    public void Clear()
    {
        if (!IsUp) return;
        // Who is in the air comes down first.
        foreach (var player in players)
            if (player.IsAlive()) player.EndWallIdleAnimation();
        players.Clear();
        marker = null;
        MatchDialogueEventContextStore.MarkWallInactive();
    }

    internal int CountFor(Team defenders, Vector3 place)
    {
        if (!Values.wallCountByDistance || !defenders.OwnGoal.IsAlive()) return Math.Clamp(Values.wallPlayerCount, 1, MostPlayers);
        float distance = Vectors.FlatDistance(place, defenders.OwnGoal.Transform.Position);
        return distance <= Values.wallDistFor5 ? 5 : distance <= Values.wallDistFor4 ? 4 : distance <= Values.wallDistFor3 ? 3
            : distance <= Values.wallDistFor2 ? 2 : 1;
    }

    /// <summary>So that people can talk about it.</summary>
    private void Report(Team defenders)
    {
        var names = new List<MatchDialogueNpcIdentity>();
        foreach (var player in players)
            if (MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(player, out var identity)) names.Add(identity);
        MatchDialogueNpcIdentity taker = default;
        if (manager.restarts.FreeKick.Taker is { } kicker) MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(kicker, out taker);
        MatchDialogueEventContextStore.RecordOrRefreshFreeKickWall(
            TeamLabels.TeamAt(defenders.Opponents.Side), TeamLabels.TeamAt(defenders.Side), taker, names);
    }
}
