using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;
using Whistlemark.Veterans;

namespace Whistlemark.Scenes.OldPitch;

/// <summary>The twenty-two of the older match. The home side defends the low goal.</summary>
internal static class VeteransPart
{
    private const float KeeperFromLine = 1.5f, Spread = 1.45f;

    public static void Build(RigidBody ball)
    {
        var middle = new SceneObject("Middle of the play").Tagged("middlePoint").At(OldGround.Centre);
        middle.Add(new PlayFollower { Ball = ball.Transform, Reach = new Vector3(30f, 0f, 45f) });
        var exit = new SceneObject("Way out").Tagged("outSide").At(OldGround.Centre + Vector3.UnitX * 40.5f);

        var (keeperA, keeperB) = PlayersPart.KeepersOfSides();
        var homeKeeper = AddKeeper(ball, isHome: true, keeperA);
        var awayKeeper = AddKeeper(ball, isHome: false, keeperB);
        var (home, away) = PlayersPart.DefaultClubs();
        for (int number = 2; number <= 11; number++)
        {
            Add(isHome: true, home);
            Add(isHome: false, away);

            void Add(bool isHome, Outfit outfit)
            {
                float ahead = isHome ? 1f : -1f;
                string name = (isHome ? "homePlayer" : "awayPlayer") + number;
                var place = PlaceOf(number, isHome);
                // One of the side that kicks off stands at the ball.
                bool kicksOff = isHome && number == 10;
                var start = kicksOff ? OldGround.KickOffSpot.WithY(OldGround.GroundHeight) - Vector3.UnitZ : place;
                var player = new SceneObject(name).At(start, isHome ? 0f : 180f);
                var body = Footballer.AddTo(player, Person.Named(name), outfit);
                body.Owner.Tag = "SoccerPlayer";
                body.Animator.Controller = People.Veteran;
                player.AddNameLabel();
                player.Add<Legs>();
                player.Add(new SoccerPlayer
                {
                    Ball = ball, Animator = body.Animator, isHomeTeamPlayer = isHome, Goalkeeper = homeKeeper.Transform, Goalkeeper2 = awayKeeper.Transform,
                    MiddlePoint = middle.Transform, OutSidePoint = exit.Transform, InitialPosition = place,
                    KickSound = BallSoundPlayer.AddTo(player, GameSounds.KickOf(name)),
                    SoccerTargetPoint = Mark((isHome ? "soccerTargetPoint" : "awayTargetPoint") + number, InPlay(place, ahead)),
                    // Everybody has a corner of the goal that he likes best.
                    GoalTransform = Mark($"Aim of {name}", OldGround.Centre + new Vector3((number - 6.5f) * 0.68f, 0f, ahead * GoalFromCentre)),
                    HomeCelebrationPoint1 = Mark($"Party of {name}", PartyOf(number, place, ahead)),
                });
            }
        }
    }

    private static float GoalFromCentre => (OldGround.HighLine - OldGround.LowLine) / 2f;

    /// <summary>Today's line-up, on a pitch that is a little shorter.</summary>
    private static Vector3 PlaceOf(int number, bool isHome)
    {
        var place = (Formation.TwoForwards[number - 1] - Pitch.Centre).Flat() * 0.95f;
        return OldGround.Centre + (isHome ? place : -place);
    }

    /// <summary>Forwards and midfielders have theirs together, a step apart; the backs don't come all that way.</summary>
    private static Vector3 PartyOf(int number, Vector3 place, float ahead) => number < 6
        ? place + new Vector3(0f, 0f, ahead * 12f)
        : OldGround.Centre + new Vector3(-16f + number % 3 * 1.5f, 0f, ahead * (16f + number / 3 * 1.5f));

    /// <summary>In play a team spreads over more than its own half.</summary>
    private static Vector3 InPlay(Vector3 place, float ahead)
    {
        float fromOwnLine = GoalFromCentre + (place.Z - OldGround.Centre.Z) * ahead;
        return place.WithZ(OldGround.Centre.Z + (fromOwnLine * Spread - GoalFromCentre) * ahead);
    }

    private static SceneObject AddKeeper(RigidBody ball, bool isHome, Outfit outfit)
    {
        string name = isHome ? "homePlayer1" : "awayPlayer1";
        float line = isHome ? OldGround.LowLine + KeeperFromLine : OldGround.HighLine - KeeperFromLine;
        var place = OldGround.Centre.WithZ(line);
        var keeper = new SceneObject(name).Tagged(isHome ? "Goalkeeper" : "Goalkeeper2").At(place, isHome ? 0f : 180f);
        var body = Footballer.AddTo(keeper, Person.Named(name), outfit);
        body.Animator.Controller = People.VeteranKeeper;
        keeper.AddNameLabel();
        keeper.Add<Legs>();
        var guarded = new SceneObject($"Post of {name}").At(place);
        guarded.Add(new PlayFollower { Ball = ball.Transform, Reach = new Vector3(1.6f, 0f, 0f), Share = new Vector3(0.12f, 0f, 0f) });
        keeper.Add(new GoalKeeper
        {
            Ball = ball, Animator = body.Animator, IsHomeTeamPlayer = isHome, SoccerTargetPoint = guarded.Transform,
            KickSound = BallSoundPlayer.AddTo(keeper, GameSounds.KickOf(name)),
        });
        return keeper;
    }

    private static Transform Mark(string name, Vector3 place) => new SceneObject(name).At(place).Transform;
}
