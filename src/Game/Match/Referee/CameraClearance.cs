using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>Takes out of the picture whoever stands in the camera itself, the referee included when one looks with his eyes.</summary>
public sealed class CameraClearance : Component
{
    private const float Radius = 0.95f;
    private const float Tallest = 2.1f;

    private readonly List<SkinnedRenderer> people = [];

    public required CameraSwitcher Cameras { get; init; }

    protected override void OnFirstFrame() => SceneManager.FindAll(people, includeInactive: true);

    protected override void OnAfterFrame()
    {
        if (Cameras.CurrentCameraTransform is not { } camera) return;
        var eye = camera.Position;
        foreach (var person in people)
        {
            if (!person.IsAlive()) continue;
            var feet = person.Transform.Position;
            person.ForcedOff = eye.Y < feet.Y + Tallest && Vectors.FlatDistanceSquared(eye, feet) < Radius * Radius;
        }
    }

    /// <summary>While other cameras film, nobody is in the way of this one.</summary>
    protected override void OnDisable()
    {
        foreach (var person in people) person.OrNone()?.ForcedOff = false;
    }
}
