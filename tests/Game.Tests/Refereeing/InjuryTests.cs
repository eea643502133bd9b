using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.Scenes.Divere;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.Refereeing.MedicalTeamController;

namespace Whistlemark.Tests.Refereeing;

public sealed class InjuryTests : RefereeingTest
{
    [Fact]
    public void The_medics_treat_him_he_leaves_and_he_may_come_back()
    {
        var player = Injure();
        var medics = Get<MedicalTeamController>();
        Assert.True(IsAccelerated());
        Press("InjuryMedicsButton");
        Assert.False(IsAccelerated());

        Until(() => medics.State == MedicalTeamState.TreatingPlayer, 40f);
        var side = player.Transform.Right.Flat();
        Assert.InRange(Vector3.Dot(medics.medicRight.Transform.Position - player.Transform.Position, side), 0.6f, 1f);
        Assert.InRange(Vector3.Dot(medics.medicLeft.Transform.Position - player.Transform.Position, side), -1f, -0.6f);
        Until(() => player.InjuryState == PlayerInjuryState.WaitingForReentry, 90f);
        Assert.True(IsAccelerated());
        Wait(0.1f);
        Press("InjuryReentryButton");
        Until(() => !player.IsInjured && medics.State == MedicalTeamState.Inactive, 60f);
        Assert.False(medics.medicalTeamRoot.ActiveSelf);
    }

    /// <summary>Also to somebody far away along the line: beside the tunnel is the stand.</summary>
    [Fact]
    public void The_medics_come_and_go_through_the_tunnel()
    {
        var player = Injure();
        var medics = Get<MedicalTeamController>();
        Press("InjuryMedicsButton");
        player.SafeWarp(new Vector3(30f, player.Transform.Position.Y, Pitch.GoalLineA + 8f));
        Until(() =>
        {
            foreach (var medic in (MedicController[])[medics.medicLeft, medics.medicRight])
                if (medic.Transform.Position.X > PitchsidePart.TunnelX)
                    Assert.InRange(MathF.Abs(medic.Transform.Position.Z - Pitch.Centre.Z), 0f, Pitchside.TunnelHalfWidth);
            return !medics.IsBusy;
        }, 90f);
    }

    [Fact]
    public void Who_is_sent_off_on_the_ground_is_not_treated()
    {
        var player = Injure();
        var medics = Get<MedicalTeamController>();
        Press("InjuryMedicsButton");
        Wait(1f);
        player.soccerNameLabel!.Colour = RedCard;
        Until(() => medics.State == MedicalTeamState.ReturningOutside, 40f);
        Assert.True(IsAccelerated());
        Until(() => !medics.IsBusy, 60f);
    }

    /// <summary>Called away as he goes down, or sent off on the ground with a look at the monitor while he gets up.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(10f)]
    public void Who_must_leave_his_pain_walks_upright(float after)
    {
        Play();
        var player = SceneManager.FindByName("homePlayer9")!.Get<AIPlayerController>()!;
        player.injury.Begin();
        Wait(after);
        Assert.Equal(after > 1f, player.IsSittingInjured);
        if (after > 1f)
        {
            var review = Get<VARFlowManager>();
            (review.minCheck, review.maxCheck) = (0.1f, 0.1f);
            review.StartForcedVARReviewRequest();
            Wait(0.5f);
            player.BeginSendOff();
            Wait(0.5f);
            review.OnGoVar();
            review.referee.Transform.Position = review.varMonitorPoint.Transform.Position;
            Wait(3f);
            Press("btnExitVAR");
            Wait(6f);
        }
        else player.BeginSubstitutionControl(stopAgent: false);

        Wait(1f);
        Assert.True(player.animator!.CurrentState().Is(LocomotionState));
    }

