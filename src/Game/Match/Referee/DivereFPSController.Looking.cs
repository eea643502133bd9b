/*
 * Tilts, turns and bobs the referee's view. The controller's OnUpdate calls AdjustFOV, then
 * HandleCameraRotationAndHeadbobbing or, filmed from outside, ResetHeadbobbing. Looking up and
 * down tilts the camera alone, while looking aside turns the player's root, so that his way of
 * walking follows his look. Both head methods set the eye height from defaultYPos, which
 * OnFirstFrame reads from the camera.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

// The referee's eyes.
public sealed partial class DivereFPSController
{
    private const float WideningRate = 3f;
    private const float Strolling = 0.1f;

    private float rotationX;
    private float defaultYPos;
    private float bobTimer;

    /// <summary>Degrees for each pixel of drag.</summary>
    public float lookSpeed = 3f;

    public float lookXLimit = 66f;

    /// <summary>Steps are felt: how fast his head bobs, and how far at a run.</summary>
    public float bobSpeed = 20f;

    public float bobAmount = 0.05f;

    /// <summary>A run widens the view.</summary>
    public float walkingFieldOfView = 75f;

    public float runningFieldOfView = 90f;

    /// <summary>How far he looks down, in degrees.</summary>
    public float Pitch => rotationX;

    private Camera? PlayerCamera => divereComponents.OrNone()?.playerCamera.OrNone();

    private void AdjustFOV(bool running)
    {
        if (PlayerCamera is not { } camera) return;
        float wanted = running ? runningFieldOfView : walkingFieldOfView;
        // Closes a share of the gap each frame: at 60 frames a second 5 %, so a run begun at 75
        // degrees first widens by 0.75.
        camera.FieldOfView = Scalars.Blend(camera.FieldOfView, wanted, WideningRate * GameTime.Delta);
    }

    private void HandleCameraRotationAndHeadbobbing(float curSpeedX, float curSpeedY, Vector2 lookAxis)
    {
        if (!canMove || PlayerCamera is not { } camera) return;
        // A drag up is positive but so is looking down, hence the minus: 10 pixels up at lookSpeed
        // 3 tilt him 30 degrees up.
        rotationX = Math.Clamp(rotationX - lookAxis.Y * lookSpeed, -lookXLimit, lookXLimit);
        camera.Transform.LocalRotation = Rotations.About(Vector3.UnitX, rotationX);
        var root = GetPlayerRoot();
        root.LocalRotation = Quaternion.Normalize(root.LocalRotation * Rotations.About(Vector3.UnitY, lookAxis.X * lookSpeed));

        float bob = 0f;
        if (MathF.Abs(curSpeedX) > Strolling || MathF.Abs(curSpeedY) > Strolling)
        {
            bobTimer += GameTime.Delta * bobSpeed;
            float speed = divereComponents!.characterController.OrNone()?.Velocity.Length() ?? 0f;
            // Follows the body's speed: 2.5 of 4.5 metres a second gives at most 0.028 metres, an
            // upgraded run more than bobAmount.
            bob = bobAmount * MathF.Sin(bobTimer) * (speed / runningSpeed);
        }

        SetEyeHeight(camera, defaultYPos + bob);
    }

    private void ResetHeadbobbing()
    {
        if (PlayerCamera is not { } camera) return;
        bobTimer = 0f;
        SetEyeHeight(camera, defaultYPos);
    }

    private static void SetEyeHeight(Camera camera, float height) =>
        camera.Transform.LocalPosition = camera.Transform.LocalPosition.WithY(height);
}
