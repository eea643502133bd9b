/*
 * Plays a whole match and lets the referee talk in it, pressing the buttons on the screen as a
 * player would. Most tests call Play, then Meet, which puts the referee beside somebody until the
 * detector has him as its target, then press StartDialogueButton and wait until the phase is
 * WaitingForReply. From there they go through what may end or disturb a talk: a reply, silence, a
 * card, a goal, a new scene. What counts afterwards is the phase, the pace in GameTime.Scale, the
 * referee's ratings and which way the other one looks. Until gives each step a limit, and
 * StopForMatchEnding ends a talk that needs no reply.
 */
using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Art.Stadium;
using Whistlemark.Bench;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using Whistlemark.Tests.Refereeing;
using static Whistlemark.Dialogue.MatchDialogueConversationPhase;

namespace Whistlemark.Tests.Dialogue;

/// <summary>Talks in the middle of a match.</summary>
public sealed class ConversationTests : RefereeingTest
{
    /// <summary>
    /// Looked up at each use and never kept, because some tests load another scene on the way.
    /// </summary>
    private static MatchDialogueManager Talk => Get<MatchDialogueManager>();

    /// <summary>
    /// A new array at each reading, so one taken before a reply keeps the old numbers. The order
    /// matters: the tests add the changes in the same order and find Communication at index 1.
    /// </summary>
    private static int[] Ratings
    {
        get
        {
            var stats = Get<RefereeManagementStats>();
            return [stats.Authority, stats.Communication, stats.Respect];
        }
    }

