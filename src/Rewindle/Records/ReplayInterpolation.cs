/*
 * Finds a value between two boxed ones by looking up a blend function for their type.
 * InterpolateValue gives null when the types differ or aren't in the table, and ReplayVariable
 * then leaves its field as it is. Blend adapts a typed function to the boxed form and limits the
 * share to 0 to 1; a direct call of the public Between skips that limit.
 */
namespace Rewindle.Records;

/// <summary>Values between two others, for the types that have such.</summary>
public static class ReplayInterpolation
{
    /// <summary>
    /// Whole numbers lose their fraction: 10 to 13 at 0.5 gives 11. For int and long the difference
    /// is taken in float, as it could overflow in the type itself.
    /// </summary>
    private static readonly Dictionary<Type, Func<object, object, float, object>> interpolators = new()
    {
        [typeof(byte)] = Blend<byte>(Between),
        [typeof(short)] = Blend<short>(static (from, to, share) => (short)(from + (to - from) * share)),
        [typeof(int)] = Blend<int>(static (from, to, share) => (int)(from + ((float)to - from) * share)),
        [typeof(long)] = Blend<long>(static (from, to, share) => (long)(from + ((float)to - from) * share)),
        [typeof(float)] = Blend<float>(static (from, to, share) => from + (to - from) * share),
        [typeof(double)] = Blend<double>(static (from, to, share) => from + (to - from) * share),
        [typeof(Vector2)] = Blend<Vector2>(Vector2.Lerp),
        [typeof(Vector3)] = Blend<Vector3>(Vector3.Lerp),
        [typeof(Vector4)] = Blend<Vector4>(Vector4.Lerp),
        [typeof(Quaternion)] = Blend<Quaternion>(Between),
        [typeof(Colour)] = Blend<Colour>(Colour.Lerp),
        [typeof(Colour32)] = Blend<Colour32>(static (from, to, share) => new Colour32(
            Between(from.R, to.R, share), Between(from.G, to.G, share), Between(from.B, to.B, share), Between(from.A, to.A, share))),
    };

    /// <summary>
    /// Looks for the exact type, so an enum is not found even though it is stored as an int.
    /// </summary>
    public static bool CanInterpolate(Type type) => interpolators.ContainsKey(type);

    /// <summary>None for values of different types, or of a type that has nothing in between.</summary>
    public static object? InterpolateValue(object last, object next, float factor) =>
        last.GetType() == next.GetType() && interpolators.TryGetValue(last.GetType(), out var blend) ? blend(last, next, factor) : null;

    /// <summary>The short way between two rotations; a target that is no rotation leaves the first.</summary>
    public static Quaternion Between(Quaternion from, Quaternion to, float share) =>
        to == default || Quaternion.Dot(from, to) > 0.999999f ? from : Quaternion.Lerp(from, to, share);

    /// <summary>
    /// The difference is an int and may be negative, so falling values work: 200 to 100 at 0.25
    /// gives 175.
    /// </summary>
    private static byte Between(byte from, byte to, float share) => (byte)(from + (to - from) * share);

    /// <summary>
    /// Unboxing needs exactly T, which InterpolateValue ensures by comparing both types before it
    /// calls.
    /// </summary>
    private static Func<object, object, float, object> Blend<T>(Func<T, T, float, T> blend) where T : notnull =>
        (from, to, share) => blend((T)from, (T)to, Scalars.Clamp01(share));
}
