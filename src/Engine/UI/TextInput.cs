using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>One line that the player types. Confirm starts and ends it; Esc brings the old text back.</summary>
public sealed class TextInput : Control
{
    private string before = "";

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
        foreach (char letter in UserInput.Typed)
            if (Text.Length < MaxLength && !char.IsControl(letter)) Text += letter;
        if (UserInput.Pressed(Key.Backspace) && Text.Length > 0)
            Text = Text[..^(Text.Length > 1 && char.IsLowSurrogate(Text[^1]) ? 2 : 1)];
        if (UserInput.Pressed(Key.Escape)) EndEditing(keep: false);
        else if (UserInput.Pressed(Key.Enter) || UserInput.Pressed(Key.KeypadEnter)) EndEditing();
    }

    protected override void OnConfirm() => BeginEditing();

    protected override void OnClick() => BeginEditing();

    protected internal override void OnDisable()
    {
        EndEditing();
        base.OnDisable();
    }
}
