using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Scenes.Divere;

/// <summary>
/// The twenty-two on the pitch. The home-side objects defend goal A; which club they play for is decided when the
/// half begins.
/// </summary>
internal static class PlayersPart
{
    public static Sides Build(RigidBody ball)
    {
        var (home, away) = DefaultClubs();
        var (keeperA, keeperB) = KeepersOfSides();
        var (sideA, sideB) = (new List<SceneObject>(), new List<SceneObject>());
        for (int i = 0; i < Formation.TwoForwards.Length; i++)
        {
            sideA.Add(BuildPlayer($"homePlayer{i + 1}", Formation.TwoForwards[i], 0f, i == 0 ? keeperA : home, ball, isKeeper: i == 0));
            sideB.Add(BuildPlayer($"awayPlayer{i + 1}", Pitch.Mirror(Formation.ThreeForwards[i]), 180f, i == 0 ? keeperB : away, ball, isKeeper: i == 0));
        }

        return new Sides(sideA, sideB);
    }

    /// <summary>What the keepers of side A and side B wear. Each takes his shirt along when the clubs change ends.</summary>
    public static (Outfit A, Outfit B) KeepersOfSides()
    {
        var (home, away) = Outfit.KeepersBeside(MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam);
        return TeamSetup.isSecondHalf ? (away, home) : (home, away);
    }

    /// <summary>What the teams wear until the line-ups dress them.</summary>
    public static (Outfit Home, Outfit Away) DefaultClubs()
    {
        var clubs = Clubs.Of(0).ToArray();
        return (Outfit.Of(clubs[0]), Outfit.Of(clubs[1]));
    }

    public static SceneObject BuildPlayer(string name, Vector3 place, float facing, Outfit outfit, RigidBody ball, bool isKeeper)
    {
        var player = new SceneObject(name).At(place, facing);
        var body = Footballer.AddTo(player, Person.Named(name), outfit);
        body.Animator.Controller = People.Player;
        body.Animator.SetBool("keepsGoal", isKeeper);
        player.AddNameLabel();
        player.Add(new RigidBody { IsKinematic = true });
        if (isKeeper) BodyShapes.AddKeeper(player, body.Animator);
        else BodyShapes.AddPlayer(player);

        player.Add(new NavigationAgent
        {
            Speed = isKeeper ? DivereValues.KeeperSpeed : DivereValues.PlayerSpeed, Acceleration = 24f, StoppingDistance = 0.15f, Radius = 0.35f,
            AutoBraking = false, UpdateRotation = false,
        });
        var sound = BallSoundPlayer.AddTo(player, GameSounds.KickOf(name));
        player.Add(new DivereComponents { player = player, ballRigidbody = ball, footballSound = sound, divereAnimator = body.Animator });
        player.Add<DivereDribble>();
        var kick = DivereKick.AddTo(player);
        player.Add<AIComponents>();
        kick.Owner.Add(new AIDivereKick { passSpeed = DivereValues.PassSpeed });
        // A keeper has a mind of his own; this one only waits to lead him off the pitch.
        player.Add(new AIPlayerController
        {
            Enabled = !isKeeper, ball = ball.Owner, dribblingValues = DivereValues.Dribbling, tackleValues = DivereValues.Tackles,
            throwInValues = DivereValues.ThrowIns, setPieceValues = DivereValues.SetPieces,
        });
        return player;
    }

    /// <summary>
    /// The name above somebody's head, whose colour also tells his card, and the outline that shows whom the referee
    /// means.
    /// </summary>
    public static WorldLabel AddNameLabel(this SceneObject person, string text = "Player Name")
    {
        person.Add(new Outline { Enabled = false });
        var label = new SceneObject("soccerName", person.Transform);
        label.Transform.LocalPosition = new Vector3(0f, 2.15f, 0f);
        return label.Add(new WorldLabel { Text = text });
    }
}
