/*
 * Plays seeded halves until a wanted moment shows in some player, then exports a contact sheet of
 * pictures that follow him. Run picks the moment's test from the table, sets up each half with
 * Begin, and hands the test to WaitFor, which steps the engine and the scripted referee until it
 * has come true often enough. Scene, clock and referee belong to one Begin; after another Begin,
 * scene objects must be looked up again. The --before option rests on a half coming out the same
 * when it is begun with the same seed and arguments.
 */
using System.Numerics;
using Whistlemark.Bench.Tactics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Bench.Matches;

/// <summary>Plays a match until a certain thing happens and shows it from close by, picture after picture.</summary>
internal static class Highlights
{
    /// <summary>
    /// 60 * 175 is 10500 steps, or 175 s of game time at sixty steps a second, after which the next
    /// seed is tried.
    /// </summary>
    private const int MostHalves = 20, HalfSteps = 60 * 175;

    /// <summary>
    /// WaitFor asks these tests after each step. A kick is recognised by its time being exactly the
    /// present one, which holds only in the step that stamped it, so the tests must not be asked
    /// less often than that.
    /// </summary>
    private static readonly Dictionary<string, Func<AIPlayerController, bool>> moments = new()
    {
        ["dribble"] = static player => player.role == AIRole.BallCarrier && player.divereKick is { HasBallPossession: true },
        ["pass"] = static player => player.aiDivereKick!.LastKickTime == GameTime.Now,
        ["shot"] = static player => player.aiDivereKick!.LastKickTime == GameTime.Now && player.divereComponents!.ballRigidbody!.Velocity.Length() > 18f
            && Vector3.Distance(player.Transform.Position, player.opponentGoal!.Transform.Position) < 24f,
        ["tackle"] = static player => player.IsTackling,
        ["fall"] = static player => player.IsKnockedDown,
        ["hurt"] = static player => player.IsInjured,
        ["kickoff"] = static player => player.role == AIRole.KickoffKicker,
        ["freekick"] = static player => player.role == AIRole.FoulKicker,
        ["penalty"] = static player => player.role == AIRole.PenaltyKicker,
        ["cross"] = static player => player.aiDivereKick!.LastKickTime == GameTime.Now && MathF.Abs(player.ballRb!.Position.X) > 33f
            && player.ballRb.Velocity.Y > 6f,
        ["header"] = static player => player.aiDivereKick!.LastKickTime == GameTime.Now && player.ballRb!.Position.Y > 1.2f,
        ["corner"] = static player => player.role == AIRole.CornerKicker,
        ["throw"] = static player => player.role == AIRole.ThrowKicker,
        ["wall"] = static player => player.IsWallJumpLocked,
        ["save"] = static player => player.animator!.CurrentState().Name.EndsWith("Dive", StringComparison.Ordinal),
        ["handthrow"] = static player => player.animator!.CurrentState().Is("Goalkeeper Scoop"),
        ["celebrate"] = static player => new ReactionValues().celebrationStateNames.Contains(player.animator!.CurrentState().Name),
        ["protest"] = static player => player.role == AIRole.FoulProtester && player.agent!.IsStopped,
        ["substitute"] = static player => player is { IsSubstitutionControlled: true, Enabled: true },
        ["goalkick"] = static player => IsKeeper(player) && player.aiDivereKick!.LastKickTime == GameTime.Now,
    };

    public static string Help => $"""
        WHAT FILE.png                         what happened, seen from close by
        WHAT is                               {string.Join(" ", moments.Keys)}
        --nth N                               not the first time
        --before S                            begins earlier
        --after S --every S --frames N
        --from METRES                         away from it
        --replayed                            as the video review shows it
        --near                                puts the referee there
        --bare                                without the screens
        --award ...                           as in tactics
        --seed N
        """;

