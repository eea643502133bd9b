/*
 * Plays matches and checks what cards and missing players do to the people on the pitch, the card
 * allowance, the score and the saved profile. A test usually calls Play, picks a person with Aim,
 * calls a handler of CardDecisions, lets time run with Wait or Until and then reads the outcome.
 * Aim has to come before the card, because the handlers are not told whom they are for. Scores,
 * events and bookings sit in static classes and outlive a Load. In a second half the clubs have
 * changed bodies, so homePlayer objects then belong to the away club.
 */
using Whistlemark.Art.Stadium;
using Whistlemark.Benches;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Profile;
using Whistlemark.Refereeing;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Tests.Refereeing;

public sealed class CardTests : RefereeingTest
{
    /// <summary>
    /// Looked up at every use, so that after a Load it is the one of the new scene.
    /// </summary>
    private CardDecisions Cards => Get<CardDecisions>();

    [Fact]
    public void A_forfeit_is_three_nil_even_with_a_goal_to_judge()
    {
        Play();
        ClearTheWay();
        Throw(new System.Numerics.Vector3(2f, 0.6f, 3f), new System.Numerics.Vector3(0f, 1f, 18f));
        // The forfeit has to fall while this question is still open: the goal may neither be added
        // to the score nor hold up the end.
        Until(static () => IsShown("GoalButton"), 3f);
        // Five of eleven go, which leaves six. That is too few to play on.
        for (int i = 7; i <= 11; i++) SceneManager.FindByName($"awayPlayer{i}")!.SetActive(false);
        Until(static () => MatchEndManager.isMatchEnded, 5f);
        Assert.Equal((3, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
    }

    [Fact]
    public void A_second_yellow_sends_off_and_can_be_taken_back()
    {
        Play();
        var target = Aim("homePlayer8");
        Cards.UI_GiveYellowCard();
        Cards.UI_GiveYellowCard();
        Wait(1f);
        Assert.True(target.AIPlayer!.IsSendOffLocked);
        // With the sending-off in force there is no further yellow to give him.
        Assert.False(Get<MiniRadialMenu>().Yellow.IsAvailable!());
        var allowance = Get<CardAllowance>();
        // The sending-off came from two yellows, so it costs two of those and no red.
        Assert.Equal((2, 0), (allowance.UsedOf(CardType.Yellow), allowance.UsedOf(CardType.Red)));

        Aim("homePlayer8");
        Cards.UI_UndoRedCard();
        Wait(1f);
        Assert.False(target.AIPlayer.IsSendOffLocked);
        Assert.True(Get<MiniRadialMenu>().Yellow.IsAvailable!());
        // Only the second yellow is undone. He goes on as a booked player, with the label of the
        // first.
        Assert.Equal(AIPlayerController.kYellowLabel, target.SoccerNameLabel.Colour);
        // What was used comes back, and not a red one in its place.
        Assert.Equal((1, 0), (allowance.UsedOf(CardType.Yellow), allowance.UsedOf(CardType.Red)));
        // The log only grows: a withdrawal is a fourth entry and doesn't remove the red that it
        // cancels.
        Assert.Equal([MatchEventType.YellowCard, MatchEventType.YellowCard, MatchEventType.RedCard, MatchEventType.RedCardWithdrawn],
            MatchDataTransfer.MatchEvents.Select(static logged => logged.EventType));
    }

    [Fact]
    public void Whoever_stands_before_the_referee_sees_the_face_of_the_card_and_not_its_edge()
    {
        Play();
        Aim("homePlayer8");
        Cards.UI_GiveYellowCard();
        Wait(0.8f);
        var card = SceneManager.FindByName("Card")!.Transform;
        // The card's Right axis stands square to its face. Along the referee's line of sight it
        // gives a dot product near 1 or -1, and either side of the card will do. 0.9 allows about
        // 26 degrees.
        Assert.True(MathF.Abs(System.Numerics.Vector3.Dot(card.Right, SceneManager.FindByTag("Referee")!.Transform.Forward)) > 0.9f);
    }

    [Fact]
    public void Who_is_sent_off_tells_it_to_the_referee_and_not_to_the_ball()
    {
        Play();
        Aim("homePlayer8");
        Cards.UI_GiveRedCard();
        Wait(0.8f);
        var body = SceneManager.FindByName("homePlayer8")!.GetInChildren<Engine.Animation.Animator>()!.Transform;
        var way = SceneManager.FindByTag("Referee")!.Transform.Position - body.Position;
        // Height is taken out of the direction, so only the turn on the ground counts, again to
        // within about 26 degrees.
        Assert.True(System.Numerics.Vector3.Dot(body.Forward, System.Numerics.Vector3.Normalize(way with { Y = 0f })) > 0.9f);
    }

    [Fact]
    public void Who_is_sent_off_at_a_run_stops_for_his_protest()
    {
        Play();
        Wait(3f);
        // The fastest man at this moment, so that the protest has to break into a run.
        var player = SceneManager.FindAll<AIPlayerController>().MaxBy(static player => player.Locomotion.Length())!;
        // No card is given through CardDecisions here: the label's colour alone has to make the
        // player react.
        player.soccerNameLabel!.Colour = AIPlayerController.RedCard;
        Wait(1.5f);
        Assert.True(player.animator!.CurrentState().Is("Angry"));
    }

    [Fact]
    public void Nobody_complains_of_a_card_that_was_taken_back()
    {
        Play();
        var actor = Aim("homePlayer8").RootObject.Get<DialogueActor>()!;
        Cards.UI_GiveRedCard();
        // He must already be talking, because the button has to cut him short and not merely keep
        // him from starting.
        Until(() => actor.IsActivelySpeaking, 2f);
        Press("TakeCardBackButton");
        Wait(0.1f);
        Assert.DoesNotContain(DialogueActor.All, static actor => actor.IsActivelySpeaking);
        Wait(2f);
        // Looks again later, in case a complaint was still waiting for its turn.
        Assert.False(actor.IsActivelySpeaking);
    }

    [Fact]
    public void Cards_follow_their_owners_into_the_next_half_and_spare_their_namesakes()
    {
        Play();
        var sentOff = Aim("homePlayer8");
        Cards.UI_GiveRedCard();
        Aim("awayPlayer5");
        Cards.UI_GiveYellowCard();
        string name = sentOff.DisplayName;
        TeamSetup.isSecondHalf = true;
        Load();

        // The club plays to the other goal now, in other bodies.
        Assert.False(IsShown("awayPlayer8"));
        // The home club now plays in the awayPlayer bodies, so its missing number 8 is
        // awayPlayer8. This homePlayer8 is an opponent with the same number and has to stay.
        Assert.True(IsShown("homePlayer8"));
        Assert.Equal(AIPlayerController.kYellowLabel, LabelOf("homePlayer5").Colour);
        // What he thinks of it he has said in the first half.
        var body = SceneManager.FindByName("homePlayer5")!.Get<AIPlayerController>()!.animator!;
        // A weight of zero means that the reaction to the yellow isn't played a second time.
        Assert.Equal(0f, body.GetLayerWeight(body.LayerIndex("Yellow React Upper Body")));
        Assert.Equal([name], FirstHalfData.RedCards);
        // Gives the opponent the very name of the man who was sent off. His first yellow must not
        // be taken for a card to the other, nor put the name on the list again.
        LabelOf("homePlayer8").Text = name;
        Aim("homePlayer8");
        Cards.UI_GiveYellowCard();
        Assert.Equal([name], FirstHalfData.RedCards);

        // What is written down later needs no new half to count.
        CardBook.SendOff(SceneManager.FindByName("homePlayer9")!.Get<AIPlayerController>()!, "Late", CardBook.Dismissal.Red);
        // Applies a dismissal that was entered after the half had loaded, without another Load.
        Get<SecondHalfCardApplier>().ForceApplyNow();
        Assert.False(IsShown("homePlayer9"));
    }

    [Fact]
    public void An_empty_pocket_is_filled_for_coins_for_this_half()
    {
        Play();
        var profile = RefereeData.Load();
        profile.cash = 1200;
        profile.Save();
        // Players 2 and 3 use up the two red cards of a half.
        for (int i = 2; i < 4; i++)
        {
            Aim($"homePlayer{i}");
            Cards.UI_GiveRedCard();
        }

        Aim("homePlayer4");
        Cards.UI_GiveRedCard();
        Wait(0.6f);
        // The third red is not given but opens the popup, so the count stays at two.
        Assert.Equal(2, FirstHalfData.RedCards.Count);
        Press("CardLimitBuyButton");
        // The purchase costs 1000 of the 1200 coins.
        Assert.Equal(200, RefereeData.Load().cash);
        Assert.False(IsShown("CardLimitPopup"));
        // Buying doesn't show the card by itself. It has to be given again, still to homePlayer4.
        Cards.UI_GiveRedCard();
        Assert.Equal(3, FirstHalfData.RedCards.Count);

        TeamSetup.isSecondHalf = true;
        Load();
        // The card that was bought is gone in the next half, and the limits are four and two
        // again.
        Assert.Equal((4, 2), (Get<CardAllowance>().LimitOf(CardType.Yellow), Get<CardAllowance>().LimitOf(CardType.Red)));
    }

    /// <summary>
    /// The same bodies are emptied in both cases, but in the second half they belong to the home
    /// club, so the three goals go the other way.
    /// </summary>
    [Theory]
    [InlineData("1", "away", 3, 0)]
    [InlineData("2", "away", 0, 3)]
    public void Six_men_lose_by_three_goals_and_once(string half, string side, int home, int away)
    {
        Play("--half", half);
        // A goal that was scored must be overwritten and not added to: in the second case the home
        // side falls from 1 to 0.
        FirstHalfData.HomeTeamGoals = 1;
        for (int i = 2; i < 7; i++) SceneManager.FindByName($"{side}Player{i}")!.SetActive(false);
        Wait(3f);
        Assert.Equal((home, away), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Assert.False(TimerController.Instance!.isMatchStarted);
        // The team stays short of men for the whole wait, yet the match is booked only once.
        Assert.Equal(1, RefereeData.Load().matchesPlayed);
    }

    /// <summary>While he talks he hasn't turned to go yet.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_coach_is_forgiven_like_anyone(bool talks)
    {
        Play();
        var target = Aim("coachHome");
        var referee = SceneManager.FindByTag("Referee")!;
        if (talks) Assert.True(target.Coach!.BeginDialogueInteraction(referee, referee.Transform.Position, 3f));
        Cards.UI_GiveRedCard();
        Wait(0.5f);
        Cards.TakeBack(target);
        target.Coach!.EndDialogueInteraction();
        // Long enough for a departure that was only put off by the talk to show itself.
        Wait(15f);
        Assert.Equal((false, Colour.White, true), (CardBook.Of(target.Coach).IsSentOff, target.SoccerNameLabel.Colour, target.RootObject.ActiveSelf));
    }

    /// <summary>
    /// A player, a substitute and a coach, who start from different places and have to end in the
    /// same tunnel.
    /// </summary>
    [Theory]
    [InlineData("homePlayer8")]
    [InlineData("benchHomePlayer3")]
    [InlineData("coachHome")]
    public void Who_is_sent_off_goes_through_the_tunnel_and_doesnt_vanish_before_it(string person)
    {
        Play();
        var root = Aim(person).RootObject;
        Cards.UI_GiveRedCard();
        Until(() => !root.ActiveSelf, 60f);
        // An inactive object keeps its last position, so this is the spot where he vanished: past
        // the tunnel's mouth by more than its depth.
        Assert.True(root.Transform.Position.X > PitchsidePart.TunnelX + Pitchside.TunnelDepth);
    }

    [Fact]
    public void A_substitute_who_is_sent_off_passes_before_the_knees_of_the_others()
    {
        Play();
        var root = SceneManager.FindByName("benchHomePlayer1")!;
        var others = new[] { "benchHomePlayer2", "benchHomePlayer3" }.Select(static name => SceneManager.FindByName(name)!.Transform).ToList();
        root.Get<BenchPlayerExit>()!.ApplyRedCardNow();
        float nearest = float.MaxValue;
        // The condition also does the measuring: at each check it keeps the smallest distance so
        // far. It stops early at a collision, or when he has gone.
        Until(() => (nearest = MathF.Min(nearest, others.Min(other => Vectors.FlatDistance(other.Position, root.Transform.Position)))) < 0.5f || !root.ActiveSelf, 60f);
        Assert.True(nearest >= 0.5f);
    }

    private static ITextLabel LabelOf(string person) => SceneManager.FindByName(person)!.Child(TeamSetup.LabelName)!.Get<ITextLabel>()!;

    [Fact]
    public void A_team_of_six_has_lost_and_the_report_says_why()
    {
        Play("--half", "2");
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (0, 2);
        // The away team plays in these bodies now.
        for (int i = 2; i <= 5; i++) SceneManager.FindByName($"homePlayer{i}")!.SetActive(false);
        Wait(3f);
        // Four men are missing and seven are left, which is still enough.
        Assert.False(MatchEndManager.isMatchEnded);
        SceneManager.FindByName("homePlayer6")!.SetActive(false);
        Wait(3f);
        Assert.True(MatchEndManager.isMatchEnded);
        // The away club was two goals up and loses all the same, because the men were missing on
        // its side.
        Assert.Equal((3, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Assert.StartsWith("Abandoned", SceneManager.FindByName("Occasion")!.Get<Label>()!.Text);
    }

    /// <summary>It would be booked, and the rest of the match played all the same.</summary>
    [Fact]
    public void No_match_is_forfeited_while_everybody_walks_off_at_half_time()
    {
        Play();
        // Minute 46 is late enough for the half-time button to be on offer.
        TimerController.Instance!.currentTime = 46 * 60;
        Wait(0.1f);
        Press("FirstHalfButton");
        for (int i = 7; i <= 11; i++) SceneManager.FindByName($"awayPlayer{i}")!.SetActive(false);
        Wait(3f);
        // Five men are gone, as in a forfeit, but the half has been whistled off, so no match may
        // be entered in the profile.
        Assert.Equal(0, RefereeData.Load().matchesPlayed);
    }

    [Fact]
    public void Who_cant_pay_for_cards_isnt_led_to_the_button_that_takes_the_coins()
    {
        Play();
        Cards.popup!.Open(CardType.Red);
        Wait(0.2f);
        // If nothing has the focus, the value is null and the assertion fails too: some button
        // must have it, and one that can be pressed.
        Assert.True(Focus.Current?.CanUse);
    }
}
