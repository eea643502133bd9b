/*
 * Watches a match step by step and notes each state that lasts longer than its limit. Look
 * advances a clock of its own, looks for leaps in nearly every step, and makes the slower checks
 * every sixth step. Each check hands a condition, a number of seconds and a text to Limit, where
 * the text serves as the key under which the beginning is remembered. At the end of a slow look,
 * whatever was not found again is forgotten, so a state must last without a break to be noted.
 */
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Benches;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Bench.Matches;

/// <summary>Knows how long anything may last in a match that is refereed, and notes what lasts longer.</summary>
internal sealed class StuckWatch(Action<string> note)
{
    /// <summary>
    /// Both are steps: the slow checks come ten times a second at 60 steps a second.
    /// </summary>
    private const int LookEvery = 6, StepsAfterReview = 3;
    /// <summary>
    /// A metre within one step would be 60 m/s, far beyond any runner.
    /// </summary>
    private const float Leap = 1f;

    private readonly TeamAIManager teams = SceneManager.Find<TeamAIManager>()!;
    private readonly VARFlowManager review = SceneManager.Find<VARFlowManager>()!;
    private readonly MedicalTeamController medics = SceneManager.Find<MedicalTeamController>()!;
    private readonly List<DelayWindow> delays = SceneManager.FindAll<DelayWindow>();
    private readonly RefereeDesk desk = SceneManager.Find<RefereeDesk>()!;
    private readonly CameraSwitcher cameras = SceneManager.Find<CameraSwitcher>()!;
    private readonly Transform referee = SceneManager.FindByTag("Referee")!.Transform;
    private readonly RigidBody ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    /// <summary>
    /// Collected once, so somebody here may later be gone or have come on as a player; IsInTheWay
    /// sorts these out.
    /// </summary>
    private readonly List<SceneObject> sideline =
        [.. SceneManager.FindAll<BenchPlayerExit>().Select(static person => person.Owner), .. SceneManager.FindAll<CoachBehavior>().Select(static person => person.Owner)];
    /// <summary>
    /// Filled anew only at each slow look, and used by LookForLeaps in the steps between.
    /// </summary>
    private readonly List<AIPlayerController> people = [];
    /// <summary>
    /// The text of a state and the value of played when it began. Whatever is written into a text,
    /// such as a phase or a number, starts a new count when it changes.
    /// </summary>
    private readonly Dictionary<string, double> since = [];
    /// <summary>
    /// What holds at this look, and what has been noted already; told isn't emptied, so the same
    /// text is noted once at most.
    /// </summary>
    private readonly HashSet<string> now = [], told = [];
    private readonly Dictionary<AIPlayerController, Vector3> places = [];
    private Vector3 lastBall, viewpoint;
    /// <summary>
    /// Seconds counted here, without reviews at the monitor and standstills, so that these don't
    /// use up any limit. movedAt is a moment on the same clock.
    /// </summary>
    private double played, movedAt;
    private int steps, pause;

    private static bool IsShootout => MatchDataTransfer.IsPenaltyShootoutActive;

    /// <summary>To be called in each step of a running half or shoot-out.</summary>
    /// <param name="isDawdling">The referee takes his time: a ball that waits for him isn't stuck.</param>
    public void Look(bool isDawdling)
    {
        if (review.state == VARFlowManager.State.AtMonitor || Standstill.IsOn)
        {
            // A recording moves them, and puts them back.
            places.Clear();
            pause = StepsAfterReview;
            return;
        }

        played += GameTime.Delta;
        // Both times advance alike, so their difference stays as it is and the ball's rest doesn't
        // grow while he dawdles over a request.
        if (isDawdling && desk.Top is not null) movedAt += GameTime.Delta;
        if (pause > 0) pause--;
        else LookForLeaps();
        // The first call passes, then the seventh. The checks below rely on now and people having
        // been emptied and filled again first.
        if (steps++ % LookEvery != 0) return;
        now.Clear();
        people.Clear();
        SceneManager.FindAll(people);
        CheckPlay();
        CheckTeam(teams.A);
        CheckTeam(teams.B);
        foreach (var player in people) CheckPlayer(player);
        foreach (var person in sideline) Limit(IsInTheWay(person), 20, $"{person.Name} stands on the pitch");
        // Left out during a shoot-out and a review, when the comparison of report and cards isn't
        // made.
        if (!IsShootout && !review.IsVARBusy) CheckBooks();
        // Copied into a list first, because entries are removed while going through it. A state
        // that comes back later starts again from zero.
        foreach (string gone in since.Keys.Where(what => !now.Contains(what)).ToList()) since.Remove(gone);
    }

