using System.Numerics;
using Whistlemark.Dialogue;

namespace Whistlemark.Players;

// Cards, substitutions, half time, conversations and replays: what others may take him out of play for.
public sealed partial class AIPlayerController
{
    /// <summary>The colour that the name over a booked player's head gets.</summary>
    public static readonly Colour kYellowLabel = new(1f, 0.84f, 0f);

    public static readonly Colour RedCard = new(1f, 0f, 0f);

    public DepartureValues departureValues = new();

    /// <summary>Raised when he has left for good, just before he vanishes.</summary>
    public event Action<AIPlayerController>? HasLeft;

    /// <summary>He is being sent off, has been, or is leaving at half time: he is out of play.</summary>
    public bool IsSendOffLocked => departure.IsGone || departure.Why is Departure.Reason.RedCard or Departure.Reason.HalfTime;

    public bool IsSubstitutionControlled => substitution.IsActive || departure.Why == Departure.Reason.Substitution;

    /// <summary>The team has called him, and he gets up from the grass first.</summary>
    internal bool IsGettingUp => substitution.IsGettingUp;

    public bool IsReplayPaused { get; private set; }

    /// <summary>The referee talks with him, whether he has time for it or not.</summary>
    internal bool IsSpokenTo => Get<DialogueActor>() is { InteractionMotion.IsOn: true };

    /// <summary>The referee has called him over for a word.</summary>
    internal bool IsTalking => conversation.IsActive;

    public bool IsDialogueInteractionPrepared => conversation.IsPrepared;

    /// <summary>He was booked in an earlier half, and has said then what he thinks of it.</summary>
    public void RememberBooking() => yellow.Skip();

    public void BeginSendOff() => departure.SendOff(protests: true);

    /// <summary>For a keeper, who has shown already what he thinks of it.</summary>
    public void BeginSendOffAfterExternalReaction() => departure.SendOff(protests: false);

    /// <summary>The red card was withdrawn; its colour must be gone too. False when he has left already.</summary>
    public bool CancelSendOffAndResume(AIRole fallbackRole) => departure.Cancel(fallbackRole);

    /// <summary>The injured stay where they are.</summary>
    public void StartHalfTimeExit()
    {
        if (!IsInjuryControlled) departure.LeaveForHalfTime();
    }

    public void ExitForSubstitution() => departure.MakeWayForSubstitute();

    /// <summary>From now on the team moves him itself.</summary>
    public void BeginSubstitutionControl(bool stopAgent) => substitution.Begin(stopAgent);

    public void EndSubstitutionControl(AIRole fallbackRole, SceneObject? anchor = null, SceneObject? mark = null) =>
        substitution.End(fallbackRole, anchor, mark);

    public void SetSubstitutionControlAnimatorVelocity(Vector3 worldVelocity, float holdSeconds) => substitution.ShowVelocity(worldVelocity, holdSeconds);

    public void ClearSubstitutionControlAnimatorVelocity() => substitution.ClearVelocity();

    public bool CanBeginDialogueInteraction() => IsFree;

    public bool BeginDialogueInteraction(SceneObject? faceTarget, Vector3 desiredPosition, float maximumMoveDistance) =>
        conversation.TryBegin(faceTarget, desiredPosition, maximumMoveDistance);

    public void EndDialogueInteraction() => conversation.End();

    /// <summary>What he thinks of his card he can say now.</summary>
    void IDialoguePartner.BreakOffGesture() => yellow.Stop();

    bool IDialoguePartner.MustGo => IsSendOffLocked || IsSubstitutionControlled;
    bool ITalker.CanTalk => IsFree;
    bool ITalker.CanWalk => CanWalk;
    Vector3 ITalker.Position => Position;
    void ITalker.Walk(Vector3 target) => WalkUpTo(target);
    void ITalker.Halt() => Halt();
    void ITalker.Resume() => Resume();

    void ITalker.LookTowards(Vector3 place, float rate)
    {
        TurnTo(place - Position, rate);
        UpdateAnimatorVelParams(Locomotion);
    }

    /// <summary>While a replay is shown he doesn't play.</summary>
    public void SetReplayPaused(bool paused)
    {
        IsReplayPaused = paused;
        // Either way his legs have lost the way they were on.
        ForgetPathTarget();
        if (!paused) return;
        // What takes a moment would be over while nobody looks, and he would run on in its pose. Whoever was felled lies on.
        if (FoulDirector.Current.Concerns(this)) FoulDirector.Current.End();
        tackling.Stop();
        header.Cancel(restoreLocomotion: true, "replay");
        if (wall.IsJumping) wall.Cancel(returnToLocomotion: true);
        // The throw he takes again afterwards.
        throwIn.Stop();
        if (HasBall) SetIsDribbling(false);
    }

    /// <summary>Waits for his next frame of play, or for so many seconds of it: while a replay is shown nothing passes.</summary>
    internal Wait Played(float seconds = 0f)
    {
        double end = GameTime.Now + seconds;
        return Wait.Until(() =>
        {
            if (IsReplayPaused) end += GameTime.Delta;
            return !IsReplayPaused && GameTime.Now >= end;
        });
    }

    /// <summary>He is on his feet and has nothing to do with ball, foul or set piece any more.</summary>
    internal void DropEverything()
    {
        tackling.Stop();
        falling.Stop();
        yellow.Stop();
        wall.Cancel(returnToLocomotion: true);
        header.Cancel(restoreLocomotion: true, "leaves play");
        conversation.End();
        receiveRun.Clear();
        throwIn.Stop();
        if (HasBall) SetIsDribbling(false);
    }

    internal void TellLeft() => HasLeft?.Invoke(this);

    private bool TryHoldForReplay()
    {
        if (!IsReplayPaused) return false;
        Halt();
        // The replay moves him, and puts him back.
        agent.OrNone()?.Velocity = Vector3.Zero;
        UpdateAnimatorVelParams(Vector3.Zero);
        return true;
    }

    private bool HasLabel(Colour card) => soccerNameLabel?.Colour.IsNear(card) == true;
}
