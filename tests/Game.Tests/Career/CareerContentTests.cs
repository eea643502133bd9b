/*
 * Checks the shipped career data: that it matches what the catalogue generates, that schedules,
 * tables, clubs and rosters name the same teams, and that people, numbers and kits can be told
 * apart. The data is read from Resources, PlayerDataLoader and Clubs, with no career or scene
 * running. The kit check compares shirts by their colours in quarters, through the two Distance
 * methods and Quarters at the end.
 */
using Whistlemark.Bench.Content;
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;

namespace Whistlemark.Tests.Career;

public sealed class CareerContentTests
{
    /// <summary>
    /// Fails when the catalogue was changed and the data was not generated again, or when the data
    /// was edited by hand.
    /// </summary>
    [Fact]
    public void The_committed_data_is_what_the_catalogue_gives() =>
        Assert.All(ContentVerb.Make(), static made => Assert.Equal(made.Text, Resources.Text(made.Name)));

    [Fact]
    public void A_schedule_that_was_saved_with_its_fixtures_twice_is_read_and_keeps_its_weeks_alone()
    {
        const string Match = """{ "homeTeam": "A", "awayTeam": "B", "score": "2-1" }""";
        // The same match stands under its week and again under Matches. It must be read once, from
        // the weeks, and the second list must not be written back.
        var schedule = Json.ReadWhole<MatchScheduleData>($$"""{ "weeks": [{ "weekNumber": 1, "matches": [{{Match}}] }], "Matches": [{{Match}}] }""")!;
        Assert.Equal("2-1", Assert.Single(schedule.Matches).score);
        Assert.DoesNotContain("Matches", Json.Write(schedule), StringComparison.Ordinal);
    }

    [Fact]
    public void Every_scheduled_team_has_a_kit_a_row_and_a_roster()
    {
        Assert.All(Leagues.All, static league =>
        {
            // The World Cup keeps its matches in groups and then weeks, the leagues in weeks
            // alone, so both are brought to one flat list.
            var matches = league.Index == Leagues.WorldCupIndex
                ? Read<WorldCupData.ScheduleFile>(league.ScheduleResource).groupStage.groups.SelectMany(static group => group.weeks)
                    .SelectMany(static week => week.matches)
                : Read<MatchScheduleData>(league.ScheduleResource).Matches;
            var rows = league.Index == Leagues.WorldCupIndex
                ? WorldCupData.GetAllTeams(Read<WorldCupData.TeamsFile>(league.TeamsResource))
                : Read<TeamsFile>(league.TeamsResource).teams;
            string[] teams = [.. matches.SelectMany(static match => new[] { match.homeTeam, match.awayTeam }).Distinct().Order()];
            // Without a least number, an empty schedule beside an empty table would pass the
            // comparisons below.
            Assert.True(teams.Length >= 10);
            Assert.Equal(teams, rows.Select(static row => row.name).Order());
            Assert.All(teams, team => Assert.Equal(league.Index, Clubs.Find(team)?.LeagueIndex));
            Assert.All(teams, static team => Assert.Single(PlayerDataLoader.Teams, roster => roster.teamName == team));
        });

        static T Read<T>(string name) => Json.Read<T>(Resources.Text(name)!)!;
    }

    [Fact]
    public void Nobody_shares_a_name_and_no_team_a_number()
    {
        // Coaches count too, and names that differ only in upper and lower case count as the same.
        var people = PlayerDataLoader.Teams.SelectMany(static team => team.startingPlayers.Concat(team.benchPlayers).Append(team.coach)).ToArray();
        Assert.Equal(people.Length, people.Distinct(StringComparer.OrdinalIgnoreCase).Count());
        Assert.All(people, static name => Assert.InRange(name.Length, 4, 14));
        Assert.All(PlayerDataLoader.Teams, static team =>
        {
            Assert.Equal((11, 5, 1), (team.startingPlayers.Length, team.benchPlayers.Length, team.startingNumbers[0]));
            // A repeated number, or one outside 1 to 99, brings the count below 16.
            Assert.Equal(16, team.startingNumbers.Concat(team.benchNumbers).Where(static number => number is > 0 and < 100).Distinct().Count());
        });
    }

    [Fact]
    public void Opponents_can_be_told_apart_by_their_shirts()
    {
        // Clubs are compared within their league and group alone, so two clubs from different
        // groups may look alike.
        foreach (var rivals in Clubs.All.GroupBy(static club => (club.LeagueIndex, club.Group)))
        {
            foreach (var club in rivals)
            {
                Assert.All(rivals.Where(other => other != club), other =>
                    Assert.True(Distance(club.Kit, other.Kit) > 0.2f, $"{club.Name} and {other.Name} look alike"));
            }
        }
    }

    /// <summary>How far two shirts lie apart at a glance: quarter by quarter, each with the one most like it.</summary>
    private static float Distance(Kit a, Kit b)
    {
        var (one, two) = (Quarters(a), Quarters(b));
        float least = float.MaxValue;
        // Turning one shirt lets the same colours in another place count as alike: halves of red
        // and blue against blue and red give 0 at a turn of two. A plain shirt against the same
        // one with a band differs in one quarter, so a colour distance of 1 averages to 0.25, just
        // above the limit of 0.2.
        for (int turn = 0; turn < 4; turn++) least = MathF.Min(least, Enumerable.Range(0, 4).Average(i => Distance(one[i], two[(i + turn) % 4])));
        return least;
    }

    /// <summary>
    /// The second colour weighs as much as it covers: nothing when plain, a quarter for a band,
    /// sash or sleeves, and half for the other patterns.
    /// </summary>
    private static Colour[] Quarters(Kit kit) => kit.Pattern switch
    {
        KitPattern.Plain => [kit.Shirt, kit.Shirt, kit.Shirt, kit.Shirt],
        KitPattern.Band or KitPattern.Sash or KitPattern.Sleeves => [kit.Shirt, kit.Shirt, kit.Shirt, kit.Second],
        _ => [kit.Shirt, kit.Shirt, kit.Second, kit.Second],
    };

    private static float Distance(Colour a, Colour b) =>
        MathF.Sqrt(MathF.Pow(a.R - b.R, 2) + MathF.Pow(a.G - b.G, 2) + MathF.Pow(a.B - b.B, 2));
}
