/*
 * Works out who meets whom in the knockout from the group tables and the scores so far. TryBuild
 * is the way in: the constructor recounts the groups and numbers the matches, then PlaceThirds
 * assigns the third-placed teams, and only then may matches be asked for. Participant and
 * OutcomeOf call each other to follow a reference back through earlier matches. Outcomes are kept
 * once known, so a changed score needs a new Bracket.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Whistlemark.Career;

/// <summary>
/// The knockout at one moment: the places that its matches name ("A1", "Best 3rd (A/B/C)", "Winner Match 74")
/// turned into teams as far as the scores allow.
/// </summary>
internal sealed class Bracket
{
    /// <summary>The group matches come first and carry no numbers.</summary>
    private const int FirstMatchNumber = 73;

    private readonly Dictionary<string, Team[]> groups = [];
    private readonly Dictionary<int, Tie> ties = [];
    private readonly BestThirds thirds;

    private Bracket(WorldCupData.ScheduleFile schedule, WorldCupData.TeamsFile teams)
    {
        Schedule = schedule;
        // Must come before the groups are read: places are taken by position in the array, and the
        // thirds are compared by their totals. It works on the teams passed in, not on a copy.
        WorldCupData.RecalculateStandings(schedule, teams);
        foreach (var group in teams.groups)
        {
            // A group needs a third row, since index 2 is read below.
            if (group.teams.Length > 2) groups[group.groupId] = group.teams;
        }

        // Numbers run on through the stages in file order, so moving a stage or match would break
        // the references. "Winner Match 74" means the second match of the first stage.
        int number = FirstMatchNumber;
        foreach (var stage in schedule.knockoutStages)
        {
            for (int i = 0; i < stage.matches.Length; i++, number++) ties[number] = new Tie(number, stage.stageId, i, stage.matches[i]);
        }

        thirds = new BestThirds(groups.Select(static group => new BestThirds.Candidate(group.Key, group.Value[2])));
    }

    public WorldCupData.ScheduleFile Schedule { get; }

    public static bool TryBuild(WorldCupData.ScheduleFile? schedule, WorldCupData.TeamsFile? teams, [NotNullWhen(true)] out Bracket? bracket, out string error)
    {
        bracket = schedule is null || teams is null ? null : new Bracket(schedule, teams);
        if (bracket is null) error = "Dünya Kupası verileri okunamadı.";
        else if (bracket.groups.Count == 0) error = "Grup sıralamaları oluşturulamadı.";
        else if (!bracket.PlaceThirds()) error = "Best 3rd eşleşmeleri çözülemedi.";
        else error = "";
        if (error.Length > 0) bracket = null;
        return bracket is not null;
    }

    public IReadOnlyList<WorldCupBracketResolver.KnockoutDisplayMatch> MatchesOf(string stageId) =>
    [
        .. ties.Values.Where(tie => tie.StageId == stageId).Select(tie => new WorldCupBracketResolver.KnockoutDisplayMatch(
            tie.Number, tie.StageId, tie.Index, Participant(tie, isHome: true), Participant(tie, isHome: false), tie.Match.score,
            Source(tie.Match.homeTeam), Source(tie.Match.awayTeam))),
    ];

    /// <summary>Empty while the match is undecided.</summary>
    public string WinnerOf(string stageId, int index) =>
        ties.Values.FirstOrDefault(tie => tie.StageId == stageId && tie.Index == index) is { } tie ? OutcomeOf(tie).Winner : "";

    private bool PlaceThirds()
    {
        // Only this round is searched for places that wait for a third; Ask passes over sides that
        // name something else.
        foreach (var tie in ties.Values.Where(static tie => tie.StageId == WorldCupBracketResolver.RoundOf32StageId))
        {
            thirds.Ask(tie.Number, isHome: true, tie.Match.homeTeam);
            thirds.Ask(tie.Number, isHome: false, tie.Match.awayTeam);
        }

        return thirds.TryPlaceAll();
    }

    /// <summary>The team on one side of a match; empty while undecided, and the text itself when it names no place.</summary>
    private string Participant(Tie tie, bool isHome)
    {
        string place = isHome ? tie.Match.homeTeam : tie.Match.awayTeam;
        // "A1" is looked up as group "A", row 0. "Winner Match 73" also ends in a fitting digit,
        // but "Winner Match 7" is no group, so it goes on to the next test.
        if (place.Length >= 2 && place[^1] is >= '1' and <= '3' && groups.TryGetValue(place[..^1], out var group)) return group[place[^1] - '1'].name;
        // Only a lower number is followed. A match that pointed to itself or to a later one could
        // otherwise send Participant and OutcomeOf round in circles.
        if (TryReadReference(place, out bool wantsWinner, out int number) && number < tie.Number && ties.TryGetValue(number, out var earlier))
        {
            var outcome = OutcomeOf(earlier);
            return wantsWinner ? outcome.Winner : outcome.Loser;
        }

        return thirds.TeamAt(tie.Number, isHome) ?? place;
    }

    /// <summary>
    /// 0 stands for a side that doesn't come from an earlier knockout match.
    /// </summary>
    private static int Source(string place) => TryReadReference(place, out _, out int number) ? number : 0;

    private (string Winner, string Loser) OutcomeOf(Tie tie)
    {
        if (tie.Outcome is { } known) return known;
        string home = Participant(tie, isHome: true), away = Participant(tie, isHome: false);
        // A score alone decides nothing while a side is still open. This empty answer isn't
        // stored, unlike a real outcome.
        if (!tie.Match.TryGetGoals(out int homeGoals, out int awayGoals) || home.Length == 0 || away.Length == 0) return ("", "");
        bool homeWins = homeGoals == awayGoals ? HomeAdvancesOnDraw(tie.Number, home, away) : homeGoals > awayGoals;
        var outcome = homeWins ? (home, away) : (away, home);
        tie.Outcome = outcome;
        return outcome;
    }

    /// <summary>A draw that was stored as such is decided by the names, so that every look gives the same winner.</summary>
    private static bool HomeAdvancesOnDraw(int number, string home, string away)
    {
        return (number + ValueOf(home) + ValueOf(away)) % 2 == 0;

        // Computed by hand because string.GetHashCode can differ from one run of the program to
        // the next. "AB" gives (17 * 31 + 65) * 31 + 66 = 18418 and "AC" 18419; in match 73 the
        // sum is 36910, which is even, so the home side goes through.
        static int ValueOf(string name) => name.Aggregate(name.Length == 0 ? 0 : 17, static (value, letter) => unchecked(value * 31 + letter));
    }

    private static bool TryReadReference(string place, out bool wantsWinner, out int number)
    {
        string[] words = place.Split(' ');
        wantsWinner = words[0] == "Winner";
        number = 0;
        // NumberStyles.None takes digits only, so a sign or a stray space makes the text no
        // reference.
        return words.Length == 3 && words[0] is "Winner" or "Loser" && words[1] == "Match"
            && int.TryParse(words[2], NumberStyles.None, CultureInfo.InvariantCulture, out number);
    }

    private sealed class Tie(int number, string stageId, int index, MatchData match)
    {
        public readonly int Number = number;
        public readonly string StageId = stageId;
        public readonly int Index = index;
        public readonly MatchData Match = match;
        /// <summary>
        /// Null until both teams and a score are known.
        /// </summary>
        public (string Winner, string Loser)? Outcome;
    }
}
