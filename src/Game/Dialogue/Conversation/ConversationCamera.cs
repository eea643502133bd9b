using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Sees the one who talks with the referee as the referee does, beside the words.</summary>
public sealed class ConversationCamera : Component
{
    /// <summary>Real seconds from the referee's usual view to this one. From above it is a cut: on its way the camera would film the stands.</summary>
    private const float TravelSeconds = 0.4f;

    /// <summary>Metres from his face, and so far below it.</summary>
    private const float Distance = 1.55f, Below = 0.28f;

    /// <summary>Metres above the grass: he looks down on somebody who lies or sits there.</summary>
    private const float Lowest = 1.2f;

    /// <summary>Degrees by which the view turns away from him, to where the words are.</summary>
    private const float Aside = 16f;

    private const float FaceAboveHead = 0.08f;

    private Vector3 from;
    private Quaternion fromRotation;
    private float fromFieldOfView, fieldOfView;
    private double openedAt;

    public required CameraSwitcher Cameras { get; init; }

    public required Transform Referee { get; init; }

    public DialogueActor? Speaker { get; set; }

    protected override void OnCreate() => fieldOfView = Get<Camera>()!.FieldOfView;

    protected override void OnEnable()
    {
        var view = Cameras.CurrentCamera.OrNone() ?? Get<Camera>()!;
        (from, fromRotation, fromFieldOfView) = (view.Transform.Position, view.Transform.Rotation, view.FieldOfView);
        openedAt = GameTime.PlayNow - (Cameras.CurrentMode == CameraMode.BroadcastTV ? TravelSeconds : 0f);
        Follow();
    }

    protected override void OnAfterFrame() => Follow();

    private void Follow()
    {
        if (!Speaker.IsAlive()) return;
        var face = Speaker.BubbleAnchor.Position + Vector3.UnitY * FaceAboveHead;
        var way = (face - Referee.Position).Flat().NormalizedOrZero();
        if (way == Vector3.Zero) way = Referee.Forward.Flat().NormalizedOrZero();
        var middle = face - Vector3.UnitY * Below;
        var place = middle - way * Distance;
        place.Y = MathF.Max(place.Y, Referee.Position.Y + Lowest);
        var rotation = Rotations.About(Vector3.UnitY, ScreenSpace.RightToLeft ? -Aside : Aside) * Rotations.Look(middle - place);
        float travelled = Scalars.Clamp01((float)(GameTime.PlayNow - openedAt) / TravelSeconds);
        travelled = Scalars.SmoothStep(0f, 1f, travelled);
        Transform.SetPose(Vector3.Lerp(from, place, travelled), Rotations.Blend(fromRotation, rotation, travelled));
        Get<Camera>()!.FieldOfView = Scalars.Blend(fromFieldOfView, fieldOfView, travelled);
    }
}
