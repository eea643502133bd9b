namespace Whistlemark.Career;

/// <summary>A file of a competition that can tell whether it is all there. One that isn't counts as unreadable.</summary>
internal interface ISeasonFile
{
    /// <summary>False where a season would end too early, or without a table, because somebody has cut something out.</summary>
    bool IsWhole { get; }
}
