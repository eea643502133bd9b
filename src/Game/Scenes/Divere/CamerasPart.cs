using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>The five views of the match. One is on at a time: over the referee's shoulder at first, and next to it the one from the stand, which finds every ball.</summary>
internal static class CamerasPart
{
    private const float Far = 700f;

    /// <summary>Before the lower tier, high over its first rows: further back its flags would wave in the picture of a near corner.</summary>
    private static readonly Vector3 televisionPlatform = new(-47.5f, 15.5f, Pitch.Centre.Z);

    public static CameraSwitcher Build(SceneObject referee, SceneObject ball, TeamAIManager? teams = null)
    {
        var things = referee.Get<DivereComponents>()!;
        things.playerCamera = Add("First Person Camera", 62f, referee.Transform);
        things.playerCamera.Transform.LocalPosition = new Vector3(0f, 1.70f, 0.14f);

        var shoulder = Add("Third Person Camera", 62f);
        shoulder.Owner.Add(new ShoulderCamera { Referee = referee.Get<DivereFPSController>()! });

        var play = new SceneObject("Play in view").Add(new PlayInView
        {
            Referee = referee.Transform, Ball = ball.Transform, Elsewhere = () => teams?.CelebrationPlace,
        });
        var broadcast = Add("Broadcast Camera", 30f);
        Hear(broadcast);
        var television = new BroadcastTVCameraFollow { target = play.Transform, perspectiveFarClip = Far, positionDamping = 4f, rotationDamping = 6f };
        broadcast.Owner.Add(new Cameraman { Rig = television, Platform = televisionPlatform, Play = play });
        broadcast.Owner.Add(television);

        var above = Add("Main Camera 4", 50f);
        Hear(above);
        Watch(above, play, new BroadcastTVCameraFollow
        {
            target = play.Transform, height = 0f, distance = 27f, yaw = 90f, pitch = 52f, fieldOfView = 50f, perspectiveFarClip = Far,
        });

        var map = Add("Main Camera 5", 50f);
        Hear(map);
        Watch(map, play, new BroadcastTVCameraFollow
        {
            target = play.Transform, height = 0f, distance = 60f, yaw = 90f, pitch = 62f,
            useOrthographic = true, orthographicSize = 17f, orthographicNearClip = 32f,
            orthographicClampWidthMultiplier = 0f, orthographicClampDepthMultiplier = 0f, useManualPlayAreaBounds = true,
            manualPlayAreaMinXZ = new(Pitch.Left - 4f, Pitch.GoalLineA - 4f), manualPlayAreaMaxXZ = new(Pitch.Right + 4f, Pitch.GoalLineB + 4f),
        });

        var switcher = new SceneObject("Cameras").Add(new CameraSwitcher
        {
            modeCameras =
            [
                new() { mode = CameraMode.FirstPerson, camera = things.playerCamera },
                new() { mode = CameraMode.ThirdPerson, camera = shoulder },
                new() { mode = CameraMode.BroadcastTV, camera = broadcast },
                new() { mode = CameraMode.BroadcastTV, camera = above },
                new() { mode = CameraMode.BroadcastTV, camera = map },
            ],
        });
        switcher.Owner.Add<CameraClearance>();
        return switcher;
    }

    private static void Watch(Camera camera, PlayInView play, BroadcastTVCameraFollow rig)
    {
        camera.Owner.Add(new Overview { Rig = rig, Play = play });
        camera.Owner.Add(rig);
    }

    /// <summary>Television has its microphones beside the pitch.</summary>
    private static void Hear(Camera camera) => camera.Get<AudioListener>()!.Reach = 4f;

    private static Camera Add(string name, float fieldOfView, Transform? parent = null)
    {
        var camera = new SceneObject(name, parent).Tagged("MainCamera");
        camera.Add(new AudioListener());
        return camera.Add(new Camera { FieldOfView = fieldOfView, Near = 0.15f, Far = Far });
    }
}
