using System.Numerics;

namespace Whistlemark.Engine.Navigation;

/// <summary>
/// Where one can walk. Open ground needs no mesh: most ways are straight, and the others turn only at the
/// corners of obstacles and at the inner corners where two rectangles meet.
/// </summary>
internal sealed class GroundMap
{
    private const float Slack = 0.01f;

    private readonly List<GroundArea> areas = [];
    private readonly List<GroundArea> blocked = [];
    private readonly List<Vector2> turns = [];
    private readonly List<float> costs = [];
    private readonly List<int> previous = [];
    private readonly List<bool> settled = [];
    private bool[,] straight = new bool[0, 0];
    private bool straightKnown;

    public float Height { get; private set; }

    public void Rebuild(List<NavigationGround> grounds, List<NavigationObstacle> obstacles)
    {
        areas.Clear();
        blocked.Clear();
        turns.Clear();
        straightKnown = false;
        float clearance = 0f;
        foreach (var ground in grounds)
        {
            areas.AddRange(ground.Areas);
            Height = ground.Height;
            clearance = MathF.Max(clearance, ground.Clearance);
        }

        foreach (var obstacle in obstacles)
        {
            var (minX, minZ, maxX, maxZ, _) = obstacle.Footprint;
            var taken = new GroundArea(minX - clearance, minZ - clearance, maxX + clearance, maxZ + clearance, 0);
            blocked.Add(taken);
            AddTurns(taken, 2f * Slack);
        }

        for (int i = 0; i < areas.Count; i++)
        {
            for (int j = i + 1; j < areas.Count; j++)
            {
                var (a, b) = (areas[i], areas[j]);
                var shared = new GroundArea(MathF.Max(a.MinX, b.MinX), MathF.Max(a.MinZ, b.MinZ), MathF.Min(a.MaxX, b.MaxX), MathF.Min(a.MaxZ, b.MaxZ), 0);
                if (shared.MinX <= shared.MaxX && shared.MinZ <= shared.MaxZ) AddTurns(shared, 0f);
            }
        }
    }

    public bool IsWalkable(float x, float z, int areaMask) => IsGround(x, z, areaMask) && BlockerAt(x, z) < 0;

    /// <summary>The walkable point nearest to another, as the crow flies over flat ground.</summary>
    public bool TryNearest(Vector3 point, float radius, int areaMask, out Vector3 nearest)
    {
        nearest = point.WithY(Height);
        if (IsWalkable(point.X, point.Z, areaMask)) return true;

        float best = radius * radius;
        bool found = false;
        foreach (var area in areas)
        {
            if (!Layers.IsIn(areaMask, area.Area)) continue;
            var inside = new Vector2(Math.Clamp(point.X, area.MinX, area.MaxX), Math.Clamp(point.Z, area.MinZ, area.MaxZ));
            if (BlockerAt(inside.X, inside.Y) is >= 0 and var blocker)
            {
                // Out over the nearest side of what stands there; a side that leads nowhere is passed over.
                var (minX, minZ, maxX, maxZ, _) = blocked[blocker];
                Consider(new Vector2(minX - Slack, inside.Y), ref nearest);
                Consider(new Vector2(maxX + Slack, inside.Y), ref nearest);
                Consider(new Vector2(inside.X, minZ - Slack), ref nearest);
                Consider(new Vector2(inside.X, maxZ + Slack), ref nearest);
            }
            else
            {
                Consider(inside, ref nearest);
            }
        }

        return found;

        void Consider(Vector2 candidate, ref Vector3 nearest)
        {
            float squared = Vector2.DistanceSquared(candidate, new Vector2(point.X, point.Z));
            if (squared > best || !IsWalkable(candidate.X, candidate.Y, areaMask)) return;
            best = squared;
            found = true;
            nearest = new Vector3(candidate.X, Height, candidate.Y);
        }
    }

    /// <summary>Adds the corners of the shortest way from one walkable point to another; false when there is none.</summary>
    public bool FindWay(Vector3 from, Vector3 to, int areaMask, List<Vector3> corners)
    {
        var (start, end) = (new Vector2(from.X, from.Z), new Vector2(to.X, to.Z));
        if (!IsStraight(start, end, areaMask) && !FindTurns(start, end, areaMask, corners)) return false;
        corners.Add(to);
        return true;
    }