    [Fact]
    public void Everybody_is_known_by_the_same_name_in_both_halves()
    {
        Play();
        Wait(2f);
        var first = Known();
        Assert.Equal(24, first.Count);
        // One state is changed before the second half, so that states made afresh can't pass for
        // the ones remembered.
        first.Values.First().Apply(new MatchDialogueNpcStatDelta(0, 33));
        // Has to be set before the load, which is to bring up the second half.
        TeamSetup.isSecondHalf = true;
        Load();
        Wait(2f);
        Assert.Equal(first, Known());

        // ToDictionary throws when a name comes twice, so this also makes sure that no two people
        // share one.
        static Dictionary<string, MatchDialogueNpcState> Known() =>
            DialogueActor.All.Where(static actor => actor.CanInteract).ToDictionary(static actor => actor.DisplayName, static actor => actor.NpcState!);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_reply_has_its_effect_and_the_match_its_pace_again(int number)
    {
        Play();
        var actor = Meet("awayPlayer9");
        // Ratings and anger are read before the talk begins, as the reply's changes are added to
        // them below.
        var before = Ratings;
        int anger = actor.NpcState!.Anger;
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        Assert.Equal(0.6f, GameTime.Scale);
        // Time for him to turn round, and for the moment to pass in which a press doesn't count as
        // an answer yet.
        Wait(1f);
        Assert.True(LooksAtReferee(actor));
        // The talk picks its own variant, so the test finds out by the id which one it was. First
        // throws if it came from another pool than the one for talks that the referee begins.
        var talk = MatchDialogueSettings.Load().FindGeneralPool(DialogueActorRole.FieldPlayer, MatchDialogueInitiationMode.Manual)!
            .Variants.First(variant => variant.DialogueId == actor.NpcState.LastDialogueId);
        Press($"DialogueOption{number}Button");
        Wait(0.1f);
        // Buttons count from 1 and replies from 0: DialogueOption4Button gives Replies[3].
        var reply = talk.Opening.Replies[number - 1];
        var change = reply.StatDelta;
        // The whole change must arrive. A rating that stopped at some limit on the way would fail
        // here.
        Assert.Equal([before[0] + change.authorityDelta, before[1] + change.communicationDelta, before[2] + change.respectDelta], Ratings);
        Assert.Equal(anger + reply.NpcStatDelta.angerDelta, actor.NpcState.Anger);
        // Press gives false when a button can't be pressed: one reply is all that a question
        // takes.
        Assert.False(Find("DialogueOption2Button").Press());
        Until(() => Talk.ConversationPhase == Idle, 8f);
        Assert.Equal(1f, GameTime.Scale);
    }

    [Fact]
    public void A_press_that_comes_with_the_question_doesnt_answer_it()
    {
        Play();
        Meet("awayPlayer9");
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // Comes in the very step in which the question is first seen, and so must have no effect.
        // The same press 0.3 seconds later counts.
        Press("DialogueOption1Button");
        Wait(0.3f);
        Assert.Equal(WaitingForReply, Talk.ConversationPhase);
        Press("DialogueOption1Button");
        Wait(0.1f);
        Assert.Equal(ShowingReplyResult, Talk.ConversationPhase);
    }

    /// <summary>A call to the monitor waits for its answer, and the talk for the call: whoever has no mouse must get out of there.</summary>
    [Fact]
    public void A_call_in_the_middle_of_a_talk_is_answered_with_the_keys()
    {
        Play();
        Meet("awayPlayer9");
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        var review = Get<VARFlowManager>();
        (review.minCheck, review.maxCheck) = (0.5f, 0.5f);
        Assert.True(review.StartForcedVARReviewRequest());
        Until(() => IsShown("ReviewCall"), 3f);
        Wait(0.5f);
        // Keys only, no button: afterwards the review must be over and the talk must have its
        // reply.
        Act("key:E; wait:0.3; key:1");
        Assert.False(review.IsVARBusy);
        Until(() => Talk.ConversationPhase == ShowingReplyResult, 1f);
    }

    [Fact]
    public void Silence_is_an_answer_after_twenty_real_seconds()
    {
        Play();
        var actor = Meet("awayPlayer9");
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // Taken from the real clock, because the talk slows the game: at a scale of 0.6, twenty
        // real seconds are only twelve of the game's.
        double asked = GameTime.RealNow;
        Until(() => Talk.ConversationPhase == EndingConversation, 30f);
        // The lower limit is a little under twenty, since the clock is read only after the step
        // that brought the question.
        Assert.InRange(GameTime.RealNow - asked, 19.9, 40);
        Assert.Equal(1, actor.NpcState!.IgnoredCount);
        Assert.True(Ratings[1] < 70);
        Until(() => GameTime.Scale == 1f, 5f);
    }

    [Fact]
    public void Whoever_leaves_in_the_middle_of_a_word_ends_the_talk()
    {
        Play();
        var actor = Meet("awayPlayer9");
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // He vanishes without any call to the talk, which has to notice by itself and give the
        // match its pace back.
        actor.Owner.SetActive(false);
        Wait(0.1f);
        Assert.Equal((Idle, 1f), (Talk.ConversationPhase, GameTime.Scale));

        Meet("awayPlayer8");
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // The scale is static and outlives the scene, so a talk that didn't clean up would leave
        // the next scene slow.
        SceneManager.Load("Empty");
        Wait(0.1f);
        Assert.Equal(1f, GameTime.Scale);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_waits_for_an_answer_on_his_way_off(bool isSentOff)
    {
        Play();
        var player = Meet("awayPlayer9").Get<AIPlayerController>()!;
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // Both ways off must break off the talk within 0.1 seconds, without a reply and without
        // waiting for silence to count.
        if (isSentOff) player.BeginSendOff();
        else player.ExitForSubstitution();
        Wait(0.1f);
        Assert.Equal((Idle, 1f), (Talk.ConversationPhase, GameTime.Scale));
    }

    /// <summary>He ran on with his back to the referee as long as they talked.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_something_else_to_do_listens_as_soon_as_he_can(bool isBooked)
    {
        Play();
        var actor = Meet("awayPlayer9");
        var player = actor.Get<AIPlayerController>()!;
        // Booked by nothing but the colour of his label, or else thrown to the ground.
        if (isBooked) player.soccerNameLabel!.Colour = AIPlayerController.kYellowLabel;
        else player.falling.Fall();
        Wait(0.5f);
        TalkTo(actor);
        // A booked man has to listen almost at once; one who fell may first get up, hence the ten
        // seconds.
        Until(() => player.IsTalking, isBooked ? 0.1f : 10f);
        Wait(1f);
        Assert.Equal(WaitingForReply, Talk.ConversationPhase);
        Assert.True(LooksAtReferee(actor));
    }

    [Fact]
    public void After_the_last_whistle_nobody_begins_a_talk_that_the_dressing_room_cuts_short()
    {
        Play();
        var coach = SceneManager.FindByName("coachHome")!;
        Wait(1.2f);
        Stand(coach);
        // The button has to be seen first, or the last check would also pass with nobody near
        // enough to talk to.
        Until(static () => IsShown("StartDialogueButton"), 1f);
        Get<MatchWhistles>().UI_Match_WhistleFirstHalfFinished();
        Wait(0.5f);
        Assert.False(IsShown("StartDialogueButton"));
    }

    /// <summary>He asked why, and walked off while the referee answered his back.</summary>
    [Theory]
    [InlineData("awayPlayer9", 4f)]
    [InlineData("coachAway", 12f)]
    public void Who_was_sent_off_stops_for_a_word_and_then_leaves(string name, float later)
    {
        Play();
        Wait(1.2f);
        var actor = SceneManager.FindByName(name)!.Get<DialogueActor>()!;
        // No card is shown and no foul called: the red label alone has to send him off, player or
        // coach.
        actor.Owner.Child(TeamSetup.LabelName)!.Get<ITextLabel>()!.Colour = AIPlayerController.RedCard;
        // By now he is to be on his way; the coach gets longer for it than the player.
        Wait(later);
        TalkTo(actor);
        Wait(2f);
        // Taken after two seconds, when he may have stopped and turned, and compared exactly a
        // second later: he mustn't move at all while he waits for the reply.
        var place = actor.Transform.Position;
        Assert.True(LooksAtReferee(actor));
        Wait(1f);
        Assert.Equal((WaitingForReply, place), (Talk.ConversationPhase, actor.Transform.Position));
        // Ends the talk with no reply, after which he has to go on and disappear by himself.
        Talk.StopForMatchEnding();
        Until(() => !actor.Owner.ActiveInHierarchy, 45f);
    }

    [Fact]
    public void Who_waits_for_the_kick_off_looks_at_the_referee_while_they_talk()
    {
        Play();
        SceneManager.Load("Divere");
        // The new scene gets one step before the kit check is passed.
        Runtime.Step();
        MatchDay.PassKitCheck();
        Wait(8f);
        var actor = Meet("homePlayer2");
        // So far off that he needn't move.
        SceneManager.FindByTag("Referee")!.Transform.SetPose(actor.Transform.Position - new Vector3(0f, 0f, 1.75f), Quaternion.Identity);
        Press("StartDialogueButton");
        Wait(3f);
        Assert.Equal(WaitingForReply, Talk.ConversationPhase);
        Assert.True(LooksAtReferee(actor));
    }

    /// <summary>He crept off to the scorers' dance, with his back to the referee.</summary>
    [Fact]
    public void Who_talks_with_the_referee_when_his_team_scores_stays_with_him()
    {
        Play();
        var actor = Meet("homePlayer9");
        Throw(actor.Transform.Position + Vector3.UnitY, Vector3.Zero);
        Press("StartDialogueButton");
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // Starts the dance directly, so that no goal has to be scored while the talk is open.
        Get<TeamAIManager>().TriggerTeamCelebration(TeamAIManager.TeamSide.A);
        Wait(4f);
        Assert.Equal(WaitingForReply, Talk.ConversationPhase);
        // He must not only be in the talk still but stand, with no movement left over from the
        // dance.
        Assert.Equal(Vector3.Zero, actor.Get<AIPlayerController>()!.Locomotion);
    }

    [Fact]
    public void After_a_foul_each_team_sends_one_man_until_the_kick_is_taken()
    {
        Play();
        Wait(3f);
        Press("FoulButton");
        Wait(0.3f);
        Press("FoulHomeButton");
        // The real clock again, for the pause between the call and the first complaint.
        double called = GameTime.RealNow;
        Until(() => Callers().Count == 1, 3f);
        Assert.InRange(GameTime.RealNow - called, 0.74, 1);
        // The foul is called against one team with FoulHomeButton, and it is a man of Away who has
        // to come first.
        Assert.Equal(MatchDialogueLogicalTeam.Away, Callers()[0].Identity.LogicalTeam);
        Wait(1f);
        // Sorted, so it doesn't matter who called first. Two from the same team, or a third
        // caller, would fail.
        Assert.Equal([MatchDialogueLogicalTeam.Home, MatchDialogueLogicalTeam.Away], Callers().Select(static actor => actor.Identity.LogicalTeam).Order());

        Stand(Callers()[0].Owner);
        Wait(0.3f);
        // Standing before one caller may bring the other into reach, so the test goes on with
        // whomever the detector took.
        var caller = Get<DialogueTargetDetector>().CurrentTarget;
        Assert.Contains(caller, Callers());
        Press("StartDialogueButton");
        Assert.Same(caller, Talk.ActiveActor);
        // The talk has to be about the foul, not one of the general ones that anybody may have.
        Assert.Equal(MatchDialogueEventType.FoulAwarded, Talk.LastContextRoute.Event?.EventType);
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        // What the other one calls would lie on the face of the first.
        var call = Assert.Single(SceneManager.FindAll<DialogueWorldBubbleView>());
        // Each layer is one bit of the mask: for layer 5, 1u << 5 is 32, and the mask must not
        // contain it. So the talk's camera doesn't draw the bubble, though it is still in the
        // scene.
        Assert.Equal(0u, Get<ConversationCamera>().Get<Camera>()!.CullingMask & (1u << call.Owner.Layer));
        Talk.StopForMatchEnding();

        Press("StartFoulPanelWhistle");
        // The callers may stay as long as the restart takes; only when the phase is Live must they
        // all be silent.
        Until(static () => Get<TeamAIManager>().CurrentRestartPhase == TeamAIManager.RestartPhase.Live, 40f);
        Wait(0.1f);
        Assert.Empty(Callers());
    }

    /// <summary>Of equals, the nearest one may stand behind the referee, who would never know that he was called.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(-1f)]
    public void After_a_goal_those_call_whom_the_referee_sees(float way)
    {
        Play();
        Wait(1.2f);
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        // Turns him along +Z or -Z, so that the players on either side of him get their turn at
        // being behind his back.
        referee.Rotation = Rotations.Look(Vector3.UnitZ * way);
        // Goes straight into the store, so that nobody has to score and the players stay where
        // they are.
        MatchDialogueEventContextStore.RecordEvent(MatchDialogueEventType.GoalAllowed, MatchDialogueLogicalTeam.Home, MatchDialogueLogicalTeam.Away);
        Until(() => Callers().Count == 2, 2f);
        // Multiplying by way makes "before him" positive in both cases: with way -1, a caller 5
        // metres towards -Z gives -5 * -1 = 5.
        Assert.All(Callers(), actor => Assert.True((actor.Transform.Position.Z - referee.Position.Z) * way > 0f));
    }

    /// <summary>A hand that he had just pointed with hung before the other's face, torn off at the wrist.</summary>
    [Fact]
    public void The_referee_isnt_in_the_picture_of_a_talk()
    {
        Play();
        var body = SceneManager.FindByTag("Referee")!.GetInChildren<SkinnedRenderer>()!;
        // His body is looked up before this, so that the same renderer is watched during the talk
        // and after it, when it has to come back.
        TalkTo(Meet("awayPlayer5"));
        Wait(1f);
        Assert.True(body.ForcedOff);
        Talk.StopForMatchEnding();
        Wait(0.5f);
        Assert.False(body.ForcedOff);
    }

    /// <summary>The picture jumped to another lens before the camera moved. From above it flew through the stands, with nobody in the picture.</summary>
    [Fact]
    public void The_picture_of_a_talk_begins_as_the_one_before_or_where_it_stays()
    {
        Play();
        var actor = Meet("awayPlayer5");
        var camera = Get<ConversationCamera>().Get<Camera>()!;
        TalkTo(actor);
        Until(() => camera.IsActiveAndEnabled, 2f);
        // Until stops at the first step in which the camera is on, so this is the lens that the
        // talk begins with.
        Assert.Equal(Get<CameraSwitcher>().CurrentCamera!.FieldOfView, camera.FieldOfView);
        Talk.StopForMatchEnding();

        // From the high camera there is to be no flight: the talk's camera must be within 3 metres
        // of him as soon as it is on.
        Get<CameraSwitcher>().SetMode(CameraMode.BroadcastTV);
        Wait(0.5f);
        TalkTo(actor);
        Until(() => camera.IsActiveAndEnabled, 2f);
        Assert.InRange(Vector3.Distance(camera.Transform.Position, actor.Transform.Position), 0f, 3f);
    }

    /// <summary>The camera went to the face of somebody on the ground, and so into it, or saw his back, like that of who limped.</summary>
    [Theory]
    [InlineData(AIPlayerController.PlayerInjuryState.SittingInjured)]
    [InlineData(AIPlayerController.PlayerInjuryState.WalkingInjured)]
    public void Who_is_hurt_turns_round_to_the_referee(AIPlayerController.PlayerInjuryState state)
    {
        Play();
        var actor = Meet("awayPlayer5");
        var player = actor.Get<AIPlayerController>()!;
        player.injury.Begin();
        Until(() => player.IsSittingInjured, 10f);
        // Somebody who is to be seen sitting stays down; for the other state he has to get up
        // first.
        if (state != player.InjuryState) player.injury.GetUp();
        Until(() => player.InjuryState == state, 10f);
        // A metre behind his back, so he can look at the referee only if he turns round.
        SceneManager.FindByTag("Referee")!.Transform.Position = player.Transform.Position - player.Transform.Forward;
        TalkTo(actor);
        Wait(1f);
        // The height of a standing man's face, even when the other one sits on the grass.
        Assert.InRange(Get<ConversationCamera>().Transform.Position.Y, 1f, 2f);
        Assert.True(LooksAtReferee(actor));
    }

    /// <summary>The talk counted as part of his way, and he waited for the referee's sign before he was off the pitch.</summary>
    [Fact]
    public void Who_limps_off_gets_to_the_touchline_also_after_a_talk()
    {
        Play();
        var actor = Meet("awayPlayer5");
        var player = actor.Get<AIPlayerController>()!;
        // In the centre he has the longest way to either touchline, so the talk surely falls into
        // it.
        player.SafeWarp(Pitch.Centre);
        player.injury.Begin();
        Until(() => player.IsSittingInjured, 10f);
        player.injury.CallMedics();
        player.injury.LeaveField(null, null);
        Until(() => player.InjuryState == AIPlayerController.PlayerInjuryState.LeavingFieldInjured, 10f);
        TalkTo(actor);
        // Nobody answers or stops this talk, so the 90 seconds have to hold the silence as well as
        // the way.
        Until(() => player.InjuryState == AIPlayerController.PlayerInjuryState.WaitingForReentry, 90f);
        // The absolute value allows either touchline. A man who stopped for good where he was
        // spoken to would be much nearer the middle.
        Assert.InRange(MathF.Abs(player.Transform.Position.X), 35f, 37f);
    }

    [Fact]
    public void Whoever_is_outlined_is_the_one_to_talk_to()
    {
        Play();
        var detector = Get<DialogueTargetDetector>();
        int compared = 0;
        // Ten players, six times over: i = 0 gives awayPlayer2, i = 9 awayPlayer11 and i = 10
        // awayPlayer2 again.
        for (int i = 0; i < 60; i++)
        {
            // Amid a few people, a little to the side of one of them.
            var root = SceneManager.FindByName($"awayPlayer{2 + i % 10}")!;
            SceneManager.FindByTag("Referee")!.Transform.SetPose(root.Transform.Position + new Vector3(1.5f, 0f, -2f), Quaternion.Identity);
            Wait(0.4f);
            var outlined = Get<RefereeTargetSelector>().CurrentTarget?.RootObject;
            // Those who call come before the one who is outlined, so a round with a caller proves
            // nothing; nor does one in which nobody is outlined who could talk.
            if (Callers().Count > 0 || outlined?.Get<DialogueActor>() is not { CanInteract: true } actor) continue;
            // People move between the two choices, so the last metre before the limit is left out.
            if (Vector3.Distance(actor.Transform.Position, detector.referee.Transform.Position) > detector.interactionDistance - 1f) continue;
            compared++;
            // Otherwise the detector might hold on to the one it had before, instead of choosing
            // now.
            detector.ReleaseLock();
            Assert.Same(actor, detector.CurrentTarget);
        }

        // Rounds may be skipped above; with fewer than 21 left, the comparison would say too
        // little.
        Assert.True(compared > 20);
    }

    [Fact]
    public void Nobody_is_offered_a_talk_in_place_of_an_outlined_man_who_is_too_far_away()
    {
        Play();
        var outlined = SceneManager.FindByName("awayPlayer10")!;
        var near = Meet("awayPlayer5");
        var detector = Get<DialogueTargetDetector>();
        // Decides who counts as outlined, in place of the real selector: first the man far off,
        // then the one close by.
        detector.Marked = () => outlined;
        // A caller also ends the wait, since he may be a target whoever is outlined; the next line
        // then fails with the true reason.
        Until(() => detector.CurrentTarget is null || Callers().Count > 0, 1f);
        Assert.Empty(Callers());
        Wait(0.1f);
        Assert.False(Talk.ui.StartButton.Owner.ActiveSelf);
        // The same man in the same place is taken once he is the outlined one, so it wasn't for
        // his own sake that he was passed over.
        detector.Marked = () => near.Owner;
        Until(() => detector.CurrentTarget == near, 1f);
    }

    [Fact]
    public void Somebody_can_be_called_from_afar_and_says_what_is_given_unless_more_has_happened()
    {
        Play();
        Wait(1.2f);
        var actor = SceneManager.FindByName("awayPlayer10")!.Get<DialogueActor>()!;
        var given = MatchDialogueSettings.Load().FindGeneralPool(DialogueActorRole.FieldPlayer, MatchDialogueInitiationMode.Manual)!.Variants[^1];
        Talk.StartDialogue(actor, given);
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        Assert.Equal((actor, given.DialogueId), (Talk.ActiveActor, actor.NpcState!.LastDialogueId));
        // While a talk is open, a second one is turned down and the first goes on undisturbed.
        Talk.StartDialogue(SceneManager.FindByName("awayPlayer9")!.Get<DialogueActor>(), given);
        Assert.Same(actor, Talk.ActiveActor);
        Talk.StopForMatchEnding();

        MatchDialogueEventContextStore.RecordEvent(MatchDialogueEventType.GoalAllowed, MatchDialogueLogicalTeam.Home, MatchDialogueLogicalTeam.Away);
        // The same wish as before, but now a goal is remembered, and that decides what he says.
        Talk.StartDialogue(actor, given);
        Until(() => Talk.ConversationPhase == WaitingForReply, 2f);
        Assert.NotEqual(given.DialogueId, actor.NpcState.LastDialogueId);
        Assert.Equal(MatchDialogueEventType.GoalAllowed, Talk.LastContextRoute.Event?.EventType);
    }

    [Fact]
    public void Who_is_put_first_is_meant_before_those_who_call_until_his_time_is_up()
    {
        Play();
        var near = Meet("awayPlayer9");
        var detector = Get<DialogueTargetDetector>();
        var chosen = SceneManager.FindByName("awayPlayer10")!.Get<DialogueActor>()!;
        // Set by hand, so that there is a caller for the chosen one to be put before.
        near.IsActivelySpeaking = true;
        detector.SetPriorityTarget(chosen, duration: 1f, maximumDistance: 200f);
        Assert.Same(chosen, detector.CurrentTarget);
        Wait(0.8f);
        Assert.Same(chosen, detector.CurrentTarget);
        Stand(near.Owner);
        // 0.8 and 0.4 seconds make 1.2, more than the one second given, so the caller has his turn
        // again.
        Wait(0.4f);
        Assert.Same(near, detector.CurrentTarget);

        // Time enough but no distance at all: being put first doesn't help somebody who is out of
        // reach.
        detector.SetPriorityTarget(chosen, duration: 5f, maximumDistance: 0f);
        Stand(near.Owner);
        Wait(0.4f);
        Assert.Same(near, detector.CurrentTarget);
    }

    [Fact]
    public void A_coach_can_be_spoken_to_although_a_substitute_behind_him_is_outlined()
    {
        Play();
        Wait(1.2f);
        var coach = SceneManager.FindByName("coachHome")!;
        var ahead = coach.Transform.Forward.Flat().NormalizedOrZero();
        SceneManager.FindByTag("Referee")!.Transform.SetPose(coach.Transform.Position + ahead * 1.75f, Rotations.Look(-ahead));
        // Somebody else is outlined, which keeps a player from being offered; a coach right before
        // the referee has to be taken all the same.
        Get<DialogueTargetDetector>().Marked = static () => SceneManager.FindByName("benchHomePlayer3");
        Wait(0.4f);
        Assert.Same(coach, Get<DialogueTargetDetector>().CurrentTarget?.Owner);
    }

    [Fact]
    public void A_coach_who_was_aside_when_he_was_spoken_to_goes_back_to_his_place()
    {
        Play();
        var coach = SceneManager.FindByName("coachHome")!;
        var home = coach.Transform.Position;
        // Puts him a step aside after his place was noted, so that going home and staying where he
        // was spoken to can be told apart.
        coach.Transform.Position += coach.Transform.Right;
        var partner = coach.Get<IDialoguePartner>()!;
        Assert.True(partner.BeginDialogueInteraction(SceneManager.FindByTag("Referee"), home, 0f));
        Wait(1f);
        partner.EndDialogueInteraction();
        Wait(4f);
        Assert.True(Vector3.Distance(coach.Transform.Position, home) < 0.1f);
    }

    /// <summary>
    /// The dot product of two unit vectors is the cosine of the angle between them: over 0.9 means
    /// less than about 26 degrees off. If both stand on the same spot, the direction is zero and
    /// the answer is no.
    /// </summary>
    private static bool LooksAtReferee(DialogueActor actor) => Vector3.Dot(actor.Transform.Forward,
        (Get<DialogueTargetDetector>().referee.Transform.Position - actor.Transform.Position).NormalizedOrZero()) > 0.9f;

    /// <summary>
    /// Counted anew at each call, so two calls with a wait between them may differ.
    /// </summary>
    private static List<DialogueActor> Callers() => [.. DialogueActor.All.Where(static actor => actor.IsActivelySpeaking)];

    /// <summary>
    /// Leaves the referee a metre from the person and gives back his actor. The check at the end
    /// stops a test here when he never became the target, rather than at a button that isn't there.
    /// </summary>
    private static DialogueActor Meet(string person)
    {
        var root = SceneManager.FindByName(person)!;
        Wait(1.2f);
        // People walk on, so the referee is put beside him again every 0.1 seconds, up to 60
        // times.
        for (int i = 0; i < 60 && Get<DialogueTargetDetector>().CurrentTarget?.Owner != root; i++)
        {
            Stand(root);
            Wait(0.1f);
        }

        Assert.Same(root, Get<DialogueTargetDetector>().CurrentTarget?.Owner);
        return root.Get<DialogueActor>()!;
    }

    /// <summary>
    /// Always on the -Z side, whichever way the person faces, so the referee may well stand behind
    /// his back.
    /// </summary>
    private static void Stand(SceneObject before) =>
        SceneManager.FindByTag("Referee")!.Transform.SetPose(before.Transform.Position + new Vector3(0f, 0f, -1f), Quaternion.Identity);
}
