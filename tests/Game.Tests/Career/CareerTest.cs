using Whistlemark.Bench.Season;
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Tests.Career;

/// <summary>A career of its own for each test, with a referee on the pitch.</summary>
public abstract class CareerTest : IDisposable
{
    protected readonly List<string> keptAside = [];
    private readonly CareerFolder folder = new();

    protected CareerTest()
    {
        Runtime.Start(seed: 1);
        SafeFile.KeptAside += Note;
        new SceneObject("Pitch").Add<RefereeManagementStats>();
        SelectedLeague.currentLeagueIndex = -1;
    }

    public void Dispose()
    {
        SafeFile.KeptAside -= Note;
        folder.Dispose();
        GC.SuppressFinalize(this);
    }

    private void Note(string file, bool restored) => keptAside.Add(file);

    protected static RefereeData Change(Action<RefereeData> change)
    {
        var profile = RefereeData.Load();
        change(profile);
        profile.Save();
        return profile;
    }

    /// <summary>Chooses a competition, whatever level it needs.</summary>
    protected static void Choose(int leagueIndex)
    {
        Change(static profile => profile.level = 20);
        Assert.True(LeagueProgressTracker.TryChooseLeague(leagueIndex));
    }

    protected static void Score(int home, int away) => (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (home, away);

    /// <summary>Picks a match, plays it and is paid; the result screen is still open.</summary>
    protected static MatchData PlayToResultScreen(int match, int home, int away)
    {
        var fixtures = Fixtures.Load();
        fixtures.Select(fixtures.PlayableWeek, match);
        Score(home, away);
        CareerUpdate.Book();
        return fixtures.Weeks[fixtures.PlayableWeek].matches[match];
    }

    /// <summary>What a fresh start of the game finds: files, but nothing in memory.</summary>
    protected static Fixtures Restart()
    {
        SelectedLeague.currentLeagueIndex = -1;
        MatchSelection.Clear();
        return Fixtures.Load();
    }
}
