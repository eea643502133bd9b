namespace Ringwise;

/// <summary>What the player points with.</summary>
public enum ControlType
{
    mouseAndTouch = 0,
    gamepad = 1,
    customVector = 2,
}
