using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;
using Whistlemark.Tests.TeamAI;

namespace Whistlemark.Tests.Goalkeepers;

public sealed class CardsAndSubstitutesTests : MatchInPlay
{
    private readonly AIGoalkeeperController keeper;
    private readonly SceneObject referee;

    public CardsAndSubstitutesTests()
    {
        HasReferee = false;
        Teams.StartKickoff();
        Run(2);
        keeper = Teams.goalkeeperA!.Get<AIGoalkeeperController>()!;
        referee = SceneManager.FindByTag("Referee")!;
        PutBall(Pitch.KickOffSpot);
    }

    private float GestureWeight => keeper.animator!.GetLayerWeight(keeper.animator.LayerIndex("Yellow React Upper Body"));

    [Fact]
    public void Booked_he_says_what_he_thinks_and_goes_on()
    {
        keeper.ReactToYellowCard(referee);
        Run(1.9);
        Assert.Equal(1f, GestureWeight);
        Run(0.3);
        Assert.Equal(0f, GestureWeight);
        PutBall(new Vector3(1f, Pitch.RestingBallHeight, Pitch.GoalLineA + 3f));
        RunUntil(() => Ball.Position.Z > Pitch.GoalLineA + 8f, 10);
    }

    [Fact]
    public void Sent_off_he_leaves_unless_the_card_is_taken_back_in_time()
    {
        keeper.ReactToRedCard(referee);
        keeper.ReactToYellowCard(referee);
        RunUntil(() => Vectors.FlatDistance(keeper.Transform.Position, keeper.HomePosition) > 5f, 12);
        Assert.True(keeper.CancelCardSendOffAndResume());
        Run(6);
        Assert.InRange(Vectors.FlatDistance(keeper.Transform.Position, keeper.HomePosition), 0f, 7f);

        keeper.ReactToRedCard(referee);
        RunUntil(() => !keeper.Owner.ActiveInHierarchy, 60);
        Assert.False(keeper.CancelCardSendOffAndResume());
    }

    /// <summary>He wears the keeper's clothes and dives like one.</summary>
    [Fact]
    public void A_player_from_the_field_takes_his_place()
    {
        var player = Teams.teamA[3].Owner;
        Teams.teamA.RemoveAt(3);
        keeper.Owner.SetActive(false);
        player.Get<AIPlayerController>()!.Enabled = false;
        player.Get<Engine.Navigation.NavigationAgent>()!.Warp(keeper.HomePosition);
        var replacement = player.Add(new AIGoalkeeperController { Enabled = false });
        replacement.InitializeAsReplacement(keeper, Teams, true, keeper.HomePosition, Vector3.Zero, keeper.ownGoal, keeper.opponentGoal);
        replacement.Enabled = true;
        Assert.True(replacement.ApplyReplacementGoalkeeperMaterials(keeper));
        Assert.Equal(keeper.Owner.GetInChildren<Body>(includeInactive: true)!.Outfit, player.GetInChildren<Body>()!.Outfit);
        PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineA + 16f));
        Run(3);

        Ball.Velocity = new Vector3(2f, 2f, -18f);
        bool dived = false;
        Run(1.3, () => dived |= replacement.animator!.CurrentState().Is("Block Shot") || replacement.animator.CurrentState().Is("Left Dive")
            || replacement.animator.CurrentState().Is("Right Dive"));
        Assert.True(dived);
        Assert.InRange(Ball.Position.Z, Pitch.GoalLineA, 0f);
    }

    [Fact]
    public void In_a_shootout_one_guards_and_one_waits()
    {
        var other = Teams.goalkeeperB!.Get<AIGoalkeeperController>()!;
        var (home, place, aside) = (keeper.HomePosition, new Vector3(0f, 0f, Pitch.GoalLineB - 0.5f), new Vector3(12f, 0f, 0f));
        Teams.Enabled = false;
        foreach (var player in Everybody) player.Owner.SetActive(false);
        PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
        keeper.agent!.Warp(place + new Vector3(2f, 0f, -3f));
        keeper.BeginShootoutDefending(place, Ball.Owner);
        other.BeginShootoutWaiting(aside, Ball.Owner);
        Run(6);
        Assert.InRange(Vectors.FlatDistance(keeper.Transform.Position, place), 0f, 0.5f);
        Assert.InRange(Vectors.FlatDistance(other.Transform.Position, aside), 0f, 0.4f);
        Assert.InRange(Vector3.Dot(keeper.Transform.Forward, -Vector3.UnitZ), 0.95f, 1.01f);

        keeper.EndShootoutOverride();
        Assert.Equal(home, keeper.HomePosition);
    }
}
