/*
 * Reduces a surface by collapsing edges, the cheapest first. Reduce copies the surface,
 * MeasureFlatness sums up the planes around each corner and offers every edge to a queue, Run
 * takes edges from it and collapses those that pass the checks, and Collect gathers what is left.
 * Triangles are marked dead rather than removed, so their numbers stay valid throughout. Queued
 * edges aren't updated either: the change counts of their ends show whether they are out of date.
 */
using System.Numerics;

namespace Whistlemark.Art.Bodies.Meshing;

/// <summary>
/// Takes triangles away where the surface is flat, until only the wanted number is left: again and again the edge
/// that is missed least shrinks to a point.
/// </summary>
internal sealed class Simplifier
{
    private readonly Func<Vector3, float> shape;
    private readonly Vector3[] corners;
    private readonly int[] triangles;
    private readonly bool[] alive;
    /// <summary>
    /// May still list dead triangles, so readers have to check alive.
    /// </summary>
    private readonly List<int>[] trianglesAt;
    private readonly Flatness[] flatness;
    /// <summary>
    /// Goes up when a corner moves and becomes -1 when it is merged away, which outdates the edges
    /// queued with the earlier count.
    /// </summary>
    private readonly int[] changes;
    private readonly PriorityQueue<Edge, double> cheapest = new();
    /// <summary>
    /// Scratch sets, refilled by each use; their contents don't outlast the next call of
    /// StaysClosed or Collapse.
    /// </summary>
    private readonly HashSet<int> around = [], aroundOther = [];

    private Simplifier(Surface surface, Func<Vector3, float> shape)
    {
        this.shape = shape;
        corners = [.. surface.Corners];
        triangles = [.. surface.Triangles];
        alive = new bool[triangles.Length / 3];
        Array.Fill(alive, true);
        trianglesAt = Array.ConvertAll(corners, static _ => new List<int>());
        flatness = new Flatness[corners.Length];
        changes = new int[corners.Length];
    }

    public static Surface Reduce(Surface surface, int wanted, Func<Vector3, float> shape)
    {
        var simplifier = new Simplifier(surface, shape);
        simplifier.MeasureFlatness();
        simplifier.Run(wanted);
        return simplifier.Collect();
    }

    private void MeasureFlatness()
    {
        for (int t = 0; t < alive.Length; t++)
        {
            Vector3 a = corners[triangles[3 * t]], b = corners[triangles[3 * t + 1]], c = corners[triangles[3 * t + 2]];
            var normal = Vector3.Cross(b - a, c - a);
            float area = normal.Length();
            if (area > 1e-12f) normal /= area;
            // The length of the cross product is twice the area, so large triangles weigh more and
            // a degenerate one hardly counts.
            var plane = Flatness.OfPlane(normal, -Vector3.Dot(normal, a), area);
            for (int k = 0; k < 3; k++)
            {
                flatness[triangles[3 * t + k]] += plane;
                trianglesAt[triangles[3 * t + k]].Add(t);
            }
        }

        // Needs a loop of its own, as the cost of an edge depends on the finished sums at both
        // ends.
        for (int t = 0; t < alive.Length; t++)
        {
            for (int k = 0; k < 3; k++)
            {
                int a = triangles[3 * t + k], b = triangles[3 * t + (k + 1) % 3];
                // On a closed surface an edge is met once in each direction, and this picks one of
                // the two.
                if (a < b) Offer(a, b);
            }
        }
    }

    private void Offer(int a, int b)
    {
        var both = flatness[a] + flatness[b];
        var middle = (corners[a] + corners[b]) * 0.5f;
        float length = Vector3.Distance(corners[a], corners[b]);
        var target = both.PulledTo(middle).Lowest() ?? new Vector3(float.MaxValue);
        // The ends lie at 0.5 of the length from the middle, so the best point may overshoot them
        // just slightly. Otherwise the best of the middle and the two ends is taken. The negated
        // comparison also rejects NaN.
        if (!(Vector3.Distance(target, middle) <= length * 0.7f))
        {
            target = middle;
            if (both.At(corners[a]) < both.At(target)) target = corners[a];
            if (both.At(corners[b]) < both.At(target)) target = corners[b];
        }

        // Leaving the shape costs, and so do long edges, or triangles would become splinters.
        double away = shape(target), square = length * length;
        // On flat ground the length term decides: an edge twice as long costs 16 times as much, so
        // short ones go first.
        cheapest.Enqueue(new Edge(a, b, changes[a], changes[b], target), both.At(target) + 20 * away * away * square + 1e-5 * square * square + 1e-16);
    }

