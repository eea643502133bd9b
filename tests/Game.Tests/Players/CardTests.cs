/*
 * Checks how a player reacts when the name over his head turns yellow or red, and how he leaves
 * the pitch. The tests set the label's colour on Home, let time run and read the gesture layer,
 * the send-off lock or his place. CancelSendOffAndResume takes a red card back as long as he
 * hasn't left.
 */
using Whistlemark.Engine.Maths;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

/// <summary>Players learn of their cards from the colour of the name over their heads.</summary>
public sealed class CardTests : Drill
{
    private const string Gestures = "Yellow React Upper Body";

    private float GestureWeight => Home.animator!.GetLayerWeight(Home.animator.LayerIndex(Gestures));

    [Fact]
    public void Yellow_brings_one_gesture()
    {
        Home.soccerNameLabel!.Colour = kYellowLabel;
        Run(0.3);
        Assert.Equal(1f, GestureWeight);
        Run(8);
        Assert.Equal(0f, GestureWeight);
        // The label is still yellow, so a colour that stays must not start the gesture again.
        Run(3, () => Assert.Equal(0f, GestureWeight));
    }

    [Fact]
    public void Red_takes_him_off_the_pitch_in_the_middle_of_a_gesture()
    {
        // After 0.3 the gesture is at full weight, so the red card falls right into it.
        Home.soccerNameLabel!.Colour = kYellowLabel;
        Run(0.3);
        int left = 0;
        Home.HasLeft += _ => left++;
        Home.soccerNameLabel.Colour = RedCard;
        Run(0.1);
        Assert.Equal(0f, GestureWeight);
        Assert.True(Home.IsSendOffLocked);
        RunUntil(() => !Home.Owner.ActiveInHierarchy, 45);
        Assert.Equal(1, left);
        // Once he has left and is inactive, the card can't be taken back.
        Assert.False(Home.CancelSendOffAndResume(AIRole.Defender));
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(4)]
    public void Taken_back_in_time_he_plays_on(double after)
    {
        Home.soccerNameLabel!.Colour = RedCard;
        Run(after);
        // The colour goes first, since a red label is what sends him off.
        Home.soccerNameLabel.Colour = Colour.White;
        Assert.True(Home.CancelSendOffAndResume(AIRole.BallSeeker));
        Run(6);
        Assert.True(Home.Owner.ActiveInHierarchy);
        Assert.InRange(Vectors.FlatDistance(Home.Transform.Position, Ball.Position), 0f, 3f);
    }

    [Fact]
    public void A_hurt_player_whose_red_card_is_taken_back_is_whole_again()
    {
        // A chance of 1 makes the roll below certain to hurt him.
        Home.injuryValues = new InjuryValues { injuryChance = 1f };
        Home.falling.Fall();
        Home.injury.Roll();
        Assert.True(Home.IsInjuryControlled);
        Home.soccerNameLabel!.Colour = RedCard;
        Run(1);
        Home.soccerNameLabel.Colour = Colour.White;
        Assert.True(Home.CancelSendOffAndResume(AIRole.BallSeeker));
        Run(4);
        Assert.False(Home.IsInjuryControlled);
        Assert.True(Home.IsFree);
    }

    /// <summary>Whatever he was at, a fall or a chase doesn't come back while he walks off.</summary>
    [Fact]
    public void A_felled_player_gets_up_for_half_time()
    {
        Home.falling.Fall();
        Run(1);
        Home.StartHalfTimeExit();
        Run(15);
        Assert.False(Home.IsKnockedDown);
        Assert.InRange(Home.Transform.Position.X, 34f, 44f);
        // Unlike a player who is sent off, he stays active after walking off.
        Assert.True(Home.Owner.ActiveInHierarchy);
    }
}
