using System.Numerics;
using Rewindle;
using Rewindle.Operations;
using Rewindle.Storage;
using Whistlemark.Aiming;
using Whistlemark.Benches;
using Whistlemark.Career;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Profile;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.Refereeing.VARFlowManager;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Tests.Refereeing;

public sealed class ReviewTests : RefereeingTest
{
    private static VARFlowManager Flow => Get<VARFlowManager>();

    [Fact]
    public void At_the_monitor_the_past_is_shown_and_then_everybody_is_back()
    {
        ScoreAndGo();
        var people = SceneManager.FindAll<AIPlayerController>().Select(static player => player.Transform).Append(Ball.Transform).ToArray();
        Vector3[] Places() => [.. people.Select(static person => person.Position)];
        WalkToTheMonitor(out var before, Places);
        Assert.Equal(State.AtMonitor, Flow.state);
        Assert.DoesNotContain(SceneManager.FindAll<MeshRenderer>(), static board =>
            board.SharedMaterial?.Name.StartsWith("Led Goal", StringComparison.Ordinal) == true);
        Wait(3f);
        Assert.Contains(before.Zip(Places()), static pair => Vector3.Distance(pair.First, pair.Second) > 3f);

        Press("btnApproveGoal");
        Assert.All(before.Zip(Places()), static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f));
        Until(static () => IsShown("StartMatchButton"), 10f);
        Press("StartMatchButton");
        Assert.Equal([MatchEventType.Goal], MatchDataTransfer.MatchEvents.Select(static logged => logged.EventType));
        Until(() => Get<TeamAIManager>().CurrentRestartPhase == RestartPhase.Live, 30f);
    }

    [Fact]
    public void A_goal_that_is_taken_back_is_followed_by_complaints_and_a_goal_kick()
    {
        ScoreAndGo();
        WalkToTheMonitor(out _, static () => []);
        var teams = Get<TeamAIManager>();
        teams.reactionValues = teams.reactionValues with { protestChance = 1f };
        Press("btnCancelGoal");
        Assert.True(teams.IsFacingProtest);
        Assert.Equal((0, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Assert.Empty(MatchDataTransfer.MatchEvents);
        Assert.Equal(RestartPhase.Live, teams.CurrentRestartPhase);
        Until(static () => Ball.Position.Z < -12f, 30f);
        Assert.False(IsShown("StartMatchButton"));
    }

    [Fact]
    public void Who_ignores_the_call_lets_the_goal_stand()
    {
        ScoreAndGo("ReviewIgnoreButton");
        Assert.Equal((0, 1), (VarMatchData.went, VarMatchData.ignored));
        Assert.Equal([MatchEventType.Goal], MatchDataTransfer.MatchEvents.Select(static logged => logged.EventType));
        Until(static () => IsShown("StartMatchButton"), 10f);
        Press("StartMatchButton");
    }

    [Fact]
    public void The_kick_off_waits_for_the_check_and_no_longer()
    {
        Play();
        Flow.callChance = 0f;
        (Flow.minCheck, Flow.maxCheck) = (40f, 40f);
        Score();
        Wait(39f);
        Assert.False(IsShown("StartMatchButton"));
        Assert.NotEqual(0, MatchDataTransfer.PendingGoalDecisionId);
        Wait(1.5f);
        Assert.True(IsShown("StartMatchButton"));
        Assert.Single(MatchDataTransfer.MatchEvents);
    }

    [Fact]
    public void After_a_goal_during_another_look_the_kick_off_waits_for_that_one_and_no_longer()
    {
        Play();
        Wait(8f);
        (Flow.minCheck, Flow.maxCheck) = (5f, 5f);
        Flow.StartForcedVARReviewRequest();
        Score();
        Until(static () => IsShown("ReviewIgnoreButton"), 6f);
        Press("ReviewIgnoreButton");
        Until(static () => IsShown("StartMatchButton"), 10f);
    }

    [Fact]
    public void A_half_can_end_at_the_monitor()
    {
        ScoreAndGo();
        WalkToTheMonitor(out _, static () => []);
        Get<MatchWhistles>().UI_Match_WhistleFirstHalfFinished();
        Assert.Equal(State.Idle, Flow.state);
        Assert.True(Get<CameraModeInputRouter>().InputEnabled);
        Assert.Single(MatchDataTransfer.MatchEvents);
        Wait(5.5f);
        Assert.Equal("HalftimeRoom", SceneManager.Active.Name);
    }

    /// <summary>Neither by hand nor by the clock: the goal would stand unseen.</summary>
    [Theory]
    [InlineData("1", "FirstHalfButton", 44.1f, 60.1f)]
    [InlineData("2", "FinishMatchButton", 90.1f, 107.1f)]
    public void No_half_ends_before_the_review_does(string half, string whistle, float mayEnd, float endsByItself)
    {
        ScoreAndGo(options: ["--half", half]);
        foreach (float minute in (float[])[mayEnd, endsByItself])
        {
            TimerController.Instance!.currentTime = minute * 60f;
            Wait(0.5f);
            Get<FourthOfficialPanelController>().ForceClosePanelImmediate();
            Wait(0.5f);
            Assert.False(IsShown(whistle));
            Assert.Equal(State.WalkingToMonitor, Flow.state);
        }

        WalkToTheMonitor(out _, static () => []);
        Wait(0.5f);
        Press("btnCancelGoal");
        Wait(0.5f);
        Assert.False(TimerController.Instance!.isMatchStarted);
        Assert.Equal((0, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
    }

    /// <summary>The clock ran on past the end of the whole match, which was then paid for at half-time and again at its end.</summary>
    [Theory]
    [InlineData("--league 0", false)]
    [InlineData("--league 0", true)]
    [InlineData("--knockout", false)]
    [InlineData("--knockout", true)]
    public void After_a_call_that_waited_all_evening_a_first_half_ends_and_no_match(string match, bool ballRunsOut)
    {
        Play(match.Split(' '));
        (Flow.minCheck, Flow.maxCheck) = (1f, 1f);
        Wait(3f);
        Get<SecretVARRequestController>().OpenPanel();
        Get<SecretVARRequestController>().PayCoinsAndCallVAR();
        Until(static () => IsShown("ReviewIgnoreButton"), 5f);
        TimerController.Instance!.currentTime = 107.1f * 60f;
        Wait(0.5f);
        Press("ReviewIgnoreButton");
        if (ballRunsOut)
        {
            // Half-time waits for the answer.
            Get<BallDecisionReferee>().SetDecision(DecisionType.ThrowIn);
            Wait(0.5f);
            Press("HomeThrowButton");
        }

        Until(static () => SceneManager.Active.Name == "HalftimeRoom", 10f);
        Assert.Equal(0, RefereeData.Load().matchesPlayed);

        // And the last whistle is forgotten, too.
        RefereeLockerRoom.ApplyPhaseBeforeLoadingMatch();
        Wait(0.1f);
        Load();
        FirstHalfData.HomeTeamGoals++;
        TimerController.Instance!.currentTime = 107.1f * 60f;
        Wait(1f);
        Assert.Equal((true, 1), (IsShown("SignButton"), RefereeData.Load().matchesPlayed));
    }

    [Fact]
    public void The_match_waits_at_the_monitor_too()
    {
        ScoreAndGo();
        WalkToTheMonitor(out _, static () => []);
        SceneManager.Find<PausePage>()!.Open();
        Wait(0.1f);
        float place = Flow.replay.Replay.Position;
        Wait(3f);
        Assert.Equal(place, Flow.replay.Replay.Position);
        Press("PauseGoOnButton");
        Wait(1f);
        Assert.NotEqual(place, Flow.replay.Replay.Position);
        Press("btnApproveGoal");
        Assert.Equal(State.Idle, Flow.state);
    }

    /// <summary>He was outlined when the referee arrived there, and isn't meant any more.</summary>
    [Fact]
    public void Nobody_brings_an_outline_back_from_the_monitor()
    {
        ScoreAndGo();
        Wait(1f);
        Assert.Single(Outlined());
        WalkToTheMonitor(out _, static () => []);
        Press("btnApproveGoal");
        Wait(1f);
        Assert.Equal(Get<RefereeTargetSelector>().CurrentTarget is { } meant ? [meant.Outline!] : [], Outlined());

        static Outline[] Outlined() => [.. SceneManager.FindAll<Outline>().Where(static outline => outline.Enabled)];
    }

    /// <summary>They go on while it is shown, and would treat somebody who isn't there.</summary>
    [Fact]
    public void The_past_is_shown_without_the_medics()
    {
        Play();
        var medics = Get<MedicalTeamController>().medicalTeamRoot.GetAllInChildren<Renderer>(includeInactive: true);
        Assert.NotEmpty(medics);
        Assert.All(medics, static medic => Assert.True(IsSeenBy(Camera.Main!, medic)));
        Assert.All(Get<VARRTMultiCamController>().cameras, camera => Assert.DoesNotContain(medics, medic => IsSeenBy(camera, medic)));

        static bool IsSeenBy(Camera camera, Renderer person) => (camera.CullingMask & (1u << person.Owner.Layer)) != 0;
    }

    /// <summary>A board that went up after the goal is not there in the review, and is held up as long as ever.</summary>
    [Fact]
    public void The_fourth_official_goes_on_where_he_was()
    {
        ScoreAndGo();
        var board = SceneManager.FindByName("BoardPlane", includeInactive: true)!;
        Get<FourthOfficialBoardAnimation>().PlayRaiseBoardSequence(3);
        Wait(6f);
        Assert.True(board.ActiveSelf);
        WalkToTheMonitor(out _, static () => []);
        Wait(25f);
        Assert.False(board.ActiveSelf);
        Press("btnApproveGoal");
        Assert.True(board.ActiveSelf);
        Wait(11f);
        Assert.True(board.ActiveSelf);
        Wait(3f);
        Assert.False(board.ActiveSelf);
    }

    /// <summary>Something else plays a recording with one of those that the review wants to show.</summary>
    [Fact]
    public void He_decides_also_without_a_replay()
    {
        ScoreAndGo();
        var held = new ReplayPlaybackOptions(PlaybackEndBehaviour.StopPlayback);
        using (ReplayManager.BeginPlayback(new ReplayMemoryStorage(), Ball.Owner.Get<ReplayObject>()!, playbackOptions: held))
        {
            WalkToTheMonitor(out _, static () => []);
            Assert.Equal((State.AtMonitor, false), (Flow.state, Flow.replay.IsReady));
            Assert.Contains("already being used", Flow.replay.LastInitError);
            Wait(1f);
        }

        Press("btnCancelGoal");
        Assert.Equal((0, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Until(static () => Ball.Position.Z < -12f, 30f);
        Assert.True(Flow.replay.IsReady && Flow.replay.StartPlaybackLoopFromLastSeconds(5f));
    }

    [Theory]
    [InlineData("en", "DpadRight", "DpadLeft")]
    [InlineData("ar", "DpadLeft", "DpadRight")]
    public void A_key_shows_the_next_picture_and_held_the_whole_recording(string language, string on, string back)
    {
        Texts.Selected = Texts.FindLocale(language)!;
        ScoreAndGo();
        WalkToTheMonitor(out _, static () => []);
        var replay = Flow.replay.Replay;
        Act($"pad:{back},7; wait:0.1");
        Assert.Equal(0f, replay.Position);
        Act($"pad:{on}; wait:0.2; pad:{on}");
        Assert.Equal(2f / 30f, replay.Position * replay.Duration, 0.01f);
        Act($"pad:{on},7; wait:0.1");
        Assert.Equal(1f, replay.Position);
    }

    [Fact]
    public void One_camera_at_a_time_films_the_replay()
    {
        Play();
        Wait(3f);
        var replay = Flow.replay;
        replay.NextCamera(-1);
        Assert.Empty(Filming());
        replay.StartPlaybackLoopFromLastSeconds(2f);
        replay.ApplyCameraIndex();
        Assert.Equal(["Referee camera"], Filming());
        replay.NextCamera(1);
        Assert.Equal(["Ball camera"], Filming());
        Get<VARRTMultiCamController>().SelectCamera3();
        Assert.Equal(["Goal camera"], Filming());
        Flow.StartVarBufferAtMatchStart();
        replay.ApplyCameraIndex();
        Assert.Empty(Filming());
        var free = SceneManager.Find<AIPlayerController>()!.Transform;
        var before = free.Position;
        Until(() => Vector3.Distance(free.Position, before) > 1f, 20f);

        static IEnumerable<string> Filming() =>
            Get<VARRTMultiCamController>().cameras.Where(static camera => camera.Owner.ActiveInHierarchy).Select(static camera => camera.Owner.Name);
    }

    [Fact]
    public void A_replay_shows_the_referee_unless_it_looks_with_his_eyes()
    {
        ScoreAndGo();
        Get<CameraSwitcher>().SetMode(CameraMode.FirstPerson);
        var body = SceneManager.FindByTag("Referee")!.GetInChildren<SkinnedRenderer>()!;
        Wait(0.1f);
        Assert.True(body.ForcedOff);
        WalkToTheMonitor(out _, static () => []);
        Wait(0.1f);
        Assert.False(body.ForcedOff);
        Press("cam5btn");
        Wait(0.1f);
        Assert.True(body.ForcedOff);
        Press("cam1btn");
        Wait(0.1f);
        Assert.False(body.ForcedOff);
        Press("btnApproveGoal");
        Wait(0.1f);
        Assert.True(body.ForcedOff);
    }

    [Fact]
    public void A_camera_that_keeps_its_height_follows_all_the_same()
    {
        Play();
        var ball = new SceneObject("High ball");
        ball.Transform.Position = new Vector3(5f, 30f, -20f);
        var camera = new SceneObject("Camera").Add(new VARCameraFollowTarget { target = ball, lockY = true });
        Wait(0.1f);
        Assert.Equal(new Vector3(5f, 8f, -30f), camera.Transform.Position);
    }

    [Fact]
    public void A_look_is_paid_for_once_and_one_at_a_time()
    {
        Play();
        Wait(3f);
        var request = Get<SecretVARRequestController>();
        request.OpenPanel();
        Assert.True(request.panel.ActiveSelf);
        Wait(0.1f);
        Assert.Equal($"See the last {Flow.replay.Replay.Duration:0} seconds again at the monitor.", request.About.Text);
        Texts.Selected = Texts.FindLocale("de")!;
        Wait(0.02f);
        Assert.StartsWith("Sieh die letzten ", request.About.Text);
        request.PayCoinsAndCallVAR();
        Wait(0.1f);
        Assert.Equal((0, true), (RefereeData.Load().cash, Flow.IsForced));
        request.OpenPanel();
        Assert.False(request.panel.ActiveSelf);
    }

    /// <summary>He paid, and the monitor was empty or the dressing room came first.</summary>
    [Fact]
    public void No_look_is_sold_of_which_nothing_is_left_and_none_for_which_there_is_no_time()
    {
        Play();
        Assert.True(Get<MiniRadialMenu>().Review.IsAvailable!());
        Get<SecretVARRequestController>().OpenPanel();
        Score();
        Wait(0.1f);
        Assert.False(Get<SecretVARRequestController>().panel.ActiveSelf);

        Load();
        Get<MatchWhistles>().UI_Match_WhistleFirstHalfFinished();
        Assert.False(Get<MiniRadialMenu>().Review.IsAvailable!());
    }

    [Fact]
    public void A_look_that_he_asked_for_leaves_play_as_it_was()
    {
        Play();
        (Flow.minCheck, Flow.maxCheck) = (1f, 1f);
        Assert.True(Flow.StartForcedVARReviewRequest());
        Wait(1.5f);
        Press("ReviewGoButton");
        WalkToTheMonitor(out _, static () => []);
        Assert.False(Flow.screen.Approve.Owner.ActiveInHierarchy);
        Press("btnExitVAR");
        Wait(0.5f);
        Assert.False(IsShown("StartMatchButton"));
        Assert.Equal((1, 1, 0), (VarMatchData.calls, VarMatchData.went, VarMatchData.approved));
    }

    /// <summary>
    /// A treatment, a change, a fall, and men on their way off: a replay takes everybody from where he was going, and may be
    /// shown for longer than any of it takes.
    /// </summary>
    [Theory]
    [InlineData(5f)]
    [InlineData(50f)]
    public void What_he_leaves_for_the_monitor_goes_on_afterwards(float look)
    {
        Play("--half", "2");
        Wait(2f);
        (Flow.minCheck, Flow.maxCheck) = (0.1f, 0.1f);
        var teams = Get<TeamAIManager>();
        var plan = teams.substitutions.Plans[0];
        TimerController.Instance!.currentTime = plan.Minute * 60f;
        var players = teams.teamA.Concat(teams.teamB).Where(player => teams.substitutions.Plans.All(other => other.Outgoing != player)).ToArray();
        var (hurt, sentOff, felled, keeper) = (players[0], players[1], players[2], teams.goalkeeperA!);
        hurt.injury.Begin();
        Until(() => hurt.IsSittingInjured && teams.HasPendingSubstitutionApproval, 60f);
        SceneManager.FindByTag("Referee")!.Transform.Position = hurt.Transform.Position + Vector3.UnitX;
        Wait(0.2f);
        Press("InjuryMedicsButton");
        teams.ExecutePendingSubstitutions();
        sentOff.BeginSendOff();
        Flow.StartForcedVARReviewRequest();
        Wait(3f);
        keeper.Get<AIGoalkeeperController>()!.ReactToRedCard(null);
        Wait(0.5f);
        felled.falling.Fall();
        Flow.OnGoVar();
        int warmingUp = SceneManager.FindAll<LoopRunner>().Count(static substitute => substitute.Enabled);
        WalkToTheMonitor(out _, static () => []);
        Wait(look);
        Press("btnExitVAR");
        Assert.True(felled.IsKnockedDown && sentOff.Owner.ActiveInHierarchy && keeper.ActiveInHierarchy);
        Assert.Equal(warmingUp, SceneManager.FindAll<LoopRunner>().Count(static substitute => substitute.Enabled));
        Until(() => plan.State == SubstitutionState.Completed && !sentOff.Owner.ActiveInHierarchy && !keeper.ActiveInHierarchy, 25f);
        Until(() => hurt.InjuryState == AIPlayerController.PlayerInjuryState.WaitingForReentry, 60f);
        Assert.True(MathF.Abs(hurt.Transform.Position.X) > 35f);
    }

    /// <summary>What takes a moment is over when everybody is back; whoever was felled still lies there.</summary>
    [Fact]
    public void Nobody_runs_on_in_the_pose_in_which_a_replay_met_him()
    {
        Play();
        Wait(6f);
        var teams = Get<TeamAIManager>();
        var jumping = teams.teamA[2];
        var felled = teams.teamA.Concat(teams.teamB).First(static player => player.role == AIPlayerController.AIRole.BallCarrier);
        var maker = (teams.teamA.Contains(felled) ? teams.teamB : teams.teamA)[5];
        Assert.True(FoulDirector.Current.TryBegin(maker, felled) && jumping.BeginWallJumpAnimation());
        felled.falling.Fall();
        Wait(0.3f);
        Flow.replay.StartPlaybackLoopFromLastSeconds(3f);
        Wait(4f);
        Flow.replay.StopVARPlaybackAndRestore();
        Wait(0.3f);
        Assert.False(jumping.animator!.CurrentState().Is("WallJump"));
        Assert.True(felled.IsKnockedDown);
    }

    [Fact]
    public void A_throw_in_that_waits_for_a_look_is_not_asked_about_again()
    {
        Play();
        Wait(3f);
        ClearTheWay();
        Throw(new Vector3(33f, 0.4f, -48f), new Vector3(10f, 0f, 0f));
        Until(static () => IsShown("HomeThrowButton"), 5f);
        Press("HomeThrowButton");
        (Flow.minCheck, Flow.maxCheck) = (0f, 0f);
        Assert.True(Flow.StartForcedVARReviewRequest());
        Wait(0.1f);
        Flow.OnGoVar();
        WalkToTheMonitor(out _, static () => []);
        Wait(2f);
        Press("btnExitVAR");
        Wait(3f);
        Assert.False(Get<BallDecisionReferee>().decisionKey);
        Until(static () => Get<TeamAIManager>().CurrentRestartPhase == RestartPhase.Live, 20f);
    }

    /// <summary>They are on their way while a replay shows him elsewhere.</summary>
    [Fact]
    public void The_medics_find_the_man_who_called_them_also_during_a_replay()
    {
        Play();
        Wait(10f);
        var hurt = Get<TeamAIManager>().teamA[3];
        hurt.injury.Begin();
        Until(() => hurt.IsSittingInjured, 20f);
        SceneManager.FindByTag("Referee")!.Transform.Position = hurt.Transform.Position + Vector3.UnitX;
        Wait(0.2f);
        Press("InjuryMedicsButton");
        Flow.replay.StartPlaybackLoopFromLastSeconds(20f);
        var medics = Get<MedicalTeamController>();
        Until(() => medics.State == MedicalTeamController.MedicalTeamState.TreatingPlayer, 40f);
        Flow.replay.StopVARPlaybackAndRestore();
        Assert.True(Vector3.Distance(medics.medicRight.Transform.Position, hurt.Transform.Position) < 2f);
    }

    /// <summary>It flew when the replay began, and is drawn a little ahead then.</summary>
    [Fact]
    public void The_replay_shows_the_ball_where_it_was()
    {
        Play();
        Wait(5f);
        ClearTheWay();
        Throw(new Vector3(0f, 1f, -40f), new Vector3(0f, 5f, 25f));
        Wait(0.4f);
        Flow.replay.StartPlaybackLoopFromLastSeconds(4f);
        Wait(1f);
        Assert.True(Vector3.Distance(Ball.Transform.Children.First(static child => child.Owner.Name == "Ball view").Position, Ball.Position) < 0.01f);
    }

    [Theory]
    [InlineData(4f)]
    [InlineData(0.5f)]
    public void The_replay_shows_the_card_that_he_held_up_and_leaves_none_in_his_hand(float later)
    {
        Play();
        Wait(3f);
        Get<CardDecisions>().gesture!.Show(CardType.Red);
        Wait(later);
        Flow.replay.StartPlaybackLoopFromLastSeconds(later);
        Wait(0.1f);
        Assert.False(IsShown("Card"));
        Wait(0.3f);
        Assert.True(IsShown("Card"));
        Wait(4f);
        Flow.replay.StopVARPlaybackAndRestore();
        Assert.Equal(later < 1f, IsShown("Card"));
        Wait(2f);
        Assert.False(IsShown("Card"));
    }

    /// <summary>In the replay he is where he is going, and needn't walk there any more.</summary>
    [Fact]
    public void A_substitute_whose_red_card_was_withdrawn_comes_back_also_after_a_replay()
    {
        Play();
        var substitute = SceneManager.FindAll<BenchPlayerExit>().First(static player => !player.IsSeated);
        var before = substitute.Transform.Position;
        Wait(1f);
        substitute.ApplyRedCardNow();
        Wait(8f);
        Assert.True(substitute.UndoRedCardAndResumeBench());
        Flow.replay.StartPlaybackLoopFromLastSeconds(20f);
        Wait(6f);
        Flow.replay.StopVARPlaybackAndRestore();
        Wait(0.1f);
        Assert.True(Vector3.Distance(before, substitute.Transform.Position) > 8f);
        Until(() => substitute.Get<LoopRunner>()!.Enabled, 20f);
    }

    private static void Score()
    {
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, 4f), new Vector3(0f, 1f, 22f));
        Wait(0.5f);
        Press("GoalButton");
    }

    /// <summary>A goal that the referee is called for, and he goes, unless he has another answer.</summary>
    private static void ScoreAndGo(string answer = "ReviewGoButton", params string[] options)
    {
        Play(options);
        Flow.callChance = 1f;
        (Flow.minCheck, Flow.maxCheck) = (1f, 1f);
        Wait(8f);
        Score();
        Wait(1.5f);
        Press(answer);
    }

    private static void WalkToTheMonitor(out Vector3[] before, Func<Vector3[]> places)
    {
        SceneManager.FindByTag("Referee")!.Transform.Position = SceneManager.FindByName("Monitor point")!.Transform.Position;
        before = places();
        for (int i = 0; i < 30 && Flow.state != State.AtMonitor; i++)
        {
            before = places();
            Runtime.Step();
        }
    }
}
