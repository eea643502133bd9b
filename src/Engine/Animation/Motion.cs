namespace Whistlemark.Engine.Animation;

/// <summary>What a state plays: a clip, or several that are blended by parameters.</summary>
public abstract class Motion
{
    public abstract string Name { get; }

    /// <summary>Whether it starts over at its end, or holds its last pose.</summary>
    public abstract bool Loops { get; }

    /// <summary>Seconds of one pass at normal speed.</summary>
    public abstract float LengthWith(ParameterValues parameters);

    /// <summary>Called in each step while it plays or takes over, for what needs its time.</summary>
    public virtual void Follow(ParameterValues parameters, float seconds)
    {
    }

    /// <summary>Adds the pose at a place of the pass, 0..1.</summary>
    public abstract void AddTo(PoseMix mix, float place, float weight, ParameterValues parameters);
}
