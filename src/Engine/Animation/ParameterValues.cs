namespace Whistlemark.Engine.Animation;

/// <summary>One animator's values of its controller's parameters.</summary>
public sealed class ParameterValues(AnimatorController controller)
{
    private readonly float[] values = new float[controller.Parameters.Count];
    private readonly float[] eased = new float[controller.Parameters.Count];

    /// <summary>The value as it was set; 0 or 1 for bools and triggers.</summary>
    public float this[int index]
    {
        get => values[index];
        set => values[index] = value;
    }

    /// <summary>The value as motions follow it.</summary>
    public float Eased(int index) => eased[index];

    /// <summary>Lets motions follow at once.</summary>
    internal void Settle() => values.CopyTo(eased, 0);

    internal void Advance(float seconds)
    {
        for (int i = 0; i < values.Length; i++)
        {
            float easing = controller.Parameters[i].Easing;
            eased[i] = easing <= 0f ? values[i] : eased[i] + (values[i] - eased[i]) * (1f - MathF.Exp(-seconds / easing));
        }
    }
}
