using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.Widgets;
using Whistlemark.TeamAI;

namespace Whistlemark.Tests.Refereeing;

/// <summary>What is wanted of the referee at the same time, and what his keys then do.</summary>
public sealed class DeskTests : RefereeingTest
{
    private static TimerController Clock => TimerController.Instance!;

    private static BallDecisionReferee Decisions => Get<BallDecisionReferee>();

    [Theory]
    [InlineData("1", 44.1f, "free kick")]
    [InlineData("1", 44.1f, "corner")]
    [InlineData("2", 90.1f, "free kick")]
    [InlineData("2", 90.1f, "corner")]
    public void The_whistle_for_a_restart_comes_before_the_last_one(string half, float minute, string restart)
    {
        Play("--half", half);
        Wait(2f);
        Clock.currentTime = minute * 60f;
        Wait(0.5f);
        Act("key:T");
        if (restart == "corner")
        {
            PutOverGoalLine();
            Press("CornerButton");
        }
        else
        {
            Press("FoulButton");
            Wait(0.1f);
            Press("FoulHomeButton");
        }

        Wait(0.5f);
        Act("key:Space");
        Assert.True(Clock.isMatchStarted);
        Assert.False(IsShown(restart == "corner" ? "CornerKickPanel" : "StartFoulPanel"));
        Wait(0.5f);
        Act("key:Space");
        Assert.False(Clock.isMatchStarted);
    }

    /// <summary>The added time lies beside the whistle, unanswered: each keeps its own key.</summary>
    [Theory]
    [InlineData("key:T", "key:Space")]
    [InlineData("pad:Select", "pad:South")]
    public void The_last_whistle_is_heard_while_the_fourth_official_waits(string announce, string whistle)
    {
        Play();
        Clock.currentTime = 44.1f * 60f;
        Wait(0.5f);
        Assert.True(IsShown("FourthOfficialPanel") && IsShown("FirstHalfButton"));
        Act(announce);
        Assert.Equal((3, true), (Get<FourthOfficialPanelController>().LastConfirmedStoppageMinutes, Clock.isMatchStarted));
        Act(whistle);
        Assert.False(Clock.isMatchStarted);
    }

    /// <summary>Both whistles have the same key.</summary>
    [Fact]
    public void Who_whistles_twice_for_a_kick_doesnt_end_the_half()
    {
        Play();
        Get<UIButtonVisibilityController>().ShowStartMatchButton();
        Clock.currentTime = 44.1f * 60f;
        Wait(0.5f);
        Act("key:Space; wait:0.2; key:Space; wait:0.15; key:Space; wait:0.15; key:Space");
        Assert.True(Clock.isMatchStarted);
        Wait(1f);
        Act("key:Space");
        Assert.False(Clock.isMatchStarted);
    }

    [Fact]
    public void Who_taps_steadily_while_they_celebrate_kicks_off()
    {
        Play();
        Get<VARFlowManager>().callChance = 0f;
        PutInGoal();
        Press("GoalButton");
        for (int taps = 0; !IsShown("StartMatchButton") && taps < 300; taps++) Act("key:Space; wait:0.15");
        Assert.True(IsShown("StartMatchButton"));
        for (int taps = 0; taps < 6; taps++) Act("key:Space; wait:0.15");
        Assert.False(IsShown("StartMatchButton"));
    }

    [Theory]
    [InlineData("pad:South")]
    [InlineData("key:Q; wait:0.5; key:V; wait:0.5; key:Space")]
    [InlineData("key:Q; wait:0.5; key:V; wait:0.5; key:X")]
    public void A_double_press_doesnt_also_answer_what_comes_next(string script)
    {
        Play();
        Wait(2f);
        Act($"key:F; wait:0.5; {script}; wait:0.1; {script.Split(';')[^1]}; wait:0.2");
        Assert.True(IsShown("StartFoulPanel"));
    }

    [Fact]
    public void Who_whistles_twice_at_the_end_doesnt_sign_the_report_unread()
    {
        Play("--half", "2");
        Clock.currentTime = 90.1f * 60f;
        Wait(0.5f);
        Act("pad:Select; wait:0.5; pad:South; wait:0.1; pad:South; wait:0.5");
        Assert.True(Find("SignButton").CanUse);
    }

    [Fact]
    public void A_question_that_comes_again_begins_with_its_first_answer()
    {
        Play();
        Wait(2f);
        Act("key:F; wait:0.5; pad:DpadRight; wait:0.1; pad:DpadRight; pad:South; wait:0.5; key:F; wait:0.5");
        Assert.True(Find("FoulHomeButton").IsFocused);
    }

