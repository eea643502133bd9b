using Whistlemark.Dialogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>Everybody can talk with the referee, and some do so unasked.</summary>
internal static class DialoguePart
{
    public static void Build(SceneObject referee, Controls controls, TeamAIManager teams, VARFlowManager review, MatchHud hud)
    {
        var talk = new SceneObject("Dialogue");
        talk.Add(new DivereDialogueActorBinder { teamAIManager = teams });
        var detector = talk.Add(new DialogueTargetDetector { referee = referee, cameraSwitcher = controls.Cameras });
        var manager = talk.Add(new MatchDialogueManager
        {
            ui = MatchDialogueUIController.Build(hud, controls.Cameras, controls.Router, referee), targetDetector = detector,
            settings = MatchDialogueSettings.Load(),
            managementStats = talk.Add<RefereeManagementStats>(),
            isAskedElsewhere = () => hud.Desk.Top is DeskRequest.Goal or DeskRequest.BallOut or DeskRequest.ReviewCall,
            isHalfOver = () => hud.Buttons.IsOver,
        });
        hud.Pause.ServeIn(manager.ui.Focus);
        detector.Marked = () => controls.Selector.CurrentTarget?.RootObject;
        detector.IsHeld = () => hud.Menu.IsShown;
        review.dialogue = manager;
        hud.Menu.Talk.Offer(manager.StartDialogueWithCurrentTarget, () => detector.CurrentTarget is not null, () => detector.CurrentTarget?.DisplayName);
        hud.Menu.Talk.WhyNot = static () => Texts.Get("UITexts", "too_far_away");
    }
}
