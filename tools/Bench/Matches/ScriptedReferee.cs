using Whistlemark.App.Advertising;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Refereeing;

namespace Whistlemark.Bench.Matches;

/// <summary>
/// Referees by the buttons that the player has, a moment after the screen offers them. Where there is a choice he draws
/// it, so that every answer is given sooner or later; a fair one gives what happened.
/// </summary>
internal sealed class ScriptedReferee(Action<string> tell, bool goalless)
{
    private const double ReactionSeconds = 1.2;

    /// <summary>In the order in which they are looked for. Whoever blows for time doesn't blow for a restart any more.</summary>
    private static readonly string[][] choices =
    [
        ["CardLimitCloseButton"], ["btnExitVAR"], ["btnApproveGoal", "btnApproveGoal", "btnCancelGoal"], ["ReviewGoButton", "ReviewIgnoreButton"],
        ["ShootoutGoalButton", "ShootoutGoalButton", "ShootoutGoalButton", "ShootoutRetakeButton"], ["ShootoutNoGoalButton"], ["ShootoutWhistleButton"],
        ["FinishMatchButton"], ["FirstHalfButton"], ["AddedTimeConfirmButton"], ["InjuryReentryButton"],
        ["InjuryMedicsButton", "InjuryGetUpButton"], ["HomeThrowButton", "AwayThrowButton"], ["GoalKickButton", "CornerButton"],
        ["GoalButton", "NoGoalButton"], ["FoulHomeButton", "FoulAwayButton", "FoulExitButton"], ["WallTickButton", "WallTickButton", "WallCloseButton"],
        ["DialogueOption1Button", "DialogueOption2Button", "DialogueOption3Button", "DialogueOption4Button"], ["CornerKickPanelWhistle"],
        ["FourthOfficialBenchPanel"], ["StartFoulPanelWhistle", "StartFoulPanelWall"], ["StartMatchButton"],
    ];

    private readonly Dictionary<string, Button> buttons = [];
    private readonly Random whim = new(1);
    private string[]? offered;
    private double offeredAt, silentUntil;
    private double nextFoul = GameTime.RealNow + 20, nextTalk = GameTime.RealNow + 10;

    /// <summary>He has seen everything: what he gives tells of the match and not of him.</summary>
    public FairEye? Eye { get; init; }

    /// <summary>He speaks to whoever is near, now and then.</summary>
    public bool Talks { get; init; }

    /// <summary>Closes a sponsor's card as soon as it lets him. False when none is shown.</summary>
    public static bool ThankSponsor()
    {
        if (SceneManager.Find<SponsorCard>() is not { } sponsor) return false;
        sponsor.Owner.GetInChildren<Button>()?.Press();
        return true;
    }

    /// <summary>Looks at the screens of a scene that was just loaded.</summary>
    public void Enter()
    {
        MatchDay.PassKitCheck();
        buttons.Clear();
        foreach (var button in SceneManager.FindAll<Button>(includeInactive: true)) buttons[button.Name] = button;
    }

    public void Act()
    {
        // A sponsor may show himself after a foul, and the match stands until he is thanked.
        if (Standstill.IsOn) ThankSponsor();
        Eye?.Look();
        var choice = Array.Find(choices, names => buttons.GetValueOrDefault(names[0])?.CanUse == true);
        if (choice != offered) (offered, offeredAt) = (choice, GameTime.RealNow);
        if (Eye is not null)
        {
            if (choice is null && Eye.SawFoul && TimerController.Instance is { isMatchStarted: true }) buttons["FoulButton"].Press();
        }
        // Now and then he has seen something.
        else if (choice is null && GameTime.RealNow > nextFoul && TimerController.Instance is { isMatchStarted: true } && buttons["FoulButton"].Press())
            nextFoul = GameTime.RealNow + whim.Next(15, 40);
        if (Talks && GameTime.RealNow > nextTalk && buttons["StartDialogueButton"].Press())
        {
            nextTalk = GameTime.RealNow + whim.Next(15, 40);
            // Sometimes he asks somebody over and then has nothing to say.
            silentUntil = GameTime.RealNow + (whim.Next(6) == 0 ? 25 : 0);
            tell("talks with somebody");
        }

        if (choice is null || (choice[0] == "DialogueOption1Button" && GameTime.RealNow < silentUntil) || GameTime.RealNow - offeredAt < ReactionSeconds)
            return;
        string name = Eye?.Answer(choice) ?? (choice[0] == "GoalButton" ? choice[goalless || whim.Next(10) == 0 ? 1 : 0] : choice[whim.Next(choice.Length)]);
        if (!buttons[name].Press()) return;
        tell($"pressed {name}");
        Eye?.Note(name);
        if (name is "FoulHomeButton" or "FoulAwayButton" && Eye is null) Punish();
        // Nobody has to watch him walk.
        if (name == "ReviewGoButton") SceneManager.FindByTag("Referee")!.Transform.Position = SceneManager.FindByName("Monitor point")!.Transform.Position;
        offered = null;
    }

    /// <summary>Books whomever he happens to look at.</summary>
    private void Punish()
    {
        if (SceneManager.Find<CardDecisions>() is not { } cards || cards.targetSelector.CurrentTarget is not { } target) return;
        int severity = whim.Next(12);
        if (severity == 0) cards.UI_GiveRedCard();
        else if (severity < 5) cards.UI_GiveYellowCard();
        if (severity < 5) tell($"showed {target.DisplayName} a card: {FirstHalfData.YellowCards.Count} yellow, {FirstHalfData.RedCards.Count} red so far");
        if (severity == 4 && buttons["TakeCardBackButton"].Press()) tell("took it back");
    }
}
