using Whistlemark.Aiming;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Benches;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>What the referee decides, and the buttons that he decides it with.</summary>
internal static class RefereeingPart
{
    public static (VARFlowManager Review, FourthOfficialPanelController FourthOfficial) Build(
        Ground ground, RigidBody ball, TeamAIManager teams, Cast cast, Controls controls, MatchHud hud)
    {
        var (officials, cameras) = (cast.Officials, controls.Cameras);
        var referee = officials.Referee;
        var desk = new SceneObject("Refereeing");
        var voice = new SceneObject("Whistle", referee.Transform).Add(new AudioSource
        {
            Clip = GameSounds.WhistleFullTime, Volume = 0.7f, ReverbMix = 0.3f, SpatialBlend = 1f, FullUntil = 30f,
        });
        hud.Result.finalWhistle = voice;
        var signals = desk.Add(new RefereeSignals { animator = referee.GetInChildren<Animator>(), voice = voice });

        var corner = RestartPanel.Add(hud.Canvas.Transform, "CornerKickPanel", withWall: false);
        var decisions = desk.Add(new BallDecisionReferee
        {
            teamAIManager = teams, ballRb = ball, buttons = hud.Buttons, signals = signals,
            GoalDecisionPanel = hud.GoalDecision, CornerDecisionPanel = hud.CornerDecision, ThrowDecisionPanel = hud.ThrowDecision,
            CornerKickPanel = corner,
            hints = BuildAssistants(desk, teams, officials, cameras, hud),
            spots = new RestartSpots { touchlineXAbs = DivereValues.ThrowInFromMiddle },
        });
        hud.ThrowDecision.First.Click.Wire(decisions.UI_Throw_GiveHome);
        hud.ThrowDecision.Second.Click.Wire(decisions.UI_Throw_GiveAway);
        hud.CornerDecision.First.Click.Wire(decisions.UI_Corner_GiveCorner);
        hud.CornerDecision.Second.Click.Wire(decisions.UI_Corner_NoCorner_GiveGoalKick);
        hud.GoalDecision.First.Click.Wire(decisions.UI_Goal_GiveGoal);
        hud.GoalDecision.Second.Click.Wire(decisions.UI_Goal_NoGoal_GiveGoalKick);
        corner.Whistle.Click.Wire(decisions.UI_Corner_StartKick);
        corner.CallOff.Click.Wire(decisions.UI_Corner_Cancel);
        hud.Desk.Lay(corner.Owner, DeskRequest.Restart);
        BuildDelays(desk, decisions, teams, hud);

        var penalties = BuildFouls(desk, decisions, teams, ground.Marks, referee, controls.Router, hud);
        var redCards = BuildCards(desk, teams, referee, cast.Benches.Coaches, controls.Selector, hud);
        BuildMedics(desk, officials, ground.Places, cameras, hud);
        var review = ReviewPart.Build(desk, decisions, teams, cast, ground.Places, controls, hud);
        redCards.varCanvas = review.screen.Owner;
        var fourthOfficial = desk.Add(new FourthOfficialPanelController
        {
            page = AddedTimePage.Add(hud.Canvas.Transform), desk = hud.Desk, fourthOfficialBoardAnimation = officials.Board,
        });
        fourthOfficial.StoppageMinutesConfirmed += minutes => hud.CheckTime.checkTimePanel!.Owner.Get<TimeLeft>()!.Added = minutes;
        hud.Buttons.AddedTimeAsked = () => fourthOfficial.page.IsAsking ? (int)fourthOfficial.page.Minutes.Value : 0;
        teams.SubstitutionApproved += fourthOfficial.TriggerSubstitutionBoard;
        var shot = RefereeShotOffer.Add(hud, desk, referee.Get<ShotButton>()!, () => teams.IsNormalLivePlay && !ball.IsKinematic);
        var whistles = desk.Add(new MatchWhistles { decisions = decisions, teamAIManager = teams, signals = signals, shotOffer = shot });
        hud.KickOff.Click.Wire(whistles.UI_Match_StartMatch);
        hud.HalfTime.Click.Wire(whistles.UI_Match_WhistleFirstHalfFinished);
        hud.Result.LeavePitch = whistles.LeavePitch;
        hud.Result.WalkOff = whistles.WalkOff;
        BuildShootout(desk, decisions, teams, penalties, hud);
        return (review, fourthOfficial);
    }