    [Fact]
    public void The_fourth_official_can_show_the_added_time_again_and_takes_his_board_down()
    {
        Play();
        var official = Get<FourthOfficialBoardAnimation>();
        var board = SceneManager.FindByName("BoardPlane", includeInactive: true)!;
        official.PlayRaiseBoardSequence(4);
        Wait(6f);
        var four = board.Get<MeshRenderer>()!.SharedMaterial;
        official.StopSequence();
        Wait(6f);
        Assert.False(board.ActiveSelf);
        official.PlaySubstitutionBoardSequence();
        Wait(6f);
        Assert.NotSame(four, board.Get<MeshRenderer>()!.SharedMaterial);
        official.PlayRaiseBoardSequence();
        Wait(6f);
        Assert.Equal((true, four), (board.ActiveSelf, board.Get<MeshRenderer>()!.SharedMaterial));
    }

    [Fact]
    public void The_fourth_official_holds_up_a_board_that_he_shows_again()
    {
        Play();
        var official = Get<FourthOfficialBoardAnimation>();
        official.PlaySubstitutionBoardSequence();
        Wait(14f);
        official.PlaySubstitutionBoardSequence();
        Wait(8f);
        var hand = official.Owner.GetInChildren<Animator>()!.BoneTransform(Bone.RightHand);
        Assert.True(SceneManager.FindByName("BoardPlane")!.Transform.Position.Y - hand.Position.Y < 0.5f);
    }

    [Fact]
    public void The_match_ends_only_once_the_added_time_is_said()
    {
        Play("--half", "2");
        Clock.currentTime = 90.1f * 60f;
        Wait(0.5f);
        Assert.False(IsShown("FinishMatchButton"));
        Act("key:T");
        Get<CheckTimePanelController>().ShowTimer();
        Wait(0.1f);
        Assert.Equal("3 minutes left in this half", Get<TimeLeft>().Owner.GetInChildren<Label>()!.Text);
        Act("key:Space");
        Assert.True(MatchEndManager.isMatchEnded);
    }

    [Fact]
    public void Who_never_says_the_added_time_can_end_the_match_after_it()
    {
        Play("--half", "2");
        Clock.currentTime = 93.1f * 60f;
        Wait(0.5f);
        Assert.True(IsShown("FourthOfficialPanel"));
        Act("key:Space");
        Assert.True(MatchEndManager.isMatchEnded);
    }

    [Fact]
    public void A_goal_is_asked_over_an_open_foul_question_which_comes_back_if_it_was_none()
    {
        Play();
        Wait(2f);
        Press("FoulButton");
        PutInGoal();
        Assert.Equal((true, false), (IsShown("GoalDecisionPanel"), IsShown("FoulDecisionPanel")));
        Press("NoGoalButton");
        Wait(0.1f);
        Assert.Equal((false, true), (IsShown("GoalDecisionPanel"), IsShown("FoulDecisionPanel")));

        PutInGoal();
        Press("GoalButton");
        Wait(0.1f);
        Assert.Equal(1, FirstHalfData.HomeTeamGoals);
        Assert.False(IsShown("FoulDecisionPanel"));
    }

    [Theory]
    [InlineData("FoulExitButton", DecisionType.ThrowIn)]
    [InlineData("FoulAwayButton", DecisionType.None)]
    public void A_ball_that_runs_out_after_a_foul_waits_for_that_question(string answer, DecisionType then)
    {
        Play();
        Wait(2f);
        Press("FoulButton");
        ClearTheWay();
        Throw(new Vector3(34f, 0.4f, -60f), new Vector3(8f, 1f, 0f));
        Until(static () => Decisions.decisionKey, 3f);
        Wait(15f);
        Assert.Equal((false, true), (IsShown("ThrowDecisionPanel"), IsShown("FoulDecisionPanel")));
        Press(answer);
        Wait(0.2f);
        Assert.Equal(then, Decisions.lastDecision);
        Assert.Equal(then == DecisionType.ThrowIn, IsShown("ThrowDecisionPanel"));
        if (then == DecisionType.None) Assert.Equal(TeamAIManager.RestartPhase.FreeKickWait, Get<TeamAIManager>().CurrentRestartPhase);
    }

