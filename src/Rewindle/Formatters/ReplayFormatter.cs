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
    [field: ReplayTokenSerialize("Formatter ID")]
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

    /// <summary>By the class's full name; 0 also for a name that nothing has.</summary>
    public static byte GetFormatterId(string formatterType) => (byte)(formatters.FindIndex(known => known.FullName == formatterType) + 1);

    public static Type? GetFormatterType(int formatterId) =>
        formatterId > 0 && formatterId <= formatters.Count ? formatters[formatterId - 1] : null;

    /// <summary>The one instance that all share; none for a number without a formatter.</summary>
    public static ReplayFormatter? GetFormatter(int formatterId)
    {
        if (GetFormatterType(formatterId) is not { IsAbstract: false } type) return null;
        if (!sharedFormatters.TryGetValue(type, out var shared)) sharedFormatters[type] = shared = CreateFormatter(formatterId)!;
        return shared;
    }

    /// <summary>None also for a formatter of another kind.</summary>
    public static T? GetFormatter<T>(int formatterId) where T : ReplayFormatter => GetFormatter(formatterId) as T;

    public static T GetFormatterOfType<T>() where T : ReplayFormatter, new()
    {
        if (sharedFormatters.TryGetValue(typeof(T), out var shared)) return (T)shared;
        var made = new T();
        sharedFormatters[typeof(T)] = made;
        return made;
    }

    public static ReplayFormatter? CreateFormatter(int formatterId) =>
        GetFormatterType(formatterId) is { IsAbstract: false } type ? (ReplayFormatter)Activator.CreateInstance(type)! : null;

    public static T? CreateFormatter<T>(int formatterId) where T : ReplayFormatter => CreateFormatter(formatterId) as T;

    public abstract void OnReplaySerialize(ReplayState state);

    public abstract void OnReplayDeserialize(ReplayState state);
}
