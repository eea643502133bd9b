namespace Rewindle.Storage;

public partial class ReplayMetadata
{
    /// <summary>Added to every byte, so that names don't meet the eye of someone who opens the file in an editor.</summary>
    private const byte Scramble = 0x5B;

    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        byte[] text = WriteJson();
        for (int i = 0; i < text.Length; i++) text[i] += Scramble;
        writer.Write(checked((ushort)text.Length));
        writer.Write(text);
    }

    public void OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        byte[] text = reader.ReadBytes(reader.ReadCount(1));
        for (int i = 0; i < text.Length; i++) text[i] -= Scramble;
        ReadJson(text);
    }
}
