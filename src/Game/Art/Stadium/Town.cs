/*
 * Builds the backdrop around the old ground as plain meshes: almost all of it goes into the
 * Surroundings mesh of the site, the windows into the Lamps mesh. Build is the way in and hands
 * one seeded random source first to the streets and then to the trees, so both depend on the order
 * and number of draws before them. Church, mill and hills draw nothing from it and have fixed
 * shapes. Every position is an offset from the pitch centre, in which houses turn their fronts
 * inwards. The helpers only append geometry, and none reads back what another has built.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>What one sees past the corners of the old ground: terraced houses, a church, a mill, trees and hills.</summary>
internal static class Town
{
    private static readonly Vector3 middle = Pitch.Centre;

    /// <summary>
    /// Houses pick from these tables by index, so reordering or adding a colour repaints houses
    /// that are already there.
    /// </summary>
    private static readonly Colour[] walls =
        [Colour.Hex("#B5674A"), Colour.Hex("#C98A63"), Colour.Hex("#D9C7A6"), Colour.Hex("#A85942"), Colour.Hex("#CFAF8B"), Colour.Hex("#BFC4C2")];
    private static readonly Colour[] roofs = [Colour.Hex("#6E4A45"), Colour.Hex("#59606B"), Colour.Hex("#7D5347"), Colour.Hex("#4C5560")];
    private static readonly Colour[] leaves = [Colour.Hex("#5E8B3C"), Colour.Hex("#4B7A35"), Colour.Hex("#77993F"), Colour.Hex("#3F6B3A")];

    public static void Build(BuildingSite site)
    {
        // The fixed seed gives the same town on each run. One more or one fewer draw in
        // BuildStreets or BuildHouse changes all houses after it and the trees as well.
        var chance = new Random(1887);
        var shape = site[Fabric.Surroundings];
        BuildStreets(site, chance);
        BuildChurch(shape, middle + new Vector3(96f, 0f, 112f));
        BuildMill(site, middle + new Vector3(-112f, 0f, -118f));
        BuildTrees(shape, chance);
        BuildHills(shape);
    }

    private static void BuildStreets(BuildingSite site, Random chance)
    {
        // Three rings of houses, 24 m apart: the side streets lie at x = 86, 110 and 134, the end
        // streets at z = 104, 128 and 152.
        for (int row = 0; row < 3; row++)
        {
            float x = 86f + row * 24f, z = 104f + row * 24f;
            for (int side = 0; side < 4; side++)
            {
                // Sides 0 and 2 run along z at plus and minus x, sides 1 and 3 along x at plus and
                // minus z. Each runs as far as the other pair's distance, so the streets meet at
                // the corners.
                bool alongZ = side % 2 == 0;
                float sign = side < 2 ? 1f : -1f, reach = alongZ ? z : x;
                // The step equals the width of a house, twice the 3.6 m in BuildHouse, so
                // neighbours touch and form a terrace. Change both together.
                for (float at = -reach; at < reach; at += 7.2f)
                {
                    // A gap now and then is a yard.
                    if (chance.NextDouble() < 0.12) continue;
                    var place = alongZ ? new Vector3(sign * x, 0f, at) : new Vector3(at, 0f, sign * z);
                    BuildHouse(site, chance, middle + place, alongZ ? new Vector3(-sign, 0f, 0f) : new Vector3(0f, 0f, -sign), 5.8f + row * 1.4f);
                }
            }
        }
    }

    /// <summary>A house whose front looks towards the ground, with a pitched roof, a chimney and windows.</summary>
    private static void BuildHouse(BuildingSite site, Random chance, Vector3 foot, Vector3 facing, float eaves)
    {
        var shape = site[Fabric.Surroundings];
        // Points to the house's own right as it looks at the ground, and needs a level facing of
        // length one. For facing (-1, 0, 0) it is (0, 0, -3.6).
        var side = Vector3.Cross(facing, Vector3.UnitY) * 3.6f;
        var deep = facing * 4.2f;
        eaves += (float)chance.NextDouble() * 1.6f;
        Vector3 up = Vector3.UnitY * eaves, ridge = Vector3.UnitY * (eaves + 2.9f);
        var wall = walls[chance.Next(walls.Length)];
        var tiles = roofs[chance.Next(roofs.Length)];

        // Corners go round each face in the same sense as seen from outside. There is no back wall
        // and no rear roof slope, so the house is only complete when seen from the ground.
        Vector3 frontLeft = foot + deep - side, frontRight = foot + deep + side, backLeft = foot - deep - side, backRight = foot - deep + side;
        shape.AddQuad(frontRight, frontLeft, frontLeft + up, frontRight + up, wall);
        shape.AddQuad(frontLeft, backLeft, backLeft + up, frontLeft + up, wall);
        shape.AddQuad(backRight, frontRight, frontRight + up, backRight + up, wall);
        shape.AddQuad(frontRight + up, frontLeft + up, foot - side + ridge, foot + side + ridge, tiles);
        // The ridge point is given twice, which folds the quad into the triangle of the gable.
        shape.AddQuad(frontLeft + up, backLeft + up, foot - side + ridge, foot - side + ridge, wall);
        shape.AddQuad(backRight + up, frontRight + up, foot + side + ridge, foot + side + ridge, wall);
        shape.AddBox(foot + side * 0.7f + ridge + Vector3.UnitY * 0.4f, new Vector3(0.9f, 1.9f, 0.9f), wall);

        for (int floor = 0; floor < 2; floor++)
        {
            foreach (float at in (ReadOnlySpan<float>)[-0.5f, 0.5f])
            {
                // The factor 1.01 puts the panes about 4 cm before the wall, so the two don't
                // flicker through each other. The upper sill is at 4.0 m and its window ends at
                // 5.5 m, just under the lowest possible eaves of 5.8 m.
                Vector3 sill = foot + deep * 1.01f + side * at + Vector3.UnitY * (1.1f + floor * 2.9f), half = side * 0.17f, tall = Vector3.UnitY * 1.5f;
                bool lit = chance.NextDouble() < 0.55;
                site[Fabric.Lamps].AddQuad(sill + half, sill - half, sill - half + tall, sill + half + tall,
                    lit ? new Colour(1f, 0.80f, 0.50f, 0.20f) : new Colour(0.35f, 0.42f, 0.50f, 0.05f));
            }
        }
    }

    private static void BuildChurch(MeshData shape, Vector3 foot)
    {
        var stone = Colour.Hex("#B9B2A2");
        var slate = Colour.Hex("#4F5966");
        shape.AddBox(foot + new Vector3(0f, 11f, 0f), new Vector3(7f, 22f, 7f), stone);
        shape.AddBox(foot + new Vector3(10f, 5.5f, 0f), new Vector3(18f, 11f, 10f), stone);

        var tip = foot + Vector3.UnitY * 41f;
        // Four sides meet in the tip, each a quad folded into a triangle by giving the tip twice.
        // Side 3 asks for corner 4, which is a full turn on from corner 0 and closes the spire.
        for (int side = 0; side < 4; side++)
        {
            Vector3 a = Eave(side), b = Eave(side + 1);
            shape.AddQuad(b, a, tip, tip, slate);
        }

        Vector3 Eave(int corner)
        {
            // The half step turns the corners to 45 degrees, in line with those of the tower. 5.2
            // m out along the diagonal is 3.68 m along each axis, a little over the tower's half
            // width of 3.5 m.
            var (sine, cosine) = MathF.SinCos((corner + 0.5f) * MathF.PI / 2f);
            return foot + new Vector3(cosine * 5.2f, 22f, sine * 5.2f);
        }
    }

    private static void BuildMill(BuildingSite site, Vector3 foot)
    {
        var shape = site[Fabric.Surroundings];
        var brick = Colour.Hex("#9C5540");
        shape.AddBox(foot + new Vector3(0f, 10f, 0f), new Vector3(44f, 20f, 16f), brick);
        shape.AddTube(foot + new Vector3(27f, 0f, 0f), foot + new Vector3(27f, 46f, 0f), 2.1f, brick, sides: 10);
        shape.AddTube(foot + new Vector3(27f, 42f, 0f), foot + new Vector3(27f, 46.5f, 0f), 2.5f, Colour.Hex("#D8CFC0"), sides: 10);
        for (int floor = 0; floor < 4; floor++)
        {
            for (int window = 0; window < 12; window++)
            {
                // The grid has to stay on a wall 44 m wide and 20 m high: the last window ends at
                // x = 20.8 and the top row at 18.4 m. Depth 8.05 is 5 cm out from the wall.
                var sill = foot + new Vector3(-20.5f + window * 3.6f, 2f + floor * 4.6f, 8.05f);
                site[Fabric.Lamps].AddQuad(sill + Vector3.UnitX * 1.7f, sill, sill + Vector3.UnitY * 2.6f, sill + new Vector3(1.7f, 2.6f, 0f),
                    new Colour(0.75f, 0.80f, 0.72f, 0.10f));
            }
        }
    }

    private static void BuildTrees(MeshData shape, Random chance)
    {
        // One white ball of radius 1 serves all trees; each puff gets a coloured copy, scaled and
        // moved into place.
        var crown = new MeshData();
        crown.AddSphere(Vector3.Zero, 1f, Colour.White, around: 8, down: 5);
        for (int i = 0; i < 90; i++)
        {
            float angle = chance.NextSingle() * MathF.Tau;
            var way = new Vector3(MathF.Cos(angle), 0f, MathF.Sin(angle));
            // Along the streets around the ground.
            float reach = 1.08f + chance.NextSingle() * 0.28f;
            // Dividing by the larger component pushes the circle out to a rectangle of 72 by 92 m:
            // angle 0 gives (72, 0), the diagonal (72, 92). That component is never below 0.7, so
            // nothing is divided by zero.
            var street = new Vector2(72f, 92f) / MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Z));
            var foot = middle + new Vector3(way.X * street.X, 0f, way.Z * street.Y) * reach;
            float size = 2.4f + chance.NextSingle() * 2.4f;
            // The trunk ends at 1.6 sizes, inside the top puff, which reaches down to 1.2.
            shape.AddTube(foot, foot + Vector3.UnitY * size * 1.6f, 0.28f, Colour.Hex("#6B5240"), sides: 5);
            var leaf = leaves[chance.Next(leaves.Length)];
            foreach (var puff in (ReadOnlySpan<Vector3>)[new(0f, 2.2f, 0f), new(0.55f, 1.6f, 0.3f), new(-0.5f, 1.7f, -0.35f)])
                shape.Add(Tinted(crown, leaf), Matrix4x4.CreateScale(size * (puff.X == 0f ? 1f : 0.78f)) * Matrix4x4.CreateTranslation(foot + puff * size));
        }
    }

    private static MeshData Tinted(MeshData shape, Colour colour)
    {
        var tinted = new MeshData();
        // The colour sits in the vertices, so a new tint needs a new mesh. The vertices keep their
        // order, which is why the indices can be taken over unchanged.
        foreach (var vertex in shape.Vertices) tinted.Add(vertex.Position, vertex.Normal, vertex.Uv, colour);
        tinted.Indices.AddRange(shape.Indices);
        return tinted;
    }

    /// <summary>Two ranges of hills, drawn as bands round the horizon. The haze does the rest.</summary>
    private static void BuildHills(MeshData shape)
    {
        const int Steps = 72;
        foreach (var (distance, height, colour) in (ReadOnlySpan<(float, float, Colour)>)[(300f, 26f, Colour.Hex("#7E9A62")),
            (360f, 46f, Colour.Hex("#6F8A76"))])
        {
            Vector3 At(int step, float top)
            {
                float angle = step * MathF.Tau / Steps;
                return middle + new Vector3(MathF.Cos(angle) * distance, top, MathF.Sin(angle) * distance);
            }

            float Crest(int step)
            {
                // Adding the distance shifts the waves, so the two ranges don't rise and fall
                // together.
                float a = step * MathF.Tau / Steps + distance;
                // The waves add up to 0.46 at most, so a crest stays between 0.16 and 1.08 of the
                // height and never sinks below the ground.
                return height * (0.62f + 0.24f * MathF.Sin(a * 3f) + 0.14f * MathF.Sin(a * 7f + 1f) + 0.08f * MathF.Sin(a * 13f));
            }

            for (int step = 0; step < Steps; step++)
                shape.AddQuad(At(step, 0f), At(step + 1, 0f), At(step + 1, Crest((step + 1) % Steps)), At(step, Crest(step)), colour);
        }
    }
}
