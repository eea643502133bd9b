/*
 * Plays whole halves and a whole match of the older game through its scenes, pressing the buttons
 * a player would. The half test leaves the playing to VeteransHalf and compares what it reports.
 * The match test goes through PlayHalf, which moves the clock instead of waiting for it. Press and
 * WaitFor step the engine until a button or scene is there, so the order of the presses is the
 * order of the match.
 */
using Whistlemark.App.Loading;
using Whistlemark.Bench;
using Whistlemark.Bench.Matches;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Scenes.OldPitch;
using Whistlemark.Veterans;

namespace Whistlemark.Tests.Veterans;

public sealed class OldMatchTests : IDisposable
{
    private readonly CareerFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_half_is_football_and_the_same_seed_the_same_half()
    {
        // The first two halves have the same arguments and seed and must give the same line. The
        // third, a second half, is only checked for soundness and for 40 to 400 passes.
        var halves = new List<VeteransHalf>();
        foreach (string half in new[] { "1", "1", "2" })
        {
            var played = new VeteransHalf(new Arguments(["--half", half]), seed: 5);
            played.Play();
            Assert.True(played.IsSound, played.Line);
            Assert.InRange(played.Passes, 40, 400);
            halves.Add(played);
        }

        Assert.Equal(halves[0].Line, halves[1].Line);
    }

    /// <summary>Opened by name, without any match selected: kick-off, dressing room, the old pitch again, report, and home.</summary>
    [Fact]
    public void A_match_leads_to_its_result_and_leaves_the_career_alone()
    {
        Runtime.Start(seed: 1);
        AppServices.Create();
        SceneCatalogue.Register();
        // Without its Prepare step the scene has to manage with no match set up beforehand.
        SceneManager.Register(VeteransScene.Definition with { Prepare = null });
        // The career is compared as text at the end, so a change to anything that is written out
        // would show.
        string before = Engine.Storage.Json.Write(RefereeData.Load());
        SceneManager.Load(VeteransScene.Name);
        PlayHalf("FirstHalfButton", minute: 45, "HalftimeRoom");
        Assert.False(Offers("AcceptButton"));
        Press("StartButton");
        WaitFor(static () => SceneManager.Active.Name == VeteransScene.Name);
        Assert.True(TeamSetup.isSecondHalf);
        // No scene follows the second half: the report is signed where the match was played, hence
        // null.
        PlayHalf("FinishMatchButton", minute: 90, null);
        Press("SignButton");
        WaitFor(static () => SceneManager.Active.Name == "Home");
        Assert.Equal(before, Engine.Storage.Json.Write(RefereeData.Load()));
    }

    [Fact]
    public void Old_and_new_players_never_meet()
    {
        Runtime.Start(seed: 1);
        SceneCatalogue.Register();
        SceneManager.Load("Divere");
        Runtime.Step();
        // Inactive components are searched as well, since an old player who is merely hidden would
        // still be in the scene.
        var everything = SceneManager.FindAll<Component>(includeInactive: true);
        Assert.DoesNotContain(everything, static part => part.GetType().Namespace == typeof(SoccerPlayer).Namespace);
    }

    /// <summary>
    /// Waits for the kick-off before it sets the clock, which counts in seconds: minute 45 becomes
    /// 2700. The button named by end is then awaited and pressed.
    /// </summary>
    private static void PlayHalf(string end, int minute, string? next)
    {
        Press("StartMatchButton");
        WaitFor(static () => TimerController.Instance is { isMatchStarted: true });
        TimerController.Instance!.currentTime = minute * 60f;
        Press(end);
        if (next is not null) WaitFor(() => SceneManager.Active.Name == next);
    }

    private static bool Offers(string button) => SceneManager.FindByName(button)?.Get<Button>() is { CanUse: true };

    private static void Press(string button)
    {
        WaitFor(() => Offers(button));
        Assert.True(SceneManager.FindByName(button)!.Get<Button>()!.Press());
    }

    /// <summary>
    /// Allows 3600 steps, a minute of play. A condition that holds while a scene is still loading
    /// doesn't count yet, because what it saw may be about to go.
    /// </summary>
    private static void WaitFor(Func<bool> comes)
    {
        for (int i = 0; i < 60 * 60; i++)
        {
            if (comes() && AsyncLoader.Instance is not { IsLoading: true }) return;
            // A sponsor may have his say.
            if (Offers("Close")) SceneManager.FindByName("Close")!.Get<Button>()!.Press();
            Runtime.Step();
        }

        Assert.Fail($"It never came in {SceneManager.Active.Name}.");
    }
}
