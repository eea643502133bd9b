using System.Numerics;
using Whistlemark.Art.Bodies.Shapes;

namespace Whistlemark.Art.Bodies.Meshing;

/// <summary>
/// Lays a net over a shape: space is cut into cells, each cell that the surface runs through gets a corner, and
/// neighbours are joined.
/// </summary>
internal sealed class SurfaceNet
{
    private readonly Func<Vector3, float> shape;
    private readonly Vector3 low;
    private readonly float cell;
    private readonly int width, height, depth;
    private readonly float[] distances;
    private readonly int[] cornerOf;
    private readonly List<Vector3> corners = [];
    private readonly List<int> triangles = [];

    private SurfaceNet(Func<Vector3, float> shape, Vector3 low, Vector3 high, float cell)
    {
        (this.shape, this.low, this.cell) = (shape, low, cell);
        width = (int)((high.X - low.X) / cell) + 2;
        height = (int)((high.Y - low.Y) / cell) + 2;
        depth = (int)((high.Z - low.Z) / cell) + 2;
        distances = new float[width * height * depth];
        cornerOf = new int[distances.Length];
        Array.Fill(cornerOf, -1);
    }

    public static Surface Over(Func<Vector3, float> shape, Vector3 low, Vector3 high, float cell)
    {
        var net = new SurfaceNet(shape, low, high, cell);
        net.Measure();
        net.PlaceCorners();
        net.JoinNeighbours();
        net.PullOntoSurface();
        return new Surface(net.corners, net.triangles);
    }

    private int Index(int x, int y, int z) => (z * height + y) * width + x;

    private void Measure() => Parallel.For(0, depth, z =>
    {
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                distances[Index(x, y, z)] = shape(low + cell * new Vector3(x, y, z));
    });

    /// <summary>A cell's corner is the middle of the points at which the surface cuts the cell's edges.</summary>
    private void PlaceCorners()
    {
        for (int z = 0; z < depth - 1; z++)
        {
            for (int y = 0; y < height - 1; y++)
            {
                for (int x = 0; x < width - 1; x++)
                {
                    var sum = Vector3.Zero;
                    int cuts = 0;
                    for (int edge = 0; edge < 12; edge++)
                    {
                        int axis = edge / 4, a = edge & 1, b = (edge >> 1) & 1;
                        var from = axis switch { 0 => (X: x, Y: y + a, Z: z + b), 1 => (X: x + a, Y: y, Z: z + b), _ => (X: x + a, Y: y + b, Z: z) };
                        var along = axis switch { 0 => (X: 1, Y: 0, Z: 0), 1 => (X: 0, Y: 1, Z: 0), _ => (X: 0, Y: 0, Z: 1) };
                        float here = distances[Index(from.X, from.Y, from.Z)];
                        float there = distances[Index(from.X + along.X, from.Y + along.Y, from.Z + along.Z)];
                        if (here < 0f == there < 0f) continue;
                        sum += new Vector3(from.X, from.Y, from.Z) + here / (here - there) * new Vector3(along.X, along.Y, along.Z);
                        cuts++;
                    }

                    if (cuts == 0) continue;
                    cornerOf[Index(x, y, z)] = corners.Count;
                    corners.Add(low + cell * sum / cuts);
                }
            }
        }
    }

    /// <summary>Around every edge that the surface cuts lie four cells, whose corners make two triangles.</summary>
    private void JoinNeighbours()
    {
        for (int z = 1; z < depth - 1; z++)
        {
            for (int y = 1; y < height - 1; y++)
            {
                for (int x = 1; x < width - 1; x++)
                {
                    bool inside = distances[Index(x, y, z)] < 0f;
                    if (inside != distances[Index(x + 1, y, z)] < 0f)
                        AddFace(Index(x, y - 1, z - 1), Index(x, y, z - 1), Index(x, y, z), Index(x, y - 1, z), inside);
                    if (inside != distances[Index(x, y + 1, z)] < 0f)
                        AddFace(Index(x - 1, y, z - 1), Index(x - 1, y, z), Index(x, y, z), Index(x, y, z - 1), inside);
                    if (inside != distances[Index(x, y, z + 1)] < 0f)
                        AddFace(Index(x - 1, y - 1, z), Index(x, y - 1, z), Index(x, y, z), Index(x - 1, y, z), inside);
                }
            }
        }
    }

    private void AddFace(int cellA, int cellB, int cellC, int cellD, bool outwards)
    {
        var (a, b, c, d) = (cornerOf[cellA], cornerOf[cellB], cornerOf[cellC], cornerOf[cellD]);
        if (a < 0 || b < 0 || c < 0 || d < 0) return;
        if (!outwards) (b, d) = (d, b);
        bool shorterDiagonal = Vector3.DistanceSquared(corners[a], corners[c]) < Vector3.DistanceSquared(corners[b], corners[d]);
        triangles.AddRange(shorterDiagonal ? [a, b, c, a, c, d] : [a, b, d, b, c, d]);
    }

    private void PullOntoSurface()
    {
        for (int i = 0; i < corners.Count; i++)
        {
            for (int pull = 0; pull < 2; pull++)
                corners[i] -= Solid.Outward(shape, corners[i], 0.002f) * (Math.Clamp(shape(corners[i]), -cell * 0.5f, cell * 0.5f) * 0.8f);
        }
    }
}
