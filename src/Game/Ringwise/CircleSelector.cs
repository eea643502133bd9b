using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>
/// A ring of segments that is aimed at by direction and confirmed by letting go. It knows nothing of what its segments
/// stand for. What lies below it by the name of "Cursor", "Background", "Buttons" or "Separators" takes part; its own
/// parent lies in the middle of the screen. Angles are degrees clockwise from the ring's top.
/// </summary>
public sealed partial class CircleSelector : Component
{
    private const float Growth = 0.2f;
    private const float Shrinking = 0.05f;
    private float closesIn;
    private double lastOpenTime = double.MinValue;

    /// <summary>Raised when the ring has faded and its object is switched off.</summary>
    public event Action? Closed;

    public bool IsOpened { get; private set; }

    /// <summary>From the opening until the ring has faded.</summary>
    public bool IsShown => IsOpened || closesIn > 0f;

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>Opens in the middle of the screen.</summary>
    public void Open() => Open(ScreenSpace.Size / 2f);

    /// <summary>Opens around a point of the screen.</summary>
    public void Open(Vector2 origin)
    {
        if (IsOpened || GameTime.RealNow - lastOpenTime < minOpenIntervalSeconds) return;
        CloseImmediately();
        Warmup();
        lastOpenTime = GameTime.RealNow;
        IsOpened = true;
        var place = (origin - ScreenSpace.Size / 2f) / ScreenSpace.Scale;
        Rect.AnchoredPosition = ScreenSpace.RightToLeft ? place with { X = -place.X } : place;
        // A button that is already down belongs to whatever came before.
        ignoreInputUntilActivationReleased = UserInput.Held(activationButton);
        Owner.SetActive(true);
    }

    public void Close()
    {
        if (!IsOpened && closesIn > 0f) return;
        IsOpened = IsHovering = false;
        // What stands still can't fade: it would be seen again after the page that it stands still for.
        bool fades = deactivateObjectAfterCloseDelay && useCloseDelay && IsActiveAndEnabled && !Standstill.IsWanted;
        closesIn = fades ? closeDelaySeconds : 0f;
        if (closesIn <= 0f) Finish();
    }

    /// <summary>Gone at once, without a word to anybody.</summary>
    public void CloseImmediately()
    {
        IsOpened = false;
        closesIn = 0f;
        ResetInteractionState();
        Owner.SetActive(false);
    }

    /// <summary>Builds what the first opening would otherwise have to.</summary>
    public void Warmup()
    {
        if (!isBuilt) RebuildButtons();
        if (!IsOpened) ApplyPreOpenHiddenState();
    }

    protected override void OnFirstFrame() => Warmup();

    protected override void OnDisable() => CloseImmediately();

    protected override void OnUpdate()
    {
        audioCoolDown -= GameTime.Delta;
        if (IsOpened) Follow();
        else Fade();
    }

    private static Vector3 HiddenScale(AnimationType animation) => new(animation == AnimationType.zoomOut ? 10f : 0f);

    private void Follow()
    {
        Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, new Vector3(Size), Growth);
        if (background is not null) background.Colour = BackgroundColor;
        separators?.Owner.SetActive(UseSeparators);
        foreach (var segment in segments) segment.RefreshLock();
        // Nothing is decided before the ring can be read.
        if (Transform.LocalScale.X < Size - 0.2f) return;
        if (buttonSource == ButtonSource.templates && Buttons.Count != builtCount)
        {
            RebuildButtons();
            return;
        }

        Turn();
        Point();
        TakeInput();
    }

    private void Fade()
    {
        Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, HiddenScale(CloseAnimation), Shrinking);
        foreach (var graphic in (ReadOnlySpan<Graphic?>)[cursor, background])
            if (graphic is not null) graphic.Colour = Colour.Lerp(graphic.Colour, Colour.Clear, LerpAmount / 3f);
        if (closesIn <= 0f) return;
        closesIn -= useUnscaledTimeForCloseDelay ? GameTime.RealDelta : GameTime.Delta;
        if (closesIn <= 0f) Finish();
    }

    private void Finish()
    {
        if (deactivateObjectAfterCloseDelay) CloseImmediately();
        Closed?.Invoke();
    }

    private void ApplyPreOpenHiddenState()
    {
        Transform.LocalScale = HiddenScale(OpenAnimation);
        Transform.LocalRotation = Rotations.Euler(0f, 0f, zRotation);
        RestCursor();
        if (background is not null) background.Colour = Colour.Clear;
        foreach (var segment in segments) segment.SetColor(IdleColour(segment));
    }
}
