namespace Whistlemark.Engine.Animation;

/// <summary>A state as it plays on one animator.</summary>
public readonly struct StateInfo
{
    private readonly AnimatorState? state;

    internal StateInfo(AnimatorState? state, double place, float length, float speedMultiplier)
    {
        this.state = state;
        NormalizedTime = (float)place;
        Length = length;
        SpeedMultiplier = speedMultiplier;
    }

    /// <summary>False for the next state while there is no fade.</summary>
    public bool Exists => state is not null;

    public string Name => state?.Name ?? "";

    /// <summary>Passes played: 0 at the start, 1 at the end, and on from there, for loops and held poses alike.</summary>
    public float NormalizedTime { get; }

    /// <summary>Seconds of one pass at speed 1.</summary>
    public float Length { get; }

    public float Speed => state?.Speed ?? 0f;

    public float SpeedMultiplier { get; }

    /// <summary>Whether it is the state of that name or full path.</summary>
    public bool Is(string name) => state is not null && state.HasHash(Animation.NameHash.Of(name));
}
