namespace Whistlemark.Engine.Scenes;

/// <summary>
/// How a scene comes to be. <see cref="Prepare"/> does the slow work (meshes, textures) away from the game's
/// thread and reports its progress; <see cref="Build"/> then puts the objects in place.
/// </summary>
public sealed record SceneDefinition(string Name, Action<Scene> Build)
{
    /// <summary>Number by which the scene can be loaded; -1 for none.</summary>
    public int Index { get; init; } = -1;

    /// <summary>Where the scene belongs, such as "Scenes/Stadium/Divere".</summary>
    public string Path { get; init; } = "";

    public Func<IProgress<float>, Task>? Prepare { get; init; }
}
