using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Bench;
using Whistlemark.Bench.Season;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Tests.Refereeing;

/// <summary>A match without a window, refereed by its buttons.</summary>
public abstract class RefereeingTest : IDisposable
{
    private readonly CareerFolder folder = new();

    protected static RigidBody Ball => SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;

    public void Dispose()
    {
        Runtime.Start(seed: 1);
        folder.Dispose();
    }

    protected static void Play(params string[] options)
    {
        Runtime.Start(seed: 1);
        SceneCatalogue.Register();
        SceneManager.Register(DivereScene.Definition with { Prepare = null });
        MatchDay.Prepare(new Arguments(options));
        Load();
    }

    /// <summary>The next half, as the dressing room leads to it.</summary>
    protected static void Load()
    {
        SceneManager.Load("Divere");
        Runtime.Step();
        MatchDay.PassKitCheck();
        Wait(0.2f);
        Press("StartMatchButton");
        Wait(0.5f);
    }

    protected static void Wait(float seconds)
    {
        for (int i = 0; i < (int)MathF.Round(seconds * 60f); i++) Runtime.Step();
    }

    protected static T Get<T>() where T : class => SceneManager.Find<T>(includeInactive: true)!;

    protected static Button Find(string name) => SceneManager.FindByName(name, includeInactive: true)!.Get<Button>()!;

    protected static void Press(string name) => Assert.True(Find(name).Press(), $"{name} can't be pressed.");

    /// <summary>Presses keys and buttons, and clicks, as the bench does.</summary>
    protected static void Act(string script)
    {
        var player = new InputScript(script);
        while (player.Step()) Runtime.Step();
    }

    /// <summary>Has the referee talk with somebody wherever he is, whatever it is about.</summary>
    protected static void TalkTo(DialogueActor actor) => Get<MatchDialogueManager>()
        .StartDialogue(actor, MatchDialogueSettings.Load().FindGeneralPool(actor.Role, MatchDialogueInitiationMode.Manual)!.Variants[0]);

    /// <summary>Makes the referee mean somebody, as if he stood before him.</summary>
    protected static RefereeTarget Aim(string person)
    {
        var selector = Get<RefereeTargetSelector>();
        var root = SceneManager.FindByName(person)!;
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        for (int i = 0; i < 120 && selector.CurrentTarget?.RootObject != root; i++)
        {
            var place = root.Transform.Position;
            referee.SetPose(place + new Vector3(0f, 0f, -2f), Quaternion.Identity);
            Wait(0.05f);
        }

        Assert.Same(root, selector.CurrentTarget?.RootObject);
        return selector.CurrentTarget!;
    }

    protected static bool IsShown(string name) => SceneManager.FindByName(name) is not null;

    protected static void Throw(Vector3 place, Vector3 velocity)
    {
        var ball = Ball;
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
        (ball.Position, ball.Velocity) = (place, velocity);
    }

    protected static void Until(Func<bool> condition, float seconds)
    {
        double latest = GameTime.Now + seconds;
        while (!condition())
        {
            Assert.True(GameTime.Now < latest, "It never happens.");
            Runtime.Step();
        }
    }

    /// <summary>Nobody stands where the next ball flies.</summary>
    protected static void ClearTheWay()
    {
        foreach (string side in (string[])["home", "away"])
            for (int i = 1; i <= 11; i++) SceneManager.FindByName($"{side}Player{i}")!.Transform.Position = new Vector3(-20f + i, 0.14f, -48f);
    }
}
