using System.Diagnostics.CodeAnalysis;

namespace Whistlemark.Engine.Scenes;

/// <summary>Something that can be destroyed while others still hold a reference to it.</summary>
public interface IMortal
{
    bool IsDestroyed { get; }
}

public static class MortalExtensions
{
    /// <summary>
    /// The one test for "is it there": a reference to something destroyed counts as none.
    /// Plain null checks on scene things are wrong, because the managed object outlives its scene.
    /// </summary>
    public static bool IsAlive([NotNullWhen(true)] this IMortal? thing) => thing is { IsDestroyed: false };

    /// <summary>The thing itself, or null once it has been destroyed, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNone<T>(this T? thing) where T : class, IMortal => thing.IsAlive() ? thing : null;
}
