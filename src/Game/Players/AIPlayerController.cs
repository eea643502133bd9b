using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.TeamAI;

namespace Whistlemark.Players;

/// <summary>
/// The mind of an outfield player. His team gives him a role; each frame he plays it, unless something that comes
/// before all football has hold of him.
/// </summary>
[RunOrder(MatchOrder.Players)]
public sealed partial class AIPlayerController : Component, ITalker, IDialoguePartner
{
    private readonly Dribbling dribbling;
    private readonly Positioning positioning;
    private readonly Defending defending;
    private readonly ReceiveRun receiveRun;
    private readonly Stride stride;
    private readonly KickOffTaking kickOff;
    private readonly FreeKickTaking freeKick;
    private readonly PenaltyTaking penalty;
    private readonly CornerTaking corner;
    private readonly ThrowInTaking throwIn;
    private readonly SetPiecePost post;
    private readonly WallDuty wall;
    private readonly Header header;
    private readonly Protest protest;
    private readonly YellowReaction yellow;
    private readonly Departure departure;
    private readonly SubstitutionControl substitution;
    private readonly Conversation conversation;
    internal readonly Tackling tackling;
    internal readonly Falling falling;
    internal readonly Injury injury;
    private bool wasHeld;

    public TeamAIManager? teamAIManager;
    public SceneObject? ball;
    public RigidBody? ballRb;
    public SceneObject? ourGoal;
    public SceneObject? opponentGoal;

    public Animator? animator;
    public NavigationAgent? agent;
    public DivereComponents? divereComponents;
    public DivereKick? divereKick;
    public AIDivereKick? aiDivereKick;

    /// <summary>What turns when he turns; he himself when there is none.</summary>
    public SceneObject? visual;

    /// <summary>The name over his head. Its colour is his card.</summary>
    public ITextLabel? soccerNameLabel;

    public AIPlayerController()
    {
        dribbling = new Dribbling(this);
        positioning = new Positioning(this);
        defending = new Defending(this);
        receiveRun = new ReceiveRun(this);
        stride = new Stride(this);
        kickOff = new KickOffTaking(this);
        freeKick = new FreeKickTaking(this);
        penalty = new PenaltyTaking(this);
        corner = new CornerTaking(this);
        throwIn = new ThrowInTaking(this);
        post = new SetPiecePost(this);
        wall = new WallDuty(this);
        header = new Header(this);
        protest = new Protest(this);
        yellow = new YellowReaction(this);
        departure = new Departure(this);
        substitution = new SubstitutionControl(this);
        conversation = new Conversation(this);
        tackling = new Tackling(this);
        falling = new Falling(this);
        injury = new Injury(this);
    }

    /// <summary>Grows whenever a player comes into play, for those who keep lists of them.</summary>
    public static uint DiscoveryVersion { get; private set; }

    internal Vector3 Position => Transform.Position;

    protected override void OnCreate()
    {
        agent ??= Get<NavigationAgent>();
        animator ??= Owner.GetInChildren<Animator>(includeInactive: true);
        divereComponents ??= Get<DivereComponents>();
        divereKick ??= Owner.GetInChildren<DivereKick>(includeInactive: true);
        aiDivereKick ??= Owner.GetInChildren<AIDivereKick>(includeInactive: true);
        teamAIManager ??= SceneManager.Find<TeamAIManager>();
        ballRb ??= ball?.Get<RigidBody>();
        soccerNameLabel ??= (Owner.Child(TeamSetup.LabelName) ?? Owner.Descendant(TeamSetup.LabelName))?.Get<ITextLabel>();
        positioning.RememberPlace();
        Get<RigidBody>()?.IsKinematic = true;
        if (agent is null) return;
        agent.UpdatePosition = true;
        agent.UpdateRotation = false;
        agent.Avoidance = Avoidance.None;
        ApplyAgentTuning();
    }

    protected override void OnEnable() => DiscoveryVersion++;

    protected override void OnFirstFrame() => stride.Begin();

    protected override void OnUpdate()
    {
        FoulDirector.Current.Tick();
        receiveRun.KeepUp();
        if (HasLabel(RedCard)) departure.SendOff(protests: true);
        if (TryHold())
        {
            wasHeld = true;
            aiDivereKick.OrNone()?.CancelStrike();
            return;
        }

        if (wasHeld) Resume();
        if (HasLabel(kYellowLabel)) yellow.Start();
        if (aiDivereKick.OrNone()?.LeadStrike() != true && !receiveRun.TryMove()) PlayRole();
        FaceAndAnimate();
    }

    protected override void OnAfterFrame() => throwIn.PinBall();

    protected override void OnDisable()
    {
        if (FoulDirector.Current.Concerns(this)) FoulDirector.Current.Reset();
        header.Cancel(restoreLocomotion: false, "component-disabled");
        post.Leave();
        wall.Cancel(returnToLocomotion: false);
        conversation.End();
        yellow.Stop();
        receiveRun.Clear();
        positioning.ClearTacticalAssignment();
        defending.Clear();
    }

    /// <summary>
    /// What comes before all football, the most important first. Whatever has hold of him moves him in this frame, and
    /// nothing below it does: who leaves the pitch walks on while a replay stops the others.
    /// </summary>
    private bool TryHold() =>
        departure.TryHold()
        || substitution.TryHold()
        || injury.TryHold()
        || TryHoldForReplay()
        || falling.TryHold()
        || conversation.TryHold()
        || wall.TryHold()
        || header.TryHold();
}
