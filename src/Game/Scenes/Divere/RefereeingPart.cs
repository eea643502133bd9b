using Whistlemark.Aiming;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Benches;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>What the referee decides, and the buttons that he decides it with.</summary>
internal static class RefereeingPart
{
    public static void Build(RigidBody ball, TeamAIManager teams, SceneObject referee, CameraSwitcher cameras, CameraModeInputRouter router, MatchHud hud)
    {
        var desk = new SceneObject("Refereeing");
        var voice = new SceneObject("Whistle", referee.Transform).Add(new AudioSource { Clip = GameSounds.WhistleFullTime, Volume = 0.7f, ReverbMix = 0.3f, SpatialBlend = 1f, FullUntil = 30f });
        hud.Result.finalWhistle = voice;
        var signals = desk.Add(new RefereeSignals { animator = referee.GetInChildren<Animator>(), voice = voice });

        var corner = RestartPanel.Add(hud.Canvas.Transform, "CornerKickPanel", withWall: false);
        var decisions = desk.Add(new BallDecisionReferee
        {
            teamAIManager = teams, ballRb = ball, buttons = hud.Buttons, signals = signals,
            GoalDecisionPanel = hud.GoalDecision, CornerDecisionPanel = hud.CornerDecision, ThrowDecisionPanel = hud.ThrowDecision,
            CornerKickPanel = corner,
            hints = BuildAssistants(desk, teams, cameras, hud),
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

        BuildFouls(desk, decisions, teams, referee, cameras, hud);
        BuildCards(desk, teams, referee, hud);
        BuildMedics(desk, referee, cameras, hud);
        var review = ReviewPart.Build(desk, decisions, teams, referee, cameras, router, hud);
        desk.Get<RedCardManagerNew>()!.varCanvas = review.screen.Owner;
        var fourthOfficial = desk.Add(new FourthOfficialPanelController
        {
            page = AddedTimePage.Add(hud.Canvas.Transform), desk = hud.Desk, fourthOfficialBoardAnimation = SceneManager.Find<FourthOfficialBoardAnimation>()!,
        });
        teams.SubstitutionApproved += fourthOfficial.TriggerSubstitutionBoard;
        var whistles = desk.Add(new MatchWhistles
        {
            decisions = decisions, teamAIManager = teams, signals = signals,
            shotOffer = RefereeShotOffer.Add(hud.Canvas.Transform, desk, hud, referee.GetInChildren<DivereKick>()!),
        });
        hud.KickOff.Click.Wire(whistles.UI_Match_StartMatch);
        hud.HalfTime.Click.Wire(whistles.UI_Match_WhistleFirstHalfFinished);
        BuildShootout(desk, decisions, teams, hud);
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
            CanDelay = decisions.IsGoalKickDue, IsPaused = static () => AIGoalkeeperController.IsGoalKickDelayPaused, SetPaused = AIGoalkeeperController.SetGoalKickDelayPaused,
            Button = DelayWindow.AddButton(hud.Canvas.Transform, "GoalKickDelayButton"), DelayKey = "goal_kick_delay", ResumeKey = "goal_kick_resume",
        });
    }

