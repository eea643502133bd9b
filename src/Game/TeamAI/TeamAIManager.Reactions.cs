using System.Numerics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// How teams take the referee's decisions.
public sealed partial class TeamAIManager
{
    private readonly GoalReactions goalReactions;
    private readonly Protests protests;

    public ReactionValues reactionValues = new();

    /// <summary>Whom they protest to; looked for when there is none.</summary>
    public SceneObject? refereeTransform;

    /// <summary>Somebody stands before the referee and complains.</summary>
    public bool IsFacingProtest => protests.AreOn;

    /// <summary>Where a goal is being celebrated; none once that is over.</summary>
    public Vector3? CelebrationPlace => goalReactions.Place;

    public SceneObject? ResolveRefereeTransform() =>
        refereeTransform.OrNone() ?? (refereeTransform = SceneManager.Find<DivereFPSController>()?.Owner);

    /// <summary>The side has scored. With no duration of its own it takes as long as usual; so do the others.</summary>
    public void TriggerTeamCelebration(TeamSide side, float duration = -1f) => goalReactions.Celebrate(TeamOf(side), duration);

    /// <summary>The side has conceded a goal.</summary>
    public void TriggerTeamOpponentCelebration(TeamSide side, float duration = -1f) => goalReactions.Mourn(TeamOf(side), duration);

    /// <summary>The side has won a shoot-out: everybody cheers or despairs where he stands.</summary>
    public void ShowOutcome(TeamSide winner)
    {
        var show = new Performance(reactionValues);
        foreach (var team in (Team[])[A, B])
        {
            bool hasWon = team.Side == winner;
            var moves = hasWon ? reactionValues.celebrationStateNames : reactionValues.opponentCelebrationStateNames;
            foreach (var player in team.Players)
                if (player.IsInPlay() && !team.IsGoalkeeper(player)) show.Begin(player, Performance.Draw(moves), mayCelebrateOtherwise: hasWon);
        }
    }

    /// <summary>The other side protests against a foul for this one.</summary>
    public void TriggerTeamFoulProtest(TeamSide awardedSide, float duration = -1f) =>
        protests.Begin(TeamOf(awardedSide).Opponents, duration, reactionValues.foulProtest);

    public void TriggerTeamGoalProtest(TeamSide concedingSide, float duration = -1f) =>
        protests.Begin(TeamOf(concedingSide), duration, reactionValues.goalProtest);

    public void CancelFoulProtestForPlayer(AIPlayerController? player) => protests.Release(player);

    public void DismissNearestFoulProtester() => protests.DismissNearest();

    /// <summary>He celebrates, mourns, protests or talks, and whoever gives out roles leaves him alone.</summary>
    internal bool IsBusyElsewhere(AIPlayerController player) => player.IsTalking || protests.Includes(player) || goalReactions.Includes(player);

    internal void StopReactions()
    {
        goalReactions.Stop();
        protests.Stop();
    }
}
