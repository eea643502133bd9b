using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// Leads both teams. In each frame it finds out who has the ball and tells everybody what to do about it; while play
/// rests it puts them where the restart wants them.
/// </summary>
[RunOrder(MatchOrder.TeamAI)]
public sealed partial class TeamAIManager : Component
{
    private const double SettingsCheckInterval = 0.25;

    private readonly Elbowroom elbowroom = new();
    internal readonly Possession possession;
    internal readonly Restarts restarts;
    private readonly ShapeLayout layout;
    private double nextTeammates, nextSettingsCheck;
    private bool isFrozen;
    private Team? runningTeam;

    public SceneObject? ball;
    public RigidBody? ballRb;
    public SceneObject? centerSpot;

    /// <summary>Seconds between two looks at who can be passed to.</summary>
    public float teammateRefreshPeriod = 0.25f;

    public FieldBounds fieldBounds = new();
    public FormationValues formationValues = new();
    public PossessionValues possessionValues = new();
    public DefenceValues defenceValues = new();
    public ShapeValues shapeValues = new();
    public RunValues runValues = new();
    public RestartValues restartValues = new();
    public WallValues wallValues = new();
    public PenaltyValues penaltyValues = new();
    public FoulValues foulValues = new();

    public TackleStatistics tackleStatistics = new();
    public PassTrace passTrace = new();

    public TeamAIManager()
    {
        (A.Opponents, B.Opponents) = (B, A);
        possession = new Possession(this);
        restarts = new Restarts(this);
        layout = new ShapeLayout(this);
        groundPasses = new GroundPasses(this);
        aerialPasses = new AerialPasses(this);
        crosses = new Crosses(this);
        headers = new Headers(this);
        goalReactions = new GoalReactions(this);
        protests = new Protests(this);
        substitutions = new Substitutions(this);
        succession = new GoalkeeperSuccession(this);
    }

    /// <summary>Sides of the pitch, not clubs: the clubs change sides at half time.</summary>
    public enum TeamSide
    {
        A = 1,
        B = 2,
    }

    /// <summary>The outfield players of side A, in an order that lasts.</summary>
    public List<AIPlayerController> teamA { get => A.Players; set => A.Players = value; }

    public List<AIPlayerController> teamB { get => B.Players; set => B.Players = value; }

    /// <summary>The goal that side A defends.</summary>
    public SceneObject? goalTeamA { get => A.OwnGoal; set => A.OwnGoal = value; }

    public SceneObject? goalTeamB { get => B.OwnGoal; set => B.OwnGoal = value; }

    /// <summary>The goal that side A attacks.</summary>
    public SceneObject? opponentGoalA { get => A.TargetGoal; set => A.TargetGoal = value; }

    public SceneObject? opponentGoalB { get => B.TargetGoal; set => B.TargetGoal = value; }

    public SceneObject? goalkeeperA { get => A.Goalkeeper; set => A.Goalkeeper = value; }

    public SceneObject? goalkeeperB { get => B.Goalkeeper; set => B.Goalkeeper = value; }

    public AIPlayerController? currentPossessor => possession.Carrier.OrNone();

    /// <summary>The side with the ball as a number; 0 for none.</summary>
    public int possessingTeam => possession.Holder is { } team ? (int)team.Side : 0;

    public bool teamAHasBall => possession.Holder == A;

    public bool teamBHasBall => possession.Holder == B;

    /// <summary>No restart is under way, and the referee hasn't stopped play to think.</summary>
    public bool IsBallInPlay => restarts.Phase == RestartPhase.Live && !isFrozen;

    /// <summary>The ball is in play and nothing holds the teams back.</summary>
    public bool IsNormalLivePlay => IsBallInPlay && ball.IsAlive() && !restarts.IsGoalkeeperKick;

    internal Team A { get; } = new(TeamSide.A);

    internal Team B { get; } = new(TeamSide.B);

    public void ReleasePossessionIfCurrent(AIPlayerController? player) => possession.Release(player);

    /// <summary>While the referee thinks about a ball that went out, everybody holds his place.</summary>
    public void SetDecisionFreeze(bool freeze)
    {
        if (freeze == isFrozen) return;
        isFrozen = freeze;
        AIPlayerController.SetDecisionFreezeActive(freeze);
        if (!freeze) return;
        headers.Clear("decision-freeze");
        restarts.Corner.Clear();
        possession.Clear();
        Hold();
    }

    public bool BasicAttackingIntentsEnabled() =>
        runValues.enableBasicAttackingIntents && shapeValues.enableDynamicTeamShape && restarts.Phase == RestartPhase.Live && !isFrozen;

    public bool AdvancedAttackingIntentsEnabled() => runValues.enableAdvancedAttackingIntents && BasicAttackingIntentsEnabled();