    private bool FindTurns(Vector2 start, Vector2 end, int areaMask, List<Vector3> corners)
    {
        LearnStraightWays();
        costs.Clear();
        previous.Clear();
        settled.Clear();
        foreach (var turn in turns)
        {
            costs.Add(IsStraight(start, turn, areaMask) ? Vector2.Distance(start, turn) : float.PositiveInfinity);
            previous.Add(-1);
            settled.Add(false);
        }

        float best = float.PositiveInfinity;
        int last = -1;
        while (true)
        {
            int next = -1;
            for (int i = 0; i < turns.Count; i++)
                if (!settled[i] && costs[i] < best && (next < 0 || costs[i] < costs[next])) next = i;
            if (next < 0) break;
            settled[next] = true;

            float whole = costs[next] + Vector2.Distance(turns[next], end);
            if (whole < best && IsStraight(turns[next], end, areaMask)) (best, last) = (whole, next);
            for (int i = 0; i < turns.Count; i++)
            {
                float cost = costs[next] + Vector2.Distance(turns[next], turns[i]);
                if (settled[i] || !straight[next, i] || cost >= costs[i]) continue;
                costs[i] = cost;
                previous[i] = next;
            }
        }

        int at = corners.Count;
        for (int turn = last; turn >= 0; turn = previous[turn]) corners.Insert(at, new Vector3(turns[turn].X, Height, turns[turn].Y));
        return last >= 0;
    }

    private void LearnStraightWays()
    {
        if (straightKnown) return;
        straightKnown = true;
        turns.RemoveAll(turn => !IsWalkable(turn.X, turn.Y, Layers.AllMask));
        straight = new bool[turns.Count, turns.Count];
        for (int i = 0; i < turns.Count; i++)
            for (int j = 0; j < turns.Count; j++)
                straight[i, j] = i != j && IsStraight(turns[i], turns[j], Layers.AllMask);
    }

    private bool IsStraight(Vector2 from, Vector2 to, int areaMask)
    {
        foreach (var taken in blocked)
            if (Cut(taken, from, to, out float enter, out float leave) && leave - enter > 1e-5f) return false;

        // Rectangle after rectangle, each taking over where the one before it ends.
        float reached = 0f;
        while (reached < 1f)
        {
            float furthest = reached;
            foreach (var area in areas)
                if (Layers.IsIn(areaMask, area.Area) && Cut(area, from, to, out float enter, out float leave) && enter <= reached + 1e-5f)
                    furthest = MathF.Max(furthest, leave);
            if (furthest <= reached + 1e-6f) return reached >= 1f - 1e-5f;
            reached = furthest;
        }

        return true;
    }

    /// <summary>The part of a way, as shares of it, that runs through a rectangle.</summary>
    private static bool Cut(in GroundArea area, Vector2 from, Vector2 to, out float enter, out float leave)
    {
        (enter, leave) = (0f, 1f);
        return Narrow(from.X, to.X - from.X, area.MinX, area.MaxX, ref enter, ref leave)
            && Narrow(from.Y, to.Y - from.Y, area.MinZ, area.MaxZ, ref enter, ref leave);

        static bool Narrow(float start, float way, float min, float max, ref float enter, ref float leave)
        {
            if (MathF.Abs(way) < 1e-7f) return start >= min && start <= max;
            float first = (min - start) / way, second = (max - start) / way;
            enter = MathF.Max(enter, MathF.Min(first, second));
            leave = MathF.Min(leave, MathF.Max(first, second));
            return enter <= leave;
        }
    }

    private void AddTurns(in GroundArea around, float margin)
    {
        turns.Add(new Vector2(around.MinX - margin, around.MinZ - margin));
        turns.Add(new Vector2(around.MinX - margin, around.MaxZ + margin));
        turns.Add(new Vector2(around.MaxX + margin, around.MinZ - margin));
        turns.Add(new Vector2(around.MaxX + margin, around.MaxZ + margin));
    }

    private bool IsGround(float x, float z, int areaMask)
    {
        foreach (var area in areas)
            if (area.Contains(x, z) && Layers.IsIn(areaMask, area.Area)) return true;
        return false;
    }

    private int BlockerAt(float x, float z)
    {
        for (int i = 0; i < blocked.Count; i++)
            if (blocked[i].Contains(x, z)) return i;
        return -1;
    }
}
