using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>
/// Lets an object come and go softly whenever it is switched on or off. Only its picture takes time: for the game
/// it is there, or gone, at once.
/// </summary>
public sealed class Entrance : Component
{
    private double enteredAt = double.MinValue;
    private double leftAt = double.MinValue;

    public float InSeconds { get; set; } = 0.16f;

    public float OutSeconds { get; set; } = 0.10f;

    /// <summary>How far below its place it begins.</summary>
    public float Rise { get; set; } = 12f;

    /// <summary>How far to the right of its place it begins, negative for the left.</summary>
    public float Slide { get; set; }

    /// <summary>True turns it in like a page that hangs on its upper edge.</summary>
    public bool TurnsLikeAPage { get; set; }

    /// <summary>True while its picture is still there, though the object is switched off.</summary>
    internal bool IsLeaving(double now) => !Owner.ActiveSelf && now - leftAt < OutSeconds;

    /// <summary>True until it has reached its place.</summary>
    internal bool IsComing(double now) => now - enteredAt < InSeconds;

    internal float Alpha(double now) => Owner.ActiveSelf
        ? TurnsLikeAPage ? 1f : 1f - Remaining(now)
        : (float)Math.Clamp(1 - (now - leftAt) / OutSeconds, 0, 1);

    internal RectFrame Move(in RectFrame frame, double now)
    {
        float left = Owner.ActiveSelf ? Remaining(now) : 0f;
        if (left <= 0f) return frame;
        if (!TurnsLikeAPage)
        {
            var away = Matrix3x2.CreateTranslation(frame.Mirrored ? -Slide * left : Slide * left, -Rise * left);
            return frame with { ToScreen = away * frame.ToScreen };
        }

        var hinge = new Vector2(0f, (1f - frame.Pivot.Y) * frame.Size.Y);
        return frame with { ToScreen = Matrix3x2.CreateScale(1f, 1f - left, hinge) * frame.ToScreen };
    }

    protected internal override void OnEnable() => enteredAt = GameTime.RealNow;

    protected internal override void OnDisable() => leftAt = GameTime.RealNow;

    // Fast at first, then settling.
    private float Remaining(double now)
    {
        float left = 1f - (float)Math.Clamp((now - enteredAt) / InSeconds, 0, 1);
        return left * left * left;
    }
}
