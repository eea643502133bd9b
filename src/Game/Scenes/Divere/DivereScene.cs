using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>The match scene.</summary>
public static class DivereScene
{
    public static readonly SceneDefinition Definition = new("Divere", static _ => Build(StadiumModel.Arena));
    public static readonly SceneDefinition TownView = new("DivereTown", static _ => Build(StadiumModel.Town));

    private static void Build(StadiumModel model)
    {
        MatchLayers.Define();
        PitchPart.Build();
        FloorPart.Build();
        StadiumPart.Build(model, model == StadiumModel.Arena ? new Vector2(21f, 18.2f) : new Vector2(8f, 7f), 54f);
        PitchsidePart.Build();
        SkyPart.Build();
        var camera = new SceneObject("Camera");
        var (eye, target, fov) = (Environment.GetEnvironmentVariable("VIEW") ?? "a") switch
        {
            "a" => (new Vector3(-50f, 15.5f, -70f), new Vector3(-1f, 0.9f, -89f), 50f),
            "b" => (new Vector3(-8f, 2.2f, -72f), new Vector3(1f, 1.9f, -103f), 56f),
            "c" => (new Vector3(-64f, 23f, -48f), new Vector3(0f, 0f, -48f), 40f),
            "d" => (new Vector3(10f, 2.2f, -48f), new Vector3(43f, 3f, -48f), 60f),
            "e" => (new Vector3(20f, 2.2f, -30f), new Vector3(36f, 3f, 10f), 60f),
            "f" => (new Vector3(30f, 60f, -140f), new Vector3(0f, 3f, -40f), 60f),
            _ => (new Vector3(0f, 2.2f, -48f), new Vector3(-20f, 4f, 10f), 60f),
        };
        camera.Transform.SetPose(eye, Rotations.Look(target - eye));
        camera.Add(new Camera { FieldOfView = fov, Far = 700f });
        new SceneObject("Air").Add(new Atmosphere { Roof = model.Opening });
    }
}
