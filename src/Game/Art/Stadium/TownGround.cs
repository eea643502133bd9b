/*
 * Describes the four stands and the masts of the old ground as data and turns them into meshes.
 * Build makes a new site, runs each stand through BuildStand, which leaves the steps to Terrace
 * and the cover to BuildRoof, then adds the gable and the masts. Stands are drawn as profiles
 * swept along a line: a pair such as (offset, height) means metres behind the front edge and
 * metres above the ground. The static fields build on each other and are initialised from top to
 * bottom, so their order in the class matters.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// The old ground in the middle of a town: four stands of four decades, brick and painted steel, with streets and
/// trees to be seen between them.
/// </summary>
internal static class TownGround
{
    /// <summary>
    /// Half the distance between opposite front edges, x and z. It must stay above the stands,
    /// whose initialisers read it.
    /// </summary>
    public static readonly Vector2 HalfSize = new(43f, 61.5f);

    /// <summary>
    /// The end stands stop at x = 33 while the side stands begin at 43, and those stop at z = 53
    /// while the ends begin at 61.5. This keeps the corners open, and the masts stand behind them.
    /// </summary>
    private const float EndHalfWidth = 33f;
    private const float SideHalfLength = 53f;

    /// <summary>
    /// Must come before the stands and MastFeet: static fields are set in the order they are
    /// written, and further down it would still be zero when they use it.
    /// </summary>
    private static readonly Vector2 middle = new(Pitch.Centre.X, Pitch.Centre.Z);

    /// <summary>Behind goal B, where the home crowd stands.</summary>
    public static readonly Stand HomeEnd = new(Side(new(EndHalfWidth, HalfSize.Y), new(-EndHalfWidth, HalfSize.Y), 8),
        new Tier(24, 1.6f, 1.5f, RowRise: 0.47f) { Gangway = (9, 12), SkyAtBack = 0.42f }, new Roof(6.5f, 16.6f, Lift: 2.6f));

    /// <summary>Behind goal A: low, with the scoreboard on its roof.</summary>
    public static readonly Stand ScoreboardEnd = new(Side(new(-EndHalfWidth, -HalfSize.Y), new(EndHalfWidth, -HalfSize.Y), 8),
        new Tier(12, 1.6f, 1.5f) { SkyAtBack = 0.45f }, new Roof(0.4f, 12.4f, Lift: -1.6f));

    /// <summary>The side of the benches and the tunnel.</summary>
    public static readonly Stand MainStand = new(Side(new(HalfSize.X, -SideHalfLength), new(HalfSize.X, SideHalfLength), 14),
        new Tier(17, 1.6f, 1.9f, RowRise: 0.50f) { Gangway = (7, 10), SkyAtBack = 0.42f }, new Roof(4.5f, 14.6f, Lift: 1.8f));

    /// <summary>Opposite, below the television platform.</summary>
    public static readonly Stand PopularSide = new(Side(new(-HalfSize.X, SideHalfLength), new(-HalfSize.X, -SideHalfLength), 14),
        new Tier(15, 1.6f, 1.5f) { Gangway = (6, 9), SkyAtBack = 0.5f }, new Roof(9f, 12.2f, Lift: 1.2f));

    /// <summary>One stand: its front edge, its rows and what covers them.</summary>
    public sealed record Stand(StandLine Line, Tier Tier, Roof Roof);

    /// <summary>A roof from its front edge to the back wall, which lies higher or, with a negative lift, lower.</summary>
    public readonly record struct Roof(float Front, float Height, float Lift);

    public static BuildingSite Build()
    {
        var site = new BuildingSite();
        BuildStand(site, HomeEnd, _ => Supporters.Home);
        BuildStand(site, PopularSide, _ => Supporters.Home);
        // Sections 5 to 8 of 14 are the four in the middle, with five home sections on either
        // side.
        BuildStand(site, MainStand, section => section is >= 5 and < 9 ? Supporters.Mixed : Supporters.Home);
        // Sections 0 to 4 of 8 go to the visitors, the remaining three to the home crowd.
        BuildStand(site, ScoreboardEnd, section => section < 5 ? Supporters.Away : Supporters.Home);
        BuildGable(site);
        foreach (var foot in MastFeet) BuildMast(site[Fabric.Fittings], foot);
        return site;
    }

    /// <summary>Where the four floodlight masts stand, behind the open corners.</summary>
    public static readonly Vector3[] MastFeet =
    [
        new(middle.X + 50f, 0f, middle.Y + 68f), new(middle.X - 50f, 0f, middle.Y + 68f),
        new(middle.X - 50f, 0f, middle.Y - 68f), new(middle.X + 50f, 0f, middle.Y - 68f),
    ];

    public const float MastHeight = 36f;

    /// <summary>
    /// Takes offsets from the pitch centre. All four stands run round the pitch in the same sense,
    /// which puts "behind the line" outside the pitch for each; with its ends swapped a stand would
    /// grow towards the grass.
    /// </summary>
    private static StandLine Side(Vector2 from, Vector2 to, int bays) => StandLine.Straight(middle + from, middle + to, bays);

    private static void BuildStand(BuildingSite site, Stand stand, Func<int, Supporters> supportersOf)
    {
        var (line, tier, roof) = stand;
        Terrace.Build(site, line, tier, supportersOf);

        var brick = new Colour(0.95f, 0.93f, 0.92f);
        // The order of the two profile points decides which way a band faces: bottom to top looks
        // at the pitch, top to bottom looks outwards, front to back looks up.
        site[Fabric.Fences].AddBand(line, (0f, 0f), (0f, tier.Foot - 0.2f), brick);
        site[Fabric.Trim].AddBand(line, (0f, tier.Foot - 0.2f), (0f, tier.Foot), Colour.White);
        site[Fabric.Concrete].AddBand(line, (0f, tier.Foot), (tier.Front, tier.Foot), new Colour(0.80f, 0.80f, 0.80f));
        site[Fabric.Walls].AddFlank(line, tier, brick);

        // The back wall stands 0.6 m behind the last row, its outer skin another 0.3 m further.
        // For the home end that is 21.28 + 0.6 = 21.88 m, with the roof there at 16.6 + 2.6 = 19.2
        // m.
        float back = tier.Back + 0.6f, backHeight = roof.Height + roof.Lift;
        site[Fabric.Concrete].AddBand(line, (tier.Back, tier.Top), (back, tier.Top), new Colour(0.6f, 0.6f, 0.6f, 0.5f));
        site[Fabric.Fences].AddBand(line, (back, tier.Top), (back, backHeight), new Colour(0.9f, 0.9f, 0.9f, 0.5f));
        site[Fabric.Walls].AddBand(line, (back + 0.3f, backHeight), (back + 0.3f, 0f), brick);
        foreach (int post in (ReadOnlySpan<int>)[0, line.Sections])
            site[Fabric.Walls].AddFacingOut(line, post, (tier.Back - 3f, tier.Top - 1.2f), (back + 0.3f, MathF.Min(roof.Height, backHeight) - 0.5f), brick);

        // The roof reaches 0.5 m past the outer skin of the back wall.
        BuildRoof(site, line, roof, back + 0.8f);
        // A column at every second section line. The stands have 8 or 14 sections, so the last
        // column falls on the end; an odd number would leave that end without one.
        for (int post = 0; post <= line.Sections; post += 2)
        {
            // At least 2 m behind the first row, even where the roof begins further forward. Depth
            // counts rows, also in fractions, to find the height of the steps there: for the home
            // end 7.3 m back is 6.95 rows, so the foot is at 1.5 + 6.95 * 0.47 = 4.77 m.
            float column = MathF.Max(roof.Front + 0.8f, tier.Front + 2f), depth = (column - tier.Front) / tier.RowDepth;
            float top = roof.Height + roof.Lift * (column - roof.Front) / (back - roof.Front);
            site[Fabric.Trim].AddStrut(line, post, (column, tier.Foot + depth * tier.RowRise), (column, top), 0.11f, Colour.White);
        }
    }

    private static void BuildRoof(BuildingSite site, StandLine line, Roof roof, float back)
    {
        float thickness = 0.35f, backHeight = roof.Height + roof.Lift;
        // The underside runs from back to front and the top from front to back, so that one is
        // seen from the seats and the other from above.
        site[Fabric.Roof].AddBand(line, (back, backHeight), (roof.Front, roof.Height), new Colour(0.92f, 0.92f, 0.92f, 0.6f));
        site[Fabric.Roof].AddBand(line, (roof.Front, roof.Height + thickness), (back, backHeight + thickness), Colour.White);
        site[Fabric.Trim].AddBand(line, (roof.Front - 0.05f, roof.Height - 0.15f), (roof.Front - 0.05f, roof.Height + 1.0f), Colour.White);
        site[Fabric.Concrete].AddBand(line, (roof.Front - 0.08f, roof.Height - 0.3f), (roof.Front - 0.08f, roof.Height - 0.1f), Colour.White);
        site[Fabric.Trim].AddBand(line, (roof.Front, roof.Height + 1.0f), (roof.Front, roof.Height - 0.15f), new Colour(0.8f, 0.8f, 0.8f));
        foreach (int post in (ReadOnlySpan<int>)[0, line.Sections])
            site[Fabric.Trim].AddFacingOut(line, post, (roof.Front, MathF.Min(roof.Height, backHeight) - 0.1f),
                (back, MathF.Max(roof.Height, backHeight) + thickness), Colour.White);
        for (int post = 0; post <= line.Sections; post++)
            site[Fabric.Fittings].AddStrut(line, post, (roof.Front + 0.2f, roof.Height - 0.2f), (back - 1f, backHeight - 0.25f), 0.12f,
                new Colour(1f, 1f, 1f, 0.7f));
    }

    /// <summary>The pointed front over the middle of the main stand, older than everything else here.</summary>
    private static void BuildGable(BuildingSite site)
    {
        var (line, _, roof) = MainStand;
        // The gable stands on the upper edge of the roof's front board, which also ends 1.0 m
        // above the roof, and 5 cm before it. Change the two heights together.
        float front = roof.Front - 0.1f, foot = roof.Height + 1.0f;
        int from = line.Sections / 2 - 1, to = line.Sections / 2 + 1;
        Vector3 a = line.At(from, front, foot), b = line.At(to, front, foot), peak = line.At(line.Sections / 2, front, foot + 4.2f);
        Vector3 behind = line.At(line.Sections / 2, front + 9f, foot + 4.2f);
        var shape = site[Fabric.Trim];
        // The normals point along -X because the main stand lies at positive x and looks at the
        // pitch that way. On another stand they would be wrong.
        int first = shape.Add(a, -Vector3.UnitX, Vector2.Zero, Colour.White);
        shape.Add(b, -Vector3.UnitX, Vector2.UnitX, Colour.White);
        shape.Add(peak, -Vector3.UnitX, Vector2.One, Colour.White);
        shape.AddTriangle(first, first + 1, first + 2);
        site[Fabric.Roof].AddQuad(peak, line.At(to, front, foot), line.At(to, front + 9f, foot), behind, Colour.White);
        site[Fabric.Roof].AddQuad(line.At(from, front, foot), peak, behind, line.At(from, front + 9f, foot), Colour.White);
    }

    private static void BuildMast(MeshData shape, Vector3 foot)
    {
        var steel = new Colour(1f, 1f, 1f, 0.95f);
        const int Stages = 6;
        Vector3 Leg(int corner, float share)
        {
            // Half the width shrinks evenly from 1.9 m to 0.7 m, so the legs are straight and the
            // braces, which use the same function, end exactly on them.
            float half = float.Lerp(1.9f, 0.7f, share);
            // Corners 0 to 3 go round the square, so a corner and the next one always share a
            // side.
            return foot + new Vector3(corner is 0 or 3 ? -half : half, share * MastHeight, corner < 2 ? -half : half);
        }

        for (int corner = 0; corner < 4; corner++)
        {
            shape.AddTube(Leg(corner, 0f), Leg(corner, 1f), 0.16f, steel, sides: 4);
            for (int stage = 0; stage < Stages; stage++)
                shape.AddTube(Leg(corner, stage / (float)Stages), Leg((corner + 1) % 4, (stage + 1) / (float)Stages), 0.07f, steel, sides: 3);
        }
    }
}