    private void CheckPlay()
    {
        // A restart that the referee holds up waits for nobody else.
        bool isHeldUp = delays.Exists(static delay => delay.IsPaused());
        // Measured from the last noted place and not from the step before, so a slowly rolling
        // ball also counts as moving once it has gone half a metre.
        if (Vector3.Distance(ball.Position, lastBall) > 0.5f || isHeldUp) (lastBall, movedAt) = (ball.Position, played);
        // The 100 seconds are already in the condition; with a limit of 0 it is noted at the next
        // look that still finds it so.
        Limit(played - movedAt > 100, 0, $"the ball rests ({teams.CurrentRestartPhase}, {desk.Top?.ToString() ?? "nothing"} is wanted)");
        Limit(medics.IsBusy, 120, "the medics are out");
        Limit(GameTime.Scale < 0.9f, 60, "time is slow");
        if (Focus.Area is { } area) Limit(true, 90, $"{area.Owner.Name} has the keys");
        if (IsShootout) return;
        Limit(!teams.Enabled, 20, "the teams don't think");
        // The phase is part of the text, so each phase of a restart has its own 45 seconds.
        Limit(teams.CurrentRestartPhase != RestartPhase.Live && desk.Top is null && !isHeldUp, 45, $"{teams.CurrentRestartPhase}, and nothing is wanted");
        Limit(teams.CurrentRestartPhase == RestartPhase.Live && desk.Top == DeskRequest.KickOff, 10, "a kick-off is wanted while play goes on");
    }

    private void CheckTeam(Team team)
    {
        var keeper = team.Goalkeeper.OrNone();
        bool isGuarded = keeper is { ActiveInHierarchy: true };
        int men = team.Players.Count(static player => player.Owner.ActiveInHierarchy) + (isGuarded ? 1 : 0);
        Limit(!isGuarded, 60, $"side {team.Side} has no keeper");
        Limit(men > 11, 1, $"side {team.Side} has {men} men");
        if (IsShootout || !isGuarded) return;
        // A keeper who is missing has been dealt with above, so here there is one to measure.
        Limit(Vectors.FlatDistance(keeper!.Transform.Position, team.OwnGoal!.Transform.Position) > 45f, 60, $"the keeper of side {team.Side} is far from his goal");
    }

    private void CheckPlayer(AIPlayerController player)
    {
        string name = player.Name, pose = player.animator.OrNone()?.CurrentState().Name ?? "";
        // Only those who neither leave, nor are led, nor are hurt are held to the rules of play
        // further down.
        bool isFree = !player.IsSendOffLocked && !player.IsSubstitutionControlled && !player.IsInjured;
        // A substitute at the line waits for the referee's consent, so that time doesn't count as
        // being led.
        bool waitsAtLine = teams.substitutions.Plans.Any(plan => plan.Incoming == player && plan.State == SubstitutionState.WaitingForApproval);
        bool waitsForReferee = player.InjuryState is PlayerInjuryState.SittingInjured or PlayerInjuryState.WaitingForReentry;
        Limit(player.IsSubstitutionControlled && !waitsAtLine, 60, $"{name} is led somewhere");
        Limit(player.IsSendOffLocked, 70, $"{name} is leaving");
        // The medics see to one after the other, and until they are back nobody else can be helped.
        bool waitsForMedics = player.InjuryState == PlayerInjuryState.SittingInjured && medics.IsBusy;
        // Whoever needs the referee gets 200 seconds, anybody else 90. The injury state is in the
        // text, so each stage counts by itself, and time spent waiting for busy medics starts the
        // count afresh.
        Limit(player.IsInjured && !waitsForMedics, waitsForReferee ? 200 : 90, $"{name} is hurt, {player.InjuryState}");
        bool shouldLimp = player.InjuryState == PlayerInjuryState.LeavingFieldInjured && !player.IsSpokenTo;
        Limit(shouldLimp && player.Locomotion.Length() < 0.1f, 5, $"{name} should limp off and stands");
        Limit(player.IsKnockedDown, 20, $"{name} lies");
        Limit(!player.IsInjured && pose.Contains("Injured"), 3, $"{name} shows {pose} and isn't hurt");
        // Keepers stop here; CheckTeam has its own limits for them.
        if (IsShootout || !isFree || player.Owner == teams.goalkeeperA || player.Owner == teams.goalkeeperB) return;
        if (teams.TeamOf(player) is not { } team)
        {
            Limit(player.Enabled, 20, $"{name} plays for nobody");
            return;
        }

        var place = player.Transform.Position;
        // Some metres beyond the lines are allowed, 6 at the sides and 3 behind the goals, before
        // somebody counts as outside.
        bool isOutside = MathF.Abs(place.X) > Pitch.Right + 6f || place.Z is > Pitch.GoalLineB + 3f or < Pitch.GoalLineA - 3f;
        bool isBusy = player.role is AIRole.WallRun or AIRole.WallHold or AIRole.FoulProtester or AIRole.FoulVictim or AIRole.FoulMaker;
        Limit(!player.Enabled || player.divereKick?.Enabled != true, 20, $"{name} doesn't play");
        Limit(isBusy, 60, $"{name} remains a {player.role}");
        Limit(isOutside && teams.IsBallInPlay, 30, $"{name} is outside");
        Limit(MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(player, out var who) && who.LogicalTeam != TeamLabels.TeamAt(team.Side), 1, $"{name} plays for the others");
    }

