using System.Numerics;

namespace Whistlemark.Dialogue;

/// <summary>The one who moves a person that can be called to the referee for a word.</summary>
public interface IDialoguePartner : IMortal
{
    bool IsDialogueInteractionPrepared { get; }

    /// <summary>Sent off or replaced in the middle of a word, he walks away. Coaches and keepers finish first.</summary>
    bool MustGo => false;

    /// <summary>Whatever he was just telling everybody with his arms; whoever does so can't begin a talk.</summary>
    void BreakOffGesture() { }

    /// <summary>He turns to the referee and comes to a place if it isn't too far. False when he has something else to do.</summary>
    bool BeginDialogueInteraction(SceneObject? faceTarget, Vector3 desiredPosition, float maximumMoveDistance);

    void EndDialogueInteraction();
}
