using System.Numerics;
using Whistlemark.Match;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>
/// A corner: both teams take their posts, the kicker crosses, and the posts last until somebody has won the ball. Each
/// corner has a token, from which its variety is drawn and by which a late call knows that it is too late.
/// </summary>
internal sealed class CornerKick : Restart
{
    private readonly BallHold hold = new();
    private readonly CornerPosts posts = new();
    private readonly CornerCross cross;
    private readonly CornerAftermath aftermath;
    private readonly CornerGestures gestures;
    private int lastToken, crew;
    private double nextCheck;

    public CornerKick(TeamAIManager manager)
        : base(manager)
    {
        cross = new CornerCross(manager, this);
        aftermath = new CornerAftermath(manager, this, posts);
        gestures = new CornerGestures(manager, this, posts);
    }

    /// <summary>None while no corner is going on.</summary>
    public CornerContext? Context { get; private set; }

    public CornerFrame Frame { get; private set; }

    /// <summary>Where the ball lies.</summary>
    public Vector3 Spot { get; private set; }

    /// <summary>The ball is in the air or just down, and nobody has won it.</summary>
    public bool IsInAftermath => Context is { HasContact: true } && Manager.CurrentRestartPhase == RestartPhase.Live;

    private CornerValues Values => Manager.cornerValues;

    public void Prepare(Team team)
    {
        Clear();
        Team = team;
        Taker = null;
        Manager.restarts.Begin(RestartPhase.CornerWait);
        Open();
        Manager.PushTeammates();
        Tick(RestartPhase.CornerWait);
    }

    public void Start()
    {
        Manager.restarts.Begin(RestartPhase.CornerPlay);
        Tick(RestartPhase.CornerPlay);
    }

    public override void Tick(RestartPhase phase)
    {
        bool isOn = phase == RestartPhase.CornerPlay;
        // A decision of the referee in between has sent everybody off his post.
        if (Context is null) Open();
        hold.Maintain();
        KeepTaker(isOn ? AIRole.CornerKicker : AIRole.CornerWait);
        if (Context is null)
        {
            GiveRole(Team, AIRole.Attacker);
            GiveRole(Team.Opponents, AIRole.Defender);
            if (isOn && Manager.restarts.IsPastGuard && Manager.restarts.IsBallPlayed()) Manager.restarts.End();
            return;
        }

        if (GameTime.Now >= nextCheck) CheckCrew();
        SendToPosts(Context);
        if (isOn) gestures.Clear();
        else gestures.Update();
    }

    /// <summary>The kicker stands at the ball and wants to cross. False when it isn't his turn.</summary>
    public bool Request(AIPlayerController player)
    {
        if (Manager.CurrentRestartPhase != RestartPhase.CornerPlay || player != Taker || !player.IsInPlay()) return false;
        if (Context is not null) return cross.Begin(player, Context);
        // Without a goal to aim at he simply passes.
        return player.aiDivereKick.OrNone()?.PassAtOnce() == true;
    }

    /// <summary>True while the corner still decides what the players do.</summary>
    public bool TickAftermath()
    {
        if (!aftermath.IsOver())
        {
            aftermath.Tick();
            return true;
        }

        Clear();
        return false;
    }

    /// <summary>The ball has left the foot.</summary>
    public void NoteContact(AIPlayerController kicker, Vector3 landing)
    {
        Context!.HasContact = true;
        Context.ContactAt = GameTime.Now;
        Taker = null;
        aftermath.Begin(kicker, landing);
        kicker.CompleteCornerKickAction();
        Manager.restarts.GoLive();
    }

    public void ReleaseBall() => hold.Release();

    public void Clear()
    {
        if (Context is null) return;
        Context = null;
        hold.Release();
        Manager.ball.OrNone()?.Get<CornerBallCurveForce>()?.StopCornerFlight("context cleanup");
        cross.Stop();
        LeavePosts();
    }

    protected override AIPlayerController? FindTaker()
    {
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var player in Team.Players)
        {
            if (!player.IsInPlay() || Team.IsGoalkeeper(player)) continue;
            float distance = Vector3.Distance(player.Place(), Ball);
            if (distance < least) (best, least) = (player, distance);
        }