    private void Run(int wanted)
    {
        int left = alive.Length;
        // Can stop above the wanted number when the queue runs dry, or one below it, as a collapse
        // takes two triangles at once.
        while (left > wanted && cheapest.TryDequeue(out var edge, out _))
        {
            if (changes[edge.A] != edge.ChangesA || changes[edge.B] != edge.ChangesB) continue;
            // A refused edge is dropped, and comes back when a later collapse moves one of its
            // ends.
            if (!StaysClosed(edge) || Folds(edge.A, edge) || Folds(edge.B, edge)) continue;
            left -= Collapse(edge);
        }
    }

    /// <summary>Two corners that have more than their own triangles in common would pinch the surface.</summary>
    private bool StaysClosed(Edge edge)
    {
        CollectNeighbours(edge.A, around);
        CollectNeighbours(edge.B, aroundOther);
        around.IntersectWith(aroundOther);
        // Both sets contain A and B themselves, and the two triangles at the edge add one corner
        // each: four in all. An edge on an open border gives three and is left alone.
        return around.Count == 4;
    }

    private void CollectNeighbours(int corner, HashSet<int> into)
    {
        into.Clear();
        foreach (int t in trianglesAt[corner])
            if (alive[t])
                for (int k = 0; k < 3; k++) into.Add(triangles[3 * t + k]);
    }

    /// <summary>Whether a triangle at one end would turn over.</summary>
    private bool Folds(int moving, Edge edge)
    {
        foreach (int t in trianglesAt[moving])
        {
            if (!alive[t]) continue;
            var (i, j, k) = (triangles[3 * t], triangles[3 * t + 1], triangles[3 * t + 2]);
            // Triangles with both ends vanish in the collapse, so their turning doesn't matter.
            if (Has(edge.A) && Has(edge.B)) continue;
            var before = Vector3.Cross(corners[j] - corners[i], corners[k] - corners[i]);
            var after = Vector3.Cross(Moved(j) - Moved(i), Moved(k) - Moved(i));
            // Refuses a turn of more than about 75 degrees, well before the triangle faces
            // backwards.
            if (Vector3.Dot(before, after) < 0.25f * before.Length() * after.Length()) return true;

            bool Has(int corner) => i == corner || j == corner || k == corner;
            Vector3 Moved(int corner) => corner == moving ? edge.Target : corners[corner];
        }

        return false;
    }

    private int Collapse(Edge edge)
    {
        var (kept, gone) = (edge.A, edge.B);
        corners[kept] = edge.Target;
        // The kept corner takes over the planes of the lost one, so later costs still measure the
        // distance to the surface as it was at the start.
        flatness[kept] += flatness[gone];
        changes[kept]++;
        changes[gone] = -1;
        int lost = 0;
        foreach (int t in trianglesAt[gone])
        {
            if (!alive[t]) continue;
            var own = triangles.AsSpan(3 * t, 3);
            if (own.Contains(kept))
            {
                alive[t] = false;
                lost++;
                continue;
            }

            // Writes through the span into the shared triangle array.
            own.Replace(gone, kept);
            trianglesAt[kept].Add(t);
        }

        trianglesAt[kept].RemoveAll(t => !alive[t]);
        CollectNeighbours(kept, around);
        around.Remove(kept);
        // Edges at the kept corner are outdated by its new count, so each is offered afresh with
        // its new cost.
        foreach (int neighbour in around) Offer(kept, neighbour);
        return lost;
    }

    private Surface Collect()
    {
        var surface = new Surface([], []);
        int[] renumbered = new int[corners.Length];
        Array.Fill(renumbered, -1);
        for (int i = 0; i < triangles.Length; i++)
        {
            if (!alive[i / 3]) continue;
            // The reference stores the new number at once. Corners are numbered at their first
            // use, so those without a living triangle are left out.
            ref int number = ref renumbered[triangles[i]];
            if (number < 0)
            {
                number = surface.Corners.Count;
                surface.Corners.Add(corners[triangles[i]]);
            }

            surface.Triangles.Add(number);
        }

        return surface;
    }

    private readonly record struct Edge(int A, int B, int ChangesA, int ChangesB, Vector3 Target);
}
