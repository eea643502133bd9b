/*
 * Writes a list of points after a flags byte and a count, and reads it back. The caller sets
 * SerializeFlags and fills Points before OnReplaySerialize; as Reset clears both, it has to come
 * before them.
 */
namespace Rewindle.Formatters;

/// <summary>The points of a line.</summary>
public sealed class ReplayPointRendererSerializer : IReplaySerialize
{
    [Flags]
    public enum ReplayPointRendererSerializeFlags : byte
    {
        None = 0,
        LowPrecision = 2,
        HalfPrecisionCount = 4,
    }

    public ReplayPointRendererSerializeFlags SerializeFlags { get; set; }

    public List<Vector3> Points { get; } = [];

    private bool IsHalf => (SerializeFlags & ReplayPointRendererSerializeFlags.LowPrecision) != 0;

    private bool IsShort => (SerializeFlags & ReplayPointRendererSerializeFlags.HalfPrecisionCount) != 0;

    public void Reset()
    {
        SerializeFlags = ReplayPointRendererSerializeFlags.None;
        Points.Clear();
    }

    public void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        // HalfPrecisionCount may be set only for up to 65,535 points; the caller has to see to
        // that, as nothing here picks the flag from the count.
        if (IsShort) state.Write((ushort)Points.Count);
        else state.Write((uint)Points.Count);
        foreach (var point in Points) Axes.Write(state, point, Axes.All, IsHalf);
    }

    public void OnReplayDeserialize(ReplayState state)
    {
        Reset();
        // Has to be read before the loop, because both IsShort and IsHalf look at it.
        SerializeFlags = (ReplayPointRendererSerializeFlags)state.ReadByte();
        for (uint left = IsShort ? state.ReadUInt16() : state.ReadUInt32(); left > 0; left--) Points.Add(Axes.Read(state, Vector3.Zero, Axes.All, IsHalf));
    }
}
