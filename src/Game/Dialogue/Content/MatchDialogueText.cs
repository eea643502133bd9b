using Whistlemark.Engine.Localization;

namespace Whistlemark.Dialogue;

/// <summary>Something that is said, by its key in a table of texts.</summary>
public readonly record struct MatchDialogueText(string Key, string TableName = MatchDialogueText.DefaultTable)
{
    public const string DefaultTable = "MatchDialogueText";

    public bool HasLocalizationKey => !string.IsNullOrWhiteSpace(Key);

    /// <summary>In the player's language; empty when nobody has written it, which is reported.</summary>
    public string Resolve()
    {
        if (!HasLocalizationKey)
        {
            Log.Error("Dialogue text has no localization key.");
            return "";
        }

        if (Texts.Find(TableName, Key) is { } text) return text;
        Log.Error($"Dialogue localization failed: {TableName}/{Key}");
        return "";
    }
}
