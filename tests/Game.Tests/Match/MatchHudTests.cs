using System.Numerics;
using Whistlemark.Bench.Season;
using Whistlemark.Career;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using static Whistlemark.Match.MatchDataTransfer;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Tests.Match;

/// <summary>The screens of a match, without a window: what is shown when, and what the last whistle leads to.</summary>
public sealed class MatchHudTests : IDisposable
{
    private readonly CareerFolder folder = new();
    private MatchHud hud = null!;
    private TimerController clock = null!;

    public MatchHudTests() => Runtime.Start(seed: 1);

    public void Dispose()
    {
        Runtime.Start(seed: 1);
        Texts.Selected = Texts.FindLocale("en")!;
        folder.Dispose();
    }

    [Theory]
    [InlineData(Phase.None, false, 43, "")]
    [InlineData(Phase.None, false, 44, "half")]
    [InlineData(Phase.None, false, 90, "half full")]
    [InlineData(Phase.None, true, 60, "")]
    [InlineData(Phase.None, true, 90, "full")]
    [InlineData(Phase.RegulationFirstHalf, false, 44, "half")]
    [InlineData(Phase.RegulationSecondHalf, true, 90, "full")]
    [InlineData(Phase.ExtraTimeFirstHalf, false, 104, "")]
    [InlineData(Phase.ExtraTimeFirstHalf, false, 105, "half")]
    [InlineData(Phase.ExtraTimeSecondHalf, true, 119, "")]
    [InlineData(Phase.ExtraTimeSecondHalf, true, 120, "full")]
    public void Whistles_are_offered_when_they_are_due(Phase phase, bool secondHalf, int minute, string expected)
    {
        Play(phase, secondHalf, minute);
        Assert.False(hud.HalfTime.CanUse || hud.FullTime.CanUse);
        hud.KickOff.Press();
        Wait(0.1f);
        Assert.Equal(expected, string.Join(' ', new[] { (hud.HalfTime, "half"), (hud.FullTime, "full") }.Where(static pair => pair.Item1.Owner.ActiveSelf)
            .Select(static pair => pair.Item2)));
    }

    [Fact]
    public void Play_restarts_after_every_goal_also_after_one_that_was_taken_back()
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        Assert.True(hud.KickOff.Press());
        Assert.False(hud.KickOff.Owner.ActiveSelf);
        Wait(0.1f);
        Assert.True(hud.Foul.Owner.ActiveSelf);

        FirstHalfData.HomeTeamGoals = 1;
        Wait(20f);
        Assert.False(hud.Foul.Owner.ActiveSelf);
        FirstHalfData.AwayTeamGoals = 1;
        Wait(14.9f);
        Assert.False(hud.KickOff.Owner.ActiveSelf);
        Wait(0.2f);
        Assert.True(hud.KickOff.Press());

