using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Players;

/// <summary>A header at a corner, played on the spot for as long as his team wants headers.</summary>
internal sealed class Header(AIPlayerController player)
{
    private const float Fade = 0.08f, GetsUp = 0.5f;

    private Sequence? sequence;
    private int session;
    private bool wasStopped;
    private Vector3? place;

    public bool IsActive { get; private set; }

    public bool TryStart(int sessionToken, string stateName, Vector3? towards)
    {
        if (player.animator.OrNone() is not { } animator || !animator.HasState(0, stateName) || !MayGoOn(sessionToken))
        {
            Log.Debug($"[CornerAerial] {player.Name} doesn't play {stateName}.", player);
            return false;
        }

        Cancel(true, "replaced-by-new-request");
        IsActive = true;
        session = sessionToken;
        place = towards;
        wasStopped = player.agent is { IsStopped: true };
        player.Halt();
        sequence = player.StartSequence(Play(animator, stateName));
        return true;
    }

    /// <summary>Keeps him on the spot; false when it is over.</summary>
    public bool TryHold()
    {
        if (!IsActive) return false;
        if (!MayGoOn(session))
        {
            Cancel(true, "session over");
            return false;
        }

        player.Halt();
        // One heads it at that goal, the other away from his own: it is the same way. Who dives does so to where the ball comes.
        if ((place ?? player.opponentGoal.OrNone()?.Transform.Position) is { } ahead) player.TurnTo(ahead - player.Position, 5f);
        player.UpdateAnimatorVelParams(Vector3.Zero);
        return true;
    }

    public void Cancel(bool restoreLocomotion, string reason)
    {
        if (!IsActive) return;
        Log.Debug($"[CornerAerial] {player.Name} stops: {reason}.", player);
        player.StopSequence(sequence);
        End(restoreLocomotion);
    }

    private bool MayGoOn(int token) => player.teamAIManager is { } team && team.IsCornerAerialVisualSessionActive(token) && player.IsCornerAerialVisualEligible;

    private IEnumerator<Wait> Play(Animator animator, string stateName)
    {
        animator.CrossFade(stateName, Fade);
        yield return Wait.Frame;
        Log.Debug($"[CornerAerial] stage=state-enter token={session} player={player.Name} state={stateName}", player);
        float length = animator.NextState().Is(stateName) ? animator.NextState().Length : animator.CurrentState().Length;
        yield return Wait.Seconds(Math.Clamp(length, 0.65f, 1.6f));
        Log.Debug($"[CornerAerial] stage=complete token={session} player={player.Name} animation={stateName}", player);
        End(true);
    }

    private void End(bool restoreLocomotion)
    {
        IsActive = false;
        if (player.CanWalk) player.agent.IsStopped = wasStopped;
        // Who dived may still lie there.
        if (restoreLocomotion) player.ReturnToLocomotion(place is null ? 0.1f : GetsUp);
    }
}
