using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>Short ways to put things into the match scene.</summary>
internal static class Props
{
    public static SceneObject At(this SceneObject thing, Vector3 position, float yaw = 0f)
    {
        thing.Transform.SetPose(position, Rotations.Euler(0f, yaw, 0f));
        return thing;
    }

    public static SceneObject Tagged(this SceneObject thing, string tag)
    {
        thing.Tag = tag;
        return thing;
    }

    public static MeshRenderer Show(this SceneObject thing, Mesh mesh, params Material[] materials) =>
        thing.Add(new MeshRenderer { Mesh = mesh, SharedMaterials = materials });
}
