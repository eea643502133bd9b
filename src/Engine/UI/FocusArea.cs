namespace Whistlemark.Engine.UI;

/// <summary>
/// A menu, dialog or decision that holds the focus while it is open. The one opened last has it; when it
/// closes, the one below gets its own focus back.
/// </summary>
public sealed class FocusArea : Component
{
    /// <summary>Real seconds during which a panel that appears in play ignores the confirm key.</summary>
    public const float Grace = 0.25f;

    /// <summary>The control that is focused first, if it can be used. Without it, the first one of all.</summary>
    public Control? First { get; set; }

    /// <summary>True for dialogs: nothing outside can be clicked while this is open.</summary>
    public bool Modal { get; set; }

    /// <summary>True for pages over a match: as long as one is open, everything but the page stands still.</summary>
    public bool StopsPlay { get; set; }

    /// <summary>True for what appears during play: the keys and the stick that walk the referee don't move the focus.</summary>
    public bool InPlay { get; set; }

    /// <summary>
    /// True for panels that are answered by their keys while the player looks around: they don't take the mouse away
    /// from him. See <see cref="Input.UserInput.MouseCaptured"/>.
    /// </summary>
    public bool LeavesMouse { get; set; }

    /// <summary>True for what lies beside play and is answered by keys of its own: the confirm key stays with the whistle.</summary>
    public bool LeavesConfirm { get; set; }

    /// <summary>True for what the player opens himself during play: what comes up meanwhile leaves it the keys.</summary>
    public bool KeepsKeys { get; set; }

    /// <summary>Esc, or east on the gamepad.</summary>
    public WiredEvent Back { get; } = new();

    /// <summary>Asked before the focus leaves its control: true when the panel has its own use for that direction.</summary>
    public Func<Direction, bool>? Steers { get; set; }

    /// <summary>Q and E or the shoulder buttons: -1 for the tab or page before, 1 for the next.</summary>
    public event Action<int>? TabChanged;

    /// <summary>Where the focus was last since this panel opened; set to none to begin at <see cref="First"/> again.</summary>
    public Control? Remembered { get; set; }

    internal double OpenedAt { get; private set; }

    internal bool TurnTab(int by)
    {
        if (TabChanged is null) return false;
        TabChanged(by);
        return true;
    }

    protected internal override void OnEnable()
    {
        OpenedAt = GameTime.RealNow;
        // Whoever opens it and confirms gets what it begins with, whatever he chose last time.
        Remembered = null;
        Focus.Enter(this);
        if (StopsPlay) Standstill.Begin(Owner);
    }

    protected internal override void OnDisable()
    {
        Focus.Leave(this);
        if (StopsPlay) Standstill.End(Owner);
    }
}