    [Fact]
    public void Who_cant_get_up_calls_until_the_referee_is_with_him()
    {
        Play();
        var player = SceneManager.FindByName("homePlayer9")!.Get<AIPlayerController>()!;
        player.injury.Begin();
        Until(() => player.IsSittingInjured, 20f);
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        referee.Position = player.Transform.Position + new Vector3(0f, 0f, 30f);
        Until(static () => IsShown("InjuryCall"), 12f);
        // Behind the referee's back he is heard from the side.
        referee.Rotation = Rotations.Look(Vector3.UnitZ);
        Wait(1f);
        Assert.True(MathF.Abs(Middle(SceneManager.Find<AssistantBubble>()!).X - ScreenSpace.CanvasSize.X / 2f) > ScreenSpace.CanvasSize.X / 4f);
        referee.Rotation = Rotations.Look(-Vector3.UnitZ);
        Wait(1f);
        // An assistant who speaks beside him can be read as well.
        var bubbles = SceneManager.FindAll<AssistantBubble>(includeInactive: true);
        var (call, hint) = (bubbles.Find(static bubble => bubble.Name == "InjuryCall")!, bubbles.Find(static bubble => bubble.Name == "AssistantBubble")!);
        hint.Speak(player.Transform, "", "Throw-in");
        hint.Owner.SetActive(true);
        Wait(0.1f);
        Assert.True(MathF.Abs(Middle(call).Y - Middle(hint).Y) >= ((RectTransform)hint.Transform).ActualSize.Y);
        // Nor does a page hide what he says.
        hint.Owner.SetActive(false);
        var page = SceneManager.FindByName("GameCanvas")!.Transform.AddRect("Page", 0f, 0f, 340f, 272f, Corner.BottomLeft);
        page.AnchoredPosition = Middle(call);
        page.Add(new FlatWords());
        Wait(0.1f);
        Assert.True(MathF.Abs(Middle(call).Y - page.AnchoredPosition.Y) >= 136f + 32f);
        // Below a taller one, at the edge of the picture, he leaves the buttons in the corner free.
        referee.Rotation = Rotations.Look(Vector3.UnitZ);
        Wait(0.2f);
        (page.Size, page.AnchoredPosition) = (new Vector2(340f, 420f), Middle(call) with { Y = 390f });
        Wait(0.1f);
        Assert.InRange(Middle(call).X, 228f + call.Rect.Size.X / 2f, ScreenSpace.CanvasSize.X - 228f - call.Rect.Size.X / 2f);
        referee.Rotation = Rotations.Look(-Vector3.UnitZ);
        static Vector2 Middle(AssistantBubble bubble) => ((RectTransform)bubble.Transform).ScreenCentre / ScreenSpace.Scale;

        referee.Position = player.Transform.Position + new Vector3(1.5f, 0f, 0f);
        Wait(0.1f);
        Assert.Equal((false, true), (IsShown("InjuryCall"), IsShown("InjuryMedicsButton")));

        // During penalties the referee can't go to him.
        MatchDataTransfer.IsPenaltyShootoutActive = true;
        referee.Position = player.Transform.Position + new Vector3(0f, 0f, 30f);
        for (int second = 0; second < 11; second++)
        {
            Wait(1f);
            Assert.False(IsShown("InjuryCall"));
        }
    }

    [Fact]
    public void Nobody_is_too_far_away_for_the_medics_who_is_near_enough_for_a_talk()
    {
        var player = Injure();
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        referee.SetPose(player.Transform.Position + new Vector3(0f, 0f, 4.5f), Rotations.Look(-Vector3.UnitZ));
        Wait(0.5f);
        Assert.Equal(player.Owner, Get<DialogueTargetDetector>().CurrentTarget?.Owner);
        Press("InjuryMedicsButton");
    }

    /// <summary>He can sit for long, and the kick is taken meanwhile.</summary>
    [Fact]
    public void A_free_kick_is_not_taken_from_under_him()
    {
        var player = Injure();
        Get<FoulDecisions>().FoulPosBall!.Get<GroundAim>()!.Suggests = () => player.Transform.Position;
        Press("FoulButton");
        Press("FoulHomeButton");
        Assert.InRange(Vectors.FlatDistance(Ball.Position, player.Transform.Position), 1.2f, 2f);
        Wait(4f);
        Press("StartFoulPanelWhistle");
        Until(() => Get<TeamAIManager>().CurrentRestartPhase == TeamAIManager.RestartPhase.Live, 20f);
        Assert.True(player.IsSittingInjured);
    }

    [Fact]
    public void Nor_does_it_get_into_the_penalty_area_by_that()
    {
        var player = Injure();
        player.SafeWarp(new Vector3(20.8f, player.Transform.Position.Y, Pitch.GoalLineB - 8f));
        Get<FoulDecisions>().FoulPosBall!.Get<GroundAim>()!.Suggests = () => player.Transform.Position;
        Press("FoulButton");
        Press("FoulHomeButton");
        Assert.False(Get<PenaltyResolver>().TryGetPenalty(Ball.Position, TeamAIManager.TeamSide.A, out _));
        Assert.InRange(Vectors.FlatDistance(Ball.Position, player.Transform.Position), 1.2f, 2f);
    }

    /// <summary>The referee stands beside a player who sits hurt.</summary>
    private static AIPlayerController Injure()
    {
        Play();
        var player = SceneManager.FindByName("homePlayer9")!.Get<AIPlayerController>()!;
        player.injury.Begin();
        Until(() => player.IsSittingInjured, 20f);
        SceneManager.FindByTag("Referee")!.Transform.Position = player.Transform.Position + new Vector3(1.5f, 0f, 0f);
        Wait(0.2f);
        return player;
    }

    private static bool IsAccelerated()
    {
        float before = TimerController.Instance!.currentTime;
        Wait(0.5f);
        return TimerController.Instance.currentTime - before > 2f;
    }
}
