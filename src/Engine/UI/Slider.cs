using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>A value between two ends, set by dragging or with left and right.</summary>
public sealed class Slider : Control
{
    private float value;

    /// <summary>The new value, after every real change.</summary>
    public event Action<float>? Changed;

    public float Min { get; set; }

    public float Max { get; set; } = 1f;

    public bool WholeNumbers { get; set; }

    /// <summary>What one press of an arrow changes; with Shift, the fine step.</summary>
    public float Step { get; set; } = 0.05f;

    public float FineStep { get; set; } = 0.01f;

    public float Value
    {
        get => value;
        set
        {
            if (SetQuietly(value)) Changed?.Invoke(this.value);
        }
    }

    /// <summary>The value as a share of the way from one end to the other.</summary>
    public float Share => Scalars.ShareOf(Min, Max, value);

    /// <summary>Sets the value without telling anybody; true when it changed.</summary>
    public bool SetQuietly(float wanted)
    {
        float settled = Math.Clamp(WholeNumbers ? MathF.Round(wanted) : wanted, Min, Max);
        if (settled == value) return false;
        value = settled;
        return true;
    }

    protected internal override bool OnMove(Direction direction)
    {
        if (direction is Direction.Up or Direction.Down) return false;
        float step = UserInput.Held(Key.LeftShift) || UserInput.Held(Key.RightShift) ? FineStep : Step;
        bool more = direction == Direction.Right != Rect.Frame.Mirrored;
        // From one multiple of the step to the next, wherever a finger had left it.
        float place = (value - Min) / step;
        Value = Min + step * (more ? MathF.Floor(place + 1.001f) : MathF.Ceiling(place - 1.001f));
        return true;
    }

    protected override void OnPointer(PointerEvent pointer)
    {
        var frame = Rect.Frame;
        if (frame.Size.X <= 0f) return;
        float share = Scalars.Clamp01(Rect.ToLocal(pointer.Position).X / frame.Size.X + Rect.Pivot.X);
        Value = Scalars.Blend(Min, Max, frame.Mirrored ? 1f - share : share);
    }
}
