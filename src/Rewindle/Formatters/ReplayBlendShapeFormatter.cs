/*
 * Copies the shape weights of a skinned renderer into a list, writes them to a state, reads them
 * back and puts them on a renderer. Recording runs UpdateFromSkinnedRenderer and then
 * OnReplaySerialize; playback runs OnReplayDeserialize and then SyncSkinnedRenderer. The flags
 * byte goes first because it decides how wide the count and the weights after it are.
 */
using Whistlemark.Engine.Rendering;

namespace Rewindle.Formatters;

/// <summary>How far a body follows each of its shapes, such as a smile.</summary>
public sealed class ReplayBlendShapeFormatter : IReplaySerialize
{
    [Flags]
    public enum ReplayBlendShapeSerializeFlags : byte
    {
        None = 0,
        LowPrecision = 2,
        LowPrecisionCount = 4,
    }

    public ReplayBlendShapeSerializeFlags SerializeFlags { get; private set; }

    /// <summary>One for each shape, in the model's order.</summary>
    public List<float> BlendWeights { get; } = [];

    private bool IsHalf => (SerializeFlags & ReplayBlendShapeSerializeFlags.LowPrecision) != 0;

    private bool IsShort => (SerializeFlags & ReplayBlendShapeSerializeFlags.LowPrecisionCount) != 0;

    /// <summary>
    /// A count of 254 gives LowPrecisionCount, or 6 together with low precision; 255 already takes
    /// the wider count, as the comparison leaves it out.
    /// </summary>
    public static ReplayBlendShapeSerializeFlags GetSerializeFlags(int blendShapeCount, bool lowPrecision) =>
        (blendShapeCount < byte.MaxValue ? ReplayBlendShapeSerializeFlags.LowPrecisionCount : 0)
        | (lowPrecision ? ReplayBlendShapeSerializeFlags.LowPrecision : 0);

    public void UpdateFromSkinnedRenderer(SkinnedRenderer from) =>
        UpdateFromSkinnedRenderer(from, GetSerializeFlags(from.ShapeWeights.Length, lowPrecision: false));

    /// <summary>
    /// The flags are taken as given, so LowPrecisionCount may only be passed when the number of
    /// shapes fits in a byte.
    /// </summary>
    public void UpdateFromSkinnedRenderer(SkinnedRenderer from, ReplayBlendShapeSerializeFlags flags)
    {
        SerializeFlags = flags;
        BlendWeights.Clear();
        BlendWeights.AddRange(from.ShapeWeights);
    }

    public void SyncSkinnedRenderer(SkinnedRenderer sync)
    {
        // Stops at the shorter of the two, so a model with fewer shapes takes what it can and
        // further shapes of a larger one keep their weights.
        for (int i = 0; i < Math.Min(BlendWeights.Count, sync.ShapeWeights.Length); i++) sync.ShapeWeights[i] = BlendWeights[i];
    }

    public void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        if (IsShort) state.Write((byte)BlendWeights.Count);
        else state.Write((ushort)BlendWeights.Count);
        foreach (float weight in BlendWeights) Axes.Write(state, weight, IsHalf);
    }

    public void OnReplayDeserialize(ReplayState state)
    {
        BlendWeights.Clear();
        SerializeFlags = (ReplayBlendShapeSerializeFlags)state.ReadByte();
        for (int left = IsShort ? state.ReadByte() : state.ReadUInt16(); left > 0; left--) BlendWeights.Add(Axes.Read(state, IsHalf));
    }
}
