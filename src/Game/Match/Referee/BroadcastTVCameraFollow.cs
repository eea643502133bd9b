using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>
/// Carries a camera that films somebody from a fixed side and distance, softly, so that his steps don't shake the
/// picture. The player may turn it; it comes back by itself.
/// </summary>
public sealed partial class BroadcastTVCameraFollow : Component
{
    private float runtimeYaw;
    private float runtimePitch;
    private bool isFollowing;

    public Transform? target;
    public Vector3 targetOffset = new(0f, 1.2f, 0f);

    /// <summary>Metres above the target, on top of what the pitch gives.</summary>
    public float height = 10f;

    public float distance = 24f;
    public float yaw;
    public float pitch = 32f;
    public Vector3 worldOffset;

    /// <summary>How much of the way is left after a second is e to the minus this; 0 follows rigidly.</summary>
    public float positionDamping = 6f;

    public float rotationDamping = 8f;

    /// <summary>How fast the view comes back to its own yaw and pitch, 1/s.</summary>
    public float returnRate = 2f;

    public bool allowTouchPan;

    /// <summary>Degrees for each pixel of drag.</summary>
    public float yawPanSpeed = 0.08f;

    public float pitchPanSpeed = 0.05f;
    public float minPitch = 20f;
    public float maxPitch = 60f;

    /// <summary>This frame's drag in pixels.</summary>
    public Vector2 touchPanInput;

    public void SetTouchPanInput(Vector2 touchDelta) => touchPanInput = touchDelta;

    protected override void OnCreate()
    {
        targetCamera ??= Get<Camera>();
        (runtimeYaw, runtimePitch) = (yaw, pitch);
        ApplyLens();
    }

    /// <summary>A camera that is switched on is there, in its very first picture, and doesn't fly in from where it was when it last filmed.</summary>
    protected override void OnEnable()
    {
        isFollowing = false;
        Follow();
    }

    protected override void OnAfterFrame()
    {
        Follow();
        isFollowing = true;
    }

    protected override void OnDisable() => RestoreCameraOverrides();

    private static float GetDampFactor(float damping) => damping <= 0f ? 1f : 1f - MathF.Exp(-damping * GameTime.Delta);

    private void Follow()
    {
        if (target is not { Owner.IsDestroyed: false }) return;
        HandleTouchPan();
        var anchor = ClampAnchorToPlayArea(target.Position + targetOffset);
        var orientation = Rotations.Euler(runtimePitch, runtimeYaw, 0f);
        var view = Vector3.Transform(Vector3.UnitZ, orientation);
        var desired = anchor - view * distance + Vector3.UnitY * height + worldOffset;
        Transform.SetPose(
            Vectors.Blend(Transform.Position, desired, isFollowing ? GetDampFactor(positionDamping) : 1f),
            Rotations.Blend(Transform.Rotation, orientation, isFollowing ? GetDampFactor(rotationDamping) : 1f));
        ApplyLens();
        touchPanInput = Vector2.Zero;
    }

    private void HandleTouchPan()
    {
        if (allowTouchPan && touchPanInput.LengthSquared() > 0.0001f)
        {
            runtimeYaw += touchPanInput.X * yawPanSpeed;
            runtimePitch = Math.Clamp(runtimePitch - touchPanInput.Y * pitchPanSpeed, minPitch, maxPitch);
            return;
        }

        float back = Scalars.Clamp01(returnRate * GameTime.Delta);
        runtimeYaw += Scalars.DeltaAngle(runtimeYaw, yaw) * back;
        runtimePitch += (pitch - runtimePitch) * back;
    }
}
