using Whistlemark.Engine.Localization;

namespace Whistlemark.Engine.UI;

/// <summary>Keeps the text beside it in the player's language. Switched off, it leaves the text alone.</summary>
public sealed class LocalizedText : Component
{
    private LiveText? live;
    private object?[] arguments = [];

    public required string Table { get; init; }

    public required string Key { get; init; }

    /// <summary>True writes the text in capitals, by the rules of its language.</summary>
    public bool InCapitals { get; set; }

    public object?[] Arguments
    {
        get => arguments;
        set
        {
            arguments = value;
            live?.SetArguments(value);
        }
    }

    protected internal override void OnEnable() => live = new LiveText(Table, Key, Show, arguments);

    protected internal override void OnDisable()
    {
        live?.Dispose();
        live = null;
    }

    private void Show(string text)
    {
        if (Get<ITextLabel>() is { } holder) holder.Text = InCapitals ? Texts.Selected.Upper(text) : text;
    }
}
