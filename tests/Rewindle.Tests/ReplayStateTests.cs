/*
 * Pins down how ReplayState and the array helpers turn values into bytes and back. Two tables
 * carry the cases, each row with the expected hex text, a writer, a reader and the value that must
 * return, and a theory runs over each table. The other tests cover what surrounds the bytes: the
 * hash, nesting, failed reads, the pool and copying. Hex text serves both to look at a state's
 * content and to fill one.
 */
using System.Numerics;
using Rewindle.States;
using Whistlemark.Engine.Maths;

namespace Rewindle.Tests;

/// <summary>The bytes of every kind of value, worked out by hand: they stand in players' files.</summary>
public class ReplayStateTests
{
    /// <summary>
    /// Numbers stand with the highest byte first: 258 = 1 * 256 + 2 gives 0102, and -200 as 65536 -
    /// 200 gives FF38. A string begins with two bytes for the count of its UTF-8 bytes, not its
    /// characters, so the single letter ß has the length 2. Colour parts are clamped to 0..1 and
    /// rounded to bytes: 1.5 becomes FF, -0.2 becomes 00, and 0.5 becomes 80, which comes back as
    /// 128 / 255.
    /// </summary>
    public static TheoryData<string, Action<ReplayState>, Func<ReplayState, object>, object> Values => new()
    {
        { "07", state => state.Write((byte)7), state => state.ReadByte(), (byte)7 },
        { "FE", state => state.Write((sbyte)-2), state => state.ReadSByte(), (sbyte)-2 },
        { "01", state => state.Write(true), state => state.ReadBool(), true },
        { "FF38", state => state.Write((short)-200), state => state.ReadInt16(), (short)-200 },
        { "0102", state => state.Write((ushort)258), state => state.ReadUInt16(), (ushort)258 },
        { "00000102", state => state.Write(258), state => state.ReadInt32(), 258 },
        { "FFFFFFFF", state => state.Write(uint.MaxValue), state => state.ReadUInt32(), uint.MaxValue },
        { "FFFFFFFFFFFFFFFE", state => state.Write(-2L), state => state.ReadInt64(), -2L },
        { "3F800000", state => state.Write(1f), state => state.ReadSingle(), 1f },
        { "3FF0000000000000", state => state.Write(1.0), state => state.ReadDouble(), 1.0 },
        { "0003616263", state => state.Write("abc"), state => state.ReadString(), "abc" },
        { "0002C39F", state => state.Write("ß"), state => state.ReadString(), "ß" },
        { "3F80000040000000C0400000", state => state.Write(new Vector3(1f, 2f, -3f)), state => state.ReadVector3(), new Vector3(1f, 2f, -3f) },
        { "0000000000000000000000003F800000", state => state.Write(Quaternion.Identity), state => state.ReadQuaternion(), Quaternion.Identity },
        { "3C00", state => state.WriteHalf(1f), state => state.ReadHalf(), 1f },
        { "3800BC000000", state => state.WriteHalf(new Vector3(0.5f, -1f, 0f)), state => state.ReadVector3Half(), new Vector3(0.5f, -1f, 0f) },
        { "0000000000003C00", state => state.WriteHalf(Quaternion.Identity), state => state.ReadQuaternionHalf(), Quaternion.Identity },
        { "FF0080FF", state => state.Write(new Colour(1.5f, -0.2f, 0.5f)), state => state.ReadColor(), new Colour(1f, 0f, 128f / 255f) },
        { "01FF80FF", state => state.Write(new Colour32(1, 255, 128)), state => state.ReadColor32(), new Colour32(1, 255, 128) },
        { "0102", state => ReplayState.GetSerializeMethod(typeof(ReplayIdentity))!(state, new ReplayIdentity(258)),
            state => ReplayState.GetDeserializeMethod(typeof(ReplayIdentity))!(state), new ReplayIdentity(258) },
    };

    [Theory, MemberData(nameof(Values))]
    public void A_value_has_its_bytes_and_comes_back(string hex, Action<ReplayState> write, Func<ReplayState, object> read, object expected)
    {
        var state = new ReplayState();
        write(state);
        Assert.Equal(hex, state.AsHexString);
        // Reading starts at the first byte without a rewind, as writing doesn't move the place for
        // reading. EndRead then proves that the reader took as many bytes as the writer made.
        Assert.Equal(expected, read(state));
        Assert.True(state.EndRead);
        // Filled from text, a state can be read at once, and small hex digits count like capitals.
        Assert.Equal(expected, read(new ReplayState { AsHexString = hex.ToLowerInvariant() }));
    }