    private static void BuildDelays(SceneObject desk, BallDecisionReferee decisions, TeamAIManager teams, MatchHud hud)
    {
        decisions.throwInDelay = desk.Add(new DelayWindow
        {
            CanDelay = () => teams.CanDelayCurrentThrowIn, IsPaused = () => teams.IsThrowInDelayPaused, SetPaused = teams.SetThrowInDelayPaused,
            Button = DelayWindow.AddButton(hud.Canvas.Transform, "ThrowDelayButton"), DelayKey = "throw_in_delay", ResumeKey = "throw_in_resume",
        });
        decisions.goalKickDelay = desk.Add(new DelayWindow
        {
            CanDelay = decisions.IsGoalKickDue, IsPaused = static () => AIGoalkeeperController.IsGoalKickDelayPaused,
            SetPaused = AIGoalkeeperController.SetGoalKickDelayPaused,
            Button = DelayWindow.AddButton(hud.Canvas.Transform, "GoalKickDelayButton"), DelayKey = "goal_kick_delay", ResumeKey = "goal_kick_resume",
        });
    }

    private static PenaltyResolver BuildFouls(
        SceneObject desk, BallDecisionReferee decisions, TeamAIManager teams, PitchMarks marks, SceneObject referee, CameraModeInputRouter router, MatchHud hud)
    {
        var screen = hud.Canvas.Transform;
        var restart = RestartPanel.Add(screen, "StartFoulPanel", withWall: true);
        var line = BuildMark("WallSpreyQuad", GroundMarks.AimedFoam);
        line.Get<GroundAim>()!.FacesAwayFrom = () => decisions.ballRb!.Position;
        var (aiming, spray, leave) = FoulPanels.AddWall(screen);
        var wall = desk.Add(new FreeKickWall
        {
            teamAIManager = teams, goalACenter = marks.GoalLineA, goalBCenter = marks.GoalLineB,
            WallSpreyQuad = line, WallVerifyPanel = aiming, StartFoulPanel = restart,
            WallTutorialPanel = FirstTimePage.Add(screen, "WallTutorialPanel", "WallTutorialShown", "wall_tutorial"),
        });
        spray.Click.Wire(wall.UI_Wall_Tick);
        leave.Click.Wire(wall.UI_Wall_Close);
        restart.Wall!.Click.Wire(wall.UI_Wall_OpenVerify);

        var spot = BuildMark("FoulPosBall", GroundMarks.Spot);
        if (MatchDataTransfer.SelectedWeather == WeatherMode.Snow) spot.Get<MeshRenderer>()!.SharedMaterial!.Colour = GroundMarks.OnSnow;
        var (question, home, away, none) = FoulPanels.AddQuestion(screen);
        var penalties = desk.Add(new PenaltyResolver { homePenaltySpot = marks.PenaltySpotA, awayPenaltySpot = marks.PenaltySpotB });
        var fouls = desk.Add(new FoulDecisions
        {
            decisions = decisions, wall = wall, teamAIManager = teams, signals = decisions.signals, FoulDecisionPanel = question, StartFoulPanel = restart,
            FoulPosBall = spot, penaltyResolver = penalties,
        });
        spot.Get<GroundAim>()!.Suggests = fouls.SuggestSpot;
        hud.Foul.Click.Wire(fouls.UI_Foul_OpenDecision);
        hud.Menu.Foul.Offer(() => hud.Foul.Press(), () => hud.Foul.CanUse);
        home.Click.Wire(fouls.UI_Foul_ForHomeTeam);
        away.Click.Wire(fouls.UI_Foul_ForAwayTeam);
        none.Click.Wire(fouls.UI_Foul_Exit);
        restart.Whistle.Click.Wire(fouls.UI_Foul_StartFreeKick);
        restart.CallOff.Click.Wire(fouls.UI_Foul_Cancel);
        hud.Desk.Lay(question, DeskRequest.Foul);
        hud.Desk.Lay(aiming, DeskRequest.Wall);
        hud.Desk.Lay(wall.WallTutorialPanel!.Owner, DeskRequest.Explanation);
        hud.Desk.Lay(restart.Owner, DeskRequest.Restart);
        return penalties;

        SceneObject BuildMark(string name, Mesh shape)
        {
            var mark = new SceneObject(name);
            mark.Show(shape, GroundMarks.Paint(name));
            mark.Add(new GroundAim { Referee = referee.Transform, Router = router });
            mark.SetActive(false);
            return mark;
        }
    }

