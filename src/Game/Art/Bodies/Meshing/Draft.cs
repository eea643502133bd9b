/*
 * Holds a piece of the surface as corners and triangles that refer to them by index, and reworks
 * both in place. Cut splits triangles along a seam, DropHidden removes covered ones, and LayOut
 * assigns places on the picture and rebuilds both lists. Cutting has to come before the layout
 * that relies on the seam, because LayOut judges a triangle by its middle and so needs it to lie
 * on one side. LayOut also clears out corners that DropHidden left without a triangle.
 */
using System.Numerics;

namespace Whistlemark.Art.Bodies.Meshing;

/// <summary>A piece of the body between its bare surface and the finished corners.</summary>
internal sealed class Draft
{
    public List<DraftCorner> Corners { get; private set; } = [];

    /// <summary>
    /// Three indexes into Corners for each triangle; their order gives the side it faces, so every
    /// step keeps it.
    /// </summary>
    public List<int> Triangles { get; private set; } = [];

    /// <summary>
    /// Splits every triangle that crosses a seam exactly along it, so that two pieces of cloth can meet there with
    /// different places on the kit's picture.
    /// </summary>
    public void Cut(Func<Vector3, float> seam)
    {
        // Corners this close count as lying on the seam, which avoids splinters beside it. They go
        // to both halves and need no new corner.
        const float onSeam = 0.0015f;
        var old = Triangles;
        var cuts = new Dictionary<(int, int), int>();
        List<int> front = [], back = [];
        Triangles = [];
        for (int t = 0; t < old.Count; t += 3)
        {
            bool crosses = Enumerable.Range(t, 3).Any(i => Side(old[i]) > 0f) && Enumerable.Range(t, 3).Any(i => Side(old[i]) < 0f);
            if (!crosses)
            {
                Triangles.AddRange(old.GetRange(t, 3));
                continue;
            }

            front.Clear();
            back.Clear();
            // Walks around the triangle and collects the polygon on either side. With a and b in
            // front and c behind, the front gets a, b and both cuts, which makes two triangles,
            // and the back gets a cut, c and the other cut, which makes one.
            for (int k = 0; k < 3; k++)
            {
                int a = old[t + k], b = old[t + (k + 1) % 3];
                if (Side(a) >= 0f) front.Add(a);
                if (Side(a) <= 0f) back.Add(a);
                if (Side(a) * Side(b) >= 0f) continue;
                front.Add(CutBetween(a, b));
                back.Add(front[^1]);
            }

            AddFan(front);
            AddFan(back);
        }

        float Side(int corner) => seam(Corners[corner].Position) is var side && MathF.Abs(side) < onSeam ? 0f : side;

        int CutBetween(int a, int b)
        {
            // Neighbours run along their common edge in opposite directions. Sorting the pair lets
            // both find the same cut, so no gap opens between them.
            if (a > b) (a, b) = (b, a);
            if (cuts.TryGetValue((a, b), out int known)) return known;
            DraftCorner from = Corners[a], to = Corners[b];
            // Values of 0.01 and -0.03 give a share of 0.25. The signs differ here, so the divisor
            // can't be zero.
            float here = seam(from.Position), share = here / (here - seam(to.Position));
            Corners.Add(new DraftCorner(Vector3.Lerp(from.Position, to.Position, share),
                Vector3.Normalize(Vector3.Lerp(from.Normal, to.Normal, share)), from.Uv));
            return cuts[(a, b)] = Corners.Count - 1;
        }

        void AddFan(List<int> polygon)
        {
            for (int k = 2; k < polygon.Count; k++) Triangles.AddRange([polygon[0], polygon[k - 1], polygon[k]]);
        }
    }

    /// <summary>Drops triangles that lie wholly inside what is worn over them.</summary>
    public void DropHidden(Func<Vector3, bool> isHidden)
    {
        var kept = new List<int>();
        for (int t = 0; t < Triangles.Count; t += 3)
        {
            var (a, b, c) = (At(t), At(t + 1), At(t + 2));
            // The middle is tested as well, because a large triangle can bulge out of the cloth
            // between three hidden corners.
            if (isHidden(a) && isHidden(b) && isHidden(c) && isHidden((a + b + c) / 3f)) continue;
            kept.AddRange(Triangles.GetRange(t, 3));
        }

        Triangles = kept;

        Vector3 At(int index) => Corners[Triangles[index]].Position;
    }

    /// <summary>Gives each corner its place on the picture; one that two pieces of cloth share becomes two. Unused corners go.</summary>
    public void LayOut(Func<Vector3, Vector3, Vector2>? placeOnPicture)
    {
        var corners = new List<DraftCorner>();
        var triangles = new List<int>();
        var known = new Dictionary<(int, int, int), int>();
        for (int t = 0; t < Triangles.Count; t += 3)
        {
            var middle = (Corners[Triangles[t]].Position + Corners[Triangles[t + 1]].Position + Corners[Triangles[t + 2]].Position) / 3f;
            for (int k = 0; k < 3; k++)
            {
                var corner = Corners[Triangles[t + k]];
                // The middle tells the callback which piece of cloth the triangle belongs to,
                // which a corner right on the seam can't.
                if (placeOnPicture is not null) corner = corner with { Uv = placeOnPicture(corner.Position, middle) };
                // Places that round to the same 1/4096 of the picture count as equal, so tiny
                // differences in calculation don't split a corner.
                var key = (Triangles[t + k], (int)MathF.Round(corner.Uv.X * 4096f), (int)MathF.Round(corner.Uv.Y * 4096f));
                if (!known.TryGetValue(key, out int number))
                {
                    known[key] = number = corners.Count;
                    corners.Add(corner);
                }

                triangles.Add(number);
            }
        }

        (Corners, Triangles) = (corners, triangles);
    }
}

internal readonly record struct DraftCorner(Vector3 Position, Vector3 Normal, Vector2 Uv);
