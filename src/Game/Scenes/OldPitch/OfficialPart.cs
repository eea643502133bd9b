using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.Scenes.Divere;
using Whistlemark.Veterans;
using Whistlemark.Widgets;
using Button = Whistlemark.Engine.UI.Button;
using Key = Whistlemark.Engine.Input.Key;

namespace Whistlemark.Scenes.OldPitch;

/// <summary>The referee: the user's body on the old ground, his eyes, and the buttons that he decides with.</summary>
internal static class OfficialPart
{
    public static void Build(RigidBody ball, MatchHud hud)
    {
        var referee = new SceneObject("Referee").Tagged("Referee").At(OldGround.Centre + new Vector3(-11f, 0f, -3f), 75f);
        var clothes = Outfit.RefereeBeside(MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam);
        var body = Footballer.AddTo(referee, Person.Referee, clothes);
        body.Animator.Controller = People.VeteranReferee;
        referee.Add(new Legs { StandsFirm = true });
        var capsule = referee.Add(new CharacterController { Center = new(0f, 0.92f, 0f), Height = 1.84f, Radius = 0.3f });

        var eyes = AddCamera("First Person Camera", 68f, referee.Transform);
        eyes.Transform.LocalPosition = new Vector3(0f, 1.70f, 0.14f);
        var cameras = BuildCameras(referee, eyes, ball);
        BuildAvatar(referee, body.Animator, capsule, eyes, cameras, hud);
        BuildDecisions(referee, body.Animator, ball, hud);
    }

    private static CameraSwitcher BuildCameras(SceneObject referee, Camera eyes, RigidBody ball)
    {
        var play = new SceneObject("Play in view").Add(new PlayInView { Referee = referee.Transform, Ball = ball.Transform });
        var stand = AddCamera("Broadcast Camera", 30f);
        var television = new BroadcastTVCameraFollow { target = play.Transform, positionDamping = 4f, rotationDamping = 6f };
        stand.Owner.Add(new Cameraman { Rig = television, Platform = OldGround.Centre + new Vector3(-52f, 16f, 0f), Play = play });
        stand.Owner.Add(television);

        var map = AddCamera("Map Camera", 50f);
        var overview = new BroadcastTVCameraFollow
        {
            target = play.Transform, height = 0f, distance = 60f, yaw = 90f, pitch = 62f,
            useOrthographic = true, orthographicSize = 17f, orthographicNearClip = 32f,
            orthographicClampWidthMultiplier = 0f, orthographicClampDepthMultiplier = 0f, useManualPlayAreaBounds = true,
            manualPlayAreaMinXZ = new(OldGround.Left - 4f, OldGround.LowLine - 4f), manualPlayAreaMaxXZ = new(OldGround.Right + 4f, OldGround.HighLine + 4f),
        };
        map.Owner.Add(new Overview { Rig = overview, Play = play });
        map.Owner.Add(overview);
        var cameras = new SceneObject("Cameras").Add(new CameraSwitcher
        {
            modeCameras =
            [
                new() { mode = CameraMode.FirstPerson, camera = eyes },
                new() { mode = CameraMode.BroadcastTV, camera = stand },
                new() { mode = CameraMode.BroadcastTV, camera = map },
            ],
            defaultMode = CameraMode.FirstPerson,
        });
        cameras.Owner.Add<CameraClearance>();
        return cameras;
    }

    private static void BuildAvatar(SceneObject referee, Animator animator, CharacterController capsule, Camera eyes, CameraSwitcher cameras, MatchHud hud)
    {
        var router = new SceneObject("Input").Add(new CameraModeInputRouter
        {
            joyStick = hud.Stick, touchField = hud.LookField, cameraSwitcher = cameras, autoFindCameraSwitcher = false,
        });
        router.Owner.Add(new MouseCapture { Router = router, Hint = hud.PointerHint });
        referee.Add(new MobileInput { inputRouter = router, animator = animator });

        var steps = new SceneObject("Footsteps", referee.Transform);
        steps.Add(new AudioSource());
        steps.Add(new Footsteps { footstep_clip = GameSounds.Steps });
        var keys = hud.Canvas.Transform;
        Button crouch = AddKey(keys, "CrouchButton", Key.Z, PadButton.LeftStick), stand = AddKey(keys, "StandButton", Key.Z, PadButton.LeftStick);
        var avatar = referee.Add(new CharacterControl
        {
            // Nobody runs as fast as the older match would let him.
            walkingSpeed = 5f, normalSpeed = 5f, runningSpeed = 7.5f, lookSpeed = DivereValues.LookSpeed,
            CharacterController = capsule, PlayerCamera = eyes, CrouchButton = crouch, StandButton = stand,
        });
        crouch.Click.Wire(avatar.Crouch);
        stand.Click.Wire(avatar.Stand);
        AddKey(keys, "CameraButton", Key.C, PadButton.DpadUp).Click.Wire(cameras.UI_SwitchCamera);
        hud.Menu.Camera.Offer(cameras.UI_SwitchCamera);
    }

