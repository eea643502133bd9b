using System.Globalization;

namespace Whistlemark.Engine.Localization;

/// <summary>A language that the game speaks, under the name that its own speakers give it.</summary>
public sealed record Locale(string Code, string Name, bool RightToLeft = false)
{
    /// <summary>The language's own rules for capitals: a Turkish i keeps its dot.</summary>
    public string Upper(string text) => Culture.TextInfo.ToUpper(text);

    private CultureInfo Culture { get; } = CultureInfo.GetCultureInfo(Code);
}
