namespace Whistlemark.Engine.UI;

/// <summary>Fades and locks everything below it at once.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1f;

    /// <summary>False makes every control below it refuse; they look disabled only where <see cref="Alpha"/> says so.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>False lets the pointer reach what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>Whether every group around an object lets its controls work.</summary>
    internal static bool Allows(Transform place)
    {
        for (var above = place; above is not null; above = above.Parent)
            if (above.Owner.Get<CanvasGroup>() is { Enabled: true, Interactable: false }) return false;
        return true;
    }
}
