using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>A button. Pointer, keys, tests and simulated matches all press it through the same door.</summary>
public sealed class Button : Control
{
    private float held;

    public WiredEvent Click { get; } = new();

    /// <summary>Above 0 the button must be held that long, in real seconds, before it acts.</summary>
    public float HoldSeconds { get; set; }

    /// <summary>How far the holding has come, 0..1.</summary>
    public float HoldProgress => HoldSeconds > 0f ? Scalars.Clamp01(held / HoldSeconds) : 0f;

    /// <summary>A key that presses the button wherever the focus is.</summary>
    public Key Shortcut { get; set; }

    public PadButton PadShortcut { get; set; }

    /// <summary>True while its key, on the device in hand, would press this button. Only then the key is worth showing.</summary>
    public bool HasItsKey => Shortcuts.Belongs(this);

    /// <summary>Presses the button as the player would, holding included; false when it can't be used now.</summary>
    public bool Press()
    {
        if (!CanUse) return false;
        Click.Raise();
        return true;
    }

    protected override void OnConfirm()
    {
        if (HoldSeconds <= 0f) Press();
    }

    protected override void OnClick()
    {
        if (HoldSeconds <= 0f) Press();
    }

    protected override void OnPressBegun() => held = 0f;

    protected override void OnPressHeld(float seconds)
    {
        if (HoldSeconds <= 0f || held >= HoldSeconds) return;
        held += seconds;
        if (held >= HoldSeconds) Press();
    }

    protected override void OnPressEnded() => held = 0f;
}
