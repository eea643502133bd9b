using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>What pressing and letting go do.</summary>
public sealed partial class CircleSelector
{
    private bool ignoreInputUntilActivationReleased;
    private bool activationPressedSinceOpen;

    /// <summary>Takes the segment pointed at, as if the button had just been let go over it.</summary>
    public void ConfirmSelection()
    {
        if (!IsOpened) return;
        if (!IsHovering || !IsPointerInsideSelectableRing() || SelectedSegment is not { unlocked: true } chosen)
        {
            Close();
            return;
        }

        chosen.ExecuteAction();
        if (SegmentClickedSound is not null) localAudioSource?.PlayOneShot(SegmentClickedSound);
        // The action may have closed the ring itself.
        if (closeOnSelection && IsOpened) Close();
    }

    /// <summary>Nothing is selected any more, and no press counts that has begun.</summary>
    public void ResetInteractionState()
    {
        selectedSegment = null;
        IsHovering = ignoreInputUntilActivationReleased = activationPressedSinceOpen = false;
        RestCursor();
        foreach (var segment in segments) segment.Transform.LocalScale = Vector3.One;
    }

    /// <summary>Between hole and rim. Keys and sticks point by direction alone.</summary>
    public bool IsPointerInsideSelectableRing()
    {
        if (controlType != ControlType.mouseAndTouch) return true;
        float outer = background?.Rect.ScreenRadius() ?? radius * Size * ScreenSpace.Scale, distance = Pointer.Length();
        return distance <= outer && distance >= MathF.Min(pieThickness * ScreenSpace.Scale, outer);
    }

    private void TakeInput()
    {
        bool held = UserInput.Held(activationButton), released = UserInput.Released(activationButton);
        if (ignoreInputUntilActivationReleased)
        {
            ignoreInputUntilActivationReleased = held && !released;
            return;
        }

        // A press that began before a quick release within one frame counts as well.
        activationPressedSinceOpen |= held || UserInput.Pressed(activationButton);
        if (cursor is not null)
        {
            var raised = new Vector3(0f, 0f, held && RaiseOnSelection ? -10f : 0f);
            cursor.Transform.LocalPosition = Vectors.Blend(cursor.Transform.LocalPosition, raised, LerpAmount);
        }

        if (released && activationPressedSinceOpen) ConfirmSelection();
        else if (held && IsHovering && SelectedSegment is { unlocked: true } pressed && IsPointerInsideSelectableRing())
            pressed.Transform.LocalScale = new Vector3(0.8f);
    }
}
