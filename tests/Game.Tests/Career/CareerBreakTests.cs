/*
 * Checks half time and the way out of the result screen: which half comes next, how offers are
 * drawn and answered, and what becomes of a finished match. Phase, score, side swap and earnings
 * lie in static classes, so a test sets them first, calls RefereeLockerRoom or MatchResultScene,
 * and reads them back. Scene changes need frames, so Runtime.Step runs between the call and the
 * check. Where input matters, the real scenes are loaded and an InputScript presses the keys.
 */
using Whistlemark.App;
using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.App.Notices;
using Whistlemark.Career;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Tests.App;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Tests.Career;

/// <summary>Half time, and the way from the final whistle back to the hub.</summary>
public sealed class CareerBreakTests : CareerTest
{
    /// <summary>
    /// A league match has no phases and simply swaps sides. In a knockout match a pending phase
    /// decides; without one, the first half leads to the second. Extra time starts with the sides
    /// unswapped and swaps them for its second half.
    /// </summary>
    [Theory]
    [InlineData(false, Phase.None, Phase.None, Phase.None, true, "startSecondHalfButton")]
    [InlineData(true, Phase.RegulationFirstHalf, Phase.None, Phase.RegulationSecondHalf, true, "startSecondHalfButton")]
    [InlineData(true, Phase.RegulationSecondHalf, Phase.ExtraTimeFirstHalf, Phase.ExtraTimeFirstHalf, false, "start_extra_time")]
    [InlineData(true, Phase.ExtraTimeFirstHalf, Phase.ExtraTimeSecondHalf, Phase.ExtraTimeSecondHalf, true, "start_extra_time_second_half")]
    public void The_break_leads_into_the_next_half(bool knockout, Phase current, Phase pending, Phase next, bool swapped, string button)
    {
        MatchDataTransfer.IsWorldCupKnockoutMatch = knockout;
        (MatchDataTransfer.CurrentKnockoutPhase, MatchDataTransfer.PendingKnockoutPhase) = (current, pending);
        // The label is read first because applying the phase clears the pending one that it
        // depends on.
        Assert.Equal(button, RefereeLockerRoom.GetStartMatchButtonLocalizationKey());
        RefereeLockerRoom.ApplyPhaseBeforeLoadingMatch();
        Assert.Equal((next, Phase.None, swapped), (MatchDataTransfer.CurrentKnockoutPhase, MatchDataTransfer.PendingKnockoutPhase, TeamSetup.isSecondHalf));
    }

    /// <summary>
    /// The rows follow 20 + 10 × level for the least and 50 + 20 × level for the most: level 3
    /// gives 50 to 110.
    /// </summary>
    [Theory]
    [InlineData(0, 20, 50)]
    [InlineData(3, 50, 110)]
    [InlineData(10, 120, 250)]
    public void Half_time_offers_grow_with_the_offer_upgrade(int level, int least, int most)
    {
        Change(profile => profile.upgrades.bribeChanceLevel = level);
        int[] rewards = [.. Enumerable.Range(0, 300).Select(static _ => RefereeLockerRoom.CreateRandomBribe("a", "b").reward)];
        Assert.Equal((true, true), (rewards.Min() >= least, rewards.Max() <= most));
        // Staying inside the range is not enough: at level 0 the draws must also spread over more
        // than 27 of the 30 coins.
        Assert.True(rewards.Max() - rewards.Min() > (most - least) * 0.9f);
    }

    [Fact]
    public void An_offer_waits_in_about_every_second_break_and_is_taken_once()
    {
        int offers = 0;
        for (int i = 0; i < 200; i++)
        {
            var room = new SceneObject("Room").Add<RefereeLockerRoom>();
            Runtime.Step();
            if (room.CurrentBribe is not null) offers++;
            // About ten of these twenty rooms have an offer. If a second acceptance counted again,
            // about twenty would be stored, above the 16 allowed below.
            if (i < 20) room.AcceptBribe();
            if (i < 20) room.AcceptBribe();
            room.Owner.Destroy();
        }

        Assert.InRange(offers, 70, 130);
        Assert.InRange(RefereeData.Load().activeBribes.Count, 4, 16);
    }

    [Fact]
    public void The_break_waits_too()
    {
        SceneCatalogue.Register();
        SceneManager.Load("HalftimeRoom");
        // The countdown runs for two seconds before Escape stops it, so a clock that had never
        // started would fail at the last check.
        Act("wait:2; key:Escape; wait:0.5");
        var room = SceneManager.Find<RefereeLockerRoom>()!;
        string left = room.countdownText!.Text;
        Act("wait:5");
        Assert.Equal(left, room.countdownText.Text);
        Act("key:Escape; wait:3");
        Assert.NotEqual(left, room.countdownText.Text);

        static void Act(string what)
        {
            var script = new InputScript(what);
            while (script.Step()) Runtime.Step();
        }
    }

