namespace Rewindle.Formatters;

/// <summary>
/// Values of which only some axes are recorded. The three flags of a group stand side by side in a formatter's
/// flag word; here they are always x 1, y 2, z 4.
/// </summary>
internal static class Axes
{
    public const int None = 0;
    public const int All = 7;

    /// <summary>Beyond this, sums and squares soon stop being numbers.</summary>
    private const float MostSensible = 1e9f;

    /// <summary>The vector with its recorded axes taken from another.</summary>
    public static Vector3 Take(Vector3 current, Vector3 recorded, int axes) => new(
        (axes & 1) != 0 ? recorded.X : current.X,
        (axes & 2) != 0 ? recorded.Y : current.Y,
        (axes & 4) != 0 ? recorded.Z : current.Z);

    /// <summary>The same for a rotation, whose axes are the angles about them.</summary>
    public static Quaternion Take(Quaternion current, Quaternion recorded, int axes) => axes == All
        ? Quaternion.Normalize(recorded)
        : Rotations.Euler(Take(Rotations.ToEuler(current), Rotations.ToEuler(recorded), axes));

    public static void Write(ReplayState state, Vector3 value, int axes, bool half)
    {
        if (axes == All && !half)
        {
            state.Write(value);
            return;
        }

        if ((axes & 1) != 0) Write(state, value.X, half);
        if ((axes & 2) != 0) Write(state, value.Y, half);
        if ((axes & 4) != 0) Write(state, value.Z, half);
    }

    public static Vector3 Read(ReplayState state, Vector3 otherwise, int axes, bool half) => new(
        (axes & 1) != 0 ? Read(state, half) : otherwise.X,
        (axes & 2) != 0 ? Read(state, half) : otherwise.Y,
        (axes & 4) != 0 ? Read(state, half) : otherwise.Z);

    /// <summary>A whole rotation, or the angles in degrees of some axes.</summary>
    public static void Write(ReplayState state, Quaternion value, int axes, bool half)
    {
        if (axes != All) Write(state, Rotations.ToEuler(value), axes, half);
        else if (half) state.WriteHalf(value);
        else state.Write(value);
    }

    public static Quaternion Read(ReplayState state, Quaternion otherwise, int axes, bool half) => axes switch
    {
        None => otherwise,
        All => Turn(half ? state.ReadQuaternionHalf() : state.ReadQuaternion()),
        _ => Rotations.Euler(Read(state, Vector3.Zero, axes, half)),
    };

    public static void Write(ReplayState state, float value, bool half)
    {
        if (half) state.WriteHalf(value);
        else state.Write(value);
    }

    public static float Read(ReplayState state, bool half)
    {
        float value = half ? state.ReadHalf() : state.ReadSingle();
        return IsSensible(value) ? value : throw NotSensible();
    }

    private static Quaternion Turn(Quaternion read)
    {
        float length = read.Length();
        if (!IsSensible(length)) throw NotSensible();
        return length > 0f ? read * (1f / length) : Quaternion.Identity;
    }

    /// <summary>A recording may come from a damaged file, and what is no number spreads through everything it touches.</summary>
    private static bool IsSensible(float value) => MathF.Abs(value) < MostSensible;

    private static FormatException NotSensible() => new("a recorded value is not finite");
}
