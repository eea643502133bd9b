using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>The line of key hints at the foot of a menu, in the player's language.</summary>
public sealed class LocalizedHints : Component
{
    private (string Key, PadButton Pad, string Text)[] hints = [];

    /// <summary>Each hint is a key's name, the gamepad's button for the same, and the text's key in "UITexts".</summary>
    public static void AddTo(RectTransform frame, params (string Key, PadButton Pad, string Text)[] hints) =>
        frame.AddKeyHints().Owner.Add(new LocalizedHints { hints = hints });

    protected override void OnEnable()
    {
        Texts.LocaleChanged += Write;
        Write(Texts.Selected);
    }

    protected override void OnDisable() => Texts.LocaleChanged -= Write;

    private void Write(Locale locale) =>
        Get<KeyHints>()!.Hints = [.. hints.Select(static hint => new KeyHint(hint.Key, hint.Pad, Texts.Get("UITexts", hint.Text)))];
}
