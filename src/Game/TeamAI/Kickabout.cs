using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Match;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// Lets two teams kick a ball about until they have a manager who leads them: the nearest goes for the ball, the
/// others keep their places, and a ball that leaves the field comes back.
/// </summary>
[RunOrder(MatchOrder.TeamAI)]
public sealed class Kickabout : Component
{
    private readonly List<AIPlayerController> teamA = [], teamB = [];
    private TeamAIManager team = null!;
    private BallPossessionArbiter? arbiter;

    protected override void OnFirstFrame()
    {
        team = Get<TeamAIManager>()!;
        arbiter = team.ball?.Get<BallPossessionArbiter>();
        var goalA = SceneManager.FindByName("goalTeamA");
        var goalB = SceneManager.FindByName("goalTeamB");
        foreach (var player in SceneManager.FindAll<AIPlayerController>())
        {
            if (!player.Enabled) continue;
            bool isA = player.Name.StartsWith("home", StringComparison.Ordinal);
            (isA ? teamA : teamB).Add(player);
            player.ball = team.ball;
            (player.ourGoal, player.opponentGoal) = isA ? (goalA, goalB) : (goalB, goalA);
            player.aiDivereKick!.targetGoal = player.opponentGoal;
        }

        foreach (var side in (ReadOnlySpan<List<AIPlayerController>>)[teamA, teamB])
        {
            var mates = side.ConvertAll(static player => player.Owner);
            foreach (var player in side) player.aiDivereKick!.teammates = mates;
        }
    }

    protected override void OnUpdate()
    {
        if (!team.ballRb.IsAlive()) return;
        BringBack();
        var ball = team.ballRb.Position;
        var nearestA = Nearest(teamA, ball);
        var nearestB = Nearest(teamB, ball);
        if (nearestA is null || nearestB is null) return;
        if (arbiter?.CurrentOwner?.Owner.GetInParents<AIPlayerController>() is { } owner) team.currentPossessor = owner;
        else if (team.currentPossessor is { } last && Vector3.Distance(last.Position, ball) > 2.6f) team.currentPossessor = null;
        Lead(teamA, nearestA);
        Lead(teamB, nearestB);
    }

    private void Lead(List<AIPlayerController> side, AIPlayerController nearest)
    {
        bool hasBall = team.currentPossessor is { } possessor && side.Contains(possessor);
        var chaser = hasBall ? team.currentPossessor : nearest;
        foreach (var player in side)
        {
            var role = player == chaser ? hasBall ? AIRole.BallCarrier : AIRole.BallSeeker : hasBall ? AIRole.Support : AIRole.Defender;
            if (player.role != role) player.SetRole(role);
        }
    }

    private void BringBack()
    {
        var ball = team.ballRb!;
        var place = ball.Position;
        if (place.X is > Pitch.Left and < Pitch.Right && place.Z is > Pitch.GoalLineA and < Pitch.GoalLineB) return;
        bool scored = MathF.Abs(place.X) < Pitch.GoalWidth / 2f && place.Y < Pitch.GoalHeight;
        ball.Position = scored ? Pitch.KickOffSpot
            : new Vector3(Math.Clamp(place.X, Pitch.Left + 1f, Pitch.Right - 1f), Pitch.RestingBallHeight, Math.Clamp(place.Z, Pitch.GoalLineA + 6f, Pitch.GoalLineB - 6f));
        ball.Sleep();
    }

    private static AIPlayerController? Nearest(List<AIPlayerController> side, Vector3 place)
    {
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var player in side)
        {
            float distance = Vector3.DistanceSquared(player.Position, place);
            if (!player.IsActiveAndEnabled || player.IsSendOffLocked || distance >= least) continue;
            (best, least) = (player, distance);
        }

        return best;
    }
}
