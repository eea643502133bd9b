/*
 * Gives match tests a loaded scene and the means to step through it. The constructor calls Begin,
 * so a derived test starts with Teams, the ball and the referee ready. Run moves the game on at 60
 * steps a second and lets the referee and then the test's own callback act after each step;
 * RunUntil builds on it.
 */
using System.Numerics;
using Whistlemark.Bench;
using Whistlemark.Bench.Matches;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Tests.TeamAI;

/// <summary>The real match scene with a scripted referee, stepped without a window.</summary>
public abstract class MatchInPlay : IDisposable
{
    private readonly CareerFolder folder = new();
    private ScriptedReferee referee = null!;

    protected MatchInPlay() => Begin();

    private protected TeamAIManager Teams { get; private set; } = null!;

    private protected RigidBody Ball => Teams.ballRb!;

    /// <summary>
    /// Field players only: the goalkeepers are held apart in Teams.
    /// </summary>
    private protected IEnumerable<AIPlayerController> Everybody => Teams.teamA.Concat(Teams.teamB);

    /// <summary>Off, nobody answers what the game asks.</summary>
    private protected bool HasReferee { get; set; } = true;

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// May be called again within a test to start another match. It replaces Teams and the referee,
    /// so players and the ball must be fetched afresh, while HasReferee keeps its value.
    /// </summary>
    private protected void Begin(ulong seed = 1, string half = "1")
    {
        Runtime.Start(seed);
        SceneCatalogue.Register();
        MatchDay.Prepare(new Arguments(["--half", half]));
        SceneManager.Load("Divere");
        Runtime.Step();
        Teams = SceneManager.Find<TeamAIManager>()!;
        // Some tests send most players home; that abandons no match here.
        SceneManager.Find<RedCardManagerNew>()!.Enabled = false;
        referee = new ScriptedReferee(static _ => { }, goalless: false);
        referee.Enter();
    }

    private protected void Run(double seconds, Action? each = null)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            Runtime.Step();
            if (HasReferee) referee.Act();
            each?.Invoke();
        }
    }

    /// <summary>Runs until something is so; fails when it never is.</summary>
    private protected void RunUntil(Func<bool> condition, double atMost)
    {
        // The condition is tested before each step, so one that already holds costs no time, and
        // once more afterwards for the last step.
        for (int i = 0; i < atMost * 60 && !condition(); i++) Run(1 / 60.0);
        Assert.True(condition(), $"not within {atMost} s");
    }

    /// <summary>
    /// The ball may hang on somebody who holds it, so it is released and given back to physics
    /// before it is placed, and then put to rest.
    /// </summary>
    private protected void PutBall(Vector3 place)
    {
        Ball.Transform.SetParent(null);
        Ball.IsKinematic = false;
        Ball.Position = place;
        Ball.Sleep();
    }
}
