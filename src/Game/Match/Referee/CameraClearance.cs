using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>Takes out of the picture whoever has his head in the camera, the referee included when one looks with his eyes.</summary>
public sealed class CameraClearance : Component
{
    /// <summary>Metres beyond what the lens cuts off anyway.</summary>
    private const float Room = 0.8f;

    private readonly List<SkinnedRenderer> people = [];

    protected override void OnFirstFrame() => SceneManager.FindAll(people, includeInactive: true);

    protected override void OnAfterFrame()
    {
        if (Camera.Main is not { } camera) return;
        var eye = camera.Transform.Position;
        float radius = camera.Near + Room;
        foreach (var person in people)
        {
            if (!person.IsAlive()) continue;
            // Most are far away, and needn't be posed for this.
            person.ForcedOff = Vectors.FlatDistance(eye, person.Transform.Position) < radius + 1f && person.Animator.IsAlive()
                && Vector3.Distance(eye, person.Animator.BoneTransform(Bone.Head).Position) < radius;
        }
    }

    /// <summary>While other cameras film, nobody is in the way of this one.</summary>
    protected override void OnDisable()
    {
        foreach (var person in people) person.OrNone()?.ForcedOff = false;
    }
}
