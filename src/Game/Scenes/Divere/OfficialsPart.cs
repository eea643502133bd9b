using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Refereeing;

namespace Whistlemark.Scenes.Divere;

/// <summary>The referee, whom the user walks over the pitch, and those who help him.</summary>
internal static class OfficialsPart
{
    /// <summary>Substitutes wait for their change a step further out.</summary>
    private const float AssistantFromLine = 0.4f;

    private static readonly Mesh flag = new("Assistant's flag", BuildFlag());
    private static readonly Mesh can = new("Medic's spray", BuildCan());
    private static readonly Vector3 kickOffPlace = new(-10f, Pitch.GroundHeight, -46f);

    public static Officials Build(RigidBody ball) => new(
        BuildReferee(ball),
        BuildAssistant("Assistant Referee Home", new(Pitch.Right + AssistantFromLine, Pitch.GroundHeight, -76f), -90f),
        BuildAssistant("Assistant Referee Away", new(Pitch.Left - AssistantFromLine, Pitch.GroundHeight, -21f), 90f),
        BuildFourthOfficial(),
        BuildMedics());

    private static SceneObject BuildReferee(RigidBody ball)
    {
        var referee = new SceneObject("Referee").Tagged("Referee").At(kickOffPlace, 100f);
        var body = Footballer.AddTo(referee, Person.Referee, Outfit.RefereeBeside(MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam));
        body.Animator.Controller = People.Referee;
        var controller = referee.Add(new CharacterController { Center = new(0f, 0.92f, 0f), Height = 1.84f, Radius = 0.3f });
        var shootingCentre = new SceneObject("Shooting centre", referee.Transform);
        // A ball that he calls comes a metre ahead of it, where he can play it.
        shootingCentre.Transform.LocalPosition = new Vector3(0f, MatchBall.Radius, 0f);
        var sound = BallSoundPlayer.AddTo(referee, GameSounds.Kick);
        referee.Add(new DivereComponents
        {
            player = referee, ballRigidbody = ball, characterController = controller, divereAnimator = body.Animator,
            footballSound = sound, shootingCenter = shootingCentre,
        });
        var kick = DivereKick.AddTo(referee);
        kick.claimsBall = kick.carriesBall = false;
        referee.Add(new DivereFPSController
        {
            divereComponents = referee.Get<DivereComponents>(), lookSpeed = DivereValues.LookSpeed, useAutoRun = true,
            walkingSpeed = DivereValues.RefereeWalk, runningSpeed = DivereValues.RefereeSprint,
            bobSpeed = 17f, bobAmount = 0.03f, walkingFieldOfView = 62f, runningFieldOfView = 68f,
        });
        return referee;
    }

    private static SceneObject BuildAssistant(string name, Vector3 place, float facing)
    {
        var assistant = new SceneObject(name).At(place, facing);
        var clothes = Outfit.RefereeBeside(MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam);
        var body = Footballer.AddTo(assistant, Person.Named(name), clothes);
        body.Animator.Controller = People.Assistant;
        new SceneObject("Flag", body.Animator.BoneTransform(Bone.RightHand)).Show(flag, new Material("Flag"));
        assistant.Add(new NavigationAgent { UpdateRotation = false });
        return assistant;
    }

    /// <summary>Goes on where his fingers end.</summary>
    private static MeshData BuildFlag()
    {
        var data = new MeshData();
        data.AddTube(new Vector3(0f, 0.04f, 0f), new Vector3(0f, 0.6f, 0f), 0.009f, Colour.Hex("#2A2F36"));
        data.AddBox(new Vector3(0.17f, 0.45f, 0f), new Vector3(0.34f, 0.28f, 0.006f), Colour.Hex("#FF7A1A"));
        return data;
    }

    /// <summary>Across the palm.</summary>
    private static MeshData BuildCan()
    {
        var data = new MeshData();
        Vector3 bottom = new(0.035f, 0.09f, -0.08f), top = bottom with { Z = 0.09f };
        var red = Colour.Hex("#D9342B");
        data.AddTube(bottom, top, 0.032f, red);
        data.AddSphere(bottom, 0.032f, red, around: 8, down: 6);
        data.AddSphere(top, 0.032f, Colour.White, around: 8, down: 6);
        return data;
    }

    private static FourthOfficialBoardAnimation BuildFourthOfficial()
    {
        // Behind the substitutes who wait at the line, and beside the way of those who go off.
        var official = new SceneObject("Fourth Official").At(new(37.8f, Pitch.GroundHeight, Pitch.Centre.Z + 3.4f), -90f);
        Footballer.AddTo(official, Person.Named("Fourth Official"), Outfit.FourthOfficial).Animator.Controller = People.FourthOfficial;

        var board = new SceneObject("BoardPlane", official.Transform);
        board.Transform.LocalPosition = new Vector3(0f, 2.25f, 0.25f);
        board.Show(new Mesh("Board", SubstitutionBoard.Build()), SubstitutionBoard.Minutes(0));
        var showing = official.Add(new FourthOfficialBoardAnimation { boardPlaneObject = board });
        board.SetActive(false);
        return showing;
    }

    /// <summary>They wait out of sight until somebody is hurt.</summary>
    private static Medics BuildMedics()
    {
        var team = new SceneObject("Medical team");
        var medics = new Medics(team, Add("Medic_Left", -0.8f), Add("Medic_Right", 0.8f));
        foreach (var renderer in team.GetAllInChildren<Renderer>()) renderer.Owner.Layer = MatchLayers.Medics;
        team.SetActive(false);
        return medics;

        MedicController Add(string name, float z)
        {
            var medic = new SceneObject(name, team.Transform).At(new(42.4f, Pitch.GroundHeight, Pitch.Centre.Z + z), -90f);
            var animator = Footballer.AddTo(medic, Person.Named(name), Outfit.Medic).Animator;
            animator.Controller = People.Medic;
            var spray = new SceneObject("Spray", animator.BoneTransform(Bone.RightHand));
            spray.Show(can, new Material("Spray"));
            return medic.Add(new MedicController { Spray = spray });
        }
    }
}
