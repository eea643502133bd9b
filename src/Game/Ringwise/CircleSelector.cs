using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>
/// A ring of up to ten segments that is aimed at by direction and confirmed by letting go. It knows nothing of
/// what its segments stand for. Angles are degrees clockwise from the top.
/// </summary>
public sealed partial class CircleSelector : Component
{
    private Sequence? delayedClose;
    private float lastOpenTime = -10f;
    private bool initialized;
    private bool buttonsBuilt;

    public enum ControlType
    {
        mouseAndTouch = 0,
        gamepad = 1,
        customVector = 2,
    }

    public enum ButtonSource
    {
        /// <summary>The entries of <see cref="Buttons"/> are copied for every build.</summary>
        templates = 0,

        /// <summary>The entries are the segments themselves.</summary>
        scene = 1,
    }

    public enum AnimationType
    {
        zoomIn = 0,
        zoomOut = 1,
    }

    /// <summary>Raised when the ring has closed and its object is switched off.</summary>
    public event Action? Closed;

    public Colour AccentColor { get; set; } = new(1f, 0f, 0f);
    public Colour DisabledColor { get; set; } = new(0.5f, 0.5f, 0.5f);
    public Colour BackgroundColor { get; set; } = Colour.White;
    public bool UseSeparators { get; set; } = true;
    public SceneObject? separatorTemplate { get; set; }

    /// <summary>Share of the way that colours and turns cover each frame.</summary>
    public float LerpAmount { get; set; } = 0.145f;

    public AnimationType OpenAnimation { get; set; }
    public AnimationType CloseAnimation { get; set; }
    public float Size { get; set; } = 1f;

    /// <summary>From the middle of the ring to the middle of a segment.</summary>
    public float radius { get; set; } = 120f;

    public AudioClip? SegmentChangedSound { get; set; }
    public AudioClip? SegmentClickedSound { get; set; }

    /// <summary>The segments, clockwise.</summary>
    public List<SceneObject> Buttons { get; } = [];

    public ButtonSource buttonSource { get; set; }
    public bool closeOnSelection { get; set; } = true;
    public bool useCloseDelay { get; set; }
    public float closeDelaySeconds { get; set; } = 1f;
    public bool useUnscaledTimeForCloseDelay { get; set; } = true;
    public bool deactivateObjectAfterCloseDelay { get; set; } = true;
    public bool RaiseOnSelection { get; set; }

    /// <summary>Selects only while the pointer is outside the hole in the middle.</summary>
    public bool selectOnlyOnHover { get; set; }

    /// <summary>Radius of that hole, in pixels of a screen 720 high; it grows with the screen.</summary>
    public float pieThickness { get; set; } = 85f;

    public bool snap { get; set; }
    public bool tiltTowardsMouse { get; set; }
    public float tiltAmount { get; set; } = 15f;
    public float minOpenIntervalSeconds { get; set; } = 0.2f;

    /// <summary>The named button that confirms when it is let go.</summary>
    public string activationButton { get; set; } = Bindings.Fire;

    public ControlType controlType { get; set; }
    public string gamepadAxisX { get; set; } = "";
    public string gamepadAxisY { get; set; } = "";
    public Vector2 CustomInputVector { get; set; }
    public AudioSource? localAudioSource { get; set; }
    public float zRotation { get; set; } = 180f;
    public bool rotateButtons { get; set; }

    public bool IsOpened { get; private set; }

    private float Hole => pieThickness * ScreenSpace.Scale;

    private RectTransform Rect => (RectTransform)Transform;

    private static Vector2 ScreenCentre => ScreenSpace.Size / 2f;

    /// <summary>Opens the ring in the middle of the screen.</summary>
    public void Open() => TryOpen(ScreenCentre);

    /// <summary>Opens the ring around a point of the screen.</summary>
    public void Open(Vector2 origin)
    {
        if (TryOpen(origin)) Rect.AnchoredPosition = (origin - ScreenCentre) / ScreenSpace.Scale;
    }

    public void Close()
    {
        if (!IsOpened && delayedClose is { IsDone: false }) return;
        ApplyCloseNow();
        if (deactivateObjectAfterCloseDelay)
        {
            if (useCloseDelay && closeDelaySeconds > 0f && IsActiveAndEnabled)
            {
                StopSequence(delayedClose);
                delayedClose = StartSequence(CloseLater());
                return;
            }

            Owner.SetActive(false);
        }

        Closed?.Invoke();
    }

    /// <summary>Gone at once, without a word to anybody.</summary>
    public void CloseImmediately()
    {
        StopSequence(delayedClose);
        ApplyCloseNow();
        ResetInteractionState();
        Owner.SetActive(false);
    }

    /// <summary>Builds the segments ahead of the first opening.</summary>
    public void Warmup()
    {
        EnsureInitialized();
        if (!buttonsBuilt) RebuildButtons();
        if (!IsOpened) ApplyPreOpenHiddenState();
    }

    public void ResetInteractionState()
    {
        selectedSegment = null;
        ForgetActivation();
        RestCursor();
        foreach (var button in buttonsInstances) button.Transform.LocalScale = Vector3.One;
    }

    public Button? GetButtonWithId(string id)
    {
        for (int i = 0; i < Buttons.Count; i++)
            if (SegmentAt(i)?.Get<Button>() is { } button && button.id == id) return button;
        return null;
    }

    protected override void OnFirstFrame() => Warmup();

    protected override void OnDisable()
    {
        StopSequence(delayedClose);
        ApplyCloseNow();
        ResetInteractionState();
    }

    private static Vector3 HiddenScale(AnimationType animation) => new(animation == AnimationType.zoomOut ? 10f : 0f);

    private bool TryOpen(Vector2 origin)
    {
        EnsureInitialized();
        if (!buttonsBuilt) RebuildButtons();
        if (IsOpened || GameTime.RealNow - lastOpenTime < MathF.Max(0f, minOpenIntervalSeconds)) return false;
        lastOpenTime = (float)GameTime.RealNow;
        StopSequence(delayedClose);
        IsOpened = true;
        menuCenter = origin;
        // A button that is already down belongs to whatever came before.
        ignoreInputUntilActivationReleased = UserInput.Held(activationButton);
        activationPressedSinceOpen = false;
        Transform.LocalScale = HiddenScale(OpenAnimation);
        return true;
    }

    private IEnumerator<Wait> CloseLater()
    {
        yield return useUnscaledTimeForCloseDelay ? Wait.RealSeconds(closeDelaySeconds) : Wait.Seconds(closeDelaySeconds);
        delayedClose = null;
        Owner.SetActive(false);
        Closed?.Invoke();
    }

    private void ApplyCloseNow()
    {
        IsOpened = false;
        ForgetActivation();
    }

    private void ApplyPreOpenHiddenState()
    {
        ApplyCloseNow();
        Transform.LocalScale = HiddenScale(OpenAnimation);
        RestCursor();
        if (background is not null) background.Colour = Colour.Clear;
    }
}
