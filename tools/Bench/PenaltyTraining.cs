using System.Globalization;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;
using Whistlemark.Refereeing;

namespace Whistlemark.Bench;

/// <summary>Has penalties taken in a shoot-out that never ends, and counts which go in.</summary>
internal static class PenaltyTraining
{
    private const string Whistle = "ShootoutWhistleButton", Retake = "ShootoutRetakeButton";

    public static int Run(Arguments arguments)
    {
        Runtime.Start(seed: (ulong)arguments.Number("seed", 1));
        SceneCatalogue.Register();
        var (taken, scored) =
            Take((int)arguments.Number("penalties", 100), arguments.Text("set", ""), arguments.Has("tell") ? Console.WriteLine : static _ => { });
        Console.WriteLine($"{100 * scored.Sum() / taken.Sum()}% of {taken.Sum()} went in; low x {Share(0)}, middle {Share(1)}, high x {Share(2)}");
        return 0;

        string Share(int zone) => $"{100 * scored[zone] / Math.Max(1, taken[zone])}% of {taken[zone]}";
    }

    /// <summary>How many went to the one side, the middle and the other side, and how many of these were goals.</summary>
    public static (int[] Taken, int[] Scored) Take(int kicks, string tuning, Action<string> tell)
    {
        MatchDay.Prepare(new Arguments(["--knockout", "--half", "4"]));
        SceneManager.Load("Divere");
        Runtime.Step();
        MatchDay.PassKitCheck();
        Tuning.Apply(tuning);
        SceneManager.Find<PenaltyShootoutController>()!.TryStartFromMatchEnd();

        var buttons = SceneManager.FindAll<Button>(includeInactive: true).ToLookup(static button => button.Name);
        var ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
        int[] taken = new int[3], scored = new int[3];
        float aside = 0f, height = 0f;
        while (taken.Sum() < kicks)
        {
            Runtime.Step();
            if (Press(Whistle)) aside = float.NaN;
            // Where it would cross the line if nobody were there.
            if (float.IsNaN(aside) && ball.Velocity.Length() > 10f) (aside, height) = Foresee(ball);
            if (!IsOffered(Retake)) continue;
            bool wentIn = IsOffered("ShootoutGoalButton");
            int zone = aside < -0.6f ? 0 : aside > 0.6f ? 2 : 1;
            taken[zone]++;
            if (wentIn) scored[zone]++;
            tell(string.Create(CultureInfo.InvariantCulture, $"{aside,6:F2} aside {height,5:F2} high  {(wentIn ? "in" : "")}"));
            Press(Retake);
        }

        return (taken, scored);

        bool IsOffered(string name) => buttons[name].Any(static button => button.CanUse);

        bool Press(string name) => buttons[name].FirstOrDefault(static button => button.CanUse)?.Press() == true;
    }

    private static (float Aside, float Height) Foresee(RigidBody ball)
    {
        float seconds = (Pitch.GoalLineB - ball.Position.Z) / ball.Velocity.Z;
        var place = ball.Position + ball.Velocity * seconds + PhysicsWorld.Gravity * (seconds * seconds / 2f);
        return (place.X - Pitch.Centre.X, place.Y - Pitch.GroundHeight);
    }
}
