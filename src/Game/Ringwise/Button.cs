using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>One segment of a <see cref="CircleSelector"/>: what it does, and whether it can be chosen now.</summary>
public abstract class Button : Graphic
{
    public required string id { get; init; }

    /// <summary>Runs when the segment is confirmed.</summary>
    public WiredEvent action { get; } = new();

    /// <summary>Asked as long as the ring is open. Without it, whatever has something to do can be chosen.</summary>
    public Func<bool>? IsAvailable { get; set; }

    /// <summary>A locked segment is dimmed and only closes the menu.</summary>
    public bool unlocked { get; private set; }

    /// <summary>What the segment fades to while it is pointed at.</summary>
    public abstract Colour hoverColor { get; }

    protected CircleSelector Ring { get; private set; } = null!;

    /// <summary>Place in the ring, clockwise from the top.</summary>
    protected int Index { get; private set; }

    /// <summary>From the middle of the ring to the segment, as a picture counts: y down.</summary>
    protected Vector2 Direction { get; private set; }

    public void ExecuteAction() => action.Raise();

    internal void Join(CircleSelector ring, int index)
    {
        (Ring, Index) = (ring, index);
        float angle = (index + 0.5f) * 360f / ring.Buttons.Count;
        var (sine, cosine) = MathF.SinCos(angle * Rotations.ToRadians);
        Direction = new Vector2(sine, -cosine);
        Rect.AnchoredPosition = new Vector2(sine, cosine) * ring.radius;
        Owner.Name = angle.ToString(CultureInfo.InvariantCulture);
    }

    internal void RefreshLock() => unlocked = action.IsHeard && IsAvailable?.Invoke() != false;
}
