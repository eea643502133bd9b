/*
 * Each call of Act deals first with a review, a standstill or a running errand, and only when none
 * of these holds it up does it look for an injured player or draw a new mishap in Happen. An
 * errand is a person and an action: Go stores both with a deadline, and Visit keeps placing the
 * referee beside the person until the target selector has picked him, when the action runs. Cards
 * go through Punish, which fills the list that Forgive is drawn from. The choices made here come
 * from the one Random passed in, so they depend on its state and on the order of the draws.
 */
using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>
/// Lets things happen at any time of a half that may happen then: somebody is hurt, or the referee goes to anybody to book
/// him, to send him off, to forgive him or to talk, or wants to see the monitor.
/// </summary>
internal sealed class Mishaps(Random mind, Action<string> tell)
{
    /// <summary>
    /// Seconds of real time. An errand whose person the selector hasn't picked by then is dropped
    /// without its action.
    /// </summary>
    private const double LongestErrand = 2;

    private readonly TeamAIManager teams = SceneManager.Find<TeamAIManager>()!;
    private readonly RefereeTargetSelector aim = SceneManager.Find<RefereeTargetSelector>()!;
    private readonly CardDecisions cards = SceneManager.Find<CardDecisions>()!;
    private readonly VARFlowManager review = SceneManager.Find<VARFlowManager>()!;
    private readonly Button talk = SceneManager.FindByName("StartDialogueButton", includeInactive: true)!.Get<Button>()!;
    private readonly Transform referee = SceneManager.FindByTag("Referee")!.Transform;
    private readonly Transform screen = SceneManager.FindByName("GameCanvas")!.Transform;
    private readonly List<RefereeTarget> punished = [];
    /// <summary>
    /// A helpAt of double.MaxValue means that no help is planned. Since next starts at zero, the
    /// first mishap needn't wait for a drawn pause.
    /// </summary>
    private double next, helpAt = double.MaxValue, errandEnds;
    private SceneObject? visited;
    private Action<RefereeTarget>? errand;
    private double dawdlesUntil;

    /// <summary>He lets people wait for an answer.</summary>
    public bool IsDawdling => GameTime.RealNow < dawdlesUntil;

    public void Act()
    {
        // Nobody has to watch him walk.
        if (review.state == VARFlowManager.State.WalkingToMonitor) referee.Position = review.varMonitorPoint.Transform.Position;
        if (review.state is VARFlowManager.State.WalkingToMonitor or VARFlowManager.State.AtMonitor || Standstill.IsOn) return;
        if (visited is not null)
        {
            // The person is checked before Visit reads his position, because he can be removed or
            // switched off while the errand is under way.
            if (GameTime.RealNow > errandEnds || !visited.IsAlive() || !visited.ActiveInHierarchy) visited = null;
            else Visit(visited);
            return;
        }

        // Only the first one found is helped, side A before side B. Help comes 1 to 39 seconds
        // after he is first noticed; helpAt then stays in the past, so visit follows visit until
        // he no longer sits, and no other mishap is drawn meanwhile.
        var hurt = teams.teamA.Concat(teams.teamB).FirstOrDefault(static player => player.IsActiveAndEnabled && player.IsSittingInjured);
        if (hurt is null) helpAt = double.MaxValue;
        else if (helpAt == double.MaxValue) helpAt = GameTime.RealNow + mind.Next(1, 40);
        else if (GameTime.RealNow > helpAt) Go(hurt.Owner, null);
        if (visited is not null || GameTime.RealNow < next) return;
        // The pause is 1 to 9 seconds, as the upper bound of Next is exclusive. It also runs on
        // when the draw below comes to nothing.
        next = GameTime.RealNow + mind.Next(1, 10);
        Happen();
    }