    /// <summary>A shot that comes off a defender, or that the keeper turns round the post, is a corner.</summary>
    [Theory]
    [InlineData("awayPlayer5", "Away")]
    [InlineData("keeper", "Home")]
    public void Whoever_the_ball_comes_off_has_touched_it_last(string person, string team)
    {
        Play();
        ClearTheWay();
        var place = new Vector3(12f, 0.14f, -30f);
        (person == "keeper" ? Get<TeamAIManager>().goalkeeperA! : SceneManager.FindByName(person)!).Transform.Position = place;
        Throw(place + new Vector3(0f, 0.9f, -2.5f), new Vector3(0f, 0.5f, 24f));
        Wait(0.3f);
        Assert.Equal(team, Decisions.Logger.GetLastTouchTeam(preferDecisionSnapshot: false));
    }

    /// <summary>Most corners that miss are headed over the line: no assistant may ask for another one then.</summary>
    [Fact]
    public void Who_heads_the_ball_wide_has_touched_it_last()
    {
        Play();
        ClearTheWay();
        var player = SceneManager.FindByName("awayPlayer8")!;
        player.Transform.Position = new Vector3(12f, 0.14f, -30f);
        Throw(player.Transform.Position + new Vector3(0f, 2.6f, 0f), Vector3.Zero);
        player.Get<AIPlayerController>()!.aiDivereKick!.PerformHeader(forGoal: true);
        Wait(0.1f);
        Assert.Equal("Away", Decisions.Logger.GetLastTouchTeam(preferDecisionSnapshot: false));
    }

    [Fact]
    public void Nothing_happens_while_the_match_waits()
    {
        Play();
        ClearTheWay();
        Throw(new Vector3(0f, 5f, -50f), new Vector3(3f, 6f, 0f));
        Wait(0.3f);
        Act("key:Escape");
        Runtime.Step();
        var before = (Place: Ball.Position, Ball.Velocity, Clock.currentTime, GameTime.Now, SceneManager.FindByName("homePlayer8")!.Transform.Position);
        Act("key:Tab; key:F; key:R; key:Space; wait:20");
        // Space pressed nothing below the page.
        Assert.Equal(before, (Ball.Position, Ball.Velocity, Clock.currentTime, GameTime.Now, SceneManager.FindByName("homePlayer8")!.Transform.Position));
        Act("key:Escape; wait:0.1");
        Assert.False(IsShown("PausePage"));
        Assert.True(Clock.currentTime > before.currentTime);
        Assert.NotEqual(before.Place, Ball.Position);
    }

    [Fact]
    public void Who_pauses_and_confirms_plays_on_whatever_he_chose_last_time()
    {
        Play();
        Act("key:Escape; wait:0.3; click:PauseHelpButton; wait:0.3; key:Escape; wait:0.3; key:Escape; wait:0.3");
        Act("key:Escape; wait:0.3; key:Enter; wait:0.3");
        Assert.False(IsShown("PausePage"));
    }

    [Theory]
    [InlineData("GameCanvas")]
    [InlineData("KitCheckCanvas")]
    [InlineData("DialogueCanvas")]
    [InlineData("VarCanvas")]
    public void The_gamepad_lets_the_match_wait_whatever_is_open(string screen)
    {
        Play();
        SceneManager.FindByName(screen, includeInactive: true)!.SetActive(true);
        Act("pad:Start; wait:0.1");
        Assert.True(IsShown("PausePage"));
        Act("pad:Start; wait:0.1");
        Assert.False(IsShown("PausePage"));
    }

    /// <summary>The referee reaches the monitor in the step in which he asks for a pause.</summary>
    [Fact]
    public void A_pause_can_be_ended_whatever_opens_with_it()
    {
        Play();
        var pause = SceneManager.FindByName("GameCanvas")!.Get<PausePage>()!;
        pause.Open();
        SceneManager.FindByName("VarCanvas", includeInactive: true)!.SetActive(true);
        Wait(0.2f);
        Act("key:Escape; wait:0.1");
        Assert.False(pause.Page.ActiveSelf);
    }

    [Fact]
    public void A_question_keeps_its_time_while_a_page_lies_over_it()
    {
        Play();
        PutOverGoalLine();
        Wait(4f);
        float left = Get<RefereeDesk>().SecondsLeft(SceneManager.FindByName("CornerDecisionPanel")!);
        SceneManager.FindByName("GameCanvas")!.Get<PausePage>()!.Open();
        Act("click:PauseSettingsButton; wait:13; key:Escape; key:Escape; wait:0.1");
        Assert.True(IsShown("CornerDecisionPanel"));
        Assert.InRange(Get<RefereeDesk>().SecondsLeft(SceneManager.FindByName("CornerDecisionPanel")!), left - 0.5f, left);
        Wait(left);
        Assert.False(Decisions.decisionKey);
    }

