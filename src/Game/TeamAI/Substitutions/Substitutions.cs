using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Benches;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// Changes of players. When their minute has come the substitutes walk to the line and wait there until the referee
/// lets them on; then one after the other takes the place of the man who comes to meet him.
/// </summary>
internal sealed class Substitutions(TeamAIManager manager)
{
    private const string ClockSource = "Substitution";

    /// <summary>So fast does a man who gets up come off his seat.</summary>
    private const float RisingSpeed = 2.9f;

    private readonly List<SubstitutionPlan> plans = [];
    private Sequence? approval;
    private bool isPlanned;

    public IReadOnlyList<SubstitutionPlan> Plans => plans;

    /// <summary>Somebody stands at the line and waits for the referee.</summary>
    public bool AreWaiting => approval is not { IsDone: false } && plans.Exists(static plan => plan.State == SubstitutionState.WaitingForApproval);

    private SubstitutionValues Values => manager.substitutionValues;

    public void Update()
    {
        if (!Values.enableSubstitutions || !TeamSetup.isSecondHalf || TimerController.Instance is not { isMatchStarted: true } clock) return;
        if (!isPlanned) Plan();
        foreach (var plan in plans)
            if (plan.State is SubstitutionState.CalledToLine or SubstitutionState.WaitingForApproval) WalkToLine(plan);
        if (approval is { IsDone: false } || plans.Exists(static plan => plan.IsUnderWay)) return;
        var (first, last) = Values.Minutes;
        if (clock.Minutes < first || clock.Minutes > last) return;
        SubstitutionPlan? due = null;
        foreach (var plan in plans)
        {
            // Everybody who comes on together with the first.
            if (plan.State != SubstitutionState.Scheduled || plan.Minute > clock.Minutes || due is not null && !plan.IsTogetherWith(due)) continue;
            due ??= plan;
            Call(plan);
        }
    }

    /// <summary>The referee lets everybody on who waits at the line.</summary>
    public void Approve()
    {
        if (!AreWaiting) return;
        TimerController.Instance?.RequestTemporaryNormalSpeed(ClockSource);
        manager.TellOfSubstitution();
        approval = manager.StartSequence(MakeChanges());
    }

    /// <summary>He keeps goal from now on, or can't play any more: whoever was to replace him sits down again.</summary>
    public void Forget(AIPlayerController player)
    {
        foreach (var plan in plans)
            if (plan.Outgoing == player && plan.State != SubstitutionState.Completed) Cancel(plan);
    }

    /// <summary>Not before the half has begun: until then nobody knows who is missing since the last one.</summary>
    private void Plan()
    {
        isPlanned = true;
        SubstitutionDraw.Plan(manager.A, Values, plans);
        SubstitutionDraw.Plan(manager.B, Values, plans);
        plans.Sort(static (a, b) => (a.Minute, a.Team.Side, a.Occasion, a.Order).CompareTo((b.Minute, b.Team.Side, b.Occasion, b.Order)));
    }

    private bool IsPossible(SubstitutionPlan plan) =>
        plan.Outgoing is { IsDestroyed: false, Owner.ActiveInHierarchy: true, IsSendOffLocked: false } && plan.Team.Players.Contains(plan.Outgoing)
        && !plan.Team.IsGoalkeeper(plan.Outgoing) && SubstitutesBench.CanComeOn(plan.Bench);

    private void Call(SubstitutionPlan plan)
    {
        if (!IsPossible(plan))
        {
            plan.State = SubstitutionState.Completed;
            return;
        }

        var substitute = plan.Incoming = SubstituteSetup.Equip(plan.Bench, plan.Outgoing, manager, plan.Team);
        SubstituteSetup.Show(substitute, isOnPitch: true, plays: false);
        substitute.BeginSubstitutionControl(stopAgent: false);
        int together = plans.Count(other => other.IsTogetherWith(plan));
        var corner = plan.Club == MatchDialogueLogicalTeam.Home ? Values.homeSubstitutionWaitXZ : Values.awaySubstitutionWaitXZ;
        plan.WaitingPlace = new Vector3(corner.X, plan.Outgoing.Place().Y, corner.Y + Values.substitutionWaitingSpacing * (plan.Order - (together - 1) / 2f));
        plan.State = SubstitutionState.CalledToLine;
    }

