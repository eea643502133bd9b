using System.Numerics;
using Whistlemark.App.Options;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>
/// Gives what the player's hands do a meaning that fits the camera: the stick always walks, a drag looks around or,
/// when the match is filmed from outside, turns that camera.
/// </summary>
[RunOrder(MatchOrder.Input + 20)]
public sealed class CameraModeInputRouter : Component
{
    public const float MostSensitive = 2f;

    public JoyStick? joyStick;
    public FixedTouchField? touchField;
    public CameraSwitcher? cameraSwitcher;
    public bool autoFindCameraSwitcher = true;
    public bool allowBroadcastTouchPan;
    public BroadcastTVCameraFollow? broadcastCameraFollow;

    /// <summary>A stick that is pushed less is at rest.</summary>
    public float joystickDeadZone = 0.05f;

    public Vector2 RunAxis { get; private set; }

    public Vector2 LookAxis { get; private set; }

    public Vector2 BroadcastPanAxis { get; private set; }

    public CameraMode CurrentMode { get; private set; } = CameraMode.ThirdPerson;

    public bool IsBroadcastMode => CurrentMode == CameraMode.BroadcastTV;

    public Transform? ActiveCameraTransform => cameraSwitcher.OrNone()?.CurrentCameraTransform;

    public bool InputEnabled { get; private set; } = true;

    public float TouchSensitivityMultiplier { get; private set; } = 1f;

    /// <summary>Something on the grass is aimed: filmed from outside, the arrows move it and don't walk.</summary>
    public bool IsAiming { get; set; }

    /// <summary>The video review and other full screens take the controls away and give them back.</summary>
    public void SetInputEnabled(bool enabled)
    {
        InputEnabled = enabled;
        if (!enabled) ResetInputs();
    }

    public void ResetInputs()
    {
        joyStick.OrNone()?.ResetState();
        touchField.OrNone()?.ResetState();
        ClearOutputAxes();
    }

    /// <summary>1 is neutral, 0 freezes the view, 2 is the fastest.</summary>
    public void SetTouchSensitivityMultiplier(float multiplier)
    {
        TouchSensitivityMultiplier = Math.Clamp(multiplier, 0f, MostSensitive);
        ResetInputs();
    }

    protected override void OnCreate()
    {
        if (autoFindCameraSwitcher && !cameraSwitcher.IsAlive()) cameraSwitcher = SceneManager.Find<CameraSwitcher>();
        SetTouchSensitivityMultiplier(LookSpeed.Multiplier);
    }

    protected override void OnEnable() => LookSpeed.Changed += SetTouchSensitivityMultiplier;

    protected override void OnDisable() => LookSpeed.Changed -= SetTouchSensitivityMultiplier;

    protected override void OnUpdate()
    {
        CurrentMode = cameraSwitcher.OrNone()?.CurrentMode ?? CameraMode.ThirdPerson;
        if (joyStick.IsAlive()) (joyStick.ArrowsTurn, joyStick.ArrowsTilt) = (!IsBroadcastMode || IsAiming, IsBroadcastMode && IsAiming);
        if (touchField.IsAlive()) (touchField.ArrowsTurn, touchField.ArrowsTilt) = (!IsBroadcastMode || IsAiming, IsBroadcastMode && IsAiming);
        if (!InputEnabled)
        {
            ClearOutputAxes();
            return;
        }

        var run = joyStick.OrNone()?.InputDirection ?? Vector3.Zero;
        RunAxis = run.LengthSquared() < joystickDeadZone * joystickDeadZone ? Vector2.Zero : new Vector2(run.X, run.Y);
        var drag = touchField.OrNone()?.TouchDist ?? Vector2.Zero;
        LookAxis = IsBroadcastMode ? Vector2.Zero : drag * TouchSensitivityMultiplier;
        BroadcastPanAxis = IsBroadcastMode && allowBroadcastTouchPan ? drag : Vector2.Zero;
        PassPanOn();
    }

    private void ClearOutputAxes()
    {
        RunAxis = LookAxis = BroadcastPanAxis = Vector2.Zero;
        PassPanOn();
    }

    private void PassPanOn()
    {
        if (broadcastCameraFollow.IsAlive()) broadcastCameraFollow.touchPanInput = BroadcastPanAxis;
    }
}
