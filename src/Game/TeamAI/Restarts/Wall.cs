using System.Numerics;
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
        if (IsUp && manager.CurrentRestartPhase is RestartPhase.FreeKickWait or RestartPhase.FreeKickPlay) manager.restarts.Begin(RestartPhase.FreeKickWallWait);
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
            if (Restart.Place(players[i], slot, Values.wallArriveDist)) players[i].Face(ball);
        }
    }

    /// <summary>At the whistle or, at the latest, with the kick.</summary>
    public void Jump()
    {
        if (hasJumped) return;
        hasJumped = true;
    }

    /// <summary>A new free kick: the wall may jump again.</summary>
    public void Rearm() => hasJumped = false;

    public void Clear()
    {
        players.Clear();
        marker = null;
    }

    internal int CountFor(Team defenders, Vector3 place)
    {
        if (!Values.wallCountByDistance || !defenders.OwnGoal.IsAlive()) return Math.Clamp(Values.wallPlayerCount, 1, MostPlayers);
        float distance = Vectors.FlatDistance(place, defenders.OwnGoal.Transform.Position);
        return distance <= Values.wallDistFor5 ? 5 : distance <= Values.wallDistFor4 ? 4 : distance <= Values.wallDistFor3 ? 3 : distance <= Values.wallDistFor2 ? 2 : 1;
    }
}
