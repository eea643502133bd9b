namespace Rewindle.Statistics;

/// <summary>Measures how many bytes things take in one snapshot, by writing them once.</summary>
public static class ReplayRecordableStatistics
{
    public static int CalculateReplayRecordStorageUsage(params ReadOnlySpan<IReplaySerialize> recorded)
    {
        var state = ReplayState.Pool.GetReusable();
        foreach (var one in recorded) one.OnReplaySerialize(state);
        int size = state.Size;
        state.Dispose();
        return size;
    }
}