    private static void BuildDecisions(SceneObject owner, Animator animator, RigidBody ball, MatchHud hud)
    {
        var whistle = new SceneObject("Whistle", owner.Transform).Add(new AudioSource { Volume = 0.7f, ReverbMix = 0.3f, SpatialBlend = 1f, FullUntil = 30f });
        var (question, home, away, none) = FoulPanels.AddQuestion(hud.Canvas.Transform);
        // It is taken from where the ball lies.
        question.Child("Note")!.SetActive(false);
        question.Child("KeyHints")!.SetActive(false);
        hud.Desk.Lay(question, DeskRequest.Foul);
        var referee = owner.Add(new Referee
        {
            Ball = ball, Animator = animator, Whistle = whistle, Buttons = hud.Buttons, FoulPanel = question, RefCard = BuildCard(animator),
            YellowCardMaterial = new Material("Yellow card") { Colour = Look.CardYellow }, RedCardMaterial = new Material("Red card") { Colour = Look.CardRed },
        });
        hud.KickOff.Click.Wire(referee.StartMatch);
        hud.HalfTime.Click.Wire(referee.FirstHalfMatch);
        hud.FullTime.Click.Wire(referee.SecondHalfFinished);
        hud.Foul.Click.Wire(referee.StopForFoul);
        hud.Menu.Foul.Offer(() => hud.Foul.Press());
        // He is asked whose free kick it is; the others have fouled.
        home.Click.Wire(referee.FoulForAwayTeam);
        away.Click.Wire(referee.FoulForHomeTeam);
        none.Click.Wire(referee.ForgetFoul);
        hud.Buttons.IsPlayStopped = () => referee.IsPlayStopped;

        var cards = hud.Canvas.Transform;
        var ui = owner.Add(new RefereeUI
        {
            Referee = referee, Pocket = hud.Pocket, YellowCardButton = AddKey(cards, "YellowCardButton"), RedCardButton = AddKey(cards, "RedCardButton"),
        });
        string? Closest() => referee.FindClosestSoccerPlayer()?.NameLabel?.Text;
        hud.Menu.Yellow.Offer(() => ui.YellowCardButton.Press(), () => ui.YellowCardButton.CanUse, Closest);
        hud.Menu.Red.Offer(() => ui.RedCardButton.Press(), () => ui.RedCardButton.CanUse, Closest);
        owner.Add(new RedCardManager { MatchEnd = hud.Result });
        owner.Add(new NamesInPlay { Referee = referee, Ball = ball.Transform });
    }

    private static SceneObject BuildCard(Animator animator)
    {
        var shape = new MeshData();
        shape.AddBox(Vector3.Zero, new Vector3(0.004f, 0.125f, 0.09f), Colour.White);
        var card = new SceneObject("RefCard", animator.BoneTransform(Bone.RightHand));
        card.Transform.SetLocalPose(new Vector3(0.012f, 0.15f, 0f), Quaternion.Identity);
        card.Show(new Mesh("Old card", shape));
        card.Add(new InHand { Holder = animator });
        card.SetActive(false);
        return card;
    }

    private static Camera AddCamera(string name, float fieldOfView, Transform? parent = null)
    {
        var camera = new SceneObject(name, parent).Tagged("MainCamera");
        camera.Add(new AudioListener());
        return camera.Add(new Camera { FieldOfView = fieldOfView, Near = 0.15f, Far = 700f });
    }

    /// <summary>A button without a picture, for what has a key of its own or is pressed by the ring.</summary>
    private static Button AddKey(Transform screen, string name, Key key = Key.None, PadButton pad = PadButton.None) =>
        screen.AddRect(name, 0f, 0f, 0f, 0f).Add(new Button { Shortcut = key, PadShortcut = pad, Focusable = false });
}
