using System.Numerics;
using static Whistlemark.Art.Bodies.Shapes.Solid;

namespace Whistlemark.Art.Bodies.Shapes;

/// <summary>The head and neck. Eyes, brows and mouth are painted on: modelled ones look staring at this size.</summary>
internal static class Heads
{
    /// <summary>Height of the middle of the head.</summary>
    public const float Middle = 1.680f;

    public static float Skull(Vector3 p) => Join(
        Ellipsoid(p, At(0f, 0.025f, -0.012f), new(0.083f, 0.098f, 0.102f)),
        Ellipsoid(p, At(0f, -0.03f, 0.020f), new(0.063f, 0.083f, 0.078f)), 0.05f);

    public static float Head(Vector3 p)
    {
        p = Mirrored(p);
        float head = Skull(p);
        head = Join(head, Bar(p, At(0f, -0.095f, 0.062f), At(0.020f, -0.093f, 0.058f), 0.024f, 0.022f), 0.04f); // chin
        head = Join(head, Bar(p, At(0.038f, -0.066f, 0.010f), At(0.058f, -0.03f, -0.01f), 0.02f, 0.02f), 0.035f); // jaw
        head = Join(head, Ellipsoid(p, At(0.040f, -0.018f, 0.066f), new(0.026f, 0.02f, 0.022f)), 0.025f); // cheek
        head = Join(head, Bar(p, At(0f, 0.028f, 0.086f), At(0.03f, 0.027f, 0.078f), 0.011f, 0.010f), 0.02f); // brow
        head = Keep(head, -Ellipsoid(p, At(0.032f, 0.004f, 0.102f), new(0.019f, 0.013f, 0.014f)), 0.014f); // eye sockets
        head = Join(head, Bar(p, At(0f, 0.014f, 0.094f), At(0f, -0.023f, 0.112f), 0.0085f, 0.0125f), 0.012f); // nose
        head = Join(head, Ellipsoid(p, At(0.012f, -0.027f, 0.100f), new(0.009f, 0.008f, 0.011f)), 0.008f); // nostrils
        head = Join(head, Ellipsoid(p, At(0f, -0.056f, 0.090f), new(0.024f, 0.011f, 0.013f)), 0.012f); // lips
        head = Join(head, Ear(p), 0.006f); // ear
        float neck = Bar(p, new(0f, 1.44f, -0.024f), At(0f, -0.06f, -0.016f), 0.054f, 0.048f);
        neck = Join(neck, Bar(p, new(0.08f, 1.44f, -0.02f), new(0.03f, 1.53f, -0.028f), 0.026f, 0.024f), 0.04f);
        return Keep(Join(head, neck, 0.03f), 1.45f - p.Y, 0.01f);
    }

    /// <summary>A flat oval that leans out from the head, hollow in the middle.</summary>
    private static float Ear(Vector3 p)
    {
        float ear = Bar(p, At(0.084f, -0.020f, 0.004f), At(0.094f, 0.014f, -0.010f), 0.0115f, 0.0165f);
        return Keep(ear, -Ellipsoid(p, At(0.106f, 0.004f, 0.006f), new(0.010f, 0.018f, 0.010f)), 0.004f);
    }

    /// <summary>A point given from the middle of the head.</summary>
    public static Vector3 At(float x, float y, float z) => new(x, Middle + y, z);
}
