namespace Whistlemark.Engine.Scenes;

/// <summary>A load that runs beside the game. Its progress reaches 0.9 when the scene is ready to take over.</summary>
public sealed class SceneLoad : IProgress<float>
{
    private readonly SceneDefinition? definition;
    private readonly string asked;
    private volatile float prepared;

    internal SceneLoad(SceneDefinition? definition, string asked)
    {
        this.definition = definition;
        this.asked = asked;
    }

    /// <summary>Set to false to hold a finished scene back until the moment is right.</summary>
    public bool AllowActivation { get; set; } = true;

    public float Progress => IsDone ? 1f : prepared * 0.9f;

    public bool IsDone { get; private set; }

    /// <summary>Why the scene could not be loaded; none while all is well. The old scene then stays.</summary>
    public Exception? Failure { get; private set; }

    void IProgress<float>.Report(float value) => prepared = Math.Clamp(value, 0f, 1f);

    internal async void Begin()
    {
        try
        {
            if (definition is null) throw new ArgumentException($"There is no scene {asked}.");
            if (definition.Prepare is { } prepare) await Task.Run(() => prepare(this));
            prepared = 1f;
            do await MainThread.NextFrame();
            while (!AllowActivation);
            SceneManager.LoadFailed += NoteFailure;
            SceneManager.Load(definition.Name);
            await MainThread.NextFrame();
        }
        catch (Exception error)
        {
            Log.Error($"Scene {asked} failed to load: {error}");
            Failure = error;
        }

        SceneManager.LoadFailed -= NoteFailure;
        IsDone = true;
    }

    private void NoteFailure(SceneDefinition failed, Exception error)
    {
        if (failed == definition) Failure = error;
    }
}
