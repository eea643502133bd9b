using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>The line of key hints at the foot of a menu, in the player's language.</summary>
public sealed class LocalizedHints : Component
{
    private static readonly (string Key, PadButton Pad, string Text)[] whileWriting =
    [
        ("", PadButton.DpadUp, ""), ("", PadButton.DpadDown, "hint_letter"), ("", PadButton.DpadRight, "hint_next_letter"), ("", PadButton.DpadLeft, "hint_wipe_letter"),
        ("Enter", PadButton.South, "hint_keep_name"), ("Esc", PadButton.East, "hint_old_name"),
    ];

    private (string Key, PadButton Pad, string Text)[] hints = [];
    private bool isWriting;

    /// <summary>
    /// Each hint is a key's name, the gamepad's button for the same, and the text's key in "UITexts"; "" if the next text is for both.
    /// </summary>
    public static KeyHints AddTo(RectTransform frame, params (string Key, PadButton Pad, string Text)[] hints)
    {
        var line = frame.AddKeyHints();
        line.Owner.Add(new LocalizedHints { hints = hints });
        return line;
    }

    protected override void OnEnable()
    {
        Texts.LocaleChanged += Write;
        Write(Texts.Selected);
    }

    protected override void OnDisable() => Texts.LocaleChanged -= Write;

    protected override void OnUpdate()
    {
        // No longer than its words, or it would take the clicks of what else stands at the foot.
        var line = Get<KeyHints>()!;
        line.Rect.Resize(line.WantedWidth, line.Rect.Size.Y);
        bool writes = Focus.Current is TextInput { IsEditing: true };
        if (writes == isWriting) return;
        isWriting = writes;
        Write(Texts.Selected);
    }

    private void Write(Locale locale) =>
        Get<KeyHints>()!.Hints = [.. (isWriting ? whileWriting : hints).Select(static hint =>
            new KeyHint(hint.Key, hint.Pad, hint.Text.Length > 0 ? Texts.Get("UITexts", hint.Text) : ""))];
}
