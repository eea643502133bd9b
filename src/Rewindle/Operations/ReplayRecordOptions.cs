/*
 * Keeps the recording rate together with the seconds between snapshots, which the record operation
 * checks its timer against. Of the two only the rate is serialized, so both the setter and loading
 * derive the interval.
 */
using System.Text.Json.Serialization;

namespace Rewindle.Operations;

/// <summary>How often a recording takes a snapshot, and when in the frame. Changes count at once, also for running recordings.</summary>
public sealed class ReplayRecordOptions : IJsonOnDeserialized
{
    public const float MinRecordFPS = 1f;
    public const float MaxRecordFPS = 60f;
    public const float DefaultRecordFPS = 12f;

    [JsonInclude]
    private float recordFPS = DefaultRecordFPS;

    /// <summary>Seconds between two snapshots.</summary>
    [JsonIgnore]
    public float RecordInterval { get; private set; } = IntervalOf(DefaultRecordFPS);

    /// <summary>Snapshots a second.</summary>
    [JsonIgnore]
    public float RecordFPS
    {
        get => recordFPS;
        set
        {
            // A rate of 0.5 becomes 1, but 0 or less is stored as it is.
            recordFPS = value is > 0f and < MinRecordFPS ? MinRecordFPS : value;
            if (value > MaxRecordFPS)
                Log.Warn($"Record FPS is set higher than the recommended maximum. This is allowable but may lead to performance issues in "
                    + $"some cases. Record FPS: {value}");
            RecordInterval = IntervalOf(recordFPS);
        }
    }

    public ReplayUpdateMode RecordUpdateMode { get; set; } = ReplayUpdateMode.Update;

    /// <summary>
    /// Loading bypasses the setter: a loaded 120 gives an interval of 1/60 s, while RecordFPS still
    /// reads 120.
    /// </summary>
    void IJsonOnDeserialized.OnDeserialized() =>
        RecordInterval = IntervalOf(recordFPS > 0f ? Math.Clamp(recordFPS, MinRecordFPS, MaxRecordFPS) : recordFPS);

    /// <summary>
    /// Zero, negative and NaN rates count as 12, about 0.083 s.
    /// </summary>
    private static float IntervalOf(float fps) => 1000f / (fps > 0f ? fps : DefaultRecordFPS) / 1000f;
}