    internal Team? TeamOf(AIPlayerController? player) =>
        player is null ? null : A.Players.Contains(player) ? A : B.Players.Contains(player) ? B : null;

    internal Team TeamOf(TeamSide side) => side == TeamSide.A ? A : B;

    /// <summary>Tells the feet of both teams who can be passed to.</summary>
    internal void PushTeammates()
    {
        nextTeammates = GameTime.Now + teammateRefreshPeriod;
        Push(A);
        Push(B);

        static void Push(Team team)
        {
            team.Teammates.Clear();
            foreach (var player in team.Players)
                if (player.IsInPlay()) team.Teammates.Add(player.Owner);
            foreach (var player in team.Players)
                if (player.IsInPlay() && player.aiDivereKick.IsAlive()) player.aiDivereKick.teammates = team.Teammates;
            if (team.Goalkeeper.OrNone()?.Get<AIGoalkeeperController>()?.aiDivereKick.OrNone() is { } keeper) keeper.teammates = team.Teammates;
        }
    }

    internal void StopRuns()
    {
        A.Runs.Clear(A);
        B.Runs.Clear(B);
        runningTeam = null;
    }

    protected override void OnFirstFrame()
    {
        ballRb ??= ball?.Get<RigidBody>();
        EarlierSubstitutions.Restore(this);
        Bind(A);
        Bind(B);
        PushTeammates();
        succession.Watch(A);
        succession.Watch(B);
        PrepareKickoff(TeamSide.A);
    }

    protected override void OnUpdate()
    {
        KeepFormations();
        if (tackleStatistics.HasOverlay && SceneManager.Find<TackleOverlay>() is null) TackleOverlay.Open(this);
        if (!ball.IsAlive()) return;
        ball.Get<DribbleTouch>()?.LiesReady = restarts.IsGoalKick;
        substitutions.Update();
        if (isFrozen)
        {
            restarts.Corner.Clear();
            layout.Release();
            Hold();
            return;
        }

        elbowroom.Tick(teamA, teamB, goalkeeperA, goalkeeperB);
        if (GameTime.Now >= nextTeammates) PushTeammates();
        if (restarts.Phase != RestartPhase.Live)
        {
            layout.Release();
            restarts.Tick();
            return;
        }

        possession.Update();
        NoteChangeOfPossession();
        if (restarts.Corner.IsInAftermath && restarts.Corner.TickAftermath()) return;
        if (restarts.IsGoalkeeperKick)
        {
            layout.Release();
            restarts.KickOff.SendHome(A, null);
            restarts.KickOff.SendHome(B, null);
            return;
        }

        // The other restarts end their protests themselves; those about a refused goal last until the goal kick is taken.
        protests.Stop();
        RoleAssignment.Assign(A, possession, defenceValues, possessionValues.enableUnifiedPossessionAuthority);
        RoleAssignment.Assign(B, possession, defenceValues, possessionValues.enableUnifiedPossessionAuthority);
        layout.Update();
    }

    protected override void OnDisable()
    {
        headers.Clear("manager-disabled");
        restarts.Corner.Clear();
        restarts.ThrowIn.Leave(wasOn: restarts.Phase == RestartPhase.ThrowPlay);
        StopRuns();
        ForgetPasses();
        protests.Close();
    }

    private void Bind(Team team)
    {
        team.Starters = [.. team.Players];
        foreach (var player in team.Players)
        {
            if (!player.IsInPlay()) continue;
            player.teamAIManager = this;
            player.ball = ball;
            (player.ourGoal, player.opponentGoal) = (team.OwnGoal, team.TargetGoal);
            if (player.aiDivereKick.IsAlive()) player.aiDivereKick.targetGoal = team.TargetGoal;
        }

        team.CountAvailable();
        FormationSlots.RememberHomes(team);
        FormationSlots.Derive(team, formationValues, fieldBounds);
    }

    private void KeepFormations()
    {
        if (GameTime.Now < nextSettingsCheck) return;
        nextSettingsCheck = GameTime.Now + SettingsCheckInterval;
        if (FormationSlots.NeedsDerivation(A)) FormationSlots.Derive(A, formationValues, fieldBounds);
        if (FormationSlots.NeedsDerivation(B)) FormationSlots.Derive(B, formationValues, fieldBounds);
    }

    private void NoteChangeOfPossession()
    {
        if (possession.Holder == runningTeam) return;
        StopRuns();
        ForgetPasses();
        runningTeam = possession.Holder;
        runningTeam?.Runs.Begin(runningTeam);
    }

    private void Hold()
    {
        foreach (var player in A.Players) Hold(player);
        foreach (var player in B.Players) Hold(player);

        static void Hold(AIPlayerController player)
        {
            if (player.IsInPlay()) player.ForceDecisionFreezeDefenderRole();
        }
    }
}
