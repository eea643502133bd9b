namespace Rewindle.Formatters;

/// <summary>
/// Lays out the state of one kind of recorder. A formatter holds the values of one moment: it is filled from the
/// scene and written, or read and applied.
/// </summary>
public abstract class ReplayFormatter : IReplaySerialize, IReplayTokenSerialize
{
    /// <summary>The numbers of these classes stand in every replay file: their order must never change.</summary>
    private static readonly List<Type> formatters =
    [
        typeof(ReplayAnimatorFormatter),
        typeof(ReplayAudioFormatter),
        typeof(ReplayEnabledStateFormatter),
        typeof(ReplayFormatter),
        typeof(ReplayObjectFormatter),
        typeof(ReplayParentChangeFormatter),
        typeof(ReplayParticleSystemFormatter),
        typeof(ReplayRiggedGenericFormatter),
        typeof(ReplayRiggedHumanoidFormatter),
        typeof(ReplayTransformFormatter),
    ];

    private static readonly Dictionary<Type, ReplayFormatter> sharedFormatters = [];

    protected ReplayFormatter() => FormatterId = GetFormatterId(GetType());

    /// <summary>Number of the class in recordings, from 1; 0 when it is not registered.</summary>
    [ReplayTokenSerialize("Formatter ID")]
    public byte FormatterId { get; }

    /// <summary>Gives a class the next free number; false when it has one.</summary>
    public static bool RegisterFormatter(Type formatterType)
    {
        if (formatters.Contains(formatterType)) return false;
        if (formatters.Count == byte.MaxValue) throw new InvalidOperationException("There are no more numbers for formatters");
        formatters.Add(formatterType);
        return true;
    }

    public static byte GetFormatterId(Type formatterType) => (byte)(formatters.IndexOf(formatterType) + 1);

    public static Type? GetFormatterType(int formatterId) =>
        formatterId > 0 && formatterId <= formatters.Count ? formatters[formatterId - 1] : null;

    /// <summary>The one instance that all share; none for a number without a formatter.</summary>
    public static ReplayFormatter? GetFormatter(int formatterId)
    {
        if (GetFormatterType(formatterId) is not { IsAbstract: false } type) return null;
        if (!sharedFormatters.TryGetValue(type, out var shared)) sharedFormatters[type] = shared = CreateFormatter(formatterId)!;
        return shared;
    }

    public static ReplayFormatter? CreateFormatter(int formatterId) =>
        GetFormatterType(formatterId) is { IsAbstract: false } type ? (ReplayFormatter)Activator.CreateInstance(type)! : null;

    public abstract void OnReplaySerialize(ReplayState state);

    public abstract void OnReplayDeserialize(ReplayState state);
}
