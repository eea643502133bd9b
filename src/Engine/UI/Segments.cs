using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>A choice of one from a row, made with left and right or by a click.</summary>
public sealed class Segments : Control
{
    private int chosen;

    public event Action<int>? Changed;

    public IReadOnlyList<string> Options { get; set; } = [];

    /// <summary>Widths of the options in canvas units, set by whoever paints them; without, all are equal.</summary>
    public float[]? Widths { get; set; }

    public int Chosen
    {
        get => chosen;
        set
        {
            if (SetQuietly(value)) Changed?.Invoke(chosen);
        }
    }

    public bool SetQuietly(int wanted)
    {
        int settled = Math.Clamp(wanted, 0, Math.Max(0, Options.Count - 1));
        if (settled == chosen) return false;
        chosen = settled;
        return true;
    }

    protected internal override bool OnMove(Direction direction)
    {
        if (direction is Direction.Up or Direction.Down) return false;
        Chosen += direction == Direction.Right != Rect.Frame.Mirrored ? 1 : -1;
        return true;
    }

    protected override void OnPointer(PointerEvent pointer)
    {
        if (pointer.Phase != PointerPhase.Down) return;
        var frame = Rect.Frame;
        float x = Rect.ToLocal(pointer.Position).X + Rect.Pivot.X * frame.Size.X;
        if (frame.Mirrored) x = frame.Size.X - x;
        for (int i = 0; i < Options.Count; i++)
        {
            x -= Widths?[i] ?? frame.Size.X / Options.Count;
            if (x > 0f && i < Options.Count - 1) continue;
            Chosen = i;
            return;
        }
    }
}
