using System.Numerics;

namespace Whistlemark.Engine.Input;

public enum PointerPhase
{
    Down,
    Move,
    Up,
}

/// <summary>A mouse button or a finger that went down, moved or went up. The mouse has the id -1.</summary>
public readonly record struct PointerEvent(int Id, PointerPhase Phase, Vector2 Position)
{
    public const int Mouse = -1;
}