        return best;
    }

    private void Open()
    {
        if (Team.Opponents.OwnGoal.OrNone() is not { } goal || !CornerFrame.TryCreate(goal, Ball, Values, out var frame)) return;
        (Frame, Spot) = (frame, Ball);
        if (!Taker.IsInPlay()) Taker = FindTaker();
        int token = ++lastToken;
        float depth = Values.cornerCrossTargetDepth + Draw(token, 903, -0.35f, 0.35f);
        Context = new CornerContext
        {
            sessionToken = token,
            kickPlan = new CornerKickPlan
            {
                isValid = true, targetPoint = frame.At(depth, Draw(token, 902, -0.55f, 0.55f)), isLow = Chance.Happens(Values.LowCrossChance),
            },
        };
        hold.Ball = Manager.ballRb;
        BallPossessionArbiter.ResolveFromBall(Manager.ballRb, createIfMissing: false)?.ForceReleaseOwner(CornerCross.ReleaseGuard);
        hold.Engage(Spot);
        Organise();
    }

    /// <summary>Varies from corner to corner, but not within one.</summary>
    private static float Draw(int token, int what, float from, float to) => Variation.Between(from, to, token * 7919 + what);

    private void Organise()
    {
        posts.Fill(Frame, Team, Team.Opponents, Taker);
        crew = CountCrew();
        nextCheck = GameTime.Now + MathF.Max(0.1f, Values.cornerOrganizationValidationInterval);
    }

    /// <summary>Somebody left or came on, or plays elsewhere now: everybody gets a new post.</summary>
    private void CheckCrew()
    {
        nextCheck = GameTime.Now + MathF.Max(0.1f, Values.cornerOrganizationValidationInterval);
        if (CountCrew() == crew) return;
        LeavePosts();
        Organise();
    }

    private int CountCrew()
    {
        var hash = new HashCode();
        hash.Add(Taker?.Owner.Id ?? 0);
        foreach (var team in (ReadOnlySpan<Team>)[Team, Team.Opponents])
            foreach (var player in team.Players)
                if (player.IsInPlay()) hash.Add((player.Owner.Id, player.CurrentFootballLineGroup, player.CurrentFootballSideGroup));
        return hash.ToHashCode();
    }

    private void LeavePosts()
    {
        gestures.Clear();
        foreach (var attacker in posts.Attackers)
            if (attacker.Player.IsAlive()) attacker.Player.ClearSetPieceSlot(AIRole.Attacker, changeRole: true);
        foreach (var defender in posts.Defenders)
            if (defender.Player.IsAlive()) defender.Player.ClearSetPieceSlot(AIRole.Defender, changeRole: true);
    }

    private void SendToPosts(CornerContext context)
    {
        var usual = new SetPieceSlotContext
        {
            sessionToken = context.sessionToken, goalSideReference = Frame.GoalLine, microMovementAxis = Frame.Right,
            arriveRadius = Values.cornerSlotArriveRadius, departureRadius = Values.cornerSlotDepartureRadius,
            minimumMicroInterval = Values.cornerMinimumMicroInterval, maximumMicroInterval = Values.cornerMaximumMicroInterval,
        };
        for (int i = 0; i < posts.Attackers.Count; i++)
        {
            var (player, slot, place) = posts.Attackers[i];
            if (!player.IsInPlay()) continue;
            bool isInBox = posts.Attackers[i].IsInBox, isFar = slot == CornerAttackingSlot.FarPost, waitsOutside = slot == CornerAttackingSlot.EdgeOfBox;
            player.AssignSetPieceSlot(usual with
            {
                assignmentId = 1000 + i, anchorPosition = place,
                kind = isInBox ? SetPieceSlotKind.Attacking : waitsOutside ? SetPieceSlotKind.EdgeSupport : SetPieceSlotKind.CounterSecurity,
                facingPoint = isInBox ? Vector3.Lerp(Spot, Frame.GoalLine, 0.35f) : Spot,
                followRadius = isInBox || waitsOutside ? 0.9f : 0.65f,
                microMovementAmplitude = isFar ? Values.cornerFarPostLateralMicroMovement
                    : Values.cornerAttackingMicroMovement * (isInBox || waitsOutside ? 1f : 0.65f),
                microMovementDepthAxis = isFar ? Frame.Forward : Vector3.Zero,
                microMovementDepthAmplitude = isFar ? Values.cornerFarPostDepthMicroMovement : 0f,
                microMovementAnchorRadius = isFar ? Values.cornerFarPostMicroAnchorRadius : 0f,
            });
        }

        for (int i = 0; i < posts.Defenders.Count; i++)
        {
            var (player, duty, man, place) = posts.Defenders[i];
            if (!player.IsInPlay()) continue;
            bool marks = duty == CornerDefensiveDuty.Mark && man.IsAlive();
            player.AssignSetPieceSlot(usual with
            {
                assignmentId = 2000 + i, anchorPosition = place, facingPoint = Spot,
                kind = marks ? SetPieceSlotKind.DefensiveMark
                    : duty == CornerDefensiveDuty.EdgeOutlet ? SetPieceSlotKind.EdgeSupport : SetPieceSlotKind.DefensiveZonal,
                markTarget = marks ? man : null, goalSideOffset = marks ? Values.cornerMarkGoalSideOffset : 0f,
                followRadius = marks ? Values.cornerMarkFollowRadius : 0.75f,
                microMovementAmplitude = Values.cornerDefendingMicroMovement,
            });
        }
    }
}