    /// <summary>Coaches and substitutes.</summary>
    private bool IsInTheWay(SceneObject person)
    {
        if (!person.IsAlive() || !person.ActiveInHierarchy || person == teams.goalkeeperA || person == teams.goalkeeperB) return false;
        var place = person.Transform.Position;
        // With an enabled player controller he belongs to the game and may be there. Others count
        // only when more than 2 m inside the lines.
        return person.Get<AIPlayerController>() is not { Enabled: true }
            && MathF.Abs(place.X) < Pitch.Right - 2f && place.Z is > Pitch.GoalLineA + 2f and < Pitch.GoalLineB - 2f;
    }

    /// <summary>What the report says, what the board says, and what people wear over their heads.</summary>
    private void CheckBooks()
    {
        int goals = FirstHalfData.HomeTeamGoals + FirstHalfData.AwayTeamGoals, red = FirstHalfData.RedCards.Count;
        // While a goal decision is pending, score and report may differ.
        Limit(Count(MatchEventType.Goal) != goals && MatchDataTransfer.PendingGoalDecisionId == 0, 5, $"{goals} goals, but {Count(MatchEventType.Goal)} in the report");
        // Cards taken back remain in the report as events of their own: two shown and one
        // withdrawn must leave one on the list.
        Limit(Count(MatchEventType.RedCard) - Count(MatchEventType.RedCardWithdrawn) != red, 1, $"{red} red cards, but others in the report");
        foreach (var player in people)
        {
            if (player.soccerNameLabel.OrNone() is not { } label) continue;
            var entry = CardBook.Of(player);
            // Sent off must show red. Anybody else must not, and must show yellow exactly when he
            // is booked, so a yellow label on somebody without a card is wrong too.
            bool isRight = entry.IsSentOff ? label.Colour.IsNear(RedCard) : !label.Colour.IsNear(RedCard) && label.Colour.IsNear(kYellowLabel) == entry.IsBooked;
            Limit(!isRight, 2, $"{player.Name} wears another card than he has");
        }

        static int Count(MatchEventType type) => MatchDataTransfer.MatchEvents.Count(logged => logged.EventType == type);
    }

    /// <summary>People run; in the next picture nobody may be somewhere else, unless it is taken from somewhere else.</summary>
    private void LookForLeaps()
    {
        // The referee himself having moved more than a metre in one step means that the view has
        // jumped, and then nobody's change of place can be told as a leap.
        bool isCut = Vectors.FlatDistance(referee.Position, viewpoint) > Leap;
        viewpoint = referee.Position;
        foreach (var player in people)
        {
            if (!player.IsAlive()) continue;
            var place = player.Transform.Position;
            // Being visible at either end is enough, since both vanishing from the picture and
            // appearing in it would be noticed.
            if (!isCut && places.TryGetValue(player, out var before) && Vectors.FlatDistance(before, place) > Leap && cameras.CurrentCamera.OrNone() is { } camera
                && (PlayersEye.Sees(camera, before, 1.8f, 12f) || PlayersEye.Sees(camera, place, 1.8f, 12f)))
                Limit(true, -1, $"{player.Name} leaps {Vectors.FlatDistance(before, place):0} m");
            // Stored after a cut as well, so that the next step compares with the new place.
            places[player] = place;
        }
    }

    private void Limit(bool isSo, double seconds, string what)
    {
        if (!isSo) return;
        now.Add(what);
        // A state seen for the first time begins now, so its duration is 0.
        if (!since.TryGetValue(what, out double began)) since[what] = began = played;
        // A limit of 0 therefore needs a second look, while -1 is exceeded at once, as a leap
        // lasts only a single step.
        if (played - began > seconds && told.Add(what)) note(what);
    }
}
