using System.Numerics;
using Whistlemark.Art.Stadium;

namespace Whistlemark.Refereeing;

/// <summary>A fixed camera that stands in the same way at both goals: at the one that the ball is nearer to.</summary>
public sealed class GoalCamera : Component
{
    public required SceneObject Ball { get; init; }

    /// <summary>From the middle of the goal line: x across, z outwards.</summary>
    public required Vector3 Place { get; init; }

    protected override void OnEnable() => Stand();

    protected override void OnAfterFrame() => Stand();

    private void Stand()
    {
        bool atB = Ball.Transform.Position.Z > Pitch.Centre.Z;
        var (line, outwards) = atB ? (Pitch.GoalLineB, 1f) : (Pitch.GoalLineA, -1f);
        Transform.Position = new Vector3(Pitch.Centre.X + Place.X, Place.Y, line + Place.Z * outwards);
        Transform.Rotation = Rotations.Look(new Vector3(Pitch.Centre.X, 0.6f, line - MathF.Max(0f, Place.Z - 2f) * outwards) - Transform.Position);
    }
}
