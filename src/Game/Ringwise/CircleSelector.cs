using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>
/// A ring of segments that is aimed at by direction and confirmed by letting go. It knows nothing of what its
/// segments stand for. Its rectangle is as large as the ring.
/// </summary>
public sealed partial class CircleSelector : Component
{
    private float closesIn;
    private double lastOpenTime = double.MinValue;
    private float audioCoolDown;

    /// <summary>Raised when the ring has faded and its object is switched off.</summary>
    public event Action? Closed;

    /// <summary>Clockwise from the top.</summary>
    public required IReadOnlyList<Button> Buttons { get; init; }

    /// <summary>The colour of a segment that isn't pointed at.</summary>
    public Colour AccentColor { get; init; } = new(1f, 0f, 0f);

    /// <summary>Share of the way that colours cover each frame.</summary>
    public float LerpAmount { get; init; } = 0.145f;

    /// <summary>From the middle of the ring to the middle of a segment.</summary>
    public float radius { get; init; } = 120f;

    /// <summary>Radius of the hole in the middle, where nothing is chosen.</summary>
    public float pieThickness { get; init; } = 85f;

    /// <summary>In real seconds, as is the next.</summary>
    public float closeDelaySeconds { get; init; } = 1f;

    public float minOpenIntervalSeconds { get; init; } = 0.2f;
    public AudioClip? SegmentChangedSound { get; init; }
    public AudioClip? SegmentClickedSound { get; init; }
    public AudioSource? localAudioSource { get; init; }

    public bool IsOpened { get; private set; }

    /// <summary>From the opening until the ring has faded.</summary>
    public bool IsShown => IsOpened || closesIn > 0f;

    /// <summary>1 while the ring is open; less and less while it fades.</summary>
    public float Opacity { get; private set; }

    /// <summary>The segment that was pointed at last.</summary>
    public Button? SelectedSegment { get; private set; }

    /// <summary>True while a segment is pointed at.</summary>
    public bool IsHovering { get; private set; }

    private RectTransform Rect => (RectTransform)Transform;

    public void Open()
    {
        if (IsOpened || GameTime.RealNow - lastOpenTime < minOpenIntervalSeconds) return;
        CloseImmediately();
        lastOpenTime = GameTime.RealNow;
        IsOpened = true;
        Transform.LocalScale = Vector3.Zero;
        foreach (var button in Buttons) button.Colour = AccentColor;
        // A button that is already down belongs to whatever came before.
        ignoreInputUntilActivationReleased = UserInput.Held(Bindings.Fire);
        activationPressedSinceOpen = false;
        Owner.SetActive(true);
    }

    /// <summary>Fades away.</summary>
    public void Close()
    {
        if (!IsOpened) return;
        IsOpened = IsHovering = false;
        closesIn = closeDelaySeconds;
    }

    /// <summary>Gone at once, without a word to anybody.</summary>
    public void CloseImmediately()
    {
        IsOpened = IsHovering = false;
        closesIn = Opacity = 0f;
        SelectedSegment = null;
        Owner.SetActive(false);
    }

    public Button? GetButtonWithId(string id) => Buttons.FirstOrDefault(button => button.id == id);

    protected override void OnCreate()
    {
        for (int i = 0; i < Buttons.Count; i++) Buttons[i].Join(this, i);
    }

    protected override void OnDisable() => CloseImmediately();

    protected override void OnUpdate()
    {
        audioCoolDown -= GameTime.Delta;
        if (IsOpened) Follow();
        else Fade();
    }

    private void Fade()
    {
        Transform.LocalScale *= 1f - Shrinking;
        Opacity *= 1f - LerpAmount / 3f;
        closesIn -= GameTime.RealDelta;
        if (closesIn > 0f) return;
        CloseImmediately();
        Closed?.Invoke();
    }
}
