/*
 * Checks the older referee's cards, his view, his crouching and his power to end a match. Most
 * tests call Begin, act through a button or straight on the Referee, and step the engine until the
 * effect shows. Names written down, goals and the half are static state in FirstHalfData and
 * TeamSetup, which is how a sending-off can outlast a reload of the scene.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Veterans;
using Referee = Whistlemark.Veterans.Referee;

namespace Whistlemark.Tests.Veterans;

public sealed class OldRefereeTests : OldMatchTest
{
    [Theory]
    [InlineData(1, 3, 1)]
    [InlineData(10, 3, 1)]
    [InlineData(11, 5, 2)]
    [InlineData(30, 5, 2)]
    [InlineData(31, 7, 3)]
    [InlineData(50, 7, 3)]
    [InlineData(51, 10, 4)]
    [InlineData(80, 10, 4)]
    [InlineData(81, 12, 5)]
    public void Authority_fills_his_pocket(int authority, int yellow, int red) => Assert.Equal((yellow, red), Referee.CardsFor(authority));

    [Fact]
    public void Each_card_is_used_up_but_a_name_is_written_down_once()
    {
        // Begin's authority of 1 gives three yellow cards, just as many as are pressed below.
        Begin(kickOff: false);
        var player = Referee.FindClosestSoccerPlayer()!;
        string name = player.NameLabel!.Text;
        for (int i = 0; i < 3; i++) Press("YellowCardButton");
        Run(0.1);
        Assert.False(IsOffered("YellowCardButton"));
        // Called directly, past the button that is no longer offered: the referee himself must
        // refuse a fourth card, so the count stays at 3.
        Referee.ShowYellowCard();
        Assert.Equal(3, Referee.yellowCardUsed);
        Assert.Equal([name], FirstHalfData.YellowCards);
        Assert.Equal(SoccerPlayer.YellowName, player.NameLabel.Colour);
        Assert.True(Referee.RefCard.ActiveSelf);
        RunUntil(() => !Referee.RefCard.ActiveSelf, 5);
    }

    [Fact]
    public void The_name_that_a_card_colours_is_seen_however_far_away()
    {
        Begin(kickOff: false);
        // Twenty units away even the closest player's name has faded out, so what shows it later
        // can only be the card.
        Referee.Transform.Position += new Vector3(-20f, 0f, 0f);
        var name = (WorldLabel)Referee.FindClosestSoccerPlayer()!.NameLabel!;
        Run(0.5);
        Assert.Equal(0f, name.Alpha);
        Press("YellowCardButton");
        Run(0.5);
        Assert.Equal(1f, name.Alpha);
        RunUntil(() => name.Alpha == 0f, 5);
    }

    [Fact]
    public void His_card_does_not_fly_past_his_own_eyes()
    {
        Begin();
        Referee.ShowYellowCard();
        Run(0.2);
        var card = Referee.RefCard.Get<MeshRenderer>()!;
        // The card is out, but its renderer is forced off while the referee is seen through his
        // own eyes. Changing the camera lifts that without a new card.
        Assert.True(Referee.RefCard.ActiveSelf && card.ForcedOff);
        Press("CameraButton");
        Run(0.2);
        Assert.False(card.ForcedOff);
    }

    [Fact]
    public void One_key_bends_his_knees_and_straightens_them()
    {
        Begin();
        // Three presses show that the key toggles: down to half height, up to full, down again.
        foreach (float height in new[] { 0.5f, 1f, 0.5f })
        {
            // A new script for each press, played one step at a time, since a sixtieth of a second
            // rounds to a single step.
            var press = new InputScript("key:Z");
            while (press.Step()) Run(1 / 60.0);
            Run(0.2);
            Assert.Equal(height, Referee.Transform.LocalScale.Y);
        }
    }

    [Fact]
    public void Who_is_sent_off_goes_and_does_not_come_back()
    {
        Begin();
        var player = Referee.FindClosestSoccerPlayer()!;
        string name = player.NameLabel!.Text;
        Press("RedCardButton");
        // He has to leave the pitch first, which takes time; his object is switched off at the end
        // of it.
        RunUntil(() => !player.Owner.ActiveSelf, 30);

        // Set by hand, because the first half isn't played to its end here. The reload builds the
        // players anew, so only what was noted about him can keep him out.
        TeamSetup.isSecondHalf = true;
        SceneManager.Load("Veterans");
        Run(0.2);
        Assert.Equal(19, SoccerPlayer.All.Count);
        Assert.DoesNotContain(SoccerPlayer.All, other => other.NameLabel!.Text == name);
    }

    [Fact]
    public void A_forgotten_first_half_ends_after_its_64th_minute()
    {
        Begin();
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (2, 1);
        // Half a minute short of the limit the match must still run after another second; from 65
        // minutes, 3900 on this clock, it must stop by itself.
        TimerController.Instance!.currentTime = 64.5f * 60f;
        Run(1);
        Assert.True(TimerController.Instance!.isMatchStarted);
        TimerController.Instance!.currentTime = 65f * 60f;
        Run(0.1);
        Assert.False(TimerController.Instance!.isMatchStarted);
        // All of them leave the pitch, and nobody takes that for a forfeit.
        RunUntil(static () => SceneManager.Active.Name == "HalftimeRoom", 11);
        Assert.Equal((2, 1), Score);
    }

    [Theory]
    [InlineData(1, true, 0, 3)]
    [InlineData(1, false, 3, 0)]
    [InlineData(2, true, 3, 0)]
    [InlineData(2, false, 0, 3)]
    public void Six_men_are_too_few(int half, bool homeSideIsShort, int home, int away)
    {
        // The names homePlayer and awayPlayer belong to a side of the scene, while the score
        // belongs to the clubs, which change sides at half-time. So a short home side loses 0:3 in
        // the first half, but in the second it is the away club that is short and the result is
        // 3:0.
        Begin(half);
        for (int number = 2; number <= 5; number++)
        {
            // Asked before each man goes: three missing are still enough to play on, and the
            // fourth ends the match.
            Assert.False(MatchEndManager.isMatchEnded);
            Player((homeSideIsShort ? "homePlayer" : "awayPlayer") + number).Owner.SetActive(false);
            Run(0.1);
        }

        Assert.True(MatchEndManager.isMatchEnded);
        Assert.Equal((home, away), Score);
        Assert.StartsWith("Abandoned", SceneManager.FindByName("Occasion")!.Get<Label>()!.Text);
    }
}
