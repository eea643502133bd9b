using System.Numerics;

namespace Whistlemark.Presentation;

/// <summary>
/// Moves the panels of a board along their row without end. They re-enter at the low end, one panel's width after
/// the last, so that the row looks like a belt.
/// </summary>
public sealed class BillboardLedScroller : Component
{
    public enum ScrollAxis
    {
        /// <summary>Along the axis on which the panels lie farthest apart.</summary>
        Auto,
        LocalX,
        LocalY,
        LocalZ,
    }

    private const float SamePlace = 0.0001f;
    private readonly List<Transform> segments = [];
    private readonly List<Vector3> startLocalPositions = [];
    private int axisIndex = 2;
    private float minAxisPosition;
    private float cycleLength = 1f;
    private int cachedChildCount;
    private float scrollOffset;

    public ScrollAxis scrollAxis;

    /// <summary>Metres per second; negative ones scroll the other way.</summary>
    public float scrollSpeed = 3f;

    public float wrapPadding;
    public bool includeInactiveChildren;
    public bool recacheOnChildCountChange = true;

    protected override void OnEnable() => CacheLayout();

    protected override void OnUpdate()
    {
        if (recacheOnChildCountChange && Transform.Children.Count != cachedChildCount) CacheLayout();
        if (segments.Count < 2 || cycleLength <= SamePlace) return;
        scrollOffset = Scalars.Repeat(scrollOffset + scrollSpeed * GameTime.Delta, cycleLength);
        for (int i = 0; i < segments.Count; i++)
        {
            if (!segments[i].Owner.IsAlive()) continue;
            var place = startLocalPositions[i];
            place[axisIndex] = minAxisPosition + Scalars.Repeat(place[axisIndex] - minAxisPosition + scrollOffset, cycleLength);
            segments[i].LocalPosition = place;
        }
    }

    /// <summary>Takes the panels as they stand now for the start of the belt.</summary>
    private void CacheLayout()
    {
        cachedChildCount = Transform.Children.Count;
        segments.Clear();
        startLocalPositions.Clear();
        foreach (var child in Transform.Children)
        {
            if (!includeInactiveChildren && !child.Owner.ActiveSelf) continue;
            segments.Add(child);
            startLocalPositions.Add(child.LocalPosition);
        }

        scrollOffset = 0f;
        if (segments.Count < 2) return;
        axisIndex = scrollAxis is ScrollAxis.LocalX or ScrollAxis.LocalY or ScrollAxis.LocalZ ? (int)scrollAxis - 1 : WidestAxis.Of(startLocalPositions);
        RebuildCycleBounds();
    }

    private void RebuildCycleBounds()
    {
        float[] places = [.. startLocalPositions.Select(place => place[axisIndex]).Order()];
        float gaps = 0f;
        int counted = 0;
        for (int i = 1; i < places.Length; i++)
        {
            if (places[i] - places[i - 1] <= SamePlace) continue;
            gaps += places[i] - places[i - 1];
            counted++;
        }

        minAxisPosition = places[0];
        float spacing = counted > 0 ? gaps / counted : 1f;
        cycleLength = MathF.Max(spacing + places[^1] - places[0] + MathF.Max(wrapPadding, 0f), 0.001f);
    }
}
