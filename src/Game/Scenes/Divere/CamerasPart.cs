using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>The five views of the match. One is on at a time; the referee's back is the usual one.</summary>
internal static class CamerasPart
{
    private const float Far = 700f;

    public static void Build(SceneObject referee)
    {
        var eyes = Add("First Person Camera", 62f, isOn: false, referee.Transform);
        eyes.Transform.LocalPosition = new Vector3(0f, 1.70f, 0.14f);
        eyes.Transform.LocalRotation = Quaternion.Identity;

        var back = Add("Third Person Camera", 56f, isOn: true, referee.Transform);
        back.Transform.LocalPosition = new Vector3(1.1f, 2.2f, -4.1f);
        back.Transform.LocalRotation = Rotations.Euler(2.5f, -6f, 0f);

        // From the television platform, from high above the halfway line, and from behind goal A.
        Place(Add("Broadcast Camera", 30f, isOn: false), new(-58f, 21f, Pitch.Centre.Z), new(0f, 0f, Pitch.Centre.Z));
        Place(Add("Main Camera 4", 40f, isOn: false), new(-66f, 27f, Pitch.Centre.Z), new(2f, 0f, Pitch.Centre.Z));
        Place(Add("Main Camera 5", 46f, isOn: false), new(0f, 17f, -116f), new(0f, 0f, -72f));
    }

    private static SceneObject Add(string name, float fieldOfView, bool isOn, Transform? parent = null)
    {
        var camera = new SceneObject(name, parent).Tagged("MainCamera");
        camera.Add(new Camera { FieldOfView = fieldOfView, Near = 0.15f, Far = Far });
        camera.Add(new AudioListener());
        camera.SetActive(isOn);
        return camera;
    }

    private static void Place(SceneObject camera, Vector3 eye, Vector3 target) => camera.Transform.SetPose(eye, Rotations.Look(target - eye));
}