        FirstHalfData.AwayTeamGoals = 0;
        Wait(1f);
        FirstHalfData.AwayTeamGoals = 1;
        hud.Buttons.IsGoalUnderReview = true;
        Wait(36f);
        Assert.False(hud.KickOff.Owner.ActiveSelf);
        hud.Buttons.IsGoalUnderReview = false;
        Wait(0.1f);
        Assert.True(hud.KickOff.Owner.ActiveSelf);
    }

    [Theory]
    [InlineData(Phase.None, 106, 0, 0, "plays")]
    [InlineData(Phase.None, 107, 0, 0, "result")]
    [InlineData(Phase.RegulationSecondHalf, 107, 1, 1, "ExtraTimeFirstHalf")]
    [InlineData(Phase.RegulationSecondHalf, 107, 2, 1, "result")]
    [InlineData(Phase.ExtraTimeFirstHalf, 120, 1, 1, "plays")]
    [InlineData(Phase.ExtraTimeFirstHalf, 121, 2, 1, "ExtraTimeSecondHalf")]
    [InlineData(Phase.ExtraTimeSecondHalf, 136, 1, 1, "shoot-out")]
    [InlineData(Phase.ExtraTimeSecondHalf, 136, 2, 1, "result")]
    public void A_match_that_nobody_ends_ends_by_itself(Phase phase, int minute, int home, int away, string expected)
    {
        Play(phase, secondHalf: true, minute, home, away);
        Wait(0.5f);
        Assert.Equal(expected, Outcome());
        if (expected != "shoot-out") return;

        // Its end ends the match.
        IsPenaltyShootoutActive = false;
        FirstHalfData.HomeTeamGoals++;
        hud.Result.EndMatch();
        Assert.Equal("result", Outcome());
    }

    [Fact]
    public void However_often_it_is_ended_a_match_is_booked_once()
    {
        Play(Phase.None, secondHalf: true, minute: 90, home: 2, away: 1);
        FirstHalfData.YellowCards.AddRange(["Teo Marsh", "Oskar Dahlin", "Teo Marsh"]);
        hud.KickOff.Press();
        Wait(0.5f);
        Assert.True(hud.FullTime.Press());
        hud.Result.EndMatch();
        clock.currentTime = 107 * 60;
        Wait(1f);

        Assert.Equal("result", Outcome());
        Assert.Equal(1, RefereeData.Load().matchesPlayed);
        Assert.False(clock.isMatchStarted);
        var names = hud.Result.contentYellow!.GetAllInChildren<Label>(includeInactive: true).Select(static label => label.Text);
        Assert.Equal(["Teo Marsh", "Oskar Dahlin"], names);
    }

    [Theory]
    [InlineData("hover:112.5; wait:0.2; click:112.5", "yellow")]
    [InlineData("hover:157.5; wait:0.2; click:157.5", "")]
    [InlineData("hover:Watch; click:Watch", "")]
    [InlineData("hover:Background; click:Background", "")]
    [InlineData("key:Right,0.2; down:Up; down:Right; wait:0.2; key:Enter; up:Right; up:Up", "foul")]
    [InlineData("stick:RightX,-1; stick:RightY,0.4; wait:0.2; pad:South", "medics")]
    // Let go, the stick swings past its middle.
    [InlineData("stick:RightX,-1; stick:RightY,0.4; wait:0.2; stick:RightX,0.2; stick:RightY,0; pad:South", "medics")]
    public void The_ring_does_what_is_pointed_at(string script, string expected)
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        string done = "";
        hud.Menu.option1Event.Wire(() => done += "foul");
        hud.Menu.option3Event.Wire(() => done += "yellow");
        hud.Menu.option7Event.Wire(() => done += "medics");
        Act($"key:Tab; wait:0.5; {script}; wait:0.6");

        Assert.Equal(expected, done);
        Assert.Null(hud.Menu.OpenPage);
        Assert.Equal(1, Settings.GetNumber("MenuTutorialShown"));
    }

    [Fact]
    public void The_stick_that_points_in_the_ring_doesnt_turn_the_view()
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        Act("key:Tab; wait:0.5; stick:RightX,-1; wait:0.2");
        Assert.Equal(Vector2.Zero, hud.LookField.TouchDist);
        // His thumb is slower than the ring.
        Act("pad:South; wait:0.6");
        Assert.Equal(Vector2.Zero, hud.LookField.TouchDist);
        Act("stick:RightX,0; wait:0.1; stick:RightX,-1; wait:0.1");
        Assert.NotEqual(Vector2.Zero, hud.LookField.TouchDist);
        Act("stick:RightX,0");
    }

    [Theory]
    [InlineData("hover:67.5")]
    // Thrown past the rim, the mouse still means what lies in its way.
    [InlineData("hover:FarRight")]
    public void Letting_go_of_the_key_that_was_held_takes_what_is_pointed_at(string way)
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        hud.Canvas.Transform.AddRect("FarRight", 40f, 100f, 20f, 20f, Corner.TopRight);
        int times = 0;
        hud.Menu.Talk.Offer(() => times++);
        Act($"key:Tab,0.1; wait:0.5; key:Tab; wait:0.5; down:Tab; wait:0.5; {way}; wait:0.2; up:Tab; wait:0.6");
        Assert.Equal(1, times);
        Assert.False(hud.Menu.IsShown);
    }

    [Fact]
    public void Who_only_looks_at_the_ring_doesnt_do_again_what_he_chose_last_time()
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        int times = 0;
        hud.Menu.Talk.Offer(() => times++);
        Act("down:Tab; wait:0.5; down:Right; wait:0.2; up:Right; up:Tab; wait:0.6; down:Tab; wait:0.5; up:Tab; wait:0.6");
        Assert.Equal(1, times);
    }

    /// <summary>He turned the view with it, and still holds it.</summary>
    [Theory]
    [InlineData("down:Right; wait:0.2; down:Tab; wait:0.5; up:Tab; wait:0.6", 0)]
    [InlineData("stick:RightX,1; wait:0.2; pad:LeftTrigger,0.5; wait:0.6", 0)]
    [InlineData("down:Right; wait:0.2; down:Tab; wait:0.5; up:Right; down:Right; wait:0.2; up:Tab; wait:0.6", 1)]
    [InlineData("stick:RightX,-1; wait:0.2; down:Tab; wait:0.5; stick:RightX,1; wait:0.2; up:Tab; wait:0.6", 1)]
    [InlineData("down:Tab; wait:0.05; stick:RightX,1; wait:0.12; up:Tab; wait:0.6", 1)]
    public void What_is_held_when_the_ring_opens_chooses_nothing(string script, int times)
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        int chosen = 0;
        hud.Menu.Talk.Offer(() => chosen++);
        Act(script);
        Assert.Equal(times, chosen);
    }

    [Theory]
    [InlineData("click:337.5")]
    [InlineData("down:Up; wait:0.2; key:Enter; up:Up")]
    public void The_second_page_opens_in_place_of_the_first(string choice)
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        Act($"key:Tab; wait:0.5; {choice}; wait:0.8");
        Assert.Same(hud.Menu.secondRadialMenu, hud.Menu.OpenPage);
        Act("hover:30; key:Enter; wait:0.8");
        Assert.Same(hud.Menu.radialMenu, hud.Menu.OpenPage);
        // The first closes the explanation beside it.
        Act("key:Escape; key:Escape; wait:0.5");
        Assert.Null(hud.Menu.OpenPage);
    }

    [Fact]
    public void The_ring_neither_opens_nor_stays_where_nobody_sees_it()
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        Act("key:Tab; wait:0.5");
        hud.Canvas.Enabled = false;
        Act("wait:0.5");
        Assert.False(hud.Menu.IsShown);
        Act("key:Tab; wait:0.5");
        Assert.False(hud.Menu.IsShown);
    }

    [Theory]
    [InlineData("middle", "en")]
    [InlineData("button", "en")]
    [InlineData("button", "ar")]
    [InlineData("pointer", "en")]
    public void The_ring_opens_where_it_is_told_to(string place, string language)
    {
        Texts.Selected = Texts.FindLocale(language)!;
        Play(Phase.None, secondHalf: false, minute: 1);
        (hud.Menu.openInScreenCenter, hud.Menu.openAtButtonCenter) = (place == "middle", place == "button");
        Act("hover:Watch; key:Tab; wait:0.5");
        var expected = place switch
        {
            "middle" => ScreenSpace.Size / 2f,
            "button" => hud.Menu.openMenuButtonRect!.ScreenCentre,
            _ => hud.Watch.Rect.ScreenCentre,
        };
        Assert.True((expected - ((RectTransform)hud.Menu.radialMenu.Transform).ScreenCentre).Length() < 0.1f);
    }

    [Theory]
    [InlineData("click:90", true)]
    [InlineData("click:330", true)]
    [InlineData("click:270", false)]
    public void A_page_that_stops_the_match_takes_the_place_of_the_ring(string choice, bool atOnce)
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        hud.Menu.UndoYellow.Offer(static () => { });
        Act($"key:Tab; wait:0.5; click:337.5; wait:0.8; {choice}");
        Assert.Null(hud.Menu.OpenPage);
        Assert.Equal(!atOnce, hud.Menu.IsShown);
    }

    [Fact]
    public void The_watch_is_looked_at_for_five_seconds_from_the_last_look()
    {
        Play(Phase.None, secondHalf: false, minute: 1);
        var panel = hud.CheckTime.checkTimePanel!;
        hud.CheckTime.ShowTimer();
        Wait(3f);
        hud.CheckTime.ShowTimer();
        Wait(4.9f);
        Assert.True(panel.Owner.ActiveSelf);
        Wait(0.2f);
        Assert.False(panel.Owner.ActiveSelf);
    }

    private static void Wait(float seconds)
    {
        for (int i = 0; i < (int)MathF.Round(seconds * 60f); i++) Runtime.Step();
    }

    private static void Act(string script)
    {
        var player = new InputScript(script);
        while (player.Step()) Runtime.Step();
    }

    private void Play(Phase phase, bool secondHalf, int minute, int home = 0, int away = 0)
    {
        (HomeTeam, AwayTeam) = ("Kadıköy SK", "Kartallar SK");
        IsWorldCupKnockoutMatch = phase != Phase.None;
        CurrentKnockoutPhase = phase;
        TeamSetup.isSecondHalf = secondHalf;
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (home, away);
        SceneManager.Register(new SceneDefinition("HalftimeRoom", static _ => { }));
        SceneManager.Register(new SceneDefinition("Match", _ =>
        {
            clock = new SceneObject("Clock").Add(new TimerController { totalTime = 5400f });
            hud = MatchHud.Build();
            ResultScreen.Add(hud);
            new SceneObject("Shootout").Add<Shootout>();
        }));
        SceneManager.Load("Match");
        Runtime.Step();
        clock.currentTime = minute * 60f;
        Runtime.Step();
    }

    private string Outcome()
    {
        if (SceneManager.Active.Name == "HalftimeRoom") return PendingKnockoutPhase.ToString();
        if (IsPenaltyShootoutActive) return "shoot-out";
        return hud.Result.resultCanvas!.Owner.ActiveSelf && !hud.Canvas.Owner.ActiveSelf ? "result" : "plays";
    }

    private sealed class Shootout : Component, IShootout
    {
        public (int Home, int Away)? Goals => null;

        public bool TryStartFromMatchEnd() =>
            IsPenaltyShootoutActive = CurrentKnockoutPhase == Phase.ExtraTimeSecondHalf && MatchEndManager.IsCurrentScoreDraw();
    }
}
