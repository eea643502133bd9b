using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>Builds the rows of a tier along a stand: seats, steps, aisles, gangways and the people in them.</summary>
internal static class Terrace
{
    private const float AisleHalfWidth = 0.55f;
    private const float GangwayHalfWidth = 1.5f;
    private const float SeatWidth = 0.52f;

    /// <summary>Room for one person; wider than a seat, or the far rows become a carpet.</summary>
    private const float PersonWidth = 0.62f;

    private const float PersonHeight = 1.56f;

    /// <param name="site">Takes the shapes.</param>
    /// <param name="line">The front edge of the stand.</param>
    /// <param name="tier">The rows.</param>
    /// <param name="supportersOf">Whose people sit in a section of the line.</param>
    /// <param name="sectionsPerBlock">How many sections share one block of the crowd.</param>
    public static void Build(BuildingSite site, StandLine line, Tier tier, Func<int, Supporters> supportersOf, int sectionsPerBlock = 3)
    {
        for (int first = 0; first < line.Sections; first += sectionsPerBlock)
        {
            var block = new CrowdBlock(supportersOf(first), new MeshData());
            for (int section = first; section < Math.Min(first + sectionsPerBlock, line.Sections); section++)
            {
                // A block never mixes two sides: where they change, a new one begins.
                if (supportersOf(section) != block.Supporters)
                {
                    site.Crowd.Add(block);
                    block = new CrowdBlock(supportersOf(section), new MeshData());
                }

                for (int row = 0; row < tier.Rows; row++) BuildRow(site, block.Shape, line, tier, section, row);
                if (block.Supporters == Supporters.Home) AddFlag(site, line, tier, section);
                if (line.HasAisle(section) && tier.Gangway.To > tier.Gangway.From) BuildGangway(site, line, tier, section);
            }

            site.Crowd.Add(block);
        }
    }

    private static void BuildRow(BuildingSite site, MeshData crowd, StandLine line, Tier tier, int section, int row)
    {
        float front = tier.Front + row * tier.RowDepth, back = front + tier.RowDepth;
        float foot = tier.Foot + row * tier.RowRise, top = foot + tier.RowRise;
        float sky = 1f - (1f - tier.SkyAtBack) * row / tier.Rows;
        var shade = Colour.White.WithOpacity(sky);
        bool inGangway = row >= tier.Gangway.From && row < tier.Gangway.To;

        float gapBefore = Gap(line, section, inGangway), gapAfter = Gap(line, section + 1, inGangway);
        var (from, to) = Trimmed(line, section, front, gapBefore, gapAfter);
        var (backFrom, backTo) = Trimmed(line, section, back, gapBefore, gapAfter);
        float seats = MathF.Max(1f, MathF.Round((to - from).Length() / SeatWidth));

        site[Fabric.Seats].AddQuad(At(from, foot), At(to, foot), At(to, top), At(from, top), shade, Vector2.Zero, new Vector2(seats, 1f));
        site[Fabric.Concrete].AddQuad(At(from, top), At(to, top), At(backTo, top), At(backFrom, top), new Colour(0.62f, 0.65f, 0.70f, sky));
        if (gapBefore > 0f && !inGangway) BuildSteps(site, line, section, front, back, foot, top, sky);

        AddPeople(crowd, Vector2.Lerp(from, backFrom, 0.55f), Vector2.Lerp(to, backTo, 0.55f), top - 0.12f, section, row, sky);
    }

    /// <summary>Two low steps to a row, as wide as an aisle, round a post of the line.</summary>
    private static void BuildSteps(BuildingSite site, StandLine line, int post, float front, float back, float foot, float top, float sky)
    {
        var concrete = site[Fabric.Concrete];
        var colour = new Colour(0.66f, 0.66f, 0.64f, sky);
        var along = Along(line, post) * AisleHalfWidth;
        for (int step = 0; step < 2; step++)
        {
            float near = float.Lerp(front, back, step / 2f), far = float.Lerp(front, back, (step + 1) / 2f);
            float low = float.Lerp(foot, top, step / 2f), high = float.Lerp(foot, top, (step + 1) / 2f);
            Vector2 a = line.At(post, near), b = line.At(post, far);
            concrete.AddQuad(At(a - along, low), At(a + along, low), At(a + along, high), At(a - along, high), colour);
            concrete.AddQuad(At(a - along, high), At(a + along, high), At(b + along, high), At(b - along, high), colour);
        }
    }

