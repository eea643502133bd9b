/*
 * Gathers statistics of a match from the ball, the players and the state of play, and prints them
 * as one table row. Look must be called once after each step: it notes kicks first, then
 * possession, rest, spacing and fouls. Kicks and possession meet in NoteOwner, which settles
 * whether the last pass arrived and closes the previous spell. Line turns the sums into a row
 * under Heading.
 */
using System.Globalization;
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>Sits in the stand and keeps count: it sees the ball and the players, and nobody's thoughts.</summary>
internal sealed class MatchWatch(Action<string>? tell = null)
{
    private const float Still = 0.5f;
    /// <summary>
    /// A man must be nearest for 0.2 s, about twelve steps, before the ball counts as his without a
    /// kick.
    /// </summary>
    private const double Control = 0.2;

    /// <summary>
    /// These lookups run on construction, so the scene must be loaded and its players enabled by
    /// then. The list isn't renewed afterwards.
    /// </summary>
    private readonly List<AIPlayerController> players = SceneManager.FindAll<AIPlayerController>().FindAll(static player => player.Enabled);
    private readonly RigidBody ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    private readonly BallPossessionArbiter arbiter = SceneManager.Find<BallPossessionArbiter>()!;
    /// <summary>
    /// The passer is the man whose pass is still on its way, the owner the last man credited with
    /// the ball, and near the one the arbiter names now, who may not have earned it yet.
    /// </summary>
    private AIPlayerController? passer, owner, near;
    private double nearSince;
    private int passes, completed, shots, onTarget, crosses, changes, steps, dead;
    private readonly TeamAIManager teams = SceneManager.Find<TeamAIManager>()!;
    private double lastMoveAt = GameTime.Now, longestRest, ownedSince, owned;
    private readonly HashSet<TackleAttempt> tackles = [];
    private readonly HashSet<AIPlayerController> down = [], hurt = [];
    private int spells, falls;
    private double nearest, fastest, stoppedAt = GameTime.Now;
    private bool wasLive = true;
    /// <summary>
    /// Start value of the 64-bit FNV-1a hash; Look multiplies by its prime.
    /// </summary>
    private ulong mark = 14695981039346656037;

    public const string Heading =
        "seed  passes  complete  crosses  shots  on target  changes  longest rest  spell s  mate m  most m/s  tackles  dives  falls  hurt  held s  fingerprint";

    public void Look()
    {
        steps++;
        if (!teams.IsNormalLivePlay) dead++;
        if (teams.IsNormalLivePlay != wasLive)
        {
            // Here stoppedAt is the time play stopped. It is overwritten at each change in either
            // direction, so the message has to come first.
            if (!wasLive) Tell(string.Create(CultureInfo.InvariantCulture, $"play goes on after {GameTime.Now - stoppedAt:F1} s"));
            (wasLive, stoppedAt) = (!wasLive, GameTime.Now);
        }

        var velocity = ball.Velocity;
        foreach (var player in players)
            if (player.aiDivereKick is { } foot && foot.LastKickTime == GameTime.Now) NoteKick(player, velocity);

        Watch(arbiter.CurrentOwner?.Owner.GetInParents<AIPlayerController>());
        // Rest grows only while the ball is slower than 0.5 m/s and the players are free to play
        // it.
        if (velocity.Length() > Still || WaitsForReferee) lastMoveAt = GameTime.Now;
        longestRest = Math.Max(longestRest, GameTime.Now - lastMoveAt);
        nearest += players.Average(DistanceToMate);
        foreach (var player in players)
        {
            LookForFouls(player);
            if (player.agent is not { } agent) continue;
            fastest = Math.Max(fastest, agent.Velocity.Length());
            // Mixes in the exact bits of each X position, so the slightest deviation between two
            // runs changes the fingerprint. It depends on the order of the players as well.
            mark = (mark ^ (uint)BitConverter.SingleToInt32Bits(player.Transform.Position.X)) * 1099511628211;
        }
    }

    /// <summary>
    /// Needs at least one Look, because the mean distance is divided by the steps. Percentages and
    /// held seconds are cut to whole numbers: 7 of 9 passes give 77, and 150 dead steps give 2 s.
    /// </summary>
    public string Line(int seed) => string.Create(CultureInfo.InvariantCulture,
        $"{seed,4}{passes,8}{100 * completed / Math.Max(passes, 1),9}%{crosses,9}{shots,7}{onTarget,11}{changes,9}{longestRest,14:F1}{owned / Math.Max(spells, 1),9:F2}{nearest / steps,8:F1}{fastest,10:F1}{tackles.Count,9}{tackles.Count(static tackle => tackle.WasDive),7}{falls,7}{hurt.Count,6}{dead / 60,8}  {mark:x16}");

    /// <summary>Nobody may play the ball before he has decided or whistled: that rest isn't the players' doing.</summary>
    private bool WaitsForReferee => teams.CurrentRestartPhase switch
    {
        TeamAIManager.RestartPhase.Live => !teams.IsBallInPlay,
        TeamAIManager.RestartPhase.ThrowPlay => teams.IsThrowInDelayPaused,
        TeamAIManager.RestartPhase.KickoffPlay or TeamAIManager.RestartPhase.FreeKickPlay
            or TeamAIManager.RestartPhase.CornerPlay or TeamAIManager.RestartPhase.PenaltyPlay => false,
        _ => true,
    };

