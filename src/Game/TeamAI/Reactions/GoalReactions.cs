using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>After a goal: some of the scorers run to the corner and dance together, the others hang their heads.</summary>
internal sealed class GoalReactions(TeamAIManager manager)
{
    /// <summary>Seconds from one dancer's beginning to the next one's.</summary>
    private const double OutOfStep = 0.4;

    private const float ArmsFade = 0.25f;

    /// <summary>Cosine of how far he may still look past the ball.</summary>
    private const float Turned = 0.95f;

    private readonly List<AIPlayerController> celebrants = [], mourners = [];
    private readonly List<ArmTalk> applause = [];
    private Sequence? celebration, mourning;

    private ReactionValues Values => manager.reactionValues;

    /// <summary>Where the scorers run and dance: who was nearest to the ball leads them.</summary>
    public Vector3? Place => celebrants.Find(static player => player.IsInPlay())?.Place();

    public bool Includes(AIPlayerController player) => celebrants.Contains(player) || mourners.Contains(player);

    public void Celebrate(Team team, float duration)
    {
        manager.StopSequence(celebration);
        EndCelebration();
        foreach (var player in team.Players)
            if (player.IsInPlay() && !player.IsTalking && !team.IsGoalkeeper(player)) celebrants.Add(player);
        var ball = Ball;
        celebrants.Sort((a, b) => Vector3.DistanceSquared(a.Place(), ball).CompareTo(Vector3.DistanceSquared(b.Place(), ball)));
        int least = Math.Max(1, Values.goalCelebrationMinPlayers), most = Math.Max(Values.goalCelebrationMaxPlayers, least);
        int count = Math.Min(celebrants.Count, Chance.Range(least, most + 1));
        celebrants.RemoveRange(count, celebrants.Count - count);
        if (count > 0) celebration = manager.StartSequence(Dance(team, ball, duration > 0f ? duration : Values.celebrationDuration));
    }

    public void Mourn(Team team, float duration)
    {
        manager.StopSequence(mourning);
        mourners.Clear();
        foreach (var player in team.Players)
            if (player.IsInPlay() && !team.IsGoalkeeper(player) && player != manager.restarts.KickOff.Taker && !manager.IsBusyElsewhere(player))
                mourners.Add(player);
        if (mourners.Count > 0) mourning = manager.StartSequence(HangHeads(duration > 0f ? duration : Values.opponentCelebrationDuration));
    }

    /// <summary>Play goes on, with everybody.</summary>
    public void Stop()
    {
        manager.StopSequence(celebration);
        manager.StopSequence(mourning);
        EndCelebration();
        foreach (var player in mourners) BackToFootball(player);
        mourners.Clear();
    }

    private Vector3 Ball => manager.ball.OrNone()?.Transform.Position ?? Vector3.Zero;

    private static void BackToFootball(AIPlayerController player)
    {
        if (player.IsInPlay()) player.animator.OrNone()?.CrossFade(LocomotionState, 0.2f);
    }

    private IEnumerator<Wait> Dance(Team team, Vector3 ball, float duration)
    {
        string? dance = Performance.Draw(Values.celebrationStateNames);
        var places = new Vector3[celebrants.Count];
        var corner = CornerFor(team, ball);
        for (int i = 0; i < places.Length; i++)
        {
            float inwards = Chance.Range(0.25f, MathF.Max(0.3f, Values.goalCelebrationInwardSpread));
            places[i] = new Vector3(corner.X - MathF.Sign(corner.X) * inwards, ball.Y,
                corner.Y + (i - (places.Length - 1) / 2f) * Values.goalCelebrationPlayerSpacing);
        }

        var show = new Performance(Values, Applaud);
        var coming = new List<AIPlayerController>(celebrants);
        double latest = GameTime.Now + Values.goalCelebrationMoveTimeout, next = 0;
        while (coming.Count > 0)
        {
            // Whoever is there begins, but not in step with the one before him.
            for (int i = coming.Count - 1; i >= 0; i--)
            {
                var player = coming[i];
                if (player.IsInPlay())
                {
                    float within = GameTime.Now < latest ? Values.goalCelebrationArriveDistance : float.PositiveInfinity;
                    if (!IsReady(player, places[celebrants.IndexOf(player)], within, ball)) continue;
                    if (GameTime.Now < next) continue;
                    player.TakeRole(AIRole.Idle);
                    player.Halt();
                    show.Begin(player, dance, mayCelebrateOtherwise: true);
                    next = GameTime.Now + OutOfStep;
                }

                coming.RemoveAt(i);
            }

            show.Follow(double.PositiveInfinity);
            yield return Wait.Frame;
        }

        // Not as a sequence of its own: when play goes on nobody may be left to begin clapping.
        var end = show.Finish(duration, Values.goalCelebrationAnimationTimeout);
        while (end.MoveNext()) yield return end.Current;
        EndCelebration();
    }

    /// <summary>Who came first claps until the last one has danced.</summary>
    private void Applaud(AIPlayerController player)
    {
        if (ArmTalk.Begin(player.animator, "Clapping Upper Body", ArmsFade) is { } clapping) applause.Add(clapping);
    }

    private void EndCelebration()
    {
        foreach (var clapping in applause) clapping.End(ArmsFade);
        foreach (var player in celebrants) BackToFootball(player);
        applause.Clear();
        celebrants.Clear();
    }

    /// <summary>He came with his back to the pitch, and turns round before he begins.</summary>
    private static bool IsReady(AIPlayerController player, Vector3 place, float within, Vector3 ball)
    {
        if (!Restart.Place(player, place, within))
        {
            player.RunAt(player.sprintSpeed);
            return false;
        }

        player.Face(ball);
        return Vector3.Dot(player.Forward, (ball - player.Place()).Flat().NormalizedOrZero()) > Turned;
    }

    private Vector2 CornerFor(Team team, Vector3 ball)
    {
        bool left = MathF.Abs(ball.X) > 2f ? ball.X < 0f : Chance.Value < 0.5f;
        return team.Side == TeamAIManager.TeamSide.A ? left ? Values.homeCelebrationLeftXZ : Values.homeCelebrationRightXZ
            : left ? Values.awayCelebrationLeftXZ : Values.awayCelebrationRightXZ;
    }

    private IEnumerator<Wait> HangHeads(float duration)
    {
        var show = new Performance(Values);
        foreach (var player in mourners)
        {
            player.TakeRole(AIRole.Idle);
            player.Halt();
            show.Begin(player, Performance.Draw(Values.opponentCelebrationStateNames), mayCelebrateOtherwise: false);
        }

        yield return Wait.For(manager.StartSequence(show.Finish(duration, Values.opponentCelebrationAnimationTimeout)));
        foreach (var player in mourners) BackToFootball(player);
        mourners.Clear();
    }
}