    /// <summary>
    /// The cases are written at index 1, so the leading 00 shows that the index is obeyed and the
    /// byte before it stays untouched.
    /// </summary>
    public static TheoryData<string, Action<byte[]>, Func<byte[], object>, object> Converted => new()
    {
        { "0001", bytes => BitConverterNonAlloc.GetBytes(bytes, 1, true), bytes => BitConverterNonAlloc.GetBool(bytes, 1), true },
        { "00FF38", bytes => BitConverterNonAlloc.GetBytes(bytes, 1, (short)-200), bytes => BitConverterNonAlloc.GetInt16(bytes, 1), (short)-200 },
        { "0000000102", bytes => BitConverterNonAlloc.GetBytes(bytes, 1, 258), bytes => BitConverterNonAlloc.GetInt32(bytes, 1), 258 },
        { "00FFFFFFFFFFFFFFFE", bytes => BitConverterNonAlloc.GetBytes(bytes, 1, -2L), bytes => BitConverterNonAlloc.GetInt64(bytes, 1), -2L },
        { "003F800000", bytes => BitConverterNonAlloc.GetBytes(bytes, 1, 1f), bytes => BitConverterNonAlloc.GetFloat(bytes, 1), 1f },
        { "003FF0000000000000", bytes => BitConverterNonAlloc.GetBytes(bytes, 1, 1.0), bytes => BitConverterNonAlloc.GetDouble(bytes, 1), 1.0 },
        { "0009AF", bytes => HexConverter.GetHexBytes("09aF", bytes, 1),
            bytes => HexConverter.GetHexValue(bytes[1]) + HexConverter.GetHexValue(bytes[2]), "09AF" },
    };

    [Theory, MemberData(nameof(Converted))]
    public void A_value_can_stand_anywhere_in_an_array(string hex, Action<byte[]> write, Func<byte[], object> read, object expected)
    {
        // Two digits make one byte, so the array ends where the value ends, and a longer write
        // would run out of it: 00FF38 gives 3 bytes.
        byte[] bytes = new byte[hex.Length / 2];
        write(bytes);
        Assert.Equal(hex, Convert.ToHexString(bytes));
        Assert.Equal(expected, read(bytes));
    }

    [Theory]
    [InlineData("", 5230414047343518)]
    [InlineData("abc", -1062922280308335489)]
    public void Equal_contents_have_equal_hashes(string content, long hash)
    {
        var (small, large) = (new ReplayState(), new ReplayState());
        // Spare room must not enter the hash: both states get the same bytes, but this one has a
        // larger buffer.
        large.EnsureCapacity(1000);
        foreach (var state in new[] { small, large })
        {
            state.Write(System.Text.Encoding.ASCII.GetBytes(content));
            Assert.Equal(hash, state.DataHash);
        }

        // The hash was already asked for above, so this would also catch an old result kept after
        // a write.
        small.Write((byte)1);
        Assert.NotEqual(hash, small.DataHash);
    }

    [Fact]
    public void A_state_can_stand_in_another()
    {
        var (inner, outer) = (new ReplayState(), new ReplayState());
        inner.Write((ushort)0xABCD);
        outer.Write(inner);
        outer.Write((byte)9);
        // An inner state is preceded by its length in two bytes: 0002, then ABCD, then the 09
        // written after it.
        Assert.Equal("0002ABCD09", outer.AsHexString);
        Assert.True(outer.ReadState().IsDataEqual(inner));
        Assert.Equal(9, outer.ReadByte());
        Assert.Throws<InvalidOperationException>(() => outer.Write(outer));
    }

    [Fact]
    public void Reading_past_the_end_is_an_error_and_moves_nothing()
    {
        var state = new ReplayState { AsHexString = "000005" };
        // Four bytes are wanted and three are there. The next reads get 0000 and 05, which they
        // could not if the failed one had moved the position.
        Assert.Throws<InvalidOperationException>(() => state.ReadInt32());
        Assert.Equal(0, state.ReadUInt16());
        Assert.Equal(5, state.ReadByte());
        Assert.Throws<InvalidOperationException>(() => new ReplayState().ReadByte());
        // The length FFFF promises 65535 bytes, but one follows.
        Assert.Throws<InvalidOperationException>(() => new ReplayState { AsHexString = "FFFF00" }.ReadString());
    }

    [Fact]
    public void A_disposed_state_goes_back_to_its_pool_once()
    {
        var state = ReplayState.Pool.GetReusable();
        state.Dispose();
        state.Dispose();
        Assert.Throws<ObjectDisposedException>(() => state.Write(1));
        Assert.Same(state, ReplayState.Pool.GetReusable());
        // Had the second Dispose put the state back again, the pool could now hand it to two
        // owners.
        Assert.NotSame(state, ReplayState.Pool.GetReusable());
    }

    [Fact]
    public void Copies_go_only_into_empty_states()
    {
        var (full, copy) = (new ReplayState { AsHexString = "01AB" }, new ReplayState());
        // The result tells whether anything was copied: false for an empty source, and false below
        // for a target that already has content, whose two bytes stay as they are.
        Assert.False(new ReplayState().CopyTo(copy));
        Assert.True(full.CopyTo(copy));
        Assert.True(copy.IsDataEqual(full));
        Assert.False(full.CopyTo(copy));
        Assert.Equal("ReplayState(2)", copy.ToString());
    }

    [Fact]
    public void Half_a_byte_of_text_is_refused() =>
        Assert.Contains("odd number", Assert.Throws<ArgumentException>(() => new ReplayState { AsHexString = "01A" }).Message);
}
