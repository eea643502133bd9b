namespace Whistlemark.Players;

/// <summary>
/// A goalkeeper who is shown a card stops as soon as play lets him. A yellow one he takes with a gesture; at a red one he
/// protests, and then his other self leads him off.
/// </summary>
internal sealed class CardReaction(AIGoalkeeperController keeper)
{
    private static readonly string[] protests = [.. UpperBodyGesture.All.Skip(1), "Defeat"];

    private const float BookedSeconds = 2f;

    private Sequence? reaction;
    private SceneObject? referee;
    private string protest = "";
    private bool isSpeaking, isRedPending;

    public bool IsSentOff { get; private set; }

    /// <summary>He has seen the red card, and goes or has gone.</summary>
    public bool MustGo => isRedPending || IsSentOff;

    public void React(SceneObject? shownBy, bool isRed)
    {
        if (IsSentOff || isRedPending && !isRed) return;
        Stop();
        referee = shownBy;
        isRedPending = isRed;
        reaction = keeper.StartSequence(Speak());
    }

    public void Stop()
    {
        Pause();
        isRedPending = false;
    }

    /// <summary>He is switched off, perhaps only for a replay: what he has to say about a red card he says afterwards.</summary>
    public void Pause()
    {
        keeper.StopSequence(reaction);
        if (!isSpeaking) return;
        isSpeaking = false;
        if (keeper.animator.OrNone() is { } animator) UpperBodyGesture.End(animator);
        keeper.Resume();
    }

    public void GoOn()
    {
        if (isRedPending) reaction = keeper.StartSequence(Speak());
    }

    /// <summary>Takes back a red card. False when he has left already.</summary>
    public bool Cancel()
    {
        Stop();
        if (IsSentOff && keeper.Get<AIPlayerController>() is { } other && !other.CancelSendOffAndResume(AIPlayerController.AIRole.Defender)) return false;
        IsSentOff = false;
        return true;
    }

    /// <summary>True while he has no mind for the ball.</summary>
    public bool TryHold()
    {
        if (isSpeaking)
        {
            if (referee.IsAlive()) keeper.Face(referee.Transform.Position, 10f);
            keeper.ShowMovement();
        }

        return isSpeaking || IsSentOff;
    }

    private IEnumerator<Wait> Speak()
    {
        yield return Wait.While(() => keeper.IsBusy);
        isSpeaking = true;
        keeper.Halt();
        if (keeper.animator.OrNone() is { } animator)
        {
            var gesture = isRedPending ? UpperBodyGesture.Play(animator, NextProtest()) : UpperBodyGesture.TakeBooking(animator, BookedSeconds);
            while (gesture.MoveNext()) yield return gesture.Current;
        }

        isSpeaking = false;
        if (isRedPending) LeavePitch();
        else keeper.Resume();
    }

    private string NextProtest()
    {
        string last = protest;
        do protest = Chance.Pick(protests);
        while (protest == last);
        return protest;
    }

    private void LeavePitch()
    {
        isRedPending = false;
        if (keeper.Get<AIPlayerController>() is not { } other)
        {
            Log.Warn($"{keeper.Name}: goalkeeper red-card reaction completed, but AIPlayerController send-off bridge was not found.", keeper);
            keeper.Resume();
            return;
        }

        IsSentOff = true;
        other.BeginSendOffAfterExternalReaction();
    }
}
