using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Refereeing;

/// <summary>Shows the play as the referee had it before him: from where his eyes were, without him in the picture.</summary>
public sealed class RefereeEyes : Component
{
    private const float EyeHeight = 1.72f;
    private SkinnedRenderer? body;

    public required SceneObject Referee { get; init; }

    public required SceneObject Ball { get; init; }

    protected override void OnCreate() => body = Referee.GetInChildren<SkinnedRenderer>(includeInactive: true);

    protected override void OnEnable() => Look();

    protected override void OnAfterFrame() => Look();

    protected override void OnDisable() => body.OrNone()?.ForcedOff = false;

    private void Look()
    {
        body.OrNone()?.ForcedOff = true;
        var eyes = Referee.Transform.Position + Vector3.UnitY * EyeHeight;
        var way = Ball.Transform.Position - eyes;
        if (way.LengthSquared() > 0.01f) Transform.SetPose(eyes, Rotations.Look(way));
    }
}
