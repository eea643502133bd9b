using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>The line that something leaves behind for a while as it moves.</summary>
public sealed class TrailRenderer : LineRenderer
{
    private readonly List<double> made = [];

    /// <summary>Seconds for which each piece stays.</summary>
    public float Lifetime { get; set; } = 0.5f;

    /// <summary>Metres between two points.</summary>
    public float Step { get; set; } = 0.1f;

    public void Clear()
    {
        Points.Clear();
        made.Clear();
    }

    protected internal override void OnAfterFrame()
    {
        // Points that others put in, such as a replay, age from now on.
        while (made.Count < Points.Count) made.Add(GameTime.Now);
        int old = 0;
        while (old < Points.Count && GameTime.Now - made[old] > Lifetime) old++;
        Points.RemoveRange(0, old);
        made.RemoveRange(0, Math.Min(old, made.Count));

        var place = Transform.Position;
        if (Points.Count > 0 && Vector3.Distance(Points[^1], place) < Step) return;
        Points.Add(place);
        made.Add(GameTime.Now);
    }
}
