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

    public static Benches Build(PitchsidePlaces places)
    {
        var (home, away) = PlayersPart.DefaultClubs();
        var (coaches, substitutes) = (new List<CoachBehavior>(), new List<BenchPlayerExit>());
        BuildBench("Home", home, side: -1f);
        BuildBench("Away", away, side: 1f);
        return new Benches(coaches, substitutes);

        void BuildBench(string team, Outfit outfit, float side)
        {
            coaches.Add(BuildCoach(team, side, places));
            for (int i = 1; i <= Substitutes; i++) substitutes.Add(BuildSubstitute(team, i, outfit, side));
        }
    }

    private static float ShelterOf(float side) => Pitch.Centre.Z + side * PitchsidePart.ShelterFromMiddle;

    private static CoachBehavior BuildCoach(string team, float side, PitchsidePlaces places)
    {
        var coach = new SceneObject("coach" + team).At(new(37.3f, Pitch.GroundHeight, ShelterOf(side) - side * 2.5f), -90f);
        var body = Footballer.AddTo(coach, Person.Named("coach" + team), Outfit.Coach);
        body.Animator.Controller = People.Coach;
        var behaviour = coach.Add(new CoachBehavior { animator = body.Animator, exitGate = places.TunnelMouth, outSide = places.OutOfSight });
        coach.AddNameLabel();
        return behaviour;
    }

    private static BenchPlayerExit BuildSubstitute(string team, int number, Outfit outfit, float side)
    {
        bool warmsUp = number >= FirstToWarmUp;
        float z = warmsUp ? Pitch.Centre.Z + side * (28f + (number - FirstToWarmUp) * 2f) : ShelterOf(side) + EveryThirdSeat * (number - 2f) - 0.37f;
        // Each runs a lane of his own, so that they pass one another.
        float lane = 36.6f + (number - FirstToWarmUp) * 0.9f;
        var player = new SceneObject($"bench{team}Player{number}").At(new(warmsUp ? lane : 39.6f, Pitch.GroundHeight, z), -90f);
        var body = Footballer.AddTo(player, Person.Named(player.Name), outfit);
        body.Animator.Controller = People.Player;
        if (!warmsUp) body.Animator.SetTrigger("sitDown");
        var substitute = player.Add<BenchPlayerExit>();
        player.AddNameLabel();
        player.Add(new RigidBody { IsKinematic = true });
        if (warmsUp) player.Add(new LoopRunner { pointA = AddPoint(24f), pointB = AddPoint(44f) });
        return substitute;

        SceneObject AddPoint(float along) =>
            new SceneObject($"Warm-up point {team} {number} {along}").At(new(lane, Pitch.GroundHeight, Pitch.Centre.Z + side * along));
    }
}
