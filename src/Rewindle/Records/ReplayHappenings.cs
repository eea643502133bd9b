using Rewindle.Operations;

namespace Rewindle.Records;

/// <summary>What has happened on an object and waits for the next snapshot of one recording: each recording hears of everything.</summary>
internal sealed class ReplayHappenings(ReplayRecordOperation recording)
{
    public ReplayRecordOperation Recording => recording;

    public List<ReplayEventData> Events { get; } = [];

    public List<ReplayMethodData> Methods { get; } = [];

    public void Clear()
    {
        Events.Clear();
        Methods.Clear();
    }
}
