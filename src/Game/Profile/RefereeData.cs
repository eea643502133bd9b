using Whistlemark.Engine.Storage;

namespace Whistlemark.Profile;

/// <summary>
/// The referee's whole career, kept in one file. Nobody keeps a record open: whoever changes something loads it,
/// changes it and saves it within one action, so that no change is lost to an older copy.
/// </summary>
public sealed class RefereeData
{
    private const float InitialAverage = 80f;

    public string refereeName = "";
    public int level = 1;
    public int levelXP;
    public int xpToNextLevel = GetXpRequiredForLevel(1);
    public string refereeClass = "";

    /// <summary>Coins.</summary>
    public int cash;

    /// <summary>One rating a match, 4 to 10, oldest first.</summary>
    public List<float> ratings = [];

    public int matchesPlayed;
    public int homeGoalsTotal;
    public int awayGoalsTotal;
    public int yellowCardsTotal;
    public int redCardsTotal;
    public float authorityAverage = InitialAverage;
    public float communicationAverage = InitialAverage;
    public float respectAverage = InitialAverage;

    /// <summary>False in files from before the three averages existed.</summary>
    public bool dialogueStatsInitialized;

    public List<TeamStatEntry> perTeamStats = [];
    public Upgrades upgrades = new();

    /// <summary>The chosen competition; -1 before a choice.</summary>
    public int currentLeagueIndex = -1;

    public int currentWorldCupGroupIndex;

    /// <summary>The offers for the coming match; every match ends with an empty list.</summary>
    public List<BribeOffer> activeBribes = [];

    public int bribesCompletedCount;
    public int bribesAcceptedButFailedCount;
    public int bribeIncomeTotal;
    public int varCallsTotal;
    public int varWentTotal;
    public int varIgnoredTotal;
    public int varApprovedTotal;
    public int varCancelledTotal;

    /// <summary>The talks of the last matches, so that people have something new to say in the next.</summary>
    public List<string> heardTalks = [];

    /// <summary>The first shot at the ball of a career costs nothing.</summary>
    public bool refereeShootFirstFreeUsed;

    /// <summary>Raised with every change that reached the disk.</summary>
    public static event Action<RefereeData>? Saved;

    public static string FilePath => DataFolder.PathOf("refereeData.json");

    /// <summary>The career as it was last saved; a new one when there is none.</summary>
    public static RefereeData Load()
    {
        if (SafeFile.TryRead(FilePath, Json.ReadWhole<RefereeData>, out var stored))
        {
            if (stored.InitializeDialogueStatsIfNeeded()) SafeFile.Try(stored.Save);
            return stored;
        }

        var fresh = Resources.Text("refereeData") is { } seed ? Json.Read<RefereeData>(seed) : null;
        if (fresh is null) Log.Error("Resources/refereeData.json bulunamadı!");
        else Log.Debug("Varsayılan referee verisi oluşturuldu.");

        bool shipped = fresh is not null;
        fresh ??= new RefereeData();
        fresh.InitializeDialogueStatsIfNeeded();
        if (shipped) SafeFile.Try(fresh.Save);
        return fresh;
    }

    public void Save()
    {
        SafeFile.Write(FilePath, Json.Write(this));
        Saved?.Invoke(this);
        Log.Debug($"Referee verisi kaydedildi: {FilePath}");
    }

    /// <summary>The experience that completes a level.</summary>
    public static int GetXpRequiredForLevel(int level) => (int)Math.Min(Math.Max(level, 1) * 75L + 25, int.MaxValue);

    /// <summary>
    /// Books coins and experience and rises as many levels as the experience is worth. Each may bring coins of its
    /// own: so many times its number.
    /// </summary>
    public void Earn(int coins, int experience, int coinsPerLevel = 0)
    {
        cash = Add(cash, coins);
        levelXP = Add(levelXP, experience);
        while (levelXP >= xpToNextLevel)
        {
            levelXP -= xpToNextLevel;
            level = Add(level, 1);
            xpToNextLevel = GetXpRequiredForLevel(level);
            cash = Add(cash, (long)coinsPerLevel * level);
        }

        // Whoever has written himself the highest number must not wake up with the lowest.
        static int Add(int value, long more) => (int)Math.Min(value + more, int.MaxValue);
    }

    /// <summary>Gives a profile from before the averages existed a start; true when it needed one.</summary>
    public bool InitializeDialogueStatsIfNeeded()
    {
        if (dialogueStatsInitialized) return false;
        authorityAverage = communicationAverage = respectAverage = InitialAverage;
        return dialogueStatsInitialized = true;
    }

    public float GetAverageRating() => ratings.Count == 0 ? 0f : (float)(ratings.Sum(static rating => (double)rating) / ratings.Count);

    public void AddOrUpdateTeamStats(string teamName, int yellow, int red, int goals)
    {
        var stats = GetTeamStats(teamName);
        if (stats is null) perTeamStats.Add(new TeamStatEntry { teamName = teamName, stats = stats = new PerTeamStats() });
        stats.yellowCards += yellow;
        stats.redCards += red;
        stats.goalsGiven += goals;
    }

    public PerTeamStats? GetTeamStats(string teamName) => perTeamStats.Find(entry => entry.teamName == teamName)?.stats;
}
