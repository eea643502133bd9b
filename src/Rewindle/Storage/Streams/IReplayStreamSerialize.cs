namespace Rewindle.Storage.Streams;

/// <summary>A record that has its place in a replay file.</summary>
public interface IReplayStreamSerialize
{
    void OnReplayStreamSerialize(BinaryWriter writer);

    void OnReplayStreamDeserialize(ReplayStreamReader reader);
}
