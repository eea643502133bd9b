namespace Whistlemark.Match;

/// <summary>
/// The match being played, kept across its scene loads: who plays whom, where the result belongs, and how far
/// a knockout tie has come.
/// </summary>
public static partial class MatchDataTransfer
{
    public const int GrassNormalMapCount = 6;

    public static WeatherMode SelectedWeather;
    public static bool HasSelectedWeather;

    /// <summary>The pitch's grass, 0 to 5; -1 while none was drawn.</summary>
    public static int SelectedGrassNormalIndex = -1;

    public static string? HomeTeam;
    public static string? AwayTeam;

    /// <summary>Week of the fixture; -1 for a knockout tie.</summary>
    public static int SelectedWeekIndex;

    public static int SelectedMatchIndex;
    public static int SelectedGroupIndex = -1;
    public static bool IsWorldCupKnockoutMatch;
    public static string SelectedWorldCupStageId = "";
    public static int SelectedWorldCupStageMatchIndex = -1;
    public static KnockoutMatchPhase CurrentKnockoutPhase;

    /// <summary>The phase that begins with the next load of the match scene.</summary>
    public static KnockoutMatchPhase PendingKnockoutPhase;

    public static bool IsPenaltyShootoutActive;

    /// <summary>The camera that the player chose, by its place among all; none while he is content with the usual one.</summary>
    public static int? ChosenCamera;

    static MatchDataTransfer()
    {
        Runtime.Starting += ResetWeatherRuntimeState;
        Runtime.Starting += ResetGrassNormalRuntimeState;
        Runtime.Starting += ResetMatchEventRuntime;
        Runtime.Starting += static () => ChosenCamera = null;
    }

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

    public static void ResetWeatherRuntimeState()
    {
        SelectedWeather = WeatherMode.Clear;
        HasSelectedWeather = false;
    }

    public static void ResetGrassNormalRuntimeState() => SelectedGrassNormalIndex = -1;

    /// <summary>True while a knockout tie has a phase of its own, which then decides over clock and period.</summary>
    internal static bool HasKnockoutPhase => IsWorldCupKnockoutMatch && CurrentKnockoutPhase != KnockoutMatchPhase.None;

    private static void BeginPhases(KnockoutMatchPhase first)
    {
        CurrentKnockoutPhase = first;
        PendingKnockoutPhase = KnockoutMatchPhase.None;
        IsPenaltyShootoutActive = false;
        ClearSubstitutionState();
    }
}
