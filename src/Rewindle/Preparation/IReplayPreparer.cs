namespace Rewindle.Preparation;

/// <summary>Makes a replay object passive for a playback, and lets it live again afterwards.</summary>
public interface IReplayPreparer
{
    void PrepareForPlayback(ReplayObject replayObject);

    void PrepareForGameplay(ReplayObject replayObject);
}

/// <summary>Marks a component class that goes on working on an object that is played back.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReplayPreparerIgnoreAttribute : Attribute;