    private void Happen()
    {
        var all = aim.Targets.Where(static target => target.IsActiveAndValid).ToList();
        var anybody = all[mind.Next(all.Count)];
        // Those on whom something hangs are few, and so would seldom be met.
        SceneObject?[] important = [teams.goalkeeperA, teams.goalkeeperB, teams.restarts.CurrentTaker?.Owner, teams.currentPossessor?.Owner,
            .. teams.restarts.FreeKick.Wall.Players.Take(2).Select(static player => player.Owner),
            .. teams.substitutions.Plans.Where(static plan => plan.IsUnderWay).SelectMany(static plan => new[] { plan.Incoming?.Owner, plan.Outgoing.Owner })];
        // Half of the draws try for somebody important. An empty entry, or one who is no valid
        // target now, leaves the first choice as it was.
        if (mind.Next(2) == 0 && important[mind.Next(important.Length)] is { } one && all.Find(target => target.RootObject == one) is { } known) anybody = known;
        // Of the 22 numbers, 2 ask for the monitor, 4 hurt somebody, 3 book, 1 sends off, 2
        // forgive, 2 dawdle, 6 press a button and 2 talk. A new case must raise the bound, or it
        // takes its share from the last one.
        switch (mind.Next(22))
        {
            case < 2:
                if (review.StartForcedVARReviewRequest()) tell("wants to see the monitor");
                break;
            case < 6:
                // Keepers and those who can't challenge just now are spared, and the draw is then
                // spent without another choice.
                if (anybody.AIPlayer is not { } player || !player.CanChallenge() || player.Owner == teams.goalkeeperA || player.Owner == teams.goalkeeperB) break;
                player.injury.Begin();
                tell($"{player.Name} is hurt");
                break;
            case < 9:
                Go(anybody.RootObject, Book);
                break;
            case 9:
                Go(anybody.RootObject, SendOff);
                break;
            case < 12:
                // The latest one punished is visited first; his card is taken back only when the
                // selector has him as its target.
                if (punished.Count > 0) Go(punished[^1].RootObject, Forgive);
                break;
            case < 14:
                dawdlesUntil = GameTime.RealNow + mind.Next(5, 30);
                break;
            case < 20:
                PressAnything();
                break;
            default:
                Go(anybody.RootObject, _ => talk.Press());
                break;
        }
    }

    /// <summary>Whatever the match's own screen offers right now, however little it suits.</summary>
    private void PressAnything()
    {
        var offered = SceneManager.FindAll<Button>().FindAll(button => button.CanUse && button.Transform.IsBelow(screen) && button.Name is not ("PauseButton" or "OptionsButton" or "HighlightButton"));
        if (offered.Count == 0) return;
        var button = offered[mind.Next(offered.Count)];
        if (button.Press()) tell($"presses {button.Name} on a whim");
    }

    /// <summary>
    /// Act starts nothing new while visited is set, so this doesn't overwrite a running errand.
    /// </summary>
    private void Go(SceneObject person, Action<RefereeTarget>? what) => (visited, errand, errandEnds) = (person, what, GameTime.RealNow + LongestErrand);

    /// <summary>Whoever is hurt only needs him near.</summary>
    private void Visit(SceneObject person)
    {
        // With no errand, as for the injured, this branch is passed over and he is only kept near
        // until the deadline. Otherwise every fourth frame sets him 1.5 beside the person at his
        // own height, facing along X, and the selector has the frames between to find its target.
        if (errand is not null && aim.CurrentTarget is { IsActiveAndValid: true } target && target.RootObject == person)
        {
            // Cleared before the action runs, so that the next call doesn't carry out the same
            // errand again.
            visited = null;
            errand(target);
        }
        else if (GameTime.Frame % 4 == 0)
            referee.SetPose((person.Transform.Position - Vector3.UnitX * 1.5f).WithY(referee.Position.Y), Rotations.Look(Vector3.UnitX));
    }

    private void Book(RefereeTarget target) => Punish(target, "booked", cards.UI_GiveYellowCard);

    private void SendOff(RefereeTarget target) => Punish(target, "sent off", cards.UI_GiveRedCard);

    private void Punish(RefereeTarget target, string what, Action show)
    {
        if (mind.Next(4) == 0) cards.allowance.Restock();
        show();
        punished.Add(target);
        tell($"{target.RootObject.Name} is {what}");
        // Often he thinks better of it at once.
        if (mind.Next(4) == 0) next = GameTime.RealNow + mind.NextDouble() * 3;
    }

    private void Forgive(RefereeTarget target)
    {
        punished.Remove(target);
        cards.TakeBack(target);
        tell($"{target.RootObject.Name} is forgiven");
    }
}