    private static RedCardManagerNew BuildCards(
        SceneObject desk, TeamAIManager teams, SceneObject referee, IEnumerable<CoachBehavior> coaches, RefereeTargetSelector selector, MatchHud hud)
    {
        var allowance = desk.Add(new CardAllowance { pocket = hud.Pocket });
        var cards = desk.Add(new CardDecisions
        {
            targetSelector = selector, allowance = allowance,
            gesture = CardGesture.Add(desk, referee.GetInChildren<Animator>()!),
            // Over whatever else is asked: it stops the match.
            popup = CardLimitPopup.Add(Canvas.Create("CardLimitCanvas", order: 11).Transform, allowance),
        });
        cards.page = CardShownPage.Add(hud.Notes, cards);
        hud.Desk.Lay(cards.page.Owner, DeskRequest.Card);
        var redCards = desk.Add(new RedCardManagerNew { teamAIManager = teams, matchEndManager = hud.Result });
        desk.Add(new SecondHalfCardApplier { teamAIManager = teams });
        foreach (var coach in coaches) coach.referee = referee;

        // Who isn't meant can't be shown a card, nor who was sent off.
        bool IsSentOff() => cards.CanTakeBack(CardType.Red);
        bool CanBeShown() => selector.CurrentTarget is not null && !IsSentOff();
        string? Meant() => selector.CurrentTarget?.DisplayName;
        hud.Menu.Yellow.Offer(cards.UI_GiveYellowCard, CanBeShown, Meant);
        hud.Menu.Red.Offer(cards.UI_GiveRedCard, CanBeShown, Meant);
        hud.Menu.Yellow.WhyNot = hud.Menu.Red.WhyNot = () => Texts.Get("UITexts", IsSentOff() ? "card_sent_off" : "card_nobody_meant");
        hud.Menu.UndoYellow.Offer(cards.UI_UndoYellowCard, () => cards.CanTakeBack(CardType.Yellow), Meant);
        hud.Menu.UndoRed.Offer(cards.UI_UndoRedCard, () => cards.CanTakeBack(CardType.Red), Meant);
        return redCards;
    }

    private static void BuildShootout(SceneObject desk, BallDecisionReferee decisions, TeamAIManager teams, PenaltyResolver penalties, MatchHud hud)
    {
        var screen = ShootoutScreen.Add(hud);
        var shootout = desk.Add(new PenaltyShootoutController
        {
            teamAIManager = teams, decisions = decisions, penaltyResolver = penalties, matchEndManager = hud.Result, screen = screen,
        });
        screen.Whistle.Click.Wire(shootout.UI_PenaltyShootout_AllowKick);
        screen.Goal.Click.Wire(shootout.UI_PenaltyShootout_ApproveGoal);
        screen.NoGoal.Click.Wire(shootout.UI_PenaltyShootout_DisallowGoal);
        screen.Retake.Click.Wire(shootout.UI_PenaltyShootout_Retry);
        hud.Desk.Lay(screen.Panel, DeskRequest.Restart);
    }

    private static void BuildMedics(SceneObject desk, Officials officials, PitchsidePlaces places, CameraSwitcher cameras, MatchHud hud)
    {
        var (team, left, right) = officials.Medics;
        var panels = new InjuryPanels(hud, cameras);
        var help = desk.Add(new InjuredPlayerActionManager
        {
            panels = panels, divereFPSController = officials.Referee,
            // Whoever is near enough for a talk is near enough for help.
            interactionDistance = 5f,
            medicalTeamController = desk.Add(new MedicalTeamController
            {
                medicalTeamRoot = team, medicLeft = left, medicRight = right, outSidePoint = places.OutOfSight, tunnelMouth = places.TunnelMouth,
                varMonitor = places.Monitor,
            }),
        });
        panels.GetUp.Click.Wire(help.OnTellPlayerToGetUpClicked);
        panels.Medics.Click.Wire(help.OnCallMedicalTeamClicked);
        panels.LetBack.Click.Wire(help.OnAllowPlayerToReenterClicked);
        hud.Menu.Medics.Offer(() => panels.Medics.Press(), () => panels.Medics.CanUse);
        hud.Menu.Medics.WhyNot = help.WhyNoMedics;
    }

    private static AssistantHints BuildAssistants(SceneObject desk, TeamAIManager teams, Officials officials, CameraSwitcher cameras, MatchHud hud)
    {
        var bubble = AssistantBubble.Add(hud.Bubbles, "AssistantBubble");
        bubble.cameras = cameras;
        return desk.Add(new AssistantHints
        {
            bubble = bubble,
            homeSideAssistantReferee = Follow(officials.AssistantA, TeamAIManager.TeamSide.A),
            awaySideAssistantReferee = Follow(officials.AssistantB, TeamAIManager.TeamSide.B),
        });

        AssistantRefereeController Follow(SceneObject assistant, TeamAIManager.TeamSide side) =>
            assistant.Add(new AssistantRefereeController { teamAIManager = teams, trackedSide = side });
    }
}
