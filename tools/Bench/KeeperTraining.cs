using System.Globalization;
using System.Numerics;
using Raylib_cs;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Bench.Scenes;

namespace Whistlemark.Bench;

/// <summary>Shoots at a goalkeeper: by the hundred to count what he saves, or a few for pictures of how he does it.</summary>
internal sealed class KeeperTraining
{
    private readonly AIGoalkeeperController keeper;
    private readonly RigidBody ball;
    private readonly Vector3 home;

    private KeeperTraining()
    {
        SceneManager.Load("KeeperDrill");
        Runtime.Step();
        keeper = SceneManager.Find<AIGoalkeeperController>()!;
        ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
        home = keeper.Transform.Position;
    }

    /// <summary>Where the ball ends, and what the keeper did about it.</summary>
    private enum Outcome
    {
        Saved,
        Goal,
        Short,
    }

    public static int Run(Arguments arguments)
    {
        if (arguments.Has("penalties")) return PenaltyTraining.Run(arguments);
        if (arguments[0] is { } file) return Film(file, arguments);
        int shots = (int)arguments.Number("shots", 200);
        Runtime.Start(seed: (ulong)arguments.Number("seed", 1));
        DemoScenes.Register();
        var training = new KeeperTraining();
        Console.WriteLine("speed    saved  dived  right side   corner  side  middle");
        foreach (float speed in (float[])[9f, 11f, 14f, 17f, 20f, 25f]) training.Count(speed, shots, arguments.Has("tell"));
        return 0;
    }

    private void Count(float speed, int shots, bool tells)
    {
        int saved = 0, dived = 0, rightSide = 0;
        int[] zoneShots = new int[3], zoneSaves = new int[3];
        for (int i = 0; i < shots; i++)
        {
            float aside = Chance.Range(-3.45f, 3.45f), height = Chance.Range(0.15f, 2.2f);
            string dive = "";
            var outcome = Shoot(aside, height, speed, () =>
            {
                var state = keeper.animator!.CurrentState();
                if (state.Name.EndsWith("Dive", StringComparison.Ordinal)) dive = state.Name;
            });
            int zone = Math.Min((int)(MathF.Abs(aside) / 1.2f), 2);
            zoneShots[zone]++;
            if (dive.Length > 0) dived++;
            // He looks the other way: his left is at high x.
            if (dive == (aside > 0f ? "Left Dive" : "Right Dive")) rightSide++;
            if (tells && outcome == Outcome.Goal) Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{aside:F2},{height:F2},{speed:F0}  {dive}"));
            if (outcome != Outcome.Saved) continue;
            saved++;
            zoneSaves[zone]++;
        }

        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{speed,5:0} {100 * saved / shots,7}% {100 * dived / shots,5}% {100 * rightSide / Math.Max(1, dived),10}% {Share(2),7}% {Share(1),4}% {Share(0),6}%"));

        int Share(int zone) => 100 * zoneSaves[zone] / Math.Max(1, zoneShots[zone]);
    }

    private Outcome Shoot(float aside, float height, float speed, Action? look = null)
    {
        Begin(aside, height, speed);
        bool comes = false;
        for (int step = 0; step < 200; step++)
        {
            Runtime.Step();
            look?.Invoke();
            comes |= ball.Position.Z > home.Z - 1.5f;
            bool isInGoal = ball.Position.Z > Pitch.GoalLineB + MatchBall.Radius && MathF.Abs(ball.Position.X - Pitch.Centre.X) < Pitch.GoalWidth / 2f;
            if (isInGoal) return Outcome.Goal;
        }

        return comes ? Outcome.Saved : Outcome.Short;
    }

    /// <summary>He gets up and back to his place before the next one.</summary>
    private void Begin(float aside, float height, float speed)
    {
        // What he has caught he plays on first.
        for (int step = 0; step < 60 * 5 && ball.IsKinematic; step++) Runtime.Step();
        ball.Position = new Vector3(Pitch.Centre.X, Pitch.RestingBallHeight, Pitch.GoalLineB - KeeperDrill.Distance);
        ball.Sleep();
        for (int step = 0; step < 60 * 5; step++) Runtime.Step();
        keeper.agent!.Warp(home);
        KeeperDrill.Shoot(ball, aside, height, speed);
    }

    /// <summary>One row for each shot, "ASIDE,HEIGHT,SPEED; ...", around the moment when the ball comes to him.</summary>
    private static int Film(string file, Arguments arguments)
    {
        const int Frames = 7;
        GameWindow.Open("Whistlemark bench", 480, 360);
        AppServices.Create();
        Runtime.Start(seed: 1);
        DemoScenes.Register();
        var training = new KeeperTraining();
        if (!ViewPoint.Take(arguments.Text("view", "0.6,1.3,-2.2>0,1.1,5@58"))) return 1;
        string[] shots = arguments.Text("shots",
            "0.4,0.2,12; 1.2,0.2,14; 2.6,0.2,16; 0.5,1.2,14; 1.6,1.1,14; 2.8,1.1,16; 0.3,2,14; 1.4,2,15; 2.6,2.1,17").Split(';');
        float every = (float)arguments.Number("every", 0.1);
        var pictures = new List<Raylib_cs.Image>();
        foreach (string shot in shots)
        {
            float[] numbers = Array.ConvertAll(shot.Split(','), static number => float.Parse(number, CultureInfo.InvariantCulture));
            training.Begin(numbers[0], numbers[1], numbers[2]);
            float arrival = (KeeperDrill.Distance - 1.5f) / numbers[2] + (float)arguments.Number("late", 0);
            for (float wait = arrival - (Frames - 2) * every; wait > 0f; wait -= 1f / 60f) Runtime.Step();
            for (int i = 0; i < Frames; i++)
            {
                for (float wait = every; i > 0 && wait > 1.5f / 60f; wait -= 1f / 60f) Runtime.Step();
                GameWindow.StepAndDraw();
                GameWindow.Draw();
                pictures.Add(WindowCapture.Take());
            }
        }

        var sheet = Shot.ContactSheet([.. pictures], Frames);
        bool written = Raylib.ExportImage(sheet, file);
        GameWindow.Close();
        return written ? 0 : 1;
    }
}
