using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// When the keeper has been sent off, the player nearest to the goal takes his gloves, and keeps them for the rest of
/// the match.
/// </summary>
internal sealed class GoalkeeperSuccession(TeamAIManager manager)
{
    private const float AtHome = 0.35f;

    /// <summary>Seconds after which he is brought to the goal, whatever was in his way.</summary>
    private const float LongestWalk = 20f;

    private const float NamingSeconds = 2f;

    private readonly HashSet<Team> replacing = [];

    public void Watch(Team team)
    {
        if (team.Goalkeeper.OrNone()?.Get<AIPlayerController>() is { } other) other.HasLeft += _ => Replace(team);
    }

    public void Replace(Team team)
    {
        if (team.Goalkeeper.OrNone()?.Get<AIGoalkeeperController>() is { } keeper && replacing.Add(team)) manager.StartSequence(FindSuccessor(team, keeper));
    }

    /// <summary>Who kept goal at the end of the last half does so again, as soon as the players have their names.</summary>
    public void Begin(Team team) => manager.StartSequence(Restore(team));

    private static bool IsHome(Team team) => TeamLabels.TeamAt(team.Side) == MatchDialogueLogicalTeam.Home;

    private IEnumerator<Wait> Restore(Team team)
    {
        string name = IsHome(team) ? FirstHalfData.HomeGoalkeeperReplacementPlayer : FirstHalfData.AwayGoalkeeperReplacementPlayer;
        for (double latest = GameTime.PlayNow + NamingSeconds; GameTime.PlayNow < latest;)
        {
            if (name.Length > 0
                && team.Players.Find(player => SubstitutesBench.NameOf(player.Owner).Equals(name, StringComparison.OrdinalIgnoreCase)) is { } successor
                && team.Goalkeeper.OrNone()?.Get<AIGoalkeeperController>() is { } keeper)
            {
                successor.BeginSubstitutionControl(stopAgent: true);
                Promote(team, successor, keeper);
                // Each half begins with the starters; this one was sent off.
                keeper.Owner.SetActive(false);
                name = "";
            }

            yield return Wait.Frame;
        }

        // Sent off so late that the last half was over before somebody had his gloves.
        if (team.Goalkeeper is { IsDestroyed: false, ActiveInHierarchy: false }) Replace(team);
    }

    private IEnumerator<Wait> FindSuccessor(Team team, AIGoalkeeperController keeper)
    {
        while (true)
        {
            // Somebody is always free sooner or later, and no team plays without a keeper.
            AIPlayerController? successor;
            while ((successor = Choose(team, keeper)) is null) yield return Wait.Seconds(0.5f);

            manager.possession.Release(successor);
            manager.substitutions.Forget(successor);
            successor.BeginSubstitutionControl(stopAgent: false);
            for (float left = LongestWalk; CanGoOn(successor) && left > 0f
                && !Escort.Lead(successor, keeper.HomePosition, AtHome, successor.sprintSpeed); left -= GameTime.Delta)
                yield return successor.Played();
            if (!CanGoOn(successor)) continue;
            Promote(team, successor, keeper);
            string name = SubstitutesBench.NameOf(successor.Owner);
            if (IsHome(team)) FirstHalfData.HomeGoalkeeperReplacementPlayer = name;
            else FirstHalfData.AwayGoalkeeperReplacementPlayer = name;
            replacing.Remove(team);
            yield break;
        }
    }

    private static bool CanGoOn(AIPlayerController player) => player is { IsDestroyed: false, Owner.ActiveInHierarchy: true, IsSendOffLocked: false };

    private static AIPlayerController? Choose(Team team, AIGoalkeeperController keeper)
    {
        var goal = team.OwnGoal.OrNone()?.Transform.Position ?? keeper.HomePosition;
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var player in team.Players)
        {
            if (!player.CanChallenge() || player.Get<AIGoalkeeperController>() is { IsActiveAndEnabled: true } || SubstitutesBench.IsSentOff(player.Owner))
                continue;
            float distance = Vectors.FlatDistance(player.Place(), goal);
            if (distance < least) (best, least) = (player, distance);
        }

        return best;
    }

    private void Promote(Team team, AIPlayerController successor, AIGoalkeeperController keeper)
    {
        successor.ClearSubstitutionControlAnimatorVelocity();
        successor.SafeWarp(keeper.HomePosition.WithY(successor.Place().Y));
        successor.EndSubstitutionControl(AIPlayerController.AIRole.Idle);
        team.Players.Remove(successor);
        team.Goalkeeper = successor.Owner;
        // His other self stays, to lead him off should he be sent off too.
        successor.Enabled = false;

        var gloves = successor.Get<AIGoalkeeperController>() ?? successor.Owner.Add(new AIGoalkeeperController { Enabled = false });
        gloves.InitializeAsReplacement(keeper, manager, team.Side == TeamAIManager.TeamSide.A, keeper.HomePosition, keeper.HomeFacingDirection, team.OwnGoal,
            team.TargetGoal);
        gloves.Enabled = true;
        gloves.ApplyReplacementGoalkeeperMaterials(keeper);
        successor.animator.OrNone()?.SetBool("keepsGoal", true);
        manager.PushTeammates();
        Watch(team);
    }
}
