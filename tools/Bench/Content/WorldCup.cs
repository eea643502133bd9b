using Whistlemark.Career;
using Whistlemark.Catalogue;

namespace Whistlemark.Bench.Content;

/// <summary>
/// Draws up the world cup. Which thirds a place accepts is chosen so that any eight of the twelve groups can send
/// theirs; the tests try them all.
/// </summary>
internal static class WorldCup
{
    private const string CompetitionId = "WorldCup2026";

    /// <summary>Each match's two places. The numbers follow the order, from 73 on.</summary>
    private static readonly (string Id, string Name, string Matches)[] stages =
    [
        (WorldCupBracketResolver.RoundOf32StageId, "Round of 32",
            "A2-B2 E1-ABCDF F1-C2 C1-F2 I1-CDFGH E2-I2 A1-CEFHI L1-EHIJK D1-BEFIJ G1-AEHIJ K2-L2 H1-J2 B1-EFGIJ J1-H2 K1-DEIJL D2-G2"),
        (WorldCupBracketResolver.RoundOf16StageId, "Round of 16", "W74-W77 W73-W75 W76-W78 W79-W80 W83-W84 W81-W82 W86-W88 W85-W87"),
        (WorldCupBracketResolver.QuarterFinalsStageId, "Quarter-finals", "W89-W90 W93-W94 W91-W92 W95-W96"),
        (WorldCupBracketResolver.SemiFinalsStageId, "Semi-finals", "W97-W98 W99-W100"),
        (WorldCupBracketResolver.BronzeFinalStageId, "Match for third place", "L101-L102"),
        (WorldCupBracketResolver.FinalStageId, "Final", "W101-W102"),
    ];

    public static WorldCupData.ScheduleFile MakeSchedule(IEnumerable<Club> nations) => new()
    {
        competitionId = CompetitionId,
        groupStage = new WorldCupData.GroupStageEntry { groups = [.. Groups(nations).Select(MakeGroup)] },
        knockoutStages = Array.ConvertAll(stages, static stage => new WorldCupData.KnockoutStageEntry
        {
            stageId = stage.Id,
            stageName = stage.Name,
            matches = Array.ConvertAll(stage.Matches.Split(' '), MakeTie),
        }),
    };

    public static WorldCupData.TeamsFile MakeTeams(IEnumerable<Club> nations) => new()
    {
        competitionId = CompetitionId,
        groups =
        [
            .. Groups(nations).Select(static group => new WorldCupData.GroupTeamsEntry
            {
                groupId = group.Id,
                groupName = $"Group {group.Id}",
                teams = Array.ConvertAll(group.Teams, static name => new Team { name = name }),
            }),
        ],
    };

    private static IEnumerable<(string Id, string[] Teams)> Groups(IEnumerable<Club> nations) =>
        nations.GroupBy(static nation => nation.Group)
            .Select(static group => (WorldCupData.GroupIds[group.Key], group.Select(static nation => nation.Name).ToArray()));

    private static WorldCupData.GroupScheduleEntry MakeGroup((string Id, string[] Teams) group)
    {
        string[] teams = group.Teams;
        return new WorldCupData.GroupScheduleEntry
        {
            groupId = group.Id,
            groupName = $"Group {group.Id}",
            weeks =
            [
                Calendar.Week(1, (teams[0], teams[3]), (teams[1], teams[2])),
                Calendar.Week(2, (teams[0], teams[2]), (teams[3], teams[1])),
                Calendar.Week(3, (teams[1], teams[0]), (teams[2], teams[3])),
            ],
        };
    }

    private static MatchData MakeTie(string places)
    {
        string[] sides = Array.ConvertAll(places.Split('-'), InWords);
        return new MatchData { homeTeam = sides[0], awayTeam = sides[1] };
    }

    /// <summary>"W74" is a winner, "L101" a loser, "ABCDF" a third of one of these groups, "A1" is clear enough.</summary>
    private static string InWords(string place) => place switch
    {
        ['W', _, _, ..] => $"Winner Match {place[1..]}",
        ['L', _, _, ..] when char.IsDigit(place[1]) => $"Loser Match {place[1..]}",
        { Length: > 2 } => $"Best 3rd ({string.Join('/', place.ToCharArray())})",
        _ => place,
    };
}
