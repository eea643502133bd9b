/*
 * Checks the tokens through which a record's members can be listed, read and written by name. The
 * table fixes names and order for each record type; the other tests fetch and store values through
 * tokens or look at a single instance. The last one goes through a snapshot entry, which holds its
 * formatter in the form of a state.
 */
using Rewindle.Formatters;
using Rewindle.Records;
using Rewindle.States;
using Rewindle.Storage;
using Rewindle.Storage.Streams;
using Rewindle.Tokens;

namespace Rewindle.Tests;

/// <summary>The names under which records tell what they hold, in their order.</summary>
public class TokenTests
{
    /// <summary>
    /// Tokenize gets the type alone, without an instance, so it lists optional members too; the
    /// question mark is added by the test to tell them apart.
    /// </summary>
    [Theory]
    [InlineData(typeof(ReplayStreamHeader), "File Identifier, Version, Identity Byte Size, Memory Size, Duration, Snapshot Count, Segment "
        + "Table Offset, Persistent Data Offset, Metadata Offset")]
    [InlineData(typeof(ReplaySegmentEntry), "Segment ID, Start Sequence ID, End Sequence ID, Start Time, End Time, Stream Offset")]
    [InlineData(typeof(ReplaySegmentTable), "Segment Entries")]
    [InlineData(typeof(ReplaySegment), "Segment ID, Capacity?, Compressed?, Snapshots")]
    [InlineData(typeof(ReplaySnapshot), "Time, Sequence ID, Size?, Replay Objects")]
    [InlineData(typeof(ReplayObjectCreatedData), "Serialize Flags, Object Identity, Time Stamp, Position, Rotation, Scale, Parent Identity, "
        + "Observed Component Identities")]
    [InlineData(typeof(ReplayState), "Raw Data")]
    [InlineData(typeof(ReplayPersistentData), "Data Time Stamped, Data")]
    [InlineData(typeof(ReplayPersistentData.PersistentDataByTimestamp), "Time, State")]
    [InlineData(typeof(ReplayComponentData), "ID, Formatter ID, Data")]
    [InlineData(typeof(ReplayEventData), "ID, Event ID, Data")]
    [InlineData(typeof(ReplayMethodData), "ID, Hash, Arguments")]
    [InlineData(typeof(ReplayVariableData), "ID, Offset?, Data")]
    [InlineData(typeof(ReplayFormatter), "Formatter ID")]
    [InlineData(typeof(ReplayObjectFormatter), "Flags, Prefab ID, Components, Variables, Events, Methods")]
    [InlineData(typeof(ReplayTransformFormatter), "Flags, Pos, Rot, Sca")]
    [InlineData(typeof(ReplayAudioFormatter), "Serialize Flags, Time Samples, Pitch, Volume, Stereo Pan, Spatial Blend, Reverb Zone Mix")]
    [InlineData(typeof(ReplayEnabledStateFormatter), "Enabled")]
    [InlineData(typeof(ReplayParentChangeFormatter), "Parent ID")]
    [InlineData(typeof(ReplayRiggedGenericFormatter), "Serialize Flags, Root Bone Transform, Bone Transforms")]
    [InlineData(typeof(ReplayRiggedGenericFormatter.BoneTransform), "Position, Rotation, Scale")]
    [InlineData(typeof(ReplayRiggedHumanoidFormatter), "Serialize Flags, Body Position, Body Rotation, Muscle Values")]
    [InlineData(typeof(ReplayMaterialChangeSerializer), "Serialize Flags, Material Indexes")]
    [InlineData(typeof(ReplayMetadata), "replayName, sceneId, sceneName, scenePath, appName, developerName, userName")]
    public void A_record_tells_what_it_holds(Type record, string names) =>
        Assert.Equal(names, string.Join(", ", ReplayToken.Tokenize(record).Select(static token => token.IsOptional ? token + "?" : token.ToString())));

    [Fact]
    public void A_token_reads_and_writes_its_member()
    {
        IReplayTokenSerialize header = new ReplayStreamHeader { MemorySize = 255 };
        var size = header.GetSerializeTokens().Single(static token => token.Identifier == "Memory Size");
        // This token shows its number as hex text of eight digits and takes the same form back:
        // 255 is 0x000000FF, and 0x00000100 is stored as 256.
        Assert.Equal("0x000000FF", size.FetchValue(header));
        size.StoreValue(header, "0x00000100");
        // Create goes by the member's name, not by the identifier with spaces, and this token
        // gives the plain number. An unknown name gives an invalid token instead of an exception.
        Assert.Equal(256, ReplayToken.Create("MemorySize", typeof(ReplayStreamHeader)).FetchValue(header));
        Assert.False(ReplayToken.Create("Nothing", typeof(ReplayStreamHeader)).IsValid);
        IReplayTokenSerialize snapshot = new ReplaySnapshot();
        // An instance can leave out optional members: Size, listed for the type above, is missing
        // for this new snapshot.
        Assert.Equal(["Time", "Sequence ID", "Replay Objects"], snapshot.GetSerializeTokens().Select(static token => token.Identifier));
    }

    [Fact]
    public void An_object_in_a_snapshot_is_told_by_its_formatter()
    {
        IReplayTokenSerializeProvider entry = new ReplaySnapshot.ReplayStateEntry();
        Assert.Null(entry.SerializeTarget);
        entry.SerializeTarget = new ReplayObjectFormatter { PrefabIdentity = new ReplayIdentity(258) };
        // The target is kept as bytes: 02 for the flags, then the identity 258 as 0102.
        // Components, variables, events and methods were not given and take no bytes.
        Assert.Equal("020102", ((ReplayState)((ReplaySnapshot.ReplayStateEntry)entry).Stored!).AsHexString);
        Assert.Equal(258, ((ReplayObjectFormatter)entry.SerializeTarget!).PrefabIdentity.ID);
        // The entry stands for a whole object, so the formatter of a mere transform is refused.
        Assert.Throws<InvalidOperationException>(() => entry.SerializeTarget = new ReplayTransformFormatter());
    }
}
