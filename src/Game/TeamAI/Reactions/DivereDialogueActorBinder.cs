using Whistlemark.Benches;
using Whistlemark.Dialogue;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// Sees to it that everybody on the pitch and both coaches can be talked to, and knows who they are. It looks again
/// every second: players are changed, sent off and replaced in goal.
/// </summary>
public sealed class DivereDialogueActorBinder : Component
{
    private const double RefreshInterval = 1;

    private readonly List<AIPlayerController> players = [];
    private readonly HashSet<string> unknown = [];
    private uint seenPlayers = uint.MaxValue;
    private double nextRefreshTime;
    private List<CoachBehavior>? coaches;

    public required TeamAIManager teamAIManager { get; init; }

    protected override void OnUpdate()
    {
        if (GameTime.PlayNow < nextRefreshTime) return;
        nextRefreshTime = GameTime.PlayNow + RefreshInterval;
        BindMissingActors();
    }

    private void BindMissingActors()
    {
        if (seenPlayers != AIPlayerController.DiscoveryVersion)
        {
            seenPlayers = AIPlayerController.DiscoveryVersion;
            SceneManager.FindAll(players);
        }

        foreach (var player in players)
        {
            if (!player.IsAlive() || !player.IsActiveAndEnabled || IsKeeper(player.Owner)) continue;
            MatchDialogueNpcIdentityResolver.TryResolveFieldPlayer(player.Owner, NameOf(player.Owner), out var identity);
            Bind(player.Owner, DialogueActorRole.FieldPlayer, identity);
        }

        BindKeeper(teamAIManager.goalkeeperA, TeamAIManager.TeamSide.A);
        BindKeeper(teamAIManager.goalkeeperB, TeamAIManager.TeamSide.B);
        coaches ??= SceneManager.FindAll<CoachBehavior>(includeInactive: true);
        foreach (var coach in coaches)
            if (coach.IsAlive()) Bind(coach.Owner, DialogueActorRole.HeadCoach, coach.Get<MatchDialogueNpcRosterSlot>()?.ToIdentity() ?? default);
    }

    private bool IsKeeper(SceneObject person) => person == teamAIManager.goalkeeperA || person == teamAIManager.goalkeeperB;

    /// <summary>Whoever stands in a goal is that club's keeper, whatever his place in the roster.</summary>
    private void BindKeeper(SceneObject? keeper, TeamAIManager.TeamSide side)
    {
        if (!keeper.IsAlive()) return;
        Bind(keeper, DialogueActorRole.Goalkeeper, new(TeamLabels.TeamAt(side), DialogueActorRole.Goalkeeper, MatchDialogueRosterSource.None, -1));
    }

    private void Bind(SceneObject person, DialogueActorRole role, MatchDialogueNpcIdentity identity)
    {
        var actor = person.Get<DialogueActor>() ?? person.Add<DialogueActor>();
        actor.Role = role;
        actor.DisplayName = NameOf(person);
        actor.NpcState = MatchDialogueNpcStateStore.GetOrCreateState(identity);
        if (actor.NpcState is null && unknown.Add(person.Name))
            Log.Warn($"[Dialogue] {person.Name}, '{actor.DisplayName}', is in no roster under that name: nobody can talk to him.", this);
    }

    private static string NameOf(SceneObject person) => person.Child(TeamSetup.LabelName)?.Get<ITextLabel>()?.Text.Trim() ?? "";
}
