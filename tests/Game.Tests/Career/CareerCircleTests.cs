/*
 * Plays one whole match through the real scenes, from the first start to the hub of the next week,
 * with keyboard, gamepad or mouse. Do waits until a button can be used and then presses it, and
 * PlayHalf repeats that until its half is over. WaitFor drives the frames and gives up after a
 * limit, so a step that never comes fails with its name and scene. The saved files are read at the
 * end to see that the shown score was stored.
 */
using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.Career;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Tests.Career;

/// <summary>
/// From a fresh profile through a match and back, by what the player does alone. Only the clock is put forward: nobody
/// needs to watch ninety minutes for this.
/// </summary>
public sealed class CareerCircleTests : CareerTest
{
    /// <summary>
    /// At 60 steps a second this is one minute of game time for each wait.
    /// </summary>
    private const int MostSteps = 60 * 60;

    public CareerCircleTests()
    {
        Runtime.Start(seed: 2);
        AppServices.Create();
        SceneCatalogue.Register();
        SceneManager.Register(DivereScene.Definition with { Prepare = null });
        SceneManager.Load("Home");
    }

    /// <summary>
    /// The rows are keyboard, gamepad and mouse. An empty confirm makes Do click the button by its
    /// name.
    /// </summary>
    [Theory]
    [InlineData("key:Enter", "key:Space")]
    [InlineData("pad:South", "pad:South")]
    [InlineData("", "key:Space")]
    public void A_match_leads_round_to_the_next_week(string confirm, string whistle)
    {
        Do(confirm, "AcceptPrivacy");
        Do(confirm, "CareerButton");
        Do(confirm, "CloseInfo");
        Do(confirm, "ChooseLeague");
        int coins = RefereeData.Load().cash;

        Do(confirm, "Play1");
        var match = Fixtures.Load().Weeks[0].matches[0];
        Do(whistle, "KitsCheckedButton");
        PlayHalf(whistle, "FirstHalfButton", minute: 45, static () => SceneManager.Active.Name == "HalftimeRoom");
        LetSponsorSpeak(confirm);
        // On the gamepad this button is used with North instead of South; Replace leaves key:Space
        // as it is.
        Do(whistle.Replace("pad:South", "pad:North"), "StartButton");
        PlayHalf(whistle, "FinishMatchButton", minute: 90, static () => IsOffered("SignButton"));

        // Read before signing, because leaving for the hub clears the goals.
        string score = MatchData.ScoreOf(FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        Do(confirm, "SignButton");
        LetSponsorSpeak(confirm);
        WaitFor("the hub", static () => SceneManager.Active.Name == "Hub");
        var week = Fixtures.Load();
        Assert.Equal((match.homeTeam, score), (week.Weeks[0].matches[0].homeTeam, week.Weeks[0].matches[0].score));
        Assert.Equal((1, 1), (week.PlayableWeek, RefereeData.Load().matchesPlayed));
        Assert.True(RefereeData.Load().cash > coins);
        Assert.All(StandingsUpdater.LoadTable(), static team => Assert.Equal(1, team.played));
        WaitFor("the next match", static () => Find("Play1")?.IsFocused == true);
    }

    private static void PlayHalf(string whistle, string end, int minute, Func<bool> isOver)
    {
        Do(whistle, "StartMatchButton");
        WaitFor("the clock", static () => TimerController.Instance is { isMatchStarted: true });
        // The clock counts in seconds, so minute 45 becomes 2700 and minute 90 becomes 5400.
        TimerController.Instance!.currentTime = minute * 60f;
        Do(whistle == "pad:South" ? "pad:Select" : "key:T", "AddedTimeConfirmButton");
        // The ball may go out just then, and that decision comes first.
        while (!isOver())
        {
            // Waiting for either outcome matters: the half may end without the button coming back,
            // and waiting for the button alone would then run to the limit.
            WaitFor(end, () => IsOffered(end) || isOver());
            if (IsOffered(end)) Do(whistle, end);
        }
    }

    /// <summary>Only some breaks have a sponsor.</summary>
    private static void LetSponsorSpeak(string confirm)
    {
        // Ten frames give a card time to appear before its absence is taken as a break without a
        // sponsor.
        for (int i = 0; i < 10; i++) Runtime.Step();
        if (SceneManager.Find<SponsorCard>() is not null) Do(confirm, "Close");
    }

    private static bool IsOffered(string button) => Find(button) is { CanUse: true };

    /// <summary>Waits until a button can be used, and uses it: with the key given, or with a click.</summary>
    private static void Do(string move, string button)
    {
        WaitFor(button, () => IsOffered(button));
        var script = new InputScript($"wait:0.4; {(move.Length > 0 ? move : $"click:{button}")}");
        while (script.Step()) Runtime.Step();
    }

    private static Button? Find(string name) => SceneManager.FindByName(name)?.Get<Button>();

    private static void WaitFor(string what, Func<bool> comes)
    {
        for (int i = 0; i < MostSteps; i++)
        {
            // A button found while a scene still loads may vanish with the old scene, so loading
            // must be over too. Without a loader this part counts as met.
            if (comes() && AsyncLoader.Instance is not { IsLoading: true }) return;
            Runtime.Step();
        }

        Assert.Fail($"{what} never came in {SceneManager.Active.Name}.");
    }
}
