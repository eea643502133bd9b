using Whistlemark.App.Widgets;
using Whistlemark.Career;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Demos;

/// <summary>The screens of a match over a plain green, with a clock that runs and buttons that do their work.</summary>
internal static class MatchHudDemo
{
    public static readonly SceneDefinition Definition = new("MatchHud", static _ => Build());

    /// <summary>The same match, just ended.</summary>
    public static readonly SceneDefinition ResultDefinition = new("MatchResult", static _ =>
    {
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (2, 1);
        FirstHalfData.YellowCards.AddRange(["Joss Verrin", "Piet Alder", "Oskar Dahlin"]);
        FirstHalfData.RedCards.Add("Oskar Dahlin");
        var hud = Build();
        hud.Result.After(0.1f, hud.Result.EndMatch);
    });

    private static MatchHud Build()
    {
        var clubs = Clubs.Of(1).Take(2).ToArray();
        (MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam) = (clubs[0].Name, clubs[1].Name);
        var ground = Canvas.Create("Ground");
        ground.Transform.AddStretched("Grass").Add(new Image { Colour = Colour.Hex("#5BA850") });
        var hud = MatchHud.Build();
        var clock = new SceneObject("Clock").Add(new TimerController { totalTime = 5400f, timerText = hud.Watch });
        hud.KickOff.Click.Wire(() => clock.isMatchStarted = true);
        hud.HalfTime.Click.Wire(() => clock.isMatchStarted = false);
        hud.Foul.Click.Wire(() => hud.ThrowDecision.Owner.SetActive(true));
        foreach (var decision in new[] { hud.ThrowDecision, hud.CornerDecision, hud.GoalDecision })
        {
            decision.First.Click.Wire(() => decision.Owner.SetActive(false));
            decision.Second.Click.Wire(() => decision.Owner.SetActive(false));
        }

        hud.Menu.option3Event.Wire(() => hud.Pocket.YellowLeft--);
        hud.Menu.option4Event.Wire(() => hud.Pocket.RedLeft--);
        return hud;
    }
}
