using Whistlemark.Bench;
using Whistlemark.Bench.Season;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;

namespace Whistlemark.Tests.Match.LineUps;

public sealed class LineUpTests : IDisposable
{
    private readonly CareerFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData("", "", "12,13,14,15,16", "1,2,3,4,5,6,7,8,9,10,11")]
    [InlineData("10,10", "", "12,13,14,15,16", "10,1,3,4,5,6,7,8,9,2,11")]
    [InlineData("1,7", "7", "7,13,14,15,16", "1,2,3,4,5,6,8,9,10,11,12")]
    public void No_number_is_worn_twice(string starters, string bench, string expectedBench, string expectedStarters)
    {
        var team = new TeamData { teamName = "Reds", startingNumbers = Read(starters), benchNumbers = Read(bench) };
        var numbers = new ShirtNumbers();
        Assert.Equal(expectedBench, Give(5, isBench: true));
        Assert.Equal(expectedStarters, Give(11, isBench: false));

        string Give(int count, bool isBench) => string.Join(',', Enumerable.Range(1, count).Select(place => numbers.Give(team, place, isBench, "")));

        static int[] Read(string text) => text.Length == 0 ? [] : [.. text.Split(',').Select(int.Parse)];
    }

    /// <summary>The home-side players of the scene carry the visitors after half time; benches and coaches stay.</summary>
    [Theory]
    [InlineData("1", MatchDialogueLogicalTeam.Home)]
    [InlineData("2", MatchDialogueLogicalTeam.Away)]
    public void The_teams_change_ends_at_half_time(string half, MatchDialogueLogicalTeam sideA)
    {
        Runtime.Start(seed: 1);
        SceneCatalogue.Register();
        MatchDay.Prepare(new Arguments(["--half", half]));
        SceneManager.Load("Divere");
        Runtime.Step();

        TeamData home = Roster(MatchDataTransfer.HomeTeam!), away = Roster(MatchDataTransfer.AwayTeam!);
        bool swapped = sideA == MatchDialogueLogicalTeam.Away;
        Expect("homePlayer3", (swapped ? away : home).startingPlayers[2], sideA, "S|2");
        Expect("awayPlayer11", (swapped ? home : away).startingPlayers[10], swapped ? MatchDialogueLogicalTeam.Home : MatchDialogueLogicalTeam.Away, "S|10");
        Expect("benchHomePlayer1", home.benchPlayers[0], MatchDialogueLogicalTeam.Home, "B|0");
        Expect("coachAway", away.coach, MatchDialogueLogicalTeam.Away, "HC");

        static TeamData Roster(string team) => PlayerDataLoader.Teams.Single(roster => roster.teamName == team);

        static void Expect(string person, string name, MatchDialogueLogicalTeam team, string place)
        {
            var found = SceneManager.FindByName(person)!;
            Assert.Equal(name, found.Child(TeamSetup.LabelName)!.Get<WorldLabel>()!.Text);
            var identity = found.Get<MatchDialogueNpcRosterSlot>()!.ToIdentity();
            Assert.Equal(team, identity.LogicalTeam);
            Assert.EndsWith(place, identity.ToString());
        }
    }
}
