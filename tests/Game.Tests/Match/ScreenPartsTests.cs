/*
 * Checks four parts that don't need a match: a blinking picture, a slider of match minutes, a
 * choice between two layouts and a tool that adds up results. Each test builds the part on bare
 * objects. The first two watch it over time through Wait, the others store data first and then see
 * what the part makes of it. The folder holds that data and is disposed after each case.
 */
using Whistlemark.Bench.Season;
using Whistlemark.Career;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Tests.Match;

/// <summary>Small parts that any screen or tool can be built with.</summary>
public sealed class ScreenPartsTests : IDisposable
{
    private readonly CareerFolder folder = new();

    public ScreenPartsTests() => Runtime.Start(seed: 1);

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_blinker_pulses_twice_a_second_and_rests_fully_visible()
    {
        var picture = Canvas.Create("Canvas").Transform.AddStretched("Picture").Add(new Image());
        var blink = picture.Owner.Add(new UIBlink { uiGraphic = picture, pulseTarget = picture.Rect, pulseScale = true });
        var seen = new List<float>();
        Wait(1f, () => seen.Add(picture.Colour.A));
        Assert.Equal(0.15f, seen.Min(), 0.01f);
        Assert.Equal(1f, seen.Max(), 0.01f);
        // Each pulse rises through 0.5 once, so counting the steps where the value before was
        // below and this one isn't gives the pulses in a second.
        Assert.Equal(2, Enumerable.Range(1, seen.Count - 1).Count(i => seen[i - 1] < 0.5f && seen[i] >= 0.5f));

        // Both values must be back at once, as no step follows.
        blink.Enabled = false;
        Assert.Equal((1f, 1f), (picture.Colour.A, picture.Rect.LocalScale.X));
    }

    [Fact]
    public void The_line_of_minutes_fills_by_quarters_and_starts_anew()
    {
        var canvas = Canvas.Create("Canvas").Transform;
        var line = canvas.AddStretched("Line").Add(new Slider());
        var fill = canvas.AddStretched("Fill").Add(new Image());
        line.Owner.Add(new MatchScreenSlider { slider = line, fillArea = fill });
        var seen = new List<(float, float)>();
        // The first wait is 0.1 longer, so the samples fall just after full multiples of 5
        // seconds. The third, at 15.1, already shows 30 and the sixth, at 30.1, shows 45.
        for (int i = 0; i < 19; i++) Wait(i == 0 ? 5.1f : 5f, null, () => seen.Add((line.Value, fill.Colour.G)));
        Assert.Equal([15f, 15f, 30f, 30f, 30f, 45f], seen.Take(6).Select(static step => step.Item1));
        // Green is the value divided by 90. The 18th sample still shows the full line, the 19th a
        // new one at 15.
        Assert.Equal([(90f, 1f), (15f, 15f / 90f)], seen.Skip(17));
    }

    [Theory]
    [InlineData(-1, false)]
    [InlineData(10, false)]
    [InlineData(11, true)]
    [InlineData(12, false)]
    public void A_screen_can_have_a_layout_of_its_own_for_the_world_cup(int league, bool isWorldCup)
    {
        // Saved before the layout is added, which chooses at once: no step runs before the check.
        // Only 11 brings the cup, and its neighbours 10 and 12 don't.
        new RefereeData { currentLeagueIndex = league }.Save();
        var layout = new GameSceneLayoutController { leagueLayoutRoot = new SceneObject("League"), worldCupLayoutRoot = new SceneObject("Cup") };
        new SceneObject("Layout").Add(layout);
        Assert.Equal((!isWorldCup, isWorldCup), (layout.leagueLayoutRoot.ActiveSelf, layout.worldCupLayoutRoot.ActiveSelf));
    }

    [Fact]
    public void Results_can_be_added_up_twice_and_count_once()
    {
        // Nobody isn't among the teams, so the second match doesn't count. If it did, B would have
        // played 2 and have 3 points.
        var schedule = new MatchScheduleData
        {
            weeks = [new() { matches = [new() { homeTeam = "A", awayTeam = "B", score = "3-1" },
                new() { homeTeam = "B", awayTeam = "Nobody", score = "1-0" }] }],
        };
        SafeFile.Write(DataFolder.PathOf("matchSchedule.json"), Json.Write(schedule));
        SafeFile.Write(DataFolder.PathOf("teams.json"), Json.Write(new TeamsFile { teams = [new() { name = "B" }, new() { name = "A" }] }));
        var tool = new SceneObject("Tool").Add<CalculateMatchResults>();
        Runtime.Step();
        tool.CalculateResults();
        // Adding to the earlier totals would give A 2 matches and 6 points.
        tool.CalculateResults();
        // Read back from disk, so what counts is the file. It keeps its order, B before A.
        var teams = Json.Read<TeamsFile>(File.ReadAllText(tool.teamsFilePath))!.teams;
        Assert.Equal([("B", 1, 0, -2), ("A", 1, 3, 2)], teams.Select(static team => (team.name, team.played, team.points, team.goalDifference)));
    }

    private static void Wait(float seconds, Action? each, Action? then = null)
    {
        // The action each runs after every step, then only once at the end.
        for (int i = 0; i < (int)MathF.Round(seconds * 60f); i++)
        {
            Runtime.Step();
            each?.Invoke();
        }

        then?.Invoke();
    }
}
