using System.Numerics;

namespace Whistlemark.Players;

// What passes between him and the referee: cards and words.
public sealed partial class AIGoalkeeperController
{
    public bool CanBeginDialogueInteraction =>
        IsActiveAndEnabled && !diving.IsDiving && !goalKick.IsOn && !distribution.HoldsStill && !shootout.IsOn && !cards.IsSentOff;

    public bool IsDialogueInteractionPrepared => conversation.IsPrepared;

    bool ITalker.CanTalk => CanBeginDialogueInteraction;
    bool ITalker.CanWalk => CanWalk;
    Vector3 ITalker.Position => Position;

    /// <summary>He plays on until he has a moment for it.</summary>
    internal bool IsBusy => diving.IsDiving || goalKick.IsOn || distribution.IsOn || shootout.IsOn || conversation.IsActive;

    /// <summary>He is within a step or two of his place, and no red card is about to take him away.</summary>
    internal bool StandsInGoal => !cards.MustGo && Vectors.FlatDistance(Position, HomePosition) <= 2f;

    public void ReactToYellowCard(SceneObject? referee) => cards.React(referee, isRed: false);

    public void ReactToRedCard(SceneObject? referee) => cards.React(referee, isRed: true);

    /// <summary>The red card was withdrawn. False when he has left already.</summary>
    public bool CancelCardSendOffAndResume()
    {
        if (!cards.Cancel()) return false;
        TakeCharge();
        return true;
    }

    /// <summary>He leaves the ball alone and, once he is on his feet, walks off like everybody.</summary>
    public void StartHalfTimeExit()
    {
        DropEverything();
        StartSequence(WalkOff());
    }

    public bool BeginDialogueInteraction(SceneObject? faceTarget, Vector3 desiredPosition, float maximumMoveDistance) =>
        conversation.TryBegin(faceTarget, desiredPosition, maximumMoveDistance);

    public void EndDialogueInteraction() => conversation.End();

    void ITalker.Walk(Vector3 target) => SetKeeperDestination(target);
    void ITalker.Halt() => Halt();
    void ITalker.Resume() => Resume();

    void ITalker.LookTowards(Vector3 place, float rate)
    {
        Face(place, rate);
        ShowMovement();
    }

    private IEnumerator<Wait> WalkOff()
    {
        yield return Wait.While(() => diving.IsDiving);
        Enabled = false;
        Get<AIPlayerController>()?.StartHalfTimeExit();
    }
}