    [Fact]
    public void Whoever_is_meant_stays_meant_while_the_ring_is_open()
    {
        Play();
        Wait(3f);
        var selector = Get<RefereeTargetSelector>();
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        referee.SetPose(SceneManager.FindByName("homePlayer8")!.Transform.Position - 3f * Vector3.UnitZ, Quaternion.Identity);
        Until(() => selector.CurrentTarget is not null, 2f);
        Act("down:Tab; wait:0.5");
        var meant = selector.CurrentTarget;
        referee.SetPose(SceneManager.FindByName("awayPlayer5")!.Transform.Position - 2f * Vector3.UnitZ, Quaternion.Identity);
        Act("wait:2; hover:112.5; wait:0.1; up:Tab; wait:0.1");
        Assert.Same(meant, selector.CurrentTarget);
        Assert.Contains(FirstHalfData.YellowCards, name => name == meant!.DisplayName);
        Wait(1f);
        Assert.NotSame(meant, selector.CurrentTarget);
    }

    [Fact]
    public void After_the_last_whistle_a_ball_is_only_a_ball()
    {
        Play();
        Clock.currentTime = 44.2f * 60f;
        Wait(0.5f);
        Press("FirstHalfButton");
        Wait(0.3f);
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, 5f), new Vector3(0f, 1f, 20f));
        Wait(1f);
        Assert.False(Decisions.decisionKey);
    }

    [Fact]
    public void Who_turns_to_another_window_finds_the_match_as_he_left_it()
    {
        Play();
        Runtime.SetPaused(true);
        Wait(0.1f);
        float time = Clock.currentTime;
        Wait(30f);
        Runtime.SetPaused(false);
        Wait(1f);
        Assert.Equal(time, Clock.currentTime);
        Press("PauseGoOnButton");
        Wait(1f);
        Assert.True(Clock.currentTime > time);
    }

    /// <summary>Whatever is wanted at the same time: one panel has the keys, and none lies on another.</summary>
    [Fact]
    public void One_thing_at_a_time()
    {
        Play();
        Clock.currentTime = 44.1f * 60f;
        string[] panels = ["GoalDecisionPanel", "FoulDecisionPanel", "ThrowDecisionPanel", "ReviewCall", "SecretVARRequestPanel",
            "WallVerifyPanel", "CornerKickPanel", "ShootoutPanel", "FirstHalfButton"];
        foreach (string panel in panels) SceneManager.FindByName(panel, includeInactive: true)!.SetActive(true);
        foreach (string panel in panels)
        {
            Wait(panel == "FirstHalfButton" ? 0.5f : 0.02f);
            Assert.Equal([panel], panels.Where(IsShown));
            SceneManager.FindByName(panel)!.SetActive(false);
        }
    }

    [Fact]
    public void The_first_kick_off_of_a_career_brings_a_free_shot()
    {
        Play();
        Assert.True(IsShown("FirstSteps"));
        Assert.Equal((true, false), (IsShown("RefereeShootFreeButton"), IsShown("RefereeShootBuyButton")));
        Act("key:J; wait:0.1");
        Assert.True(Get<RefereeShotOffer>().IsUnlocked);
        Play("--half", "2");
        Assert.Equal((false, true), (IsShown("RefereeShootFreeButton"), IsShown("RefereeShootBuyButton")));
    }

    [Fact]
    public void With_a_free_pointer_the_shot_is_a_button()
    {
        Play();
        Act("key:J; key:C; wait:0.5");
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        referee.Position = referee.Position with { X = 20f, Z = -20f };
        Throw(referee.Position + referee.Forward * 0.9f, Vector3.Zero);
        Act("hold:RefereeShootActionButton,0.6");
        Assert.True(Ball.Velocity.Length() > 15f);
    }

    [Theory]
    [InlineData("key:V", "key:X")]
    [InlineData("pad:DpadLeft", "pad:West")]
    public void Who_may_shoot_calls_the_ball_and_shoots_it_at_once(string call, string shoot)
    {
        Play();
        // Until it is kicked off the ball stays where it is.
        Wait(3f);
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        referee.Position = referee.Position with { X = 20f, Z = -20f };
        ClearTheWay();
        Throw(new Vector3(-20f, Ball.Position.Y, -80f), Vector3.Zero);
        Act($"{call}; wait:0.1");
        Assert.True(Vectors.FlatDistance(Ball.Position, referee.Position) > 40f, "he hasn't got the shot yet");
        Act($"key:J; wait:0.1; {call}; wait:0.1");
        Assert.InRange(Vectors.FlatDistance(Ball.Position, referee.Position), 0f, 2.2f);
        Act($"{shoot}; wait:0.1");
        Assert.True(Ball.Velocity.Length() > 15f);
    }

    [Fact]
    public void The_ring_lies_over_the_page_that_sells_a_look()
    {
        Play();
        SceneManager.FindByName("SecretVARRequestPanel", includeInactive: true)!.SetActive(true);
        Act("key:Tab; wait:0.5");
        var ring = Get<MiniRadialMenu>().OpenPage!;
        Assert.All(ring.Buttons, entry => Assert.True(ScreenHit.At<Graphic>(((RectTransform)entry.Transform).ScreenCentre)!.Transform.IsBelow(ring.Transform)));
    }

    [Fact]
    public void A_question_that_comes_up_below_the_open_ring_leaves_it_the_keys()
    {
        Play();
        Act("key:Tab; wait:0.5; key:F; wait:0.5; key:Escape; wait:0.5");
        Assert.Equal((true, false, false), (IsShown("FoulDecisionPanel"), IsShown("PausePage"), Get<MiniRadialMenu>().IsShown));
    }

    [Fact]
    public void Who_takes_up_a_gamepad_sees_no_panel_of_keys()
    {
        Play();
        foreach (var (press, isSeen) in new[] { ("pad:DpadDown", false), ("key:H", true) })
        {
            Act(press + "; wait:0.1");
            Assert.Equal(isSeen, SceneManager.FindByName("FirstSteps")!.Get<InkPanel>()!.Enabled);
        }
    }

    /// <summary>Most open the ring for a card, with the question of the foul before them.</summary>
    [Theory]
    [InlineData("FoulDecisionPanel", true)]
    [InlineData("FourthOfficialPanel", true)]
    [InlineData("ReviewWay", false)]
    public void The_ring_is_explained_once_and_until_it_was_seen(string beside, bool isSeen)
    {
        Play();
        SceneManager.FindByName(beside, includeInactive: true)!.SetActive(true);
        Act("key:Tab; wait:0.5");
        Assert.Equal(isSeen, IsShown("MenuTutorialCanvas"));
        Act("key:Tab; wait:0.5");
        SceneManager.FindByName(beside, includeInactive: true)!.SetActive(false);
        Act("key:Tab; wait:0.5");
        Assert.Equal(!isSeen, IsShown("MenuTutorialCanvas"));
    }

    /// <summary>What a foul brings with it mostly comes before the kick, whose panel has buttons of its own.</summary>
    [Theory]
    [InlineData("WaveOffButton")]
    [InlineData("FourthOfficialBenchPanel")]
    [InlineData("InjuryGetUpButton")]
    [InlineData("InjuryMedicsButton")]
    [InlineData("InjuryReentryButton")]
    [InlineData("TakeCardBackButton")]
    public void A_gamepad_reaches_what_is_offered_beside_a_free_kick(string name)
    {
        Play();
        Wait(2f);
        Press("FoulButton");
        Press("FoulHomeButton");
        Wait(0.5f);
        Assert.True(IsShown("StartFoulPanel"));
        var offered = SceneManager.FindByName(name, includeInactive: true)!;
        for (var part = offered.Transform; !offered.ActiveInHierarchy; part = part.Parent!) part.Owner.SetActive(true);
        UserInput.LastDevice = InputDevice.Gamepad;
        Assert.True(offered.Get<Button>()!.HasItsKey);
    }

    private static void PutInGoal()
    {
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, 5f), new Vector3(0f, 1f, 20f));
        Until(static () => Decisions.decisionKey, 3f);
        Wait(0.1f);
    }

    /// <summary>For one picture it took the question's place.</summary>
    [Fact]
    public void A_talk_that_begins_during_a_question_isnt_seen_before_the_answer()
    {
        Play();
        Wait(1.2f);
        var picture = Get<ConversationCamera>();
        PutOverGoalLine();
        TalkTo(SceneManager.FindByName("awayPlayer9")!.Get<DialogueActor>()!);
        Until(static () => Get<MatchDialogueManager>().ConversationPhase == MatchDialogueConversationPhase.WaitingForReply, 2f);
        Assert.False(picture.IsActiveAndEnabled);
        Press("CornerButton");
        Until(() => picture.IsActiveAndEnabled, 1f);
    }

    private static void PutOverGoalLine()
    {
        ClearTheWay();
        Throw(new Vector3(12f, 0.4f, 4.5f), new Vector3(0f, 2f, 16f));
        Until(static () => Decisions.decisionKey, 3f);
        Wait(0.1f);
    }
}
