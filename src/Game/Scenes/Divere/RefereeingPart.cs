using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>What the referee decides, and the buttons that he decides it with.</summary>
internal static class RefereeingPart
{
    public static void Build(RigidBody ball, TeamAIManager teams, SceneObject referee, CameraSwitcher cameras, MatchHud hud)
    {
        var desk = new SceneObject("Refereeing");
        var voice = new SceneObject("Whistle", referee.Transform).Add(new AudioSource { Clip = GameSounds.WhistleFullTime });
        hud.Result.finalWhistle = voice;
        var signals = desk.Add(new RefereeSignals { animator = referee.GetInChildren<Animator>(), voice = voice });

        var corner = RestartPanel.Add(hud.Canvas.Transform, "CornerKickPanel", withWall: false);
        var decisions = desk.Add(new BallDecisionReferee
        {
            teamAIManager = teams, ballRb = ball, buttons = hud.Buttons, signals = signals,
            GoalDecisionPanel = hud.GoalDecision.Owner, CornerDecisionPanel = hud.CornerDecision.Owner, ThrowDecisionPanel = hud.ThrowDecision.Owner,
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
        hud.Buttons.RestartsUnderWay.Add(() => corner.Owner.ActiveSelf);

        var whistles = desk.Add(new MatchWhistles { decisions = decisions, teamAIManager = teams, signals = signals });
        hud.KickOff.Click.Wire(whistles.UI_Match_StartMatch);
        hud.HalfTime.Click.Wire(whistles.UI_Match_WhistleFirstHalfFinished);
        desk.Add(new StandInTakers { teams = teams, referee = decisions });
    }

    private static AssistantHints BuildAssistants(SceneObject desk, TeamAIManager teams, CameraSwitcher cameras, MatchHud hud)
    {
        var bubble = AssistantBubble.Add(hud.Canvas.Transform);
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
