using KnockoutMatchPhase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Match;

/// <summary>
/// Everything that a match remembers from scene to scene, through its halves and the dressing room to its result.
/// Whoever chooses a match begins a new one, so nothing that is added here can be left over from the match before.
/// The rest of the game reads it by way of <see cref="MatchDataTransfer"/>, <see cref="FirstHalfData"/>,
/// <see cref="CardBook"/> and others, under the same names.
/// </summary>
public sealed class MatchMemory
{
    // Who plays whom, and where the result belongs.
    public string? HomeTeam, AwayTeam;

    /// <summary>Where a friendly is played; none in a match of the season.</summary>
    public string? FriendlyScene;

    /// <summary>Week of the fixture; -1 for a knockout tie.</summary>
    public int SelectedWeekIndex;

    public int SelectedMatchIndex;
    public int SelectedGroupIndex = -1;
    public bool IsWorldCupKnockoutMatch;
    public string SelectedWorldCupStageId = "";
    public int SelectedWorldCupStageMatchIndex = -1;

    // What the day is like.
    public WeatherMode SelectedWeather;
    public bool HasSelectedWeather;
    public WeatherType CurrentWeather;

    /// <summary>Somebody has chosen between day and night in this run of the game.</summary>
    public bool IsWeatherSet;

    /// <summary>The pitch's grass, 0 to 5; -1 while none was drawn.</summary>
    public int SelectedGrassNormalIndex = -1;

    // How far it has come.
    public bool IsSecondHalf;
    public KnockoutMatchPhase CurrentKnockoutPhase;

    /// <summary>The phase that begins with the next load of the match scene.</summary>
    public KnockoutMatchPhase PendingKnockoutPhase;

    public bool IsPenaltyShootoutActive;
    public bool IsMatchEnded;

    // What has happened.
    public int HomeTeamGoals, AwayTeamGoals;

    /// <summary>Names as they stand on the players' labels, in order; a name may repeat.</summary>
    public readonly List<string> YellowCards = [], RedCards = [];

    /// <summary>The referee's notebook.</summary>
    public readonly Dictionary<string, CardBook.Entry> Cards = [];

    public string HomeGoalkeeperReplacementPlayer = "", AwayGoalkeeperReplacementPlayer = "";
    public readonly List<MatchDataTransfer.SubstitutionSnapshot> CompletedSubstitutions = [];
    public readonly List<MatchEventData> MatchEvents = [];
    public long LastEventSequence;

    /// <summary>The goal that is still being reviewed.</summary>
    public MatchEventData? PendingGoal;

    public MatchDataTransfer.Kick? LastKick;

    // How the referee watches it, and what it brings him.

    /// <summary>The camera that he chose, by its place among all; none while he is content with the usual one.</summary>
    public int? ChosenCamera;

    public int VarCalls, VarWent, VarIgnored, VarApproved, VarCancelled;
    public bool FirstHalfFoulInterstitialAvailable = true, SecondHalfFoulInterstitialAvailable = true;
    public int LastEarnedXP, LastEarnedCash;

    /// <summary>The reward was already paid a second time.</summary>
    public bool MatchEnd2xClaimed;

    private readonly Dictionary<Type, object> more = [];

    static MatchMemory() => Runtime.Starting += Begin;

    public static MatchMemory Current { get; private set; } = new();

    public static void Begin() => Current = new MatchMemory();

    /// <summary>
    /// What conversations remember, in types of their own: how the referee handles people and what they think of him,
    /// what was talked about and what there is to talk about.
    /// </summary>
    public T Of<T>() where T : class, new()
    {
        if (!more.TryGetValue(typeof(T), out object? kept)) more[typeof(T)] = kept = new T();
        return (T)kept;
    }
}
