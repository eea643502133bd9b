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

    private readonly HashSet<Team> replacing = [];

    public void Watch(Team team)
    {
        if (team.Goalkeeper.OrNone()?.Get<AIPlayerController>() is { } other) other.HasLeft += _ => Replace(team);
    }

    public void Replace(Team team)
    {
        if (KeeperOf(team) is { } keeper && replacing.Add(team)) manager.StartSequence(FindSuccessor(team, keeper));
    }

    /// <summary>Nobody has time to walk there: whoever kept goal at the end of the last half is put there again, else the nearest.</summary>
    public void ReplaceAtOnce(Team team)
    {
        if (KeeperOf(team) is not { } keeper || !CardBook.Of(keeper).IsSentOff) return;
        string name = IsHome(team) ? FirstHalfData.HomeGoalkeeperReplacementPlayer : FirstHalfData.AwayGoalkeeperReplacementPlayer;
        var successor = team.Players.Find(player =>
            SubstitutesBench.NameOf(player.Owner).Equals(name, StringComparison.OrdinalIgnoreCase) && !CardBook.Of(player).IsSentOff) ?? Choose(team, keeper);
        if (successor is null) return;
        Call(successor);
        Promote(team, successor, keeper);
        keeper.Owner.SetActive(false);
    }

    private static AIGoalkeeperController? KeeperOf(Team team) => team.Goalkeeper.OrNone()?.Get<AIGoalkeeperController>();

    private static bool IsHome(Team team) => TeamLabels.TeamAt(team.Side) == MatchDialogueLogicalTeam.Home;

    private IEnumerator<Wait> FindSuccessor(Team team, AIGoalkeeperController keeper)
    {
        while (KeeperOf(team) == keeper)
        {
            if (Choose(team, keeper) is not { } successor)
            {
                // Somebody is always free sooner or later, and no team plays without a keeper.
                yield return Wait.Seconds(0.5f);
                continue;
            }

            Call(successor);
            for (float left = LongestWalk; IsNeeded() && left > 0f
                && !Escort.Lead(successor, keeper.HomePosition, AtHome, successor.sprintSpeed); left -= GameTime.Delta)
                yield return successor.Played();
            if (IsNeeded()) Promote(team, successor, keeper);
            else successor.EndSubstitutionControl(AIPlayerController.AIRole.Defender);

            bool IsNeeded() => KeeperOf(team) == keeper && successor is { IsDestroyed: false, Owner.ActiveInHierarchy: true, IsSendOffLocked: false };
        }

        replacing.Remove(team);
    }

    private void Call(AIPlayerController successor)
    {
        manager.possession.Release(successor);
        manager.substitutions.Forget(successor);
        successor.BeginSubstitutionControl(stopAgent: false);
    }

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
        string name = SubstitutesBench.NameOf(successor.Owner);
        if (IsHome(team)) FirstHalfData.HomeGoalkeeperReplacementPlayer = name;
        else FirstHalfData.AwayGoalkeeperReplacementPlayer = name;
    }
}
