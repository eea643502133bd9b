/*
 * Keeps a material's colour and the offset and scale of its main texture, and writes only those
 * that the flags name. UpdateFromMaterial fills it before OnReplaySerialize; OnReplayDeserialize
 * reads the flags first and then the chosen values in the order in which they were written.
 * Putting the values on a material is left to the caller, who has to look at SerializeFlags to
 * tell a recorded value from a default one.
 */
using Whistlemark.Engine.Rendering;

namespace Rewindle.Formatters;

/// <summary>What a surface looks like, as far as it is recorded.</summary>
public sealed class ReplayMaterialSerializer : IReplaySerialize
{
    [Flags]
    public enum ReplayMaterialSerializeFlags : byte
    {
        None = 0,

        /// <summary>The material that others use too, and not a copy for one renderer.</summary>
        SharedMaterial = 1,
        Color = 2,
        MainTextureOffset = 4,
        MainTextureScale = 8,
        /// <summary>
        /// Like SharedMaterial, it is stored with the flags but adds no value to the layout.
        /// </summary>
        Interpolate = 64,
    }

    [ReplayTokenSerialize("Serialize Flags")]
    public ReplayMaterialSerializeFlags SerializeFlags { get; private set; }

    [ReplayTokenSerialize("Color")]
    public Colour Color { get; private set; }

    [ReplayTokenSerialize("Main Texture Offset")]
    public Vector2 MainTextureOffset { get; private set; }

    [ReplayTokenSerialize("Main Texture Scale")]
    public Vector2 MainTextureScale { get; private set; }

    /// <summary>
    /// Takes all three values whatever the flags say; the flags only choose which of them are
    /// written.
    /// </summary>
    public void UpdateFromMaterial(Material from, ReplayMaterialSerializeFlags flags)
    {
        SerializeFlags = flags;
        Color = from.Colour;
        MainTextureOffset = from.MainTextureOffset;
        MainTextureScale = from.MainTextureScale;
    }

    /// <summary>Nothing is left of the surface before.</summary>
    public void Reset()
    {
        SerializeFlags = ReplayMaterialSerializeFlags.None;
        Color = default;
        MainTextureOffset = MainTextureScale = default;
    }

    public void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        if (Has(ReplayMaterialSerializeFlags.Color)) state.Write(Color);
        if (Has(ReplayMaterialSerializeFlags.MainTextureOffset)) state.Write(MainTextureOffset);
        if (Has(ReplayMaterialSerializeFlags.MainTextureScale)) state.Write(MainTextureScale);
    }

    public void OnReplayDeserialize(ReplayState state)
    {
        // Since this object can be read into again, values that the new state leaves out must fall
        // back to their defaults instead of keeping those of the last read.
        Reset();
        SerializeFlags = (ReplayMaterialSerializeFlags)state.ReadByte();
        if (Has(ReplayMaterialSerializeFlags.Color)) Color = state.ReadColor();
        if (Has(ReplayMaterialSerializeFlags.MainTextureOffset)) MainTextureOffset = Read(state);
        if (Has(ReplayMaterialSerializeFlags.MainTextureScale)) MainTextureScale = Read(state);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so the first number read becomes the first
    /// component.
    /// </summary>
    private static Vector2 Read(ReplayState state) => new(Axes.Read(state, half: false), Axes.Read(state, half: false));

    private bool Has(ReplayMaterialSerializeFlags flag) => (SerializeFlags & flag) != 0;
}
