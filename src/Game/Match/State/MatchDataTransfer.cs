namespace Whistlemark.Match;

/// <summary>
/// The match being played, kept across its scene loads: who plays whom, where the result belongs, and how far
/// a knockout tie has come.
/// </summary>
public static partial class MatchDataTransfer
{
    public const int GrassNormalMapCount = 6;

    public static ref WeatherMode SelectedWeather => ref Now.SelectedWeather;
    public static ref bool HasSelectedWeather => ref Now.HasSelectedWeather;
    public static ref int SelectedGrassNormalIndex => ref Now.SelectedGrassNormalIndex;
    public static ref string? HomeTeam => ref Now.HomeTeam;
    public static ref string? AwayTeam => ref Now.AwayTeam;
    public static ref int SelectedWeekIndex => ref Now.SelectedWeekIndex;
    public static ref int SelectedMatchIndex => ref Now.SelectedMatchIndex;
    public static ref int SelectedGroupIndex => ref Now.SelectedGroupIndex;
    public static ref bool IsWorldCupKnockoutMatch => ref Now.IsWorldCupKnockoutMatch;
    public static ref string SelectedWorldCupStageId => ref Now.SelectedWorldCupStageId;
    public static ref int SelectedWorldCupStageMatchIndex => ref Now.SelectedWorldCupStageMatchIndex;
    public static ref KnockoutMatchPhase CurrentKnockoutPhase => ref Now.CurrentKnockoutPhase;
    public static ref KnockoutMatchPhase PendingKnockoutPhase => ref Now.PendingKnockoutPhase;
    public static ref bool IsPenaltyShootoutActive => ref Now.IsPenaltyShootoutActive;
    public static ref int? ChosenCamera => ref Now.ChosenCamera;

    public enum KnockoutMatchPhase
    {
        None = 0,
        RegulationFirstHalf = 1,
        RegulationSecondHalf = 2,
        ExtraTimeFirstHalf = 3,
        ExtraTimeSecondHalf = 4,
    }

    public static void StartKnockoutMatchFlow() => BeginPhases(KnockoutMatchPhase.RegulationFirstHalf);

    public static void ClearKnockoutMatchFlow() => BeginPhases(KnockoutMatchPhase.None);

    public static void SelectWeatherForNewMatch(int leagueIndex)
    {
        var settings = LeagueWeatherSettings.Load();
        if (settings is null) Log.Warn("[MatchDataTransfer] LeagueWeatherSettings asset missing; using 40/40/20 weights.");
        SelectedWeather = (settings ?? new LeagueWeatherSettings()).Evaluate(leagueIndex, Chance.Value);
        HasSelectedWeather = true;
    }

    public static void SelectGrassNormalForNewMatch() => SelectedGrassNormalIndex = Chance.Range(0, GrassNormalMapCount);

    /// <summary>True while a knockout tie has a phase of its own, which then decides over clock and period.</summary>
    internal static bool HasKnockoutPhase => IsWorldCupKnockoutMatch && CurrentKnockoutPhase != KnockoutMatchPhase.None;

    private static MatchMemory Now => MatchMemory.Current;

    private static void BeginPhases(KnockoutMatchPhase first)
    {
        CurrentKnockoutPhase = first;
        PendingKnockoutPhase = KnockoutMatchPhase.None;
        IsPenaltyShootoutActive = false;
        ClearSubstitutionState();
    }
}
