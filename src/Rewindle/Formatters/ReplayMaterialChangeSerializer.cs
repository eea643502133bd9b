/*
 * Records a renderer's materials as places in a list of available materials, so that playback
 * needs the same list in the same order to find them again. SetActiveMaterials turns materials
 * into indexes and picks the width of the numbers from the length of that list. OnReplaySerialize
 * writes the flags first, since ReadNumber relies on them, and GetActiveMaterial or
 * GetActiveMaterials turns the indexes back into materials. Whoever fills the list also sets
 * AllMaterials, which decides whether a count is written.
 */
using Whistlemark.Engine.Rendering;

namespace Rewindle.Formatters;

/// <summary>Which of the materials that are available a renderer uses.</summary>
public sealed class ReplayMaterialChangeSerializer : IReplaySerialize
{
    [Flags]
    public enum ReplayMaterialChangeSerializeFlags : ushort
    {
        None = 0,
        /// <summary>
        /// Travels with the flags only; nothing in this class acts on it.
        /// </summary>
        SharedMaterial = 1,
        AllMaterials = 2,
        Index8Bit = 4,
        Index16Bit = 8,
        Index32Bit = 16,
    }

    /// <summary>
    /// Mask of the three width bits, with which an old width is cleared before a new one is set.
    /// </summary>
    private const ReplayMaterialChangeSerializeFlags Widths =
        ReplayMaterialChangeSerializeFlags.Index8Bit | ReplayMaterialChangeSerializeFlags.Index16Bit | ReplayMaterialChangeSerializeFlags.Index32Bit;

    [ReplayTokenSerialize("Serialize Flags")]
    public ReplayMaterialChangeSerializeFlags SerializeFlags { get; set; }

    /// <summary>Places in the list of available materials; -1 for one that is not in it.</summary>
    [ReplayTokenSerialize("Material Indexes")]
    public List<int> MaterialIndexes { get; } = [];

    /// <summary>
    /// Throws while the list is empty, that is, before anything was set or read.
    /// </summary>
    public int MaterialIndex => MaterialIndexes[0];

    /// <summary>
    /// Copies that renderers make for themselves count as the material they were copied from. Without one of that very name, the
    /// first whose name begins so: "Shirt" finds "Shirt (home)".
    /// </summary>
    public static int GetMaterialIndex(IReadOnlyList<Material> possibleMaterials, Material? activeMaterial)
    {
        if (activeMaterial is null) return -1;
        // Takes the mark of a renderer's own copy out of the name, so that the copy compares equal
        // to its source.
        string name = activeMaterial.Name.Replace(OwnMaterials.Mark, "");
        // The whole list is searched for the exact name first; otherwise "Shirt (home)" standing
        // before "Shirt" would win.
        int exact = Find(possibleMaterials, possible => possible == name);
        return exact >= 0 ? exact : Find(possibleMaterials, possible => possible.StartsWith(name, StringComparison.Ordinal));
    }

    public void SetActiveMaterial(IReadOnlyList<Material> possibleMaterials, Material? activeMaterial) =>
        SetActiveMaterials(possibleMaterials, [activeMaterial]);

    public void SetActiveMaterials(IReadOnlyList<Material> possibleMaterials, ReadOnlySpan<Material?> activeMaterials)
    {
        UpdateIndexSizeFlags(possibleMaterials.Count);
        MaterialIndexes.Clear();
        foreach (var material in activeMaterials) MaterialIndexes.Add(GetMaterialIndex(possibleMaterials, material));
    }

    /// <summary>None for one that isn't among the available ones.</summary>
    public Material? GetActiveMaterial(IReadOnlyList<Material> possibleMaterials) => MaterialAt(possibleMaterials, MaterialIndex);

    /// <summary>Tells how many were found; the others are none.</summary>
    public int GetActiveMaterials(IReadOnlyList<Material> possibleMaterials, Span<Material?> results)
    {
        // The caller sizes the span by MaterialIndexes.Count, so that each result stands at the
        // place of its index.
        if (results.Length != MaterialIndexes.Count) throw new ArgumentException("The specified results array size must match 'MaterialIndexes.Length'");
        int found = 0;
        for (int i = 0; i < results.Length; i++)
            if ((results[i] = MaterialAt(possibleMaterials, MaterialIndexes[i])) is not null) found++;
        return found;
    }

    public void OnReplaySerialize(ReplayState state)
    {
        state.Write((ushort)SerializeFlags);
        // Without AllMaterials no count is written and the reader takes exactly one number, so the
        // list must then hold exactly one index.
        if ((SerializeFlags & ReplayMaterialChangeSerializeFlags.AllMaterials) != 0) WriteNumber(state, MaterialIndexes.Count);
        foreach (int index in MaterialIndexes) WriteNumber(state, index);
    }

    public void OnReplayDeserialize(ReplayState state)
    {
        SerializeFlags = (ReplayMaterialChangeSerializeFlags)state.ReadUInt16();
        MaterialIndexes.Clear();
        int count = (SerializeFlags & ReplayMaterialChangeSerializeFlags.AllMaterials) != 0 ? ReadNumber(state) : 1;
        for (; count > 0; count--) MaterialIndexes.Add(ReadNumber(state));
    }

    private static int Find(IReadOnlyList<Material> materials, Predicate<string> isMeant)
    {
        for (int i = 0; i < materials.Count; i++)
            if (isMeant(materials[i].Name)) return i;
        return -1;
    }

    /// <summary>
    /// An index that was not found is -1 when fresh, but 255 or 65535 after being read from a
    /// narrow number; the two bounds turn each of these into none.
    /// </summary>
    private static Material? MaterialAt(IReadOnlyList<Material> possibleMaterials, int index) =>
        index >= 0 && index < possibleMaterials.Count ? possibleMaterials[index] : null;

    /// <summary>
    /// The limits keep the highest number of each width free for "not found". With 254 materials
    /// the last place is 253, and -1 is written as the byte 255, which lies outside the list; with
    /// 255 materials the width becomes 16 bits. Flags other than the width stay as they were.
    /// </summary>
    private void UpdateIndexSizeFlags(int count) => SerializeFlags = SerializeFlags & ~Widths | count switch
    {
        < byte.MaxValue => ReplayMaterialChangeSerializeFlags.Index8Bit,
        < ushort.MaxValue => ReplayMaterialChangeSerializeFlags.Index16Bit,
        _ => ReplayMaterialChangeSerializeFlags.Index32Bit,
    };

    private void WriteNumber(ReplayState state, int number)
    {
        // Must test the widths in the same order as ReadNumber; with no width bit set, both use 32
        // bits.
        if ((SerializeFlags & ReplayMaterialChangeSerializeFlags.Index8Bit) != 0) state.Write((byte)number);
        else if ((SerializeFlags & ReplayMaterialChangeSerializeFlags.Index16Bit) != 0) state.Write((ushort)number);
        else state.Write(number);
    }

    private int ReadNumber(ReplayState state) =>
        (SerializeFlags & ReplayMaterialChangeSerializeFlags.Index8Bit) != 0 ? state.ReadByte()
        : (SerializeFlags & ReplayMaterialChangeSerializeFlags.Index16Bit) != 0 ? state.ReadUInt16()
        : state.ReadInt32();
}