    /// <summary>
    /// Returns 2 for a missing or unknown moment, 1 if the scene doesn't load, nothing is found or
    /// the export fails, and 0 otherwise.
    /// </summary>
    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } what || !moments.TryGetValue(what, out var happens)) return 2;
        GameWindow.Open("Whistlemark bench", 960, 540);
        ScriptedReferee referee = null!;
        AIPlayerController? hero = null;
        ulong seed = (ulong)arguments.Number("seed", 1);
        int left = (int)arguments.Number("nth", 1);
        // The seed is raised once more after the half that found him, before the condition ends
        // the loop. Starting at 1 and finding him at once leaves seed at 2, so his half is seed -
        // 1 from here on. The count in left runs on across halves.
        for (int half = 0; half < MostHalves && hero is null; half++, seed++)
        {
            if (Begin(seed, arguments) is not { } begun) return 1;
            referee = begun;
            hero = WaitFor(happens, referee, ref left);
        }

        if (hero is null)
        {
            Console.Error.WriteLine($"No {what} in {MostHalves} halves.");
            return 1;
        }

        Console.WriteLine($"seed {seed - 1}, {GameTime.Now:F1} s: {hero.Name}");
        var person = hero.Owner;
        if (arguments.Has("replayed"))
        {
            const double Later = 1.5;
            // The recording must reach past the moment. Playback therefore goes back by this time
            // as well: with --before 1 it starts 1.5 + 1 = 2.5 s before the end of the recording.
            Play(Later, referee);
            var replay = SceneManager.Find<RewindleBridge>()!;
            replay.FreezeRecordingForVAR();
            // To it, who only acts in a replay is missing.
            SceneManager.Find<RedCardManagerNew>()!.StopForMatchEnding();
            replay.StartPlaybackLoopFromLastSeconds((float)(Later + arguments.Number("before", 1)));
        }
        else if (arguments.Has("before"))
        {
            // The same half once more, until shortly before.
            double until = GameTime.Now - arguments.Number("before", 1);
            referee = Begin(seed - 1, arguments)!;
            Play(until - GameTime.Now, referee);
            // The man found first belongs to the scene that was replaced, so he is sought again by
            // name. Inactive ones count too, as he may not be active yet at this earlier time.
            person = SceneManager.FindByName(person.Name, includeInactive: true)!;
        }

        // Puts the referee 2.5 m from him on the ground, once, before --after runs.
        if (arguments.Has("near")) SceneManager.FindByTag("Referee")!.Transform.Position = person.Transform.Position - new Vector3(2f, 0f, 1.5f);
        var pictures = new Raylib_cs.Image[(int)arguments.Number("frames", 12)];
        Play(arguments.Number("after", 0), referee);
        // Each picture comes after its own stretch of play, so the first is already one interval
        // in; by default the twelve cover 1.8 s. The view is set after the stretch, or it would
        // aim at where he was.
        for (int i = 0; i < pictures.Length; i++)
        {
            Play(arguments.Number("every", 0.15), referee);
            Follow(person, (float)arguments.Number("from", 8));
            pictures[i] = MatchFilm.Take(arguments.Has("bare"));
        }

        return Raylib_cs.Raylib.ExportImage(Shot.ContactSheet(pictures), arguments[1] ?? what + ".png") ? 0 : 1;
    }

    /// <summary>
    /// Builds a fresh world and gives its referee, or null if the scene doesn't load. Whatever
    /// shapes the half must be set in here from the seed and the arguments, because --before calls
    /// this again and expects the same course of play.
    /// </summary>
    private static ScriptedReferee? Begin(ulong seed, Arguments arguments)
    {
        Runtime.Start(seed);
        AppServices.Create();
        SceneCatalogue.Register();
        MatchDay.Prepare(arguments);
        // In a first half no coach changes anybody.
        if (arguments[0] == "substitute" && !arguments.Has("half")) TeamSetup.isSecondHalf = true;
        if (!SceneManager.Load("Divere")) return null;
        Runtime.Step();
        var referee = new ScriptedReferee(static _ => { }, goalless: false) { Eye = new FairEye() };
        referee.Enter();
        if (!arguments.Has("award")) return referee;
        // Play runs for 5 s before the award is given, and those seconds count in GameTime.Now
        // when Begin returns.
        Play(5, referee);
        Awards.Give(arguments.Text("award", ""), (float)arguments.Number("z", -30), referee);
        return referee;
    }

    /// <summary>His other mind plays.</summary>
    private static bool IsKeeper(AIPlayerController player) => player.Get<AIGoalkeeperController>() is not null;

    /// <summary>
    /// Counts beginnings, not steps: a man who lies for forty steps is one fall. Only the first
    /// match in the list is looked at, so a change of that man counts as a new beginning. Returns
    /// null when the half runs out.
    /// </summary>
    private static AIPlayerController? WaitFor(Func<AIPlayerController, bool> happens, ScriptedReferee referee, ref int times)
    {
        var players = new List<AIPlayerController>();
        AIPlayerController? last = null;
        for (int i = 0; i < HalfSteps; i++)
        {
            Runtime.Step();
            referee.Act();
            // Substitutes join them.
            players.Clear();
            SceneManager.FindAll(players);
            // A keeper is let in even when this controller is disabled, since another one may be
            // playing for him.
            var now = players.Find(player => (player.Enabled || IsKeeper(player)) && happens(player));
            if (now is not null && now != last && --times == 0) return now;
            last = now;
        }

        return null;
    }

    private static void Play(double seconds, ScriptedReferee referee)
    {
        // The small margin absorbs rounding in the summed step times; without it a stretch could
        // run one step too long. Zero seconds do nothing.
        for (double until = GameTime.Now + seconds; GameTime.Now < until - 1e-6;)
        {
            Runtime.Step();
            referee.Act();
        }
    }

    private static void Follow(SceneObject person, float distance)
    {
        var place = person.Transform.Position + new Vector3(0f, 0.8f, 0f);
        // For a distance of 8 the eye is 8 m to the side, 2.8 m up and 3.2 m back, about 9 m away
        // in all. The text below is split at commas, so the numbers must be written with the
        // invariant culture.
        var eye = place + new Vector3(-distance, distance * 0.35f, -distance * 0.4f);
        ViewPoint.Take(FormattableString.Invariant($"{eye.X},{eye.Y},{eye.Z}>{place.X},{place.Y},{place.Z}@45"));
    }
}