    [Fact]
    public void Who_refuses_an_offer_with_a_double_press_still_reads_the_answer()
    {
        AppServices.Create();
        SceneCatalogue.Register();
        // About half of the breaks have no offer, so the room is loaded until there is one to
        // refuse.
        do
        {
            SceneManager.Load("HalftimeRoom");
            Runtime.Step();
        }
        while (SceneManager.Find<RefereeLockerRoom>()!.CurrentBribe is null);

        // The second Enter comes 0.1 seconds after the first. It must not press StartButton, which
        // has the focus at the end, and so load the next half.
        var script = new InputScript("wait:0.5; key:Enter; wait:0.1; key:Enter; wait:0.3");
        while (script.Step()) Runtime.Step();
        Assert.Equal((null, false), (SceneManager.Find<RefereeLockerRoom>()!.CurrentBribe, AsyncLoader.Instance!.IsLoading));
        Assert.Equal("StartButton", Focus.Current?.Owner.Name);
    }

    [Fact]
    public void Leaving_the_result_screen_stores_the_match_and_clears_it_away()
    {
        // An empty scene under the hub's index is enough to arrive in, without building the real
        // hub.
        SceneManager.Register(new SceneDefinition("Hub", static _ => { }) { Index = SceneNumbers.Hub });
        Choose(0);
        PlayToResultScreen(match: 3, 5, 0);
        var screen = new SceneObject("Result").Add<MatchResultScene>();
        screen.FinishMatch(use2x: false);
        // A second press must neither disturb the stored score nor stop the way to the hub.
        screen.FinishMatch(use2x: false);
        for (int i = 0; i < 5; i++) Runtime.Step();

        Assert.Equal("Hub", SceneManager.Active.Name);
        Assert.Equal(0, FirstHalfData.HomeTeamGoals);
        Assert.Equal(("5-0", 1), (Fixtures.Load().Weeks[0].matches[3].score, Fixtures.Load().PlayableWeek));
    }

    [Fact]
    public void A_doubled_reward_is_named_on_the_way_to_the_hub()
    {
        SceneManager.Register(new SceneDefinition("Hub", static _ => { }) { Index = SceneNumbers.Hub });
        Choose(0);
        PlayToResultScreen(match: 3, 5, 0);
        // The match has already paid by now, so the difference at the end is the doubling alone:
        // 200 coins more, while the notice names the totals of 400 and 200.
        int coins = RefereeData.Load().cash;
        (MatchEndManager.lastEarnedCash, MatchEndManager.lastEarnedXP, MatchEndManager.matchEnd2xClaimed) = (200, 100, false);
        // The service is static and outlives the test, so the old one is kept and put back.
        var (service, before) = (new FakeService(), AdsManager.Service);
        AdsManager.Service = service;
        var ads = new SceneObject("AdsManager").Add<AdsManager>();
        for (int i = 0; i < 30; i++) Runtime.Step();
        new SceneObject("Result").Add<MatchResultScene>().FinishMatch(use2x: true);
        service.Last!.Do("earn");
        service.Last.Do("close");
        for (int i = 0; i < 60; i++) Runtime.Step();
        ads.Owner.Destroy();
        AdsManager.Service = before;

        Assert.Equal(("Hub", coins + 200), (SceneManager.Active.Name, RefereeData.Load().cash));
        Assert.Equal(Texts.Get("UITexts", "result_doubled", 400, 200), Notice.Shown);
    }

    [Fact]
    public void A_drawn_knockout_match_goes_on_instead_of_ending()
    {
        SceneManager.Register(new SceneDefinition("HalftimeRoom", static _ => { }));
        MatchDataTransfer.IsWorldCupKnockoutMatch = true;
        MatchDataTransfer.CurrentKnockoutPhase = Phase.RegulationSecondHalf;
        // A draw after the second half leads to extra time. The goals must stay, whereas leaving
        // for the hub sets them to 0.
        Score(1, 1);
        new SceneObject("Result").Add<MatchResultScene>().FinishMatch(use2x: false);
        Assert.Equal(Phase.ExtraTimeFirstHalf, MatchDataTransfer.PendingKnockoutPhase);
        Assert.Equal(1, FirstHalfData.HomeTeamGoals);
    }
}
