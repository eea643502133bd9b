/*
 * Shows the match screens without a match, either at the start or with a result. Build picks two
 * clubs, creates the clock and the HUD, and wires the buttons to simple effects on them. The
 * result scene first notes its goals and cards, then calls Build, stores two bribes and lets the
 * match end. All this passes through shared static match data and the stored referee profile, so
 * the order of the steps counts.
 */
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Bench.Scenes;

/// <summary>The screens of a match over a plain green, with a clock that runs and buttons that do their work.</summary>
internal static class MatchHudDemo
{
    public static readonly SceneDefinition Definition = new("MatchHud", static _ => Build());

    /// <summary>The same match, just ended, with as much to tell as a report must hold.</summary>
    public static readonly SceneDefinition ResultDefinition = new("MatchResult", static _ =>
    {
        MatchDataTransfer.BeginMatchEventSession();
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (10, 11);
        // Note does two things at once: it appends the event to the match's record and returns the
        // player's name for the lists of cards below.
        string home = Note(MatchDialogueLogicalTeam.Home, 2, MatchEventType.YellowCard, 2761f);
        string away = Note(MatchDialogueLogicalTeam.Away, 5, MatchEventType.YellowCard, 3900f);
        Note(MatchDialogueLogicalTeam.Away, 5, MatchEventType.YellowCardWithdrawn, 3960f);
        string sentOff = Note(MatchDialogueLogicalTeam.Away, 8, MatchEventType.RedCard, 5300f);
        FirstHalfData.YellowCards.AddRange([home, away]);
        // Five more home players, 3 to 7, are booked at 4300 to 4700 seconds, to make the report
        // long.
        for (int player = 3; player < 8; player++)
            FirstHalfData.YellowCards.Add(Note(MatchDialogueLogicalTeam.Home, player, MatchEventType.YellowCard, 4000f + player * 100f));
        FirstHalfData.RedCards.Add(sentOff);
        // Must come before the bribes, because Build sets the HomeTeam that they name as their
        // target.
        var hud = Build();
        var profile = RefereeData.Load();
        profile.activeBribes =
        [
            new() { type = BribeOffer.GiveYellowCard, targetTeam = MatchDataTransfer.HomeTeam!, reward = 77, accepted = true },
            new() { type = BribeOffer.WinMatch, targetTeam = MatchDataTransfer.HomeTeam!, reward = 50, accepted = true },
        ];
        // This replaces the active bribes in the referee's stored profile, so opening the scene
        // changes what is saved.
        SafeFile.Try(profile.Save);
        hud.Result.After(0.1f, hud.Result.EndMatch);
    });

    private static string Note(MatchDialogueLogicalTeam team, int player, MatchEventType type, float seconds)
    {
        // The clubs are looked up here and not read from MatchDataTransfer, whose teams are set
        // later, in Build. The order must match there: the first club is home, the second away.
        string club = Clubs.Of(1).ElementAt(team == MatchDialogueLogicalTeam.Home ? 0 : 1).Name;
        string name = PlayerDataLoader.Teams.First(roster => roster.teamName == club).startingPlayers[player];
        // The limit lies above 45 minutes to leave room for added time: the card at 2761 seconds,
        // 46:01, still counts to the first half.
        var period = seconds > 2800f ? MatchEventPeriod.SecondHalf : MatchEventPeriod.FirstHalf;
        MatchDataTransfer.AppendCard(type, new MatchEventActor(team, name, "", DialogueActorRole.FieldPlayer), seconds, period, (long)seconds);
        return name;
    }

    private static MatchHud Build()
    {
        var clubs = Clubs.Of(1).Take(2).ToArray();
        (MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam) = (clubs[0].Name, clubs[1].Name);
        var ground = Canvas.Create("Ground");
        ground.Transform.AddStretched("Grass").Add(new Image { Colour = Colour.Hex("#5BA850") });
        var clock = new SceneObject("Clock").Add(new TimerController { totalTime = 5400f });
        var hud = MatchHud.Build();
        ResultScreen.Add(hud);
        hud.KickOff.Click.Wire(() => clock.isMatchStarted = true);
        hud.HalfTime.Click.Wire(() => clock.isMatchStarted = false);
        hud.Foul.Click.Wire(() => hud.ThrowDecision.Owner.SetActive(true));
        // Both answers merely close the decision, whichever of the three it is.
        foreach (var decision in new[] { hud.ThrowDecision, hud.CornerDecision, hud.GoalDecision })
        {
            decision.First.Click.Wire(() => decision.Owner.SetActive(false));
            decision.Second.Click.Wire(() => decision.Owner.SetActive(false));
        }

        // Goes through the button on the screen, so that the menu and the button share one effect.
        hud.Menu.Foul.Offer(() => hud.Foul.Press());
        // The four card entries just count the pocket down or up again, with no card noted for any
        // player.
        hud.Menu.Yellow.Offer(() => hud.Pocket.YellowLeft--);
        hud.Menu.Red.Offer(() => hud.Pocket.RedLeft--);
        hud.Menu.UndoYellow.Offer(() => hud.Pocket.YellowLeft++);
        hud.Menu.UndoRed.Offer(() => hud.Pocket.RedLeft++);
        return hud;
    }
}
