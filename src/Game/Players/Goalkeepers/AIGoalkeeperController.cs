using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.TeamAI;

namespace Whistlemark.Players;

/// <summary>
/// Plays one goalkeeper. He takes no orders from his team: he guards his goal, dives at shots, plays on what he gets
/// hold of and takes his side's goal kicks. The <see cref="AIPlayerController"/> beside him is switched off: as his other self
/// it only leads him off the pitch.
/// </summary>
[RunOrder(MatchOrder.Goalkeepers)]
public sealed partial class AIGoalkeeperController : Component, ITalker, IDialoguePartner
{
    private readonly GoalCoverage coverage;
    private readonly Diving diving;
    private readonly Distribution distribution;
    private readonly GoalKick goalKick;
    private readonly ShootoutDuty shootout;
    private readonly CardReaction cards;
    private readonly Conversation conversation;
    private readonly BallJumps ballJumps = new();
    private float runSpeed = 4.5f;
    private bool isOnWay;
    private double nextReplanTime, forceHomeUntil, blockPossessionUntil;

    public SceneObject? ball;
    public RigidBody? ballRb;
    public TeamAIManager? teamAIManager;
    public NavigationAgent? agent;
    public Animator? animator;

    /// <summary>What turns when he turns; he himself when there is none.</summary>
    public SceneObject? visual;
    public AIDivereKick? aiDivereKick;
    public SceneObject? opponentGoal, ownGoal;

    /// <summary>Which end of the pitch he keeps: that decides on whose goal kicks are his.</summary>
    public bool isTeamA, isTeamB = true;

    public GoalkeeperValues values = new();

    public AIGoalkeeperController()
    {
        coverage = new GoalCoverage(this);
        diving = new Diving(this);
        distribution = new Distribution(this);
        goalKick = new GoalKick(this);
        shootout = new ShootoutDuty(this);
        cards = new CardReaction(this);
        conversation = new Conversation(this);
    }

    /// <summary>Grows whenever a keeper comes into play, for those who keep lists of them.</summary>
    public static uint DiscoveryVersion { get; private set; }

    /// <summary>The middle of what he guards.</summary>
    public Vector3 HomePosition { get; private set; }

    public Vector3 HomeFacingDirection { get; private set; }

    internal Vector3 Position => Transform.Position;

    internal Vector3 Ball => ball!.Transform.Position;

    internal Vector3 BallVelocity => ballRb.OrNone()?.Velocity ?? Vector3.Zero;

    protected override void OnCreate()
    {
        agent ??= Get<NavigationAgent>();
        animator ??= Owner.GetInChildren<Animator>(includeInactive: true);
        aiDivereKick ??= Owner.GetInChildren<AIDivereKick>(includeInactive: true);
        ballRb ??= ball.OrNone()?.Get<RigidBody>();
        teamAIManager ??= SceneManager.Find<TeamAIManager>();
        SetHome(Position, Facing.Forward);
    }

    protected override void OnEnable()
    {
        DiscoveryVersion++;
        cards.GoOn();
    }

    protected override void OnFirstFrame() => TakeCharge();

    protected override void OnUpdate()
    {
        if (cards.TryHold() || !ball.IsAlive() || !agent.IsAlive() || conversation.TryHold()) return;
        if (shootout.IsOn) shootout.Update();
        else Play();
    }

    protected override void OnDisable()
    {
        conversation.End();
        cards.Pause();
    }

    private void Play()
    {
        if (ballJumps.Check(Ball)) GiveUpBall("the ball was put elsewhere");
        if (goalKick.Update())
        {
            Face(Ball, 10f);
            ShowMovement();
            return;
        }

        if (distribution.IsOn) distribution.Update();
        else Guard();
        if (HoldsStill) return;
        ShowMovement();
        // With the ball at the other end he stands at ease.
        float far = Vectors.FlatDistance(Position, Ball);
        if (MathF.Abs(far - values.Positioning.alertWithin) > 3f) animator.OrNone()?.SetBool("keepsGoal", far < values.Positioning.alertWithin);
        if (IsBallBehind()) TurnTowards(HomeFacingDirection, values.Positioning.turnLerp * 0.8f);
        else Face(Ball, values.Positioning.turnLerp);
    }

    /// <summary>A dive and a throw have his whole body: it neither walks nor turns.</summary>
    private bool HoldsStill => diving.Hold() || distribution.HoldsStill;

    private void Guard()
    {
        if (diving.IsDiving) return;
        if (GameTime.Now < forceHomeUntil)
        {
            SetKeeperDestination(HomePosition);
            return;
        }

        if (diving.TryDiveOrJump()) return;
        if (GameTime.Now >= blockPossessionUntil && teamAIManager is not { IsDestroyed: false, IsBallInPlay: false } && distribution.TryTakeBall()) return;
        KeepPlace();
    }
}
