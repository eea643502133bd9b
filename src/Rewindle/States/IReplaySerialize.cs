namespace Rewindle.States;

/// <summary>Something that writes itself into a <see cref="ReplayState"/> and reads itself back.</summary>
public interface IReplaySerialize
{
    void OnReplaySerialize(ReplayState state);

    void OnReplayDeserialize(ReplayState state);
}
