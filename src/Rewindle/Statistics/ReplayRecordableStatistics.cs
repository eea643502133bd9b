namespace Rewindle.Statistics;

/// <summary>Measures how many bytes things take in one snapshot, by writing them once.</summary>
public static class ReplayRecordableStatistics
{
    private static bool supressedStatistics;

    /// <summary>Called by a recorder that is asked to write when it has nothing real to show.</summary>
    public static void SupressStatisticsDuringEditMode() => supressedStatistics = true;

    public static ReplayObjectStatistics CalculateReplayRecordStorageUsage(ReplayObject replayObject)
    {
        ArgumentNullException.ThrowIfNull(replayObject);
        return CalculateReplayRecordStorageUsage([replayObject]);
    }

    public static ReplayObjectStatistics CalculateReplayRecordStorageUsage(ReplayObject[] replayObjects)
    {
        ArgumentNullException.ThrowIfNull(replayObjects);
        int size = 0, evaluated = 0, supressed = 0;
        foreach (var replayObject in replayObjects)
        {
            if (!replayObject.IsAlive()) continue;
            size += Measure(replayObject, out bool isSupressed);
            evaluated += replayObject.ObservedComponents.Count;
            if (isSupressed) supressed++;
        }

        return new ReplayObjectStatistics(evaluated > 0 && evaluated == supressed ? -1 : size, evaluated, supressed);
    }

    /// <summary>-1 for a recorder with nothing to show.</summary>
    public static int CalculateReplayRecordStorageUsage(ReplayRecordableBehaviour replayBehaviour)
    {
        ArgumentNullException.ThrowIfNull(replayBehaviour);
        int size = Measure(replayBehaviour, out bool isSupressed);
        return isSupressed ? -1 : size;
    }

    public static int CalculateReplayRecordStorageUsage(ReplayRecordableBehaviour[] replayBehaviours)
    {
        ArgumentNullException.ThrowIfNull(replayBehaviours);
        return replayBehaviours.Where(static behaviour => behaviour.IsAlive()).Sum(static behaviour => Measure(behaviour, out _));
    }

    private static int Measure(IReplaySerialize recorded, out bool isSupressed)
    {
        var state = ReplayState.Pool.GetReusable();
        recorded.OnReplaySerialize(state);
        int size = state.Size;
        state.Dispose();
        (isSupressed, supressedStatistics) = (supressedStatistics, false);
        return size;
    }

    /// <param name="ByteSize">-1 when there was nothing to measure.</param>
    /// <param name="EvaluatedComponents">Recorders that were looked at.</param>
    /// <param name="SupressedComponents">Objects with a recorder that had nothing real to show.</param>
    public readonly record struct ReplayObjectStatistics(int ByteSize, int EvaluatedComponents, int SupressedComponents)
    {
        public bool DidSupressComponents => SupressedComponents > 0;
    }
}
