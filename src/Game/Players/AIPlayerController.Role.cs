namespace Whistlemark.Players;

// What he is there for at the moment. His team decides it; he may have reasons to refuse.
public sealed partial class AIPlayerController
{
    public AIRole role;

    /// <summary>Given along with a role: where it is played, and against whom.</summary>
    public SceneObject? anchorPoint, markTarget;

    /// <summary>The numbers go into recordings.</summary>
    public enum AIRole
    {
        Idle = 0,
        BallCarrier = 1,
        BallSeeker = 2,
        Support = 3,
        Defender = 4,
        Attacker = 5,
        KickoffWait = 6,
        KickoffKicker = 7,

        /// <summary>Walks where his team sends him, without a will of his own.</summary>
        KickoffReturn = 8,
        FoulWait = 9,
        FoulKicker = 10,
        CornerWait = 11,
        CornerKicker = 12,
        FoulMaker = 13,
        FoulVictim = 14,
        ThrowKicker = 15,
        PenaltyWait = 16,
        PenaltyKicker = 17,
        WallRun = 18,
        WallHold = 19,
        FoulProtester = 20,
        SetPiecePosition = 21,
    }

    /// <summary>The only way to change a role. Whoever needs the new one looks afterwards whether he took it.</summary>
    public void SetRole(AIRole newRole, SceneObject? anchor = null, SceneObject? mark = null)
    {
        if (Refuses(newRole)) return;
        if (newRole is not (AIRole.PenaltyWait or AIRole.PenaltyKicker)) penalty.Forget();
        anchorPoint = anchor;
        markTarget = mark;
        if (newRole is not (AIRole.BallSeeker or AIRole.Defender)) defending.Clear();
        if (newRole != role) SwitchRole(newRole);
    }

    private bool Refuses(AIRole newRole) =>
        newRole != role && (injury.IsInjured || IsSendOffLocked || IsSubstitutionControlled)
        || newRole != AIRole.FoulVictim && falling.IsDown
        || newRole is not (AIRole.FoulMaker or AIRole.FoulVictim) && tackling.IsLocked;

    private void SwitchRole(AIRole newRole)
    {
        // Who has just been robbed of the ball must turn round before he can fight for it.
        if (role == AIRole.BallCarrier && newRole is AIRole.BallSeeker or AIRole.Defender)
            divereKick.OrNone()?.BlockPossessionRequests(dribblingValues.RobbedSeconds);
        if (role == AIRole.SetPiecePosition) post.Leave();
        if (role == AIRole.ThrowKicker) throwIn.Stop();
        role = newRole;
        // Takers stand over a ball that must lie still.
        divereKick.OrNone()?.carriesBall = newRole <= AIRole.Attacker;
        Begin(newRole);
        if (newRole is < AIRole.BallSeeker or > AIRole.Attacker) receiveRun.Clear();
        if (newRole != AIRole.BallSeeker) defending.EndRecoveryBoost();
        if (newRole is not (AIRole.Support or AIRole.Attacker)) positioning.ClearTacticalAssignment();
        ForgetPathTarget();
        Resume();
    }

    private void Begin(AIRole newRole)
    {
        switch (newRole)
        {
            case AIRole.BallCarrier: dribbling.TakeTime(); break;
            case AIRole.KickoffKicker: kickOff.Begin(); break;
            case AIRole.FoulKicker: freeKick.Begin(); break;
            case AIRole.CornerKicker: corner.Begin(); break;
            case AIRole.ThrowKicker: throwIn.Begin(); break;
        }

        // Not with the kicker's role: he may be given that again after his shot, and a penalty is struck once.
        if (newRole is AIRole.PenaltyWait or AIRole.BallSeeker or AIRole.Defender or AIRole.Attacker) penalty.Begin();
    }

    private void PlayRole()
    {
        switch (role)
        {
            case AIRole.BallCarrier: dribbling.Update(); break;
            case AIRole.BallSeeker: UpdateSeeker(); break;
            case AIRole.Support or AIRole.Attacker: positioning.UpdateAttacker(); break;
            case AIRole.Defender: UpdateDefender(); break;
            case AIRole.KickoffWait: kickOff.Wait(); break;
            case AIRole.KickoffKicker: kickOff.Kick(); break;
            case AIRole.KickoffReturn: break;
            case AIRole.FoulWait: freeKick.Wait(); break;
            case AIRole.FoulKicker: freeKick.Kick(); break;
            case AIRole.CornerWait: corner.Wait(); break;
            case AIRole.CornerKicker: corner.Kick(); break;
            case AIRole.ThrowKicker: throwIn.Update(); break;
            case AIRole.PenaltyWait: penalty.Wait(); break;
            case AIRole.PenaltyKicker: penalty.Kick(); break;
            case AIRole.FoulMaker: tackling.Update(); break;
            case AIRole.FoulProtester: protest.Update(); break;
            case AIRole.WallRun or AIRole.WallHold: wall.UpdateSlot(); break;
            case AIRole.SetPiecePosition: post.Update(); break;
            default: ResetPathSafe(); break;
        }
    }

    private void UpdateSeeker()
    {
        if (defending.TryUpdatePrimaryDefense() || !ball.IsAlive() || !agent.IsAlive()) return;
        defending.EndRecoveryBoost();
        agent.IsStopped = false;
        SetDestinationSmart(ball.Transform.Position);
    }

    private void UpdateDefender()
    {
        if (!defending.TryUpdateCoverDefense()) positioning.UpdateDefender();
    }
}