    private static void BuildFouls(SceneObject desk, BallDecisionReferee decisions, TeamAIManager teams, SceneObject referee, CameraSwitcher cameras, MatchHud hud)
    {
        var screen = hud.Canvas.Transform;
        var restart = RestartPanel.Add(screen, "StartFoulPanel", withWall: true);
        var line = BuildMark("WallSpreyQuad", GroundMarks.AimedFoam);
        line.Get<GroundAim>()!.FacesAwayFrom = () => decisions.ballRb!.Position;
        var (aiming, spray, leave) = FoulPanels.AddWall(screen);
        var wall = desk.Add(new FreeKickWall
        {
            teamAIManager = teams, goalACenter = SceneManager.FindByName("goalACenter"), goalBCenter = SceneManager.FindByName("goalBCenter"),
            WallSpreyQuad = line, WallVerifyPanel = aiming, StartFoulPanel = restart,
            WallTutorialPanel = FirstTimePage.Add(screen, "WallTutorialPanel", "WallTutorialShown", "wall_tutorial"),
        });
        spray.Click.Wire(wall.UI_Wall_Tick);
        leave.Click.Wire(wall.UI_Wall_Close);
        restart.Wall!.Click.Wire(wall.UI_Wall_OpenVerify);

        var spot = BuildMark("FoulPosBall", GroundMarks.Spot);
        var (question, home, away, none) = FoulPanels.AddQuestion(screen);
        var fouls = desk.Add(new FoulDecisions
        {
            decisions = decisions, wall = wall, teamAIManager = teams, signals = decisions.signals, FoulDecisionPanel = question, StartFoulPanel = restart,
            FoulPosBall = spot,
            penaltyResolver = desk.Add(new PenaltyResolver
            {
                homePenaltySpot = SceneManager.FindByName("homePenaltySpot"), awayPenaltySpot = SceneManager.FindByName("awayPenaltySpot"),
            }),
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

        SceneObject BuildMark(string name, Mesh shape)
        {
            var mark = new SceneObject(name);
            mark.Show(shape, GroundMarks.Paint(name));
            mark.Add(new GroundAim { Referee = referee.Transform, Cameras = cameras });
            mark.SetActive(false);
            return mark;
        }
    }

    private static void BuildCards(SceneObject desk, TeamAIManager teams, SceneObject referee, MatchHud hud)
    {
        var allowance = desk.Add(new CardAllowance { pocket = hud.Pocket });
        var selector = SceneManager.Find<RefereeTargetSelector>()!;
        var cards = desk.Add(new CardDecisions
        {
            targetSelector = selector, allowance = allowance,
            gesture = desk.Add(new CardGesture { animator = referee.GetInChildren<Animator>()! }),
            popup = CardLimitPopup.Add(hud.Canvas.Transform, allowance),
        });
        cards.page = CardShownPage.Add(hud.Canvas.Transform, cards);
        hud.Desk.Lay(cards.page.Owner, DeskRequest.Card);
        desk.Add(new RedCardManagerNew { teamAIManager = teams, matchEndManager = hud.Result });
        desk.Add<SecondHalfCardApplier>();
        foreach (var coach in SceneManager.FindAll<CoachBehavior>()) coach.referee = referee;

        // Who isn't meant can't be shown a card.
        bool IsAnybodyMeant() => selector.CurrentTarget is not null;
        string? Meant() => selector.CurrentTarget?.DisplayName;
        hud.Menu.Yellow.Offer(cards.UI_GiveYellowCard, IsAnybodyMeant, Meant);
        hud.Menu.Red.Offer(cards.UI_GiveRedCard, IsAnybodyMeant, Meant);
        hud.Menu.UndoYellow.Offer(cards.UI_UndoYellowCard, () => cards.CanTakeBack(CardType.Yellow), Meant);
        hud.Menu.UndoRed.Offer(cards.UI_UndoRedCard, () => cards.CanTakeBack(CardType.Red), Meant);
    }

    private static void BuildShootout(SceneObject desk, BallDecisionReferee decisions, TeamAIManager teams, MatchHud hud)
    {
        var screen = ShootoutScreen.Add(hud);
        var shootout = desk.Add(new PenaltyShootoutController
        {
            teamAIManager = teams, decisions = decisions, penaltyResolver = desk.Get<PenaltyResolver>()!, matchEndManager = hud.Result, screen = screen,
        });
        screen.Whistle.Click.Wire(shootout.UI_PenaltyShootout_AllowKick);
        screen.Goal.Click.Wire(shootout.UI_PenaltyShootout_ApproveGoal);
        screen.NoGoal.Click.Wire(shootout.UI_PenaltyShootout_DisallowGoal);
        screen.Retake.Click.Wire(shootout.UI_PenaltyShootout_Retry);
    }

    private static void BuildMedics(SceneObject desk, SceneObject referee, CameraSwitcher cameras, MatchHud hud)
    {
        var team = SceneManager.FindByName("Medical team", includeInactive: true)!;
        var panels = new InjuryPanels(hud.Canvas.Transform, cameras);
        var help = desk.Add(new InjuredPlayerActionManager
        {
            panels = panels, divereFPSController = referee,
            medicalTeamController = desk.Add(new MedicalTeamController
            {
                medicalTeamRoot = team, medicLeft = team.Child("Medic_Left")!.Add<MedicController>(), medicRight = team.Child("Medic_Right")!.Add<MedicController>(),
                outSidePoint = SceneManager.FindByTag("OutSidePoint")!, varMonitor = SceneManager.FindByName("VAR"),
            }),
        });
        panels.GetUp.Click.Wire(help.OnTellPlayerToGetUpClicked);
        panels.Medics.Click.Wire(help.OnCallMedicalTeamClicked);
        panels.LetBack.Click.Wire(help.OnAllowPlayerToReenterClicked);
        hud.Menu.Medics.Offer(() => panels.Medics.Press(), () => panels.Medics.CanUse);
    }

    private static AssistantHints BuildAssistants(SceneObject desk, TeamAIManager teams, CameraSwitcher cameras, MatchHud hud)
    {
        var bubble = AssistantBubble.Add(hud.Canvas.Transform, "AssistantBubble");
        bubble.cameras = cameras;
        return desk.Add(new AssistantHints
        {
            bubble = bubble,
            homeSideAssistantReferee = Find("Assistant Referee Home", TeamAIManager.TeamSide.A),
            awaySideAssistantReferee = Find("Assistant Referee Away", TeamAIManager.TeamSide.B),
        });

        AssistantRefereeController Find(string name, TeamAIManager.TeamSide side) =>
            SceneManager.FindByName(name)!.Add(new AssistantRefereeController { teamAIManager = teams, trackedSide = side });
    }
}