    /// <summary>A doorway in the middle of the rows, dark inside, with a pale frame.</summary>
    private static void BuildGangway(BuildingSite site, StandLine line, Tier tier, int post)
    {
        float front = tier.Front + tier.Gangway.From * tier.RowDepth, back = tier.Front + tier.Gangway.To * tier.RowDepth;
        float foot = tier.Foot + tier.Gangway.From * tier.RowRise, top = tier.Foot + tier.Gangway.To * tier.RowRise + 0.5f;
        var along = Along(line, post) * GangwayHalfWidth;
        Vector2 near = line.At(post, front), far = line.At(post, back);
        var inside = new Colour(0.10f, 0.11f, 0.14f);
        var frame = new Colour(0.93f, 0.94f, 0.95f, 0.9f);

        var concrete = site[Fabric.Concrete];
        concrete.AddQuad(At(near - along, foot), At(near + along, foot), At(far + along, foot), At(far - along, foot), new Colour(0.5f, 0.52f, 0.56f, 0.7f));
        concrete.AddQuad(At(far - along, foot), At(far + along, foot), At(far + along, top), At(far - along, top), inside);
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            Vector2 outer = along * side, inner = outer * 0.86f;
            concrete.AddQuad(At(near + outer, top), At(near + inner, top), At(far + inner, top), At(far + outer, top), frame);
            concrete.AddQuad(At(near + inner, foot), At(far + inner, foot), At(far + inner, top), At(near + inner, top), frame);
            concrete.AddQuad(At(near + outer, foot), At(near + inner, foot), At(near + inner, top), At(near + outer, top), frame);
        }

        concrete.AddQuad(At(far - along, top - 0.35f), At(far + along, top - 0.35f), At(far + along, top), At(far - along, top), frame);
    }

    /// <summary>
    /// One face for all people of a section's row; the crowd's shader paints them. The texture's first axis counts
    /// places, and the colour carries what tells this row from others and how dark it is there.
    /// </summary>
    private static void AddPeople(MeshData crowd, Vector2 from, Vector2 to, float foot, int section, int row, float sky)
    {
        float places = MathF.Max(1f, MathF.Round((to - from).Length() / PersonWidth));
        var tag = Colour.FromBytes((byte)(row * 37 + 11), (byte)(section * 53 + 29), 0).WithOpacity(sky);
        crowd.AddQuad(At(from, foot), At(to, foot), At(to, foot + PersonHeight), At(from, foot + PersonHeight), tag, Vector2.Zero, new Vector2(places, 1f));
    }

    /// <summary>In two sections of three, each in another row.</summary>
    private static void AddFlag(BuildingSite site, StandLine line, Tier tier, int section)
    {
        if (section % 3 == 1) return;
        int row = 2 + section * 5 % Math.Max(1, tier.Rows - 6);
        float behind = tier.Front + (row + 0.6f) * tier.RowDepth, foot = tier.Foot + (row + 1) * tier.RowRise;
        Vector2 from = line.At(section, behind), to = line.At(section + 1, behind), along = Vector2.Normalize(to - from);
        SupporterFlags.Add(site.Flags, At(Vector2.Lerp(from, to, 0.35f), foot + 1.2f), new Vector3(along.X, 0f, along.Y), section + tier.Rows);
    }

    private static float Gap(StandLine line, int post, bool inGangway) =>
        !line.HasAisle(post) ? 0f : inGangway ? GangwayHalfWidth : AisleHalfWidth;

    private static (Vector2 From, Vector2 To) Trimmed(StandLine line, int section, float behind, float before, float after)
    {
        Vector2 from = line.At(section, behind), to = line.At(section + 1, behind);
        var way = Vector2.Normalize(to - from);
        return (from + way * before, to - way * after);
    }

    private static Vector2 Along(StandLine line, int post)
    {
        var outward = line.Outward(post);
        return new Vector2(-outward.Y, outward.X);
    }

    private static Vector3 At(Vector2 place, float height) => new(place.X, height, place.Y);
}
