using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Whistlemark.Presentation;

/// <summary>Keeps a sign turned towards the camera, upright, and fades it out with the distance.</summary>
public sealed class BillboardText : Component
{
    private System.Numerics.Vector3 initialLocalPosition;
    private CanvasGroup? canvasGroup;
    private Camera? cachedMainCamera;

    public float fadeStartDistance = 15f;
    public float fadeEndDistance = 25f;

    protected override void OnFirstFrame()
    {
        initialLocalPosition = Transform.LocalPosition;
        canvasGroup = Get<CanvasGroup>();
        cachedMainCamera = Camera.Main;
    }

    protected override void OnAfterFrame()
    {
        if (!cachedMainCamera.IsAlive() || !cachedMainCamera.IsActiveAndEnabled || cachedMainCamera.Owner.Tag != "MainCamera") cachedMainCamera = Camera.Main;
        if (!cachedMainCamera.IsAlive()) return;

        var eye = cachedMainCamera.Transform.Position;
        float distance = System.Numerics.Vector3.Distance(Transform.Position, eye);
        if (canvasGroup.IsAlive()) canvasGroup.Alpha = 1f - Scalars.ShareOf(fadeStartDistance, fadeEndDistance, distance);
        Transform.LocalPosition = initialLocalPosition;
        var towards = eye.WithY(Transform.Position.Y) - Transform.Position;
        if (towards.LengthSquared() > 1e-8f) Transform.Rotation = Rotations.Look(towards);
    }
}
