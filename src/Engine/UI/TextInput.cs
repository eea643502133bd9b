using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>
/// One line that the player types. Confirm starts and ends it; Esc brings the old text back. A gamepad turns the last
/// letter up and down, and writes or takes away one to the right and left.
/// </summary>
public sealed class TextInput : Control
{
    private const string Wheel = "abcdefghijklmnopqrstuvwxyz-' ";
    private string before = "";
    private double repeatAt;
    private Key heldBefore;

    /// <summary>The text that the player has settled on.</summary>
    public event Action<string>? Ended;

    public string Text { get; set; } = "";

    public int MaxLength { get; set; } = 24;

    public bool IsEditing { get; private set; }

    public void BeginEditing()
    {
        if (!CanUse || IsEditing) return;
        IsEditing = true;
        before = Text;
        // What is still held from before doesn't write.
        repeatAt = double.PositiveInfinity;
        heldBefore = UserInput.LastKey;
    }

    public void EndEditing(bool keep = true)
    {
        if (!IsEditing) return;
        IsEditing = false;
        if (!keep) Text = before;
        else Ended?.Invoke(Text);
    }

    internal void TakeKeys()
    {
        if (!UserInput.Held(heldBefore) || UserInput.LastKey != heldBefore) heldBefore = Key.None;
        foreach (char letter in UserInput.Typed)
            if (heldBefore == Key.None && Text.Length < MaxLength && !char.IsControl(letter)) Text += letter;
        if (IsAsked(UserInput.Pressed(Key.Backspace), UserInput.Held(Key.Backspace)) && Text.Length > 0)
            Text = Text[..^(Text.Length > 1 && char.IsLowSurrogate(Text[^1]) ? 2 : 1)];
        TakeGamepad();
        if (UserInput.Pressed(Bindings.Cancel)) EndEditing(keep: false);
        else if (UserInput.Pressed(Bindings.Submit)) EndEditing();
    }

    private void TakeGamepad()
    {
        if (IsAsked(PadButton.DpadRight) && Text.Length < MaxLength) Text += Text.Length == 0 || Text[^1] == ' ' ? 'A' : 'a';
        if (Text.Length == 0) return;
        if (IsAsked(PadButton.DpadLeft)) Text = Text[..^1];
        int turn = (IsAsked(PadButton.DpadUp) ? 1 : 0) - (IsAsked(PadButton.DpadDown) ? 1 : 0);
        if (turn == 0 || Text.Length == 0) return;
        char last = Text[^1], next = Wheel[(Wheel.IndexOf(char.ToLowerInvariant(last)) + turn + Wheel.Length) % Wheel.Length];
        Text = Text[..^1] + (Text.Length == 1 || Text[^2] == ' ' ? char.ToUpperInvariant(next) : next);
    }

    private bool IsAsked(PadButton button) => IsAsked(UserInput.Pressed(button), UserInput.Held(button));

    /// <summary>Once for a press, and again and again while it is held, as letters do.</summary>
    private bool IsAsked(bool isPressed, bool isHeld)
    {
        if (!isPressed && (!isHeld || GameTime.RealNow < repeatAt)) return false;
        repeatAt = GameTime.RealNow + (isPressed ? ScreenInput.FirstRepeat : ScreenInput.NextRepeat);
        return true;
    }

    protected override void OnConfirm() => BeginEditing();

    protected override void OnClick() => BeginEditing();

    protected internal override void OnDisable()
    {
        EndEditing();
        base.OnDisable();
    }
}