    private void WalkToLine(SubstitutionPlan plan)
    {
        if (!IsPossible(plan))
        {
            Cancel(plan);
            return;
        }

        var substitute = plan.Incoming!;
        if (plan.Bench.Get<BenchPlayerExit>() is { IsSeated: true })
        {
            substitute.SetSubstitutionControlAnimatorVelocity(substitute.Facing.Forward * RisingSpeed, 0f);
            return;
        }

        if (!Escort.Lead(substitute, plan.WaitingPlace, Values.substitutionArriveDistance, Values.substitutionManualMoveSpeed)) return;
        Escort.Stop(substitute, Pitch.Centre);
        plan.State = SubstitutionState.WaitingForApproval;
        if (GameTime.Now < plan.NextGestureAt) return;
        plan.NextGestureAt = GameTime.Now + MathF.Max(Values.substitutionUpperBodyChangeInterval, 0.2f);
        if (Performance.Draw(manager.reactionValues.foulProtestStateNames) is not { } says) return;
        if (plan.Gesture is { } gesture) gesture.Change(says, manager.reactionValues.foulProtestCrossFadeDuration);
        else plan.Gesture = ArmTalk.Begin(substitute.animator, says, manager.reactionValues.foulProtestCrossFadeDuration);
    }

    private IEnumerator<Wait> MakeChanges()
    {
        while (plans.Find(static plan => plan.State == SubstitutionState.WaitingForApproval) is { } plan)
        {
            plan.State = SubstitutionState.InProgress;
            EndGesture(plan);
            // He runs off: the next one waits for him, and so does his team.
            var leaving = plan.Outgoing;
            leaving.BeginSubstitutionControl(stopAgent: false);
            for (float left = Values.LongestWalk; IsPossible(plan) && left > 0f
                && !Escort.Lead(leaving, plan.WaitingPlace, Values.substitutionMeetDistance, leaving.sprintSpeed); left -= GameTime.Delta)
            {
                Escort.Stop(plan.Incoming!, leaving.Place());
                yield return leaving.Played();
            }

            if (IsPossible(plan)) Complete(plan);
            else Cancel(plan);
            yield return leaving.Played(Values.substitutionApprovalPauseSeconds);
        }

        TimerController.Instance?.ReleaseTemporaryNormalSpeed(ClockSource);
    }

    private void Complete(SubstitutionPlan plan)
    {
        var (team, leaving, substitute) = (plan.Team, plan.Outgoing, plan.Incoming!);
        team.Players[team.Players.IndexOf(leaving)] = substitute;
        MatchDataTransfer.RegisterCompletedSubstitution((int)team.Side, Array.IndexOf(team.Starters, leaving), leaving.Name, substitute.Name,
            plan.Club == MatchDialogueLogicalTeam.Home ? MatchDataTransfer.SubstitutionTeamIdentity.Home : MatchDataTransfer.SubstitutionTeamIdentity.Away,
            TeamLabels.ClubAt(team.Side));

        team.PostOf(substitute).Home = team.PostOf(leaving).Home;
        substitute.CopyFormationLocksFrom(leaving);
        SubstituteSetup.Show(substitute, isOnPitch: true, plays: true);
        substitute.EndSubstitutionControl(manager.possession.Holder == team ? AIRole.Attacker : AIRole.Defender);
        if (team.PostOf(substitute).Home is { } home) substitute.Walk(home);
        leaving.EndSubstitutionControl(AIRole.Idle);
        leaving.ExitForSubstitution();
        plan.State = SubstitutionState.Completed;
        manager.possession.Clear();
        manager.PushTeammates();
    }

    private void Cancel(SubstitutionPlan plan)
    {
        EndGesture(plan);
        bool wasLeaving = plan.State == SubstitutionState.InProgress;
        plan.State = SubstitutionState.Completed;
        if (plan.Incoming is { IsDestroyed: false } substitute)
        {
            substitute.EndSubstitutionControl(AIRole.Idle);
            // Sent off, he leaves from the bench.
            if (substitute.IsSendOffLocked) substitute.CancelSendOffAndResume(AIRole.Idle);
            substitute.UpdateAnimatorVelParams(Vector3.Zero);
            SubstituteSetup.Show(substitute, isOnPitch: false, plays: false);
            if (SubstitutesBench.IsSentOff(substitute.Owner)) substitute.Get<BenchPlayerExit>()?.ApplyRedCardNow();
            else substitute.Get<BenchPlayerExit>()?.ReturnToBench();
        }

        if (wasLeaving && plan.Outgoing is { IsDestroyed: false, IsSubstitutionControlled: true }) plan.Outgoing.EndSubstitutionControl(AIRole.Defender);
    }

    private void EndGesture(SubstitutionPlan plan)
    {
        plan.Gesture?.End(manager.reactionValues.foulProtestCrossFadeDuration);
        plan.Gesture = null;
    }
}
