using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Stadium;
using Whistlemark.Benches;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Scenes.Divere;

/// <summary>Coaches and substitutes. They stay with their club when the teams change ends.</summary>
internal static class BenchesPart
{
    private const int Substitutes = 5;
    private const float EveryThirdSeat = 2.208f;

    /// <summary>The last two of each bench warm up behind the goal line's corner.</summary>
    private const int FirstToWarmUp = 4;

    public static void Build()
    {
        var (home, away) = PlayersPart.DefaultClubs();
        BuildBench("Home", home, side: -1f);
        BuildBench("Away", away, side: 1f);
    }

    private static void BuildBench(string team, Outfit outfit, float side)
    {
        float shelter = Pitch.Centre.Z + side * PitchsidePart.ShelterFromMiddle;
        var coach = new SceneObject("coach" + team).At(new(37.3f, Pitch.GroundHeight, shelter - side * 2.5f), -90f);
        var body = Footballer.AddTo(coach, Person.Named("coach" + team), Outfit.Coach);
        body.Animator.Controller = People.Coach;
        coach.Add(new CoachBehavior
        {
            animator = body.Animator, exitGate = SceneManager.FindByTag("exitGate"), outSide = SceneManager.FindByTag("OutSidePoint"),
        });
        coach.AddNameLabel();

        for (int i = 1; i <= Substitutes; i++)
        {
            bool warmsUp = i >= FirstToWarmUp;
            float z = warmsUp ? Pitch.Centre.Z + side * (28f + (i - FirstToWarmUp) * 2f) : shelter + EveryThirdSeat * (i - 2f) - 0.37f;
            var player = new SceneObject($"bench{team}Player{i}").At(new(warmsUp ? 36.6f + (i - FirstToWarmUp) * 0.9f : 39.6f, Pitch.GroundHeight, z), -90f);
            var substitute = Footballer.AddTo(player, Person.Named(player.Name), outfit);
            substitute.Animator.Controller = People.Player;
            if (!warmsUp) substitute.Animator.SetTrigger("sitDown");
            player.Add<BenchPlayerExit>();
            player.AddNameLabel();
            player.Add(new RigidBody { IsKinematic = true });
            if (warmsUp) player.Add(new LoopRunner { pointA = AddPoint(i, 24f), pointB = AddPoint(i, 44f) });
        }

        // Each runs a lane of his own, so that they pass one another.
        SceneObject AddPoint(int number, float along) =>
            new SceneObject($"Warm-up point {team} {number} {along}")
                .At(new Vector3(36.6f + (number - FirstToWarmUp) * 0.9f, Pitch.GroundHeight, Pitch.Centre.Z + side * along));
    }
}
