using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Art.Animation;

/// <summary>Every motion of the game by name, read once from the clip texts.</summary>
public static class Motions
{
    /// <summary>In this order: each text may use the poses of those before it.</summary>
    private static readonly string[] texts =
    [
        "Poses", "Movement", "Ball", "Aerial", "Tackles", "Falls", "Injuries", "Keepers", "Celebrations", "Dejection", "Gestures", "Officials",
        "Touchline", "Veterans",
    ];

    private static readonly Lazy<Dictionary<string, Clip>> clips = new(Read);

    public static IReadOnlyCollection<string> Names => clips.Value.Keys;

    public static Clip Get(string name) =>
        clips.Value.TryGetValue(name, out var clip) ? clip : throw new KeyNotFoundException($"There is no motion '{name}'.");

    private static Dictionary<string, Clip> Read()
    {
        var reader = new ClipText();
        foreach (string name in texts)
            if (Resources.Text($"Animation/{name}") is { } text) reader.Read($"{name}.clips", text);
        return reader.Build();
    }
}
