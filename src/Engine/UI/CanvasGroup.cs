namespace Whistlemark.Engine.UI;

/// <summary>Fades and locks everything below it at once.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1f;

    /// <summary>False makes every control below it refuse; they look disabled only where <see cref="Alpha"/> says so.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>False lets the pointer reach what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>How visible all groups around an object leave it.</summary>
    internal static float AlphaOf(Transform place)
    {
        float alpha = 1f;
        for (var above = place; above is not null; above = above.Parent)
            if (above.Owner.Get<CanvasGroup>() is { Enabled: true } group) alpha *= Scalars.Clamp01(group.Alpha);
        return alpha;
    }

    /// <summary>Whether every group around an object lets its controls work.</summary>
    internal static bool Allows(Transform place)
    {
        for (var above = place; above is not null; above = above.Parent)
            if (above.Owner.Get<CanvasGroup>() is { Enabled: true, Interactable: false }) return false;
        return true;
    }
}
