using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Bench.Season;

/// <summary>
/// Goes through a career by the same calls as the screens. Only the match itself is left out: its score and cards
/// are drawn.
/// </summary>
internal sealed class Referee
{
    private readonly SceneObject pitch = new("Pitch");

    public Referee() => pitch.Add<RefereeManagementStats>();

    /// <summary>A career that has come so far in a league, whatever level that needs.</summary>
    public static void Begin(int league, int matches)
    {
        var profile = RefereeData.Load();
        profile.level = Math.Max(profile.level, Leagues.Of(league).RequiredLevel);
        profile.xpToNextLevel = RefereeData.GetXpRequiredForLevel(profile.level);
        profile.currentLeagueIndex = SelectedLeague.currentLeagueIndex = league;
        profile.Save();
        for (var referee = new Referee(); matches > 0 && referee.PlayNextMatch(); matches--)
        {
        }
    }

    /// <summary>Referees one match of the chosen competition; false when there is none left.</summary>
    public bool PlayNextMatch(Action<string>? tell = null)
    {
        if (!PickMatch()) return false;
        Play();
        CareerUpdate.Book();
        tell?.Invoke("paid");
        // As on the result screen: nobody goes on while the disk is full.
        while (!CareerUpdate.TrySave() || !PendingResult.Finish()) Thread.Sleep(50);
        MatchSelection.Clear();
        tell?.Invoke("stored");
        return true;
    }

    private static bool PickMatch()
    {
        var fixtures = Fixtures.Load();
        if (LeagueProgressTracker.IsLeagueFinished()) return false;
        if (SelectedLeague.IsWorldCup && WorldCupBracketResolver.IsGroupStageFinished())
        {
            if (!WorldCupBracketResolver.TryGetActiveKnockoutStage(out var stage, out string error)) throw new InvalidOperationException(error);
            MatchSelection.Select(Chance.Pick(stage!.Matches));
            return true;
        }

        int week = fixtures.PlayableWeek;
        fixtures.Select(week, Chance.Range(0, fixtures.Weeks[week].matches.Length));
        return true;
    }

    private static void Play()
    {
        MatchData.TryParseScore(PlayedMatch.GenerateRandomScore(), out FirstHalfData.HomeTeamGoals, out FirstHalfData.AwayTeamGoals);
        if (MatchDataTransfer.IsWorldCupKnockoutMatch && FirstHalfData.HomeTeamGoals == FirstHalfData.AwayTeamGoals) FirstHalfData.HomeTeamGoals++;

        var people = PlayerDataLoader.Teams
            .Where(static team => team.teamName == MatchDataTransfer.HomeTeam || team.teamName == MatchDataTransfer.AwayTeam)
            .SelectMany(static team => team.startingPlayers).ToArray();
        for (int cards = Chance.Range(0, 6); cards > 0; cards--) FirstHalfData.YellowCards.Add(Chance.Pick(people));
        if (Chance.Happens(0.2f)) FirstHalfData.RedCards.Add(Chance.Pick(people));
    }
}
