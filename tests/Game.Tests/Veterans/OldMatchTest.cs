/*
 * Starts the older match for a test and drives it by hand. Begin writes a career, starts the
 * engine with seed 1, loads the scene and finds the referee, so it must run before Referee or Ball
 * is read. After that nothing moves unless Run or RunUntil steps the engine, at 60 steps to the
 * second. Press and Send act between steps.
 */
using System.Numerics;
using Whistlemark.Bench;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Scenes.OldPitch;
using Whistlemark.Veterans;

namespace Whistlemark.Tests.Veterans;

/// <summary>The older match with a referee who does only what a test tells him.</summary>
public abstract class OldMatchTest : IDisposable
{
    private readonly CareerFolder folder = new();

    private protected Whistlemark.Veterans.Referee Referee { get; private set; } = null!;

    private protected RigidBody Ball => Referee.Ball;

    public void Dispose() => folder.Dispose();

    private protected void Begin(int half = 1, int authority = 1, bool kickOff = true)
    {
        // Saved before the scene loads, so that the referee finds this authority in the career.
        new RefereeData { upgrades = { authorityLevel = authority } }.Save();
        Runtime.Start(seed: 1);
        SceneCatalogue.Register();
        // Registered after the catalogue, an empty scene under this name lets a half end without a
        // real dressing room.
        SceneManager.Register(new SceneDefinition("HalftimeRoom", static _ => { }));
        MatchDay.Prepare(new Arguments(["--half", $"{half}"]));
        SceneManager.Load(VeteransScene.Name);
        Run(0.2f);
        Referee = SceneManager.Find<Whistlemark.Veterans.Referee>()!;
        if (!kickOff) return;
        Press("StartMatchButton");
        Run(0.05);
    }

    private protected static void Run(double seconds)
    {
        // Rounded to whole steps: 0.2 s is 12 steps, 0.05 s is 3.
        for (int i = 0; i < Math.Round(seconds * 60); i++) Runtime.Step();
    }

    /// <summary>Runs until something is so; fails when it never is.</summary>
    private protected static void RunUntil(Func<bool> condition, double atMost)
    {
        // The condition is asked before the first step too, so what is already so costs no time.
        for (int i = 0; i < atMost * 60 && !condition(); i++) Runtime.Step();
        Assert.True(condition(), $"not within {atMost} s");
    }

    private protected static void Press(string button) => Assert.True(SceneManager.FindByName(button)?.Get<Button>()?.Press(), $"{button} can't be pressed");

    /// <summary>
    /// A button that is missing counts as not offered, just like one that can't be used.
    /// </summary>
    private protected static bool IsOffered(string button) => SceneManager.FindByName(button)?.Get<Button>() is { CanUse: true };

    private protected void Send(Vector3 from, Vector3 speed)
    {
        Ball.Position = from;
        Ball.Velocity = speed;
    }

    private protected static SoccerPlayer Player(string name) => SoccerPlayer.All.First(player => player.Name == name);

    private protected static (int Home, int Away) Score => (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
}
