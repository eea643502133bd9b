using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>
/// One of the two teams on the pitch: who plays, which goals it defends and attacks, and what its manager keeps in
/// mind about it. A side of the pitch, not a club: the clubs change sides at half time.
/// </summary>
internal sealed class Team(TeamSide side)
{
    private readonly Dictionary<AIPlayerController, Post> posts = [];
    private int nextNumber;

    public TeamSide Side { get; } = side;

    /// <summary>The outfield players in a lasting order. A substitute takes the place of the one he comes on for.</summary>
    public List<AIPlayerController> Players { get; set; } = [];

    /// <summary>The same as they began the half, with him who keeps goal since.</summary>
    public AIPlayerController[] Starters { get; set; } = [];

    /// <summary>Those who can take part at the moment, in the same order; counted anew whenever roles are given.</summary>
    public List<AIPlayerController> Available { get; } = [];

    /// <summary>Everybody who can be passed to. One list, shared by all feet of the team and rewritten in place.</summary>
    public List<SceneObject> Teammates { get; } = [];

    public SceneObject? OwnGoal { get; set; }

    public SceneObject? TargetGoal { get; set; }

    public SceneObject? Goalkeeper { get; set; }

    public Team Opponents { get; set; } = null!;

    public DefenceOrders Defence { get; } = new();

    public TeamShape Shape { get; } = new();

    public AttackingRuns Runs { get; } = new();

    public PassMemory Passes { get; } = new();

    /// <summary>Across and along the pitch as this team sees it; false without two goals to play between.</summary>
    public bool TryGetField(out FieldFrame field)
    {
        field = default;
        return OwnGoal.IsAlive() && TargetGoal.IsAlive() && FieldFrame.TryBetween(OwnGoal.Transform.Position, TargetGoal.Transform.Position, out field);
    }

    /// <summary>What belongs to a player's place in this team, whoever fills it.</summary>
    public Post PostOf(AIPlayerController player)
    {
        if (posts.TryGetValue(player, out var post)) return post;
        // Numbers make equal situations differ from player to player, and be the same in every run of a match.
        post = new Post { Number = (int)Side * 1000 + ++nextNumber };
        posts.Add(player, post);
        return post;
    }

    public void CountAvailable()
    {
        Available.Clear();
        foreach (var player in Players)
            if (player.IsInPlay()) Available.Add(player);
    }

    public bool IsGoalkeeper(AIPlayerController player) => player.Owner.IsPartOf(Goalkeeper);

    /// <summary>The nearest who can run there; of two equally near the earlier in the list.</summary>
    public AIPlayerController? Nearest(Vector3 place, out float distance)
    {
        AIPlayerController? best = null;
        distance = float.MaxValue;
        foreach (var player in Players)
        {
            if (!player.CanChallenge()) continue;
            float own = Vector3.Distance(player.Transform.Position, place);
            if (own >= distance) continue;
            (best, distance) = (player, own);
        }

        return best;
    }

    public override string ToString() => $"side {Side}";

    internal sealed class Post
    {
        public required int Number { get; init; }

        /// <summary>Where he stands at kick-off and returns to.</summary>
        public Vector3? Home { get; set; }

        /// <summary>His slot in the shape of the team as it is now; none until the shape has been laid out.</summary>
        public Vector3? Anchor { get; set; }

        /// <summary>Where he is sent: his anchor, or where his run leads.</summary>
        public Vector3 Target { get; set; }
    }
}
