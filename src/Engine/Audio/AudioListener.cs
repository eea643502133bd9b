using System.Numerics;

namespace Whistlemark.Engine.Audio;

/// <summary>The ears of the scene: the last one switched on hears what sounds in a place.</summary>
public sealed class AudioListener : Component
{
    /// <summary>In the open a sound loses half at twice the distance, a factor of 1; a bowl of stands gives some of it back.</summary>
    private const float Rolloff = 0.6f;

    private static readonly List<AudioListener> listening = [];

    public static AudioListener? Current => listening.Count > 0 ? listening[^1] : null;

    protected internal override void OnEnable() => listening.Add(this);

    protected internal override void OnDisable() => listening.Remove(this);

    /// <summary>How many times farther these ears reach: those of television are microphones beside the pitch.</summary>
    public float Reach { get; set; } = 1f;

    /// <summary>Which side a place lies on, -1 (left) to 1, and how much of its sound arrives.</summary>
    internal (float Side, float Share) Hear(Vector3 place, float fullUntil)
    {
        var way = Transform.ToLocalDirection(place - Transform.Position);
        float distance = way.Length();
        return distance < 0.01f ? (0f, 1f) : (way.X / distance, MathF.Pow(fullUntil / MathF.Max(distance / Reach, fullUntil), Rolloff));
    }
}
