using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>One animator's values of its controller's parameters.</summary>
public sealed class ParameterValues
{
    /// <summary>Whoever is faster than this was put somewhere else.</summary>
    private const float FastestMetres = 14f, FastestDegrees = 900f;

    private readonly AnimatorController controller;
    private readonly float[] values;
    private readonly float[] eased;

    /// <summary>How much of the way to its value each parameter goes in a step of that many seconds, which are nearly always the same.</summary>
    private readonly float[] follow;
    private float followSeconds = float.NaN;

    private Vector3? lastPlace;
    private Vector3 lastForward;
    private int lastVersion;

    internal ParameterValues(AnimatorController controller)
    {
        this.controller = controller;
        values = new float[controller.Parameters.Count];
        eased = new float[controller.Parameters.Count];
        follow = new float[controller.Parameters.Count];
    }

    /// <summary>The value as it was set; 0 or 1 for bools and triggers.</summary>
    public float this[int index]
    {
        get => values[index];
        set
        {
            if (value != values[index] && controller.IsCondition(index)) Changes++;
            values[index] = value;
        }
    }

    /// <summary>Grows whenever a value changes that opens or closes a way between states.</summary>
    internal int Changes { get; private set; }

    /// <summary>The value as motions follow it.</summary>
    public float Eased(int index) => eased[index];

    internal void SetEased(int index, float value) => eased[index] = value;

    internal void Advance(float seconds)
    {
        if (seconds != followSeconds) ShareOut(seconds);
        for (int i = 0; i < values.Length; i++) eased[i] = follow[i] >= 1f ? values[i] : eased[i] + (values[i] - eased[i]) * follow[i];
    }

    /// <summary>Writes how the object has moved since the last step into the parameters that ask for it.</summary>
    internal void Measure(Transform body, float seconds)
    {
        if (controller.Measured.Count == 0 || seconds <= 0f) return;
        if (lastPlace is not null && body.Version == lastVersion)
        {
            foreach (int i in controller.Measured) this[i] = 0f;
            return;
        }

        lastVersion = body.Version;
        Vector3 place = body.Position, forward = body.Forward;
        var way = place - (lastPlace ?? place);
        float turn = lastPlace is null ? 0f : Vectors.SignedAngle(lastForward.Flat(), forward.Flat(), Vector3.UnitY) / seconds;
        lastPlace = place;
        lastForward = forward;
        if (way.Length() > FastestMetres * seconds) way = Vector3.Zero;
        if (MathF.Abs(turn) > FastestDegrees) turn = 0f;
        foreach (int i in controller.Measured)
        {
            switch (controller.Parameters[i].Measures)
            {
                case Movement.Ahead: this[i] = Vector3.Dot(way, forward) / seconds; break;
                case Movement.Aside: this[i] = Vector3.Dot(way, body.Right) / seconds; break;
                case Movement.Turn: this[i] = turn; break;
            }
        }
    }

    private void ShareOut(float seconds)
    {
        followSeconds = seconds;
        for (int i = 0; i < follow.Length; i++)
        {
            float easing = controller.Parameters[i].Easing;
            follow[i] = easing <= 0f ? 1f : 1f - MathF.Exp(-seconds / easing);
        }
    }
}
