using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

public enum Direction
{
    Left,
    Right,
    Up,
    Down,
}

/// <summary>
/// Something that the player operates, by pointer, keyboard or gamepad alike. Its looks are a
/// <see cref="Graphic"/> beside it that reads its state.
/// </summary>
public abstract class Control : Component, IPointerHandler
{
    private static readonly List<Control> live = [];
    private static Control? hovered;
    private bool pointerIsOn;

    public bool Interactable { get; set; } = true;

    /// <summary>False for what only pointers and shortcuts use.</summary>
    public bool Focusable { get; set; } = true;

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>True while nothing locks the control: neither itself nor a group around it.</summary>
    public bool IsOpen => Interactable && CanvasGroup.Allows(Transform);

    /// <summary>True while the control is on screen and nothing locks it.</summary>
    public bool CanUse => IsActiveAndEnabled && IsOpen;

    public bool IsFocused => Focus.Current == this;

    /// <summary>Under the mouse. Only what can't be focused needs to show it: the focus follows the mouse.</summary>
    public bool IsHovered => hovered == this && !UserInput.MouseCaptured;

    /// <summary>Held down by a pointer or by the confirm key.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>Real time of the last press; far in the past at first.</summary>
    public double PressedAt { get; private set; } = -100;

    /// <summary>Real time at which it came onto the screen.</summary>
    internal double ShownAt { get; private set; }

    /// <summary>Every control that is active and enabled.</summary>
    internal static IReadOnlyList<Control> Live => live;

    /// <summary>Brings the focus here, and with it the player's next key.</summary>
    public void TakeFocus() => Focus.Set(this);

    void IPointerHandler.OnPointerDown(PointerEvent pointer)
    {
        if (!CanUse) return;
        if (Focusable) Focus.Set(this);
        BeginPress();
        OnPointer(pointer);
    }

    void IPointerHandler.OnPointerDrag(PointerEvent pointer)
    {
        pointerIsOn = Rect.Contains(pointer.Position);
        if (IsPressed) OnPointer(pointer);
    }

    void IPointerHandler.OnPointerUp(PointerEvent pointer)
    {
        if (!IsPressed) return;
        bool inside = Rect.Contains(pointer.Position) && CanUse;
        EndPress();
        if (inside) OnClick();
    }

    internal static void Hover(Control? control) => hovered = control;

    internal void BeginPress()
    {
        IsPressed = pointerIsOn = true;
        PressedAt = GameTime.RealNow;
        if (Focusable) Focus.PressedAt = PressedAt;
        OnPressBegun();
    }

    internal void EndPress()
    {
        IsPressed = false;
        OnPressEnded();
    }

    /// <summary>Once a step while the control is held down.</summary>
    internal void KeepPressing()
    {
        if (!CanUse) EndPress();
        else if (pointerIsOn) OnPressHeld(GameTime.RealDelta);
    }

    /// <summary>The confirm key went down on the focused control.</summary>
    internal void Confirm()
    {
        BeginPress();
        OnConfirm();
    }

    /// <summary>An arrow was pressed here; true when the control used it, false to let the focus move on.</summary>
    protected internal virtual bool OnMove(Direction direction) => false;

    protected virtual void OnConfirm() { }

    /// <summary>The pointer went up where it went down.</summary>
    protected virtual void OnClick() { }

    /// <summary>The pointer went down here or moves while held.</summary>
    protected virtual void OnPointer(PointerEvent pointer) { }

    protected virtual void OnPressBegun() { }

    protected virtual void OnPressHeld(float seconds) { }

    protected virtual void OnPressEnded() { }

    protected internal override void OnEnable()
    {
        ShownAt = GameTime.RealNow;
        live.Add(this);
    }

    protected internal override void OnDisable()
    {
        if (IsPressed) EndPress();
        live.Remove(this);
    }
}
