using Rewindle.Formatters;

namespace Rewindle;

/// <summary>A behaviour with a state of its own in every snapshot.</summary>
public abstract class ReplayRecordableBehaviour : ReplayBehaviour, IReplaySerialize
{
    /// <summary>What lays out the state; none for one that does it itself.</summary>
    public virtual ReplayFormatter? Formatter => null;

    /// <summary>The moment that is played holds a state for it. Without one it stays as it is.</summary>
    internal bool IsInMoment { get; set; }

    public abstract void OnReplaySerialize(ReplayState state);

    public abstract void OnReplayDeserialize(ReplayState state);

    /// <summary>What a recorder looks at: what it was told to, or else the first of that kind on its own object.</summary>
    protected T? Observed<T>(T? chosen) where T : Component => chosen.OrNone() ?? Get<T>();
}
