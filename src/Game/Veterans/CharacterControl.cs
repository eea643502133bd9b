using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>
/// Walks the user over the old ground: with his own eyes the way he faces, and filmed from outside the way the picture
/// shows it.
/// </summary>
[RunOrder(MatchOrder.Avatar)]
public sealed class CharacterControl : Component, IAvatar
{
    /// <summary>Keeps him on the ground where it falls away.</summary>
    private const float Sinking = -1f;

    /// <summary>A stick has no Shift: pushed this far, it means the same.</summary>
    private const float PushedToRun = 0.85f;

    private Footsteps? footsteps;
    private Vector3 moveDirection;
    private float rotationX;
    private bool isBroadcastMode;

    /// <summary>Metres a second: what he does now, and what the buttons make of it.</summary>
    public float walkingSpeed = 7.5f;

    public float runningSpeed = 11.5f, normalSpeed = 7.5f, crouchSpeed = 4f;
    public float gravity = 20f;

    /// <summary>Degrees for each unit of look, and how far he can look up and down.</summary>
    public float lookSpeed = 2f;

    public float lookXLimit = 45f;
    public float broadcastInputDeadZone = 0.1f;

    /// <summary>Degrees a second.</summary>
    public float broadcastRotationSpeed = 540f;

    public Transform? broadcastMoveReferenceCamera;
    public Vector3 crouchScale = new(1f, 0.5f, 1f), playerScale = Vector3.One;

    /// <summary>How loud steps are, and how many seconds lie between two.</summary>
    public float walk_volum_min = 0.2f, walk_volum_max = 0.6f, walk_step_distance = 0.4f;

    /// <summary>Off, he only falls.</summary>
    public bool canMove = true;

    public required CharacterController CharacterController { get; init; }

    public required Camera PlayerCamera { get; init; }

    /// <summary>Each leads back from what another button did, and is there only when it can.</summary>
    public Button? WalkButton { get; init; }

    public Button? CrouchButton { get; init; }

    public Button? StandButton { get; init; }

    public Vector2 RunAxis { get; set; }

    public Vector2 LookAxis { get; set; }

    public void SetBroadcastMode(bool enabled, Transform? movementReferenceCamera)
    {
        isBroadcastMode = enabled;
        broadcastMoveReferenceCamera = movementReferenceCamera ?? broadcastMoveReferenceCamera;
    }

    public void Run()
    {
        walkingSpeed = runningSpeed;
        Show(WalkButton, true);
    }

    public void Walk()
    {
        walkingSpeed = normalSpeed;
        Show(WalkButton, false);
    }

    public void Crouch() => Bend(crouchScale, crouchSpeed, crouches: true);

    public void Stand() => Bend(playerScale, normalSpeed, crouches: false);

    protected override void OnCreate() => footsteps = Owner.GetInChildren<Footsteps>();

    protected override void OnFirstFrame()
    {
        if (footsteps is not null) (footsteps.Volum_min, footsteps.Volum_max, footsteps.step_Distance) = (walk_volum_min, walk_volum_max, walk_step_distance);
        Show(WalkButton, false);
        Show(StandButton, false);
    }

    protected override void OnUpdate()
    {
        bool runs = UserInput.LastDevice == InputDevice.Gamepad ? RunAxis.Length() >= PushedToRun : UserInput.Held(Key.LeftShift);
        float speed = runs ? runningSpeed : walkingSpeed;
        var way = !canMove ? Vector3.Zero : isBroadcastMode ? WalkAsFilmed() : (Transform.Forward * RunAxis.Y + Transform.Right * RunAxis.X).Flat();
        moveDirection = (way * speed).WithY(moveDirection.Y);
        if (!CharacterController.IsGrounded) moveDirection.Y -= gravity * GameTime.Delta;
        else if (moveDirection.Y < 0f) moveDirection.Y = Sinking;
        CharacterController.Move(moveDirection * GameTime.Delta);
        if (canMove && !isBroadcastMode) LookAround();
    }

    private static void Show(Button? button, bool shown) => button.OrNone()?.Owner.SetActive(shown);

    private void Bend(Vector3 scale, float speed, bool crouches)
    {
        Transform.LocalScale = scale;
        walkingSpeed = speed;
        Show(StandButton, crouches);
        Show(CrouchButton, !crouches);
    }

    private Vector3 WalkAsFilmed()
    {
        if (RunAxis.Length() < broadcastInputDeadZone) return Vector3.Zero;
        var view = broadcastMoveReferenceCamera is { Owner.IsDestroyed: false } camera ? camera : PlayerCamera.Transform;
        var way = view.IntoPicture(RunAxis).NormalizedOrZero();
        if (way != Vector3.Zero) Transform.Rotation = Rotations.Towards(Transform.Rotation, Rotations.Look(way), broadcastRotationSpeed * GameTime.Delta);
        return way;
    }

    private void LookAround()
    {
        rotationX = Math.Clamp(rotationX - LookAxis.Y * lookSpeed, -lookXLimit, lookXLimit);
        PlayerCamera.Transform.LocalRotation = Rotations.About(Vector3.UnitX, rotationX);
        Transform.Rotation = Quaternion.Normalize(Transform.Rotation * Rotations.About(Vector3.UnitY, LookAxis.X * lookSpeed));
    }
}
