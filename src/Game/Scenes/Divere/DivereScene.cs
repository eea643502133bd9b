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
        var root = new SceneObject(model.Name);
        model.BuildBelow(root);
        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(new Vector3(-50f, 15.5f, -70f), Rotations.Look(new Vector3(-1f, 0.9f, -89f) - new Vector3(-50f, 15.5f, -70f)));
        camera.Add(new Camera { FieldOfView = 50f, Far = 700f });
        new SceneObject("Air").Add(new Atmosphere { Roof = model.Opening });
        var grass = new MeshData();
        grass.AddQuad(new(-43f, 0f, -110f), new(-43f, 0f, 14f), new(43f, 0f, 14f), new(43f, 0f, -110f), Colour.White);
        new SceneObject("Grass").Add(new MeshRenderer { Mesh = new Mesh("Grass", grass), CatchesShadows = true, SharedMaterial = new Material("Grass", StadiumShaders.Grass) { Queue = RenderQueue.Ground } });
        var dome = new MeshData();
        dome.AddSphere(Vector3.Zero, 300f, Colour.White, 24, 16);
        new SceneObject("Sky").Add(new MeshRenderer { Mesh = new Mesh("Sky", dome), LocalBounds = Bounds.Around(Vector3.Zero, new Vector3(2000f)),
            SharedMaterial = new Material("Day sky", StadiumShaders.Sky) { Queue = RenderQueue.Sky, Faces = Faces.Both, ["_Zenith"] = Colour.Hex("#1A459E"), ["_Horizon"] = new Colour(0.6f, 0.75f, 0.92f), ["_Clouds"] = new Colour(1.15f, 1.15f, 1.15f, 0.45f) } });
    }
}
