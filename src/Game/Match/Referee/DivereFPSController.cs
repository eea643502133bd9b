using System.Numerics;
using Whistlemark.Profile;

namespace Whistlemark.Match;

/// <summary>
/// The referee on the pitch: walks, runs, jumps and looks as the player wants. Seen with his own eyes or over his
/// shoulder he walks the way he faces; filmed from outside he walks as the picture shows it.
/// </summary>
[RunOrder(MatchOrder.Avatar)]
public sealed partial class DivereFPSController : Component, IAvatar
{
    private const float MostUpgraded = 100f;
    private const float JumpSeconds = 0.8f;

    /// <summary>Keeps him on the ground where it falls away.</summary>
    private const float Sinking = -1f;

    /// <summary>Metres a second at which somebody moves him along who runs into him.</summary>
    private const float Pushed = 0.5f;

    /// <summary>Metres a second; its height is kept from frame to frame.</summary>
    private Vector3 moveDirection;

    private float speedUpgradeMultiplier = 1f;
    private bool isRunning;
    private bool isBroadcastMode;

    public DivereComponents? divereComponents;
    public float walkingSpeed = 2.5f;
    public float runningSpeed = 4.5f;
    public float jumpSpeed = 4f;
    public float gravity = 9f;

    /// <summary>What all upgrades together do to his speed.</summary>
    public float maxSpeedMultiplierAtLevel100 = 1.4f;

    /// <summary>He runs when the stick is pushed nearly all the way, without a button for it.</summary>
    public bool useAutoRun;

    public float autoRunThreshold = 0.85f;
    public float broadcastInputDeadZone = 0.1f;
    public float broadcastRotationSpeed = 540f;
    public Transform? broadcastMoveReferenceCamera;
    public bool broadcastForwardOnlyAnimation = true;

    public Vector2 RunAxis { get; set; }

    public Vector2 LookAxis { get; set; }

    /// <summary>Off, he only falls.</summary>
    public bool canMove = true;

    public bool IsRunning => isRunning;

    public void RefreshSpeedUpgradeMultiplier()
    {
        int level = RefereeData.Load().upgrades.speedLevel;
        float share = Scalars.Clamp01((Math.Clamp(level, 1, (int)MostUpgraded) - 1f) / (MostUpgraded - 1f));
        speedUpgradeMultiplier = (MathF.Max(maxSpeedMultiplierAtLevel100, 1f) - 1f) * share + 1f;
    }

    public void SetBroadcastMode(bool enabled, Transform? movementReferenceCamera)
    {
        isBroadcastMode = enabled;
        if (movementReferenceCamera is not null) broadcastMoveReferenceCamera = movementReferenceCamera;
    }

    public void StartRun() => isRunning = true;

    public void StopRun() => isRunning = false;

    public void JumpButton()
    {
        if (!canMove || divereComponents.OrNone() is not { characterController: { IsDestroyed: false, IsGrounded: true } } things) return;
        moveDirection.Y = jumpSpeed;
        if (!things.divereAnimator.IsAlive()) return;
        things.divereAnimator.SetBool("jumping", true);
        After(JumpSeconds, CompleteJumping);
    }

    public void CompleteJumping() => divereComponents.OrNone()?.divereAnimator.OrNone()?.SetBool("jumping", false);

    protected override void OnFirstFrame()
    {
        if (PlayerCamera is { } camera) defaultYPos = camera.Transform.LocalPosition.Y;
        RefreshSpeedUpgradeMultiplier();
    }

    protected override void OnUpdate()
    {
        if (useAutoRun) isRunning = RunAxis.Length() >= autoRunThreshold;
        AdjustFOV(isRunning);
        float speed = (isRunning ? runningSpeed : walkingSpeed) * speedUpgradeMultiplier;
        var way = isBroadcastMode ? WalkAsFilmed(speed) : WalkAsFacing(speed);

        var root = GetPlayerRoot();
        // Who is filmed from outside always faces his way, so he needs no sidesteps.
        var (ahead, aside) = isBroadcastMode && broadcastForwardOnlyAnimation
            ? (way.Length(), 0f)
            : (Vector3.Dot(way, root.Forward), Vector3.Dot(way, root.Right));
        // Who stands and is run into steps back, and isn't carried along like a post.
        if (way == Vector3.Zero && divereComponents.OrNone()?.characterController.OrNone()?.Velocity.Flat() is { } push && push.Length() > Pushed)
            UpdateAnimator(Vector3.Dot(push, root.Forward), Vector3.Dot(push, root.Right));
        else UpdateAnimator(ahead, aside);

        moveDirection = way.WithY(moveDirection.Y);
        ApplyGravityIfNeeded();
        divereComponents.OrNone()?.characterController.OrNone()?.Move(moveDirection * GameTime.Delta);
        if (isBroadcastMode) ResetHeadbobbing();
        else HandleCameraRotationAndHeadbobbing(ahead, aside, LookAxis);
    }

    private Transform GetPlayerRoot() => (divereComponents.OrNone()?.player.OrNone() ?? Owner).Transform;

    private Vector3 WalkAsFacing(float speed)
    {
        if (!canMove) return Vector3.Zero;
        var root = GetPlayerRoot();
        return (root.Forward * RunAxis.Y + root.Right * RunAxis.X).Flat() * speed;
    }

    private Vector3 WalkAsFilmed(float speed)
    {
        var direction = CalculateBroadcastMoveDirection(RunAxis);
        if (!canMove || direction.LengthSquared() <= 0.0001f) return Vector3.Zero;
        direction = direction.NormalizedOrZero();
        RotatePlayerTowards(direction);
        return direction * (speed * MathF.Min(RunAxis.Length(), 1f));
    }

    private Vector3 CalculateBroadcastMoveDirection(Vector2 runAxis)
    {
        if (runAxis.LengthSquared() < broadcastInputDeadZone * broadcastInputDeadZone) return Vector3.Zero;
        var view = broadcastMoveReferenceCamera is { Owner.IsDestroyed: false } ? broadcastMoveReferenceCamera : PlayerCamera?.Transform;
        return view?.IntoPicture(runAxis) ?? Vector3.Zero;
    }

    private void RotatePlayerTowards(Vector3 direction)
    {
        var root = GetPlayerRoot();
        root.Rotation = Rotations.Towards(root.Rotation, Rotations.Look(direction), broadcastRotationSpeed * GameTime.Delta);
    }

    private void UpdateAnimator(float curSpeedX, float curSpeedY)
    {
        if (divereComponents.OrNone()?.divereAnimator.OrNone() is not { } animator) return;
        animator.SetFloat("x", curSpeedX);
        animator.SetFloat("y", curSpeedY);
    }

    private void ApplyGravityIfNeeded()
    {
        if (divereComponents.OrNone()?.characterController.OrNone() is not { } body) return;
        if (!body.IsGrounded) moveDirection.Y -= gravity * GameTime.Delta;
        else if (moveDirection.Y < 0f) moveDirection.Y = Sinking;
    }
}
