using Rewindle.Formatters;
using Whistlemark.Engine.Rendering;

namespace Rewindle.Recorders;

/// <summary>Records the points of a line.</summary>
public class ReplayLineRenderer : ReplayRecordableBehaviour
{
    private static readonly ReplayPointRendererSerializer sharedSerializer = new();

    private readonly List<Vector3> lastPoints = [];
    private readonly List<Vector3> targetPoints = [];

    /// <summary>The line to record; without one, that of the same object.</summary>
    public LineRenderer? ObservedLineRenderer { get; set; }

    /// <summary>Moves between two snapshots with as many points; otherwise the line jumps.</summary>
    public bool Interpolate { get; set; } = true;

    protected LineRenderer? Line => Observed(ObservedLineRenderer) is { Enabled: true } line ? line : null;

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Line is not { } line) return;
        sharedSerializer.Reset();
        sharedSerializer.Points.AddRange(line.Points);
        sharedSerializer.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        OnReplayReset();
        sharedSerializer.OnReplayDeserialize(state);
        Take(sharedSerializer.Points, targetPoints);
    }

    protected override void OnFirstFrame()
    {
        if (Line is null)
            Log.Warn($"Replay line renderer '{this}' will not record or replay because the observed line renderer has not been assigned", this);
    }

    protected internal override void OnReplayUpdate(float t)
    {
        if (Line is not { } line) return;
        bool moves = Interpolate && lastPoints.Count == targetPoints.Count;
        line.Points.Clear();
        for (int i = 0; i < targetPoints.Count; i++)
            line.Points.Add(moves ? Vector3.Lerp(lastPoints[i], targetPoints[i], Scalars.Clamp01(t)) : targetPoints[i]);
    }

    protected internal override void OnReplayReset() => Take(targetPoints, lastPoints);

    private static void Take(List<Vector3> from, List<Vector3> into)
    {
        into.Clear();
        into.AddRange(from);
    }
}

/// <summary>Records what something leaves behind as it moves.</summary>
public sealed class ReplayTrailRenderer : ReplayLineRenderer
{
    /// <summary>The trail to record; without one, that of the same object.</summary>
    public TrailRenderer? ObservedTrailRenderer
    {
        get => ObservedLineRenderer as TrailRenderer;
        set => ObservedLineRenderer = value;
    }

    /// <summary>Nothing of the replay's trail stays in the live scene.</summary>
    public bool ClearOnReplayEnd { get; set; } = true;

    protected override void OnFirstFrame()
    {
        if (Line is null)
            Log.Warn($"Replay trail renderer '{this}' will not record or replay because the observed trail renderer has not been assigned", this);
    }

    protected internal override void OnReplayEnd()
    {
        if (ClearOnReplayEnd) (Line as TrailRenderer)?.Clear();
    }
}
