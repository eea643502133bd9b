using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// Now and then the team against which something was decided comes to the referee, stands about him, follows him and
/// talks with its hands, until play goes on, it has had enough, or he waves them off.
/// </summary>
internal sealed class Protests(TeamAIManager manager)
{
    private readonly List<Protester> protesters = [];
    private readonly RefereeGesture dismissal = new(manager);
    private Sequence? protest;
    private double lastDismissal = double.NegativeInfinity;

    private ReactionValues Values => manager.reactionValues;

    public bool AreOn => protesters.Count > 0;

    public bool Includes(AIPlayerController player)
    {
        foreach (var protester in protesters)
            if (protester.Player == player) return true;
        return false;
    }

    /// <summary>Any protest that is going on ends; whether a new one begins is chance.</summary>
    public void Begin(Team team, float duration, ProtestValues kind)
    {
        Stop();
        if (!Chance.Happens(Scalars.Clamp01(Values.protestChance)) || manager.ResolveRefereeTransform() is not { } referee) return;
        foreach (var player in Choose(team, referee.Transform.Position, kind)) protesters.Add(new Protester(player));
        if (protesters.Count > 0) protest = manager.StartSequence(Protest(duration > 0f ? duration : kind.Duration, kind));
    }

    public void Stop()
    {
        manager.StopSequence(protest);
        protest = null;
        while (protesters.Count > 0) Release(protesters[^1]);
    }

    /// <summary>One of them is called away.</summary>
    public void Release(AIPlayerController? player)
    {
        if (protesters.Find(known => known.Player == player) is { } protester) Release(protester);
    }

    /// <summary>The referee waves off the one who is nearest to him.</summary>
    public void DismissNearest()
    {
        if (GameTime.PlayNow - lastDismissal < Values.refereeDismissProtestButtonCooldown) return;
        lastDismissal = GameTime.PlayNow;
        var referee = manager.ResolveRefereeTransform();
        var place = referee?.Transform.Position ?? Vector3.Zero;
        if (protesters.MinBy(known => Vector3.DistanceSquared(known.Player.Place(), place)) is not { } nearest) return;
        if (referee is not null) dismissal.Play(referee);
        Release(nearest);
    }

    public void Close()
    {
        Stop();
        dismissal.Stop();
    }

    private void Release(Protester protester)
    {
        protesters.Remove(protester);
        protester.Gesture?.End(Values.foulProtestCrossFadeDuration);
        if (protester.Player.IsInPlay()) protester.Player.EndFoulProtest(AIRole.Defender);
    }

    private List<AIPlayerController> Choose(Team team, Vector3 referee, ProtestValues kind)
    {
        var chosen = team.Players.FindAll(player => player.CanChallenge() && player.role != AIRole.FoulProtester && !manager.IsBusyElsewhere(player)
            && !manager.restarts.FreeKick.Wall.Contains(player) && !team.IsGoalkeeper(player) && player != manager.restarts.CurrentTaker);
        chosen.Sort((a, b) => Vector3.DistanceSquared(a.Place(), referee).CompareTo(Vector3.DistanceSquared(b.Place(), referee)));
        int least = Math.Max(1, kind.MinPlayers), count = Math.Min(chosen.Count, Chance.Range(least, Math.Max(kind.MaxPlayers, least) + 1));
        chosen.RemoveRange(count, chosen.Count - count);
        return chosen;
    }

    private IEnumerator<Wait> Protest(float duration, ProtestValues kind)
    {
        int count = protesters.Count;
        for (int i = 0; i < count; i++) protesters[i].Seat = i - (count - 1) / 2f;
        double end = GameTime.Now + MathF.Max(0.1f, duration), nextMove = 0, nextGesture = 0;
        while (protesters.Count > 0 && GameTime.Now < end && manager.ResolveRefereeTransform() is { } referee)
        {
            if (GameTime.Now >= nextMove)
            {
                nextMove = GameTime.Now + MathF.Max(0.05f, Values.foulProtestRetargetInterval);
                Surround(referee, kind);
            }

            if (GameTime.Now >= nextGesture)
            {
                nextGesture = GameTime.Now + MathF.Max(0.2f, Values.foulProtestAnimationChangeInterval);
                foreach (var protester in protesters) Talk(protester);
            }

            yield return Wait.Frame;
        }

        while (protesters.Count > 0) Release(protesters[^1]);
    }

    /// <summary>Side by side in front of him, bent a little about him.</summary>
    private void Surround(SceneObject referee, ProtestValues kind)
    {
        var forward = referee.Transform.Forward.Flat().NormalizedOrZero();
        if (forward == Vector3.Zero) forward = Vector3.UnitZ;
        var right = new Vector3(forward.Z, 0f, -forward.X);
        foreach (var protester in protesters)
        {
            float aside = protester.Seat * kind.Spacing;
            var place = referee.Transform.Position + (forward + right * (0.35f * aside)).NormalizedOrZero() * kind.Radius + right * aside;
            if (protester.Player.role == AIRole.FoulProtester) protester.Player.UpdateFoulProtestTarget(place, referee);
            else if (protester.Player.IsInPlay()) protester.Player.BeginFoulProtest(place, referee);
        }
    }

    private void Talk(Protester protester)
    {
        protester.Saying = Performance.Draw(Values.foulProtestStateNames, except: protester.Saying);
        if (protester.Saying is null || !protester.Player.IsInPlay()) return;
        if (protester.Gesture is { } gesture) gesture.Change(protester.Saying, Values.foulProtestCrossFadeDuration);
        else protester.Gesture = ArmTalk.Begin(protester.Player.animator, protester.Saying, Values.foulProtestCrossFadeDuration);
    }

    private sealed class Protester(AIPlayerController player)
    {
        public AIPlayerController Player { get; } = player;

        /// <summary>Places to the right of the middle.</summary>
        public float Seat { get; set; }

        public string? Saying { get; set; }

        public ArmTalk? Gesture { get; set; }
    }
}