    private void LookForFouls(AIPlayerController player)
    {
        // Waits until the tackle is over, so that its outcome is known; the set lets each attempt
        // through once.
        if (player is { LastTackle: { } tackle, IsTackling: false } && tackles.Add(tackle))
            Tell($"{player.Name} tackles {tackle.Target.Name}: {tackle.Kind.State}, {tackle.Approach}, {tackle.Outcome}{(tackle.WasDive ? ", dive" : tackle.CausedFall ? ", he falls" : "")}");
        // A man enters the set when he goes down and leaves it when he is up, so each fall counts
        // once however long he lies. The hurt are never taken out and count once a man.
        if (!player.IsKnockedDown) down.Remove(player);
        else if (down.Add(player)) falls++;
        if (player.InjuryState == AIPlayerController.PlayerInjuryState.StartingInjury ) hurt.Add(player);
    }

    private void NoteKick(AIPlayerController player, Vector3 velocity)
    {
        // Whoever plays it on at the first touch had it too.
        NoteOwner(player);
        // The earlier pass has been settled by NoteOwner at this point, so it can be forgotten.
        // After a shot the field stays null, and a mate who picks the ball up completes no pass.
        passer = null;
        if (player.opponentGoal is { } goal && IsShot(goal.Transform.Position, velocity, out bool isOnTarget))
        {
            shots++;
            if (isOnTarget) onTarget++;
        }
        else
        {
            passer = player;
            passes++;
            if (IsCross(player, velocity)) crosses++;
        }

        Tell($"{player.Name} kicks it at {velocity.Length():F1} m/s");
    }

    private bool IsCross(AIPlayerController player, Vector3 velocity)
    {
        var goal = player.opponentGoal!.Transform.Position;
        // More than 13 m to the side of the goal, within 32 m of its line, rising, and heading
        // inwards. With the goal at X 0, the ball at 25 and a speed of -8 along X, the product is
        // 200, so it moves towards the middle.
        return MathF.Abs(ball.Position.X - goal.X) > 13f && MathF.Abs(ball.Position.Z - goal.Z) < 32f && velocity.Y > 2f
            && (goal.X - ball.Position.X) * velocity.X > 0f;
    }

    private bool IsShot(Vector3 goal, Vector3 velocity, out bool isOnTarget)
    {
        var way = (goal - ball.Position).Flat();
        // Time until the ball is level with the goal along Z. Flying away makes it negative and no
        // speed along Z makes it infinite or undefined; the range test below rejects them all.
        // From 20 m at 20 m/s it is 1 s, in which a gravity of -9.81 takes 4.9 m off the height.
        float time = way.Z / velocity.Z;
        float aside = MathF.Abs(ball.Position.X + velocity.X * time - goal.X),
            height = ball.Position.Y + velocity.Y * time + PhysicsWorld.Gravity.Y * time * time / 2f;
        isOnTarget = aside < Pitch.GoalWidth / 2f && height < Pitch.GoalHeight;
        // A shot may pass up to half a goal's width outside either post; on target demands that it
        // goes between them and under the bar.
        return way.Length() < 30f && velocity.Length() > 13f && time is > 0f and < 3f && aside < Pitch.GoalWidth;
    }

    /// <summary>A ball that only comes by somebody's feet isn't his: he must keep it a moment, or play it on.</summary>
    private void Watch(AIPlayerController? now)
    {
        // Any change starts the clock again, also when nobody has the ball for a moment.
        if (now != near) (near, nearSince) = (now, GameTime.Now);
        else if (now is not null && GameTime.Now - nearSince >= Control) NoteOwner(now);
    }

    private void NoteOwner(AIPlayerController now)
    {
        // Leaving here keeps the passer when the arbiter still names the kicker just after his
        // pass.
        if (now == owner) return;
        if (owner is not null)
        {
            bool mates = now.opponentGoal == owner.opponentGoal;
            if (!mates) changes++;
            // Sides are told apart by the goal they attack. A passer who reaches his own ball
            // completes nothing.
            if (passer is not null && now != passer && now.opponentGoal == passer.opponentGoal) completed++;
            // A spell lasts until somebody else is credited, so the ball's flight counts for the
            // man who kicked it. The spell still open at the end is left out.
            owned += GameTime.Now - ownedSince;
            spells++;
        }

        Tell($"{now.Name} has the ball");
        passer = null;
        owner = now;
        ownedSince = GameTime.Now;
    }

    private void Tell(string what) =>
        tell?.Invoke(string.Create(CultureInfo.InvariantCulture, $"{GameTime.Now,7:F2} {ball.Position.X,6:F1} {ball.Position.Z,7:F1}  {what}"));

    private double DistanceToMate(AIPlayerController player)
    {
        // With no mate in the list this stays at float.MaxValue and goes into the mean, so each
        // side needs at least two watched players.
        float least = float.MaxValue;
        foreach (var other in players)
            if (other != player && other.opponentGoal == player.opponentGoal)
                least = MathF.Min(least, Vectors.FlatDistance(player.Transform.Position, other.Transform.Position));
        return least;
    }
}
