using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>Knows who touched the ball last and who was really fouled, and counts what was given.</summary>
internal sealed class FairEye
{
    private readonly TeamAIManager teams = SceneManager.Find<TeamAIManager>()!;
    private readonly RigidBody ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    private Vector3 lastVelocity;
    private TeamAIManager.TeamSide lastTouch = TeamAIManager.TeamSide.A;
    private AIPlayerController? judged, fouled;
    private double seenAt;

    public int Corners { get; private set; }

    public int ThrowIns { get; private set; }

    public int GoalKicks { get; private set; }

    public int Fouls { get; private set; }

    public int Goals { get; private set; }

    /// <summary>A man lies on the grass and somebody put him there. The whistle needs a moment.</summary>
    public bool SawFoul => fouled is not null && GameTime.Now - seenAt > 0.5;

    public void Look()
    {
        if ((ball.Velocity - lastVelocity).Length() > 1.5f && FindNearest() is { } side) lastTouch = side;
        lastVelocity = ball.Velocity;

        if (judged is { IsKnockedDown: false }) judged = null;
        if (judged is not null || !AIPlayerController.TryGetLatestConfirmedFoulParticipants(out _, out var victim) || victim is not { IsKnockedDown: true })
            return;
        judged = fouled = victim;
        seenAt = GameTime.Now;
    }

    public string? Answer(string[] choice)
    {
        var defending = ball.Position.Z < Art.Stadium.Pitch.Centre.Z ? SideAt(low: true) : SideAt(low: false);
        switch (choice[0])
        {
            case "HomeThrowButton": return lastTouch == TeamLabels.HomeSide ? "AwayThrowButton" : "HomeThrowButton";
            case "GoalKickButton": return lastTouch == defending ? "CornerButton" : "GoalKickButton";
            case "FoulHomeButton" when fouled is null: return "FoulExitButton";
            case "FoulHomeButton":
                var side = teams.teamA.Contains(fouled) ? TeamAIManager.TeamSide.A : TeamAIManager.TeamSide.B;
                return TeamLabels.TeamAt(side) == MatchDialogueLogicalTeam.Home ? "FoulHomeButton" : "FoulAwayButton";
            case "ReviewGoButton": return "ReviewIgnoreButton";
            case "WallTickButton": return "WallCloseButton";
            case "StartFoulPanelWhistle": return choice[0];
            case "GoalButton" or "btnApproveGoal": return choice[0];
            default: return null;
        }
    }

    public void Note(string given)
    {
        if (given is "CornerButton") Corners++;
        if (given is "GoalKickButton") GoalKicks++;
        if (given is "HomeThrowButton" or "AwayThrowButton") ThrowIns++;
        if (given is "GoalButton") Goals++;
        if (given is "FoulHomeButton" or "FoulAwayButton") Fouls++;
        if (given.StartsWith("Foul", StringComparison.Ordinal)) fouled = null;
    }

    private TeamAIManager.TeamSide SideAt(bool low) =>
        teams.goalTeamA!.Transform.Position.Z < Art.Stadium.Pitch.Centre.Z == low ? TeamAIManager.TeamSide.A : TeamAIManager.TeamSide.B;

    private TeamAIManager.TeamSide? FindNearest()
    {
        TeamAIManager.TeamSide? nearest = null;
        float least = 2.2f;
        foreach (var player in teams.teamA) Try(player.Owner, TeamAIManager.TeamSide.A);
        foreach (var player in teams.teamB) Try(player.Owner, TeamAIManager.TeamSide.B);
        Try(teams.goalkeeperA, TeamAIManager.TeamSide.A);
        Try(teams.goalkeeperB, TeamAIManager.TeamSide.B);
        return nearest;

        void Try(SceneObject? who, TeamAIManager.TeamSide side)
        {
            if (!who.IsAlive()) return;
            float distance = Engine.Maths.Vectors.FlatDistance(who.Transform.Position, ball.Position);
            if (distance < least) (least, nearest) = (distance, side);
        }
    }
}
