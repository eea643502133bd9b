using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// The great arena: two tiers all the way round, a ribbon of light between them and a roof that leaves the pitch
/// open to the sky.
/// </summary>
internal static class BowlStadium
{
    public const float RoofHeight = 31f;

    /// <summary>How far behind the front wall the roof begins.</summary>
    public const float RoofEdge = 9.5f;

    public const float CornerRadius = 13f;

    public static readonly Vector2 HalfSize = new(43f, 61.5f);

    public static readonly StandLine Line =
        StandLine.Ring(new Vector2(Pitch.Centre.X, Pitch.Centre.Z), HalfSize, CornerRadius, longBays: 12, shortBays: 7, cornerSteps: 6);

    public static readonly Tier Lower = new(17, 1.7f, 1.75f) { Gangway = (8, 11), SkyAtBack = 0.62f };

    public static readonly Tier Upper = new(19, 15.2f, 12.6f, RowDepth: 0.80f, RowRise: 0.58f) { Gangway = (4, 7), SkyAtBack = 0.5f };

    public static BuildingSite Build()
    {
        var site = new BuildingSite();
        Terrace.Build(site, Line, Lower, LowerSupporters);
        Terrace.Build(site, Line, Upper, UpperSupporters);
        BuildFront(site);
        BuildBoxes(site);
        BuildBack(site);
        BuildRoof(site);
        return site;
    }

    /// <summary>The ribbon of light round the front of the upper tier, measured in boards.</summary>
    public static MeshData BuildRibbon()
    {
        const float BoardLength = 6.6f;
        var ribbon = new MeshData();
        float front = Upper.Front - 0.93f, along = 0f;
        for (int section = 0; section < Line.Sections; section++)
        {
            Vector3 a = Line.At(section, front, 11.35f), b = Line.At(section + 1, front, 11.35f);
            float length = (b - a).Length();
            // The line runs from right to left for who reads it from the pitch.
            ribbon.AddQuad(a, b, b with { Y = 12.45f }, a with { Y = 12.45f }, Colour.White, new Vector2(-along, 1f) / new Vector2(BoardLength, 1f),
                new Vector2(-along - length, 0f) / new Vector2(BoardLength, 1f));
            along += length;
        }

        return ribbon;
    }

    private static Supporters LowerSupporters(int section) => SupportersAt(section, awayHalfAngle: 12f);

    private static Supporters UpperSupporters(int section) => SupportersAt(section, awayHalfAngle: 16f);

    /// <summary>Visitors have one corner, and the long side opposite the cameras is for everybody.</summary>
    private static Supporters SupportersAt(int section, float awayHalfAngle)
    {
        var middle = (Line.At(section, 5f) + Line.At(section + 1, 5f)) / 2f - new Vector2(Pitch.Centre.X, Pitch.Centre.Z);
        float angle = MathF.Atan2(middle.Y, middle.X) * Rotations.ToDegrees;
        if (MathF.Abs(angle + 56f) < awayHalfAngle) return Supporters.Away;
        return MathF.Abs(angle) < 14f ? Supporters.Mixed : Supporters.Home;
    }

    private static void BuildFront(BuildingSite site)
    {
        site[Fabric.Walls].AddBand(Line, (0f, 0f), (0f, 1.55f), new Colour(0.80f, 0.82f, 0.86f));
        site[Fabric.Trim].AddBand(Line, (0f, 1.55f), (0f, 1.75f), Colour.White);
        site[Fabric.Concrete].AddBand(Line, (0f, 1.75f), (Lower.Front, 1.75f), new Colour(0.80f, 0.82f, 0.85f));
    }

    /// <summary>Between the tiers: a row of lit boxes behind glass and the front of the upper tier above it.</summary>
    private static void BuildBoxes(BuildingSite site)
    {
        float back = Lower.Back, foot = Lower.Top, ledge = 11.0f, front = Upper.Front - 0.9f;
        site[Fabric.Walls].AddBand(Line, (back, foot), (back, foot + 0.9f), new Colour(0.55f, 0.58f, 0.64f, 0.6f));
        BuildWindows(site[Fabric.Lamps], back + 0.1f, foot + 0.9f, ledge);
        for (int post = 0; post < Line.Sections; post++)
            site[Fabric.Fittings].AddStrut(Line, post, (back - 0.05f, foot), (back - 0.05f, ledge), 0.13f, new Colour(0.8f, 0.8f, 0.8f, 0.7f));
        site[Fabric.Walls].AddBand(Line, (back + 0.2f, ledge), (front, ledge), new Colour(0.5f, 0.52f, 0.58f, 0.5f));

        site[Fabric.Trim].AddBand(Line, (front, ledge), (front, ledge + 0.35f), Colour.White);
        site[Fabric.Concrete].AddBand(Line, (front, ledge + 1.45f), (front, ledge + 2.1f), new Colour(0.97f, 0.97f, 0.97f, 0.95f));
        site[Fabric.Concrete].AddBand(Line, (front, ledge + 2.1f), (front + 0.25f, ledge + 2.1f), Colour.White);
        site[Fabric.Concrete].AddBand(Line, (front + 0.25f, ledge + 2.1f), (front + 0.25f, Upper.Foot), new Colour(0.7f, 0.7f, 0.74f));
        site[Fabric.Concrete].AddBand(Line, (front + 0.25f, Upper.Foot), (Upper.Front, Upper.Foot), new Colour(0.7f, 0.72f, 0.76f));
    }

    /// <summary>Behind some there is light, behind others only the glass shows.</summary>
    private static void BuildWindows(MeshData glass, float behind, float foot, float top)
    {
        const int Panes = 5;
        for (int section = 0; section < Line.Sections; section++)
        {
            Vector3 a = Line.At(section, behind, foot), b = Line.At(section + 1, behind, foot);
            for (int pane = 0; pane < Panes; pane++)
            {
                int lot = (section * 31 + pane * 17 + section * pane * 7) % 10;
                var light = lot < 4 ? new Colour(1f, 0.80f, 0.52f, 0.05f + 0.04f * lot) : new Colour(0.30f, 0.38f, 0.50f, 0.02f);
                Vector3 left = Vector3.Lerp(a, b, (pane + 0.04f) / Panes), right = Vector3.Lerp(a, b, (pane + 0.96f) / Panes);
                glass.AddQuad(left, right, right with { Y = top }, left with { Y = top }, light);
            }
        }
    }

    private static void BuildBack(BuildingSite site)
    {
        site[Fabric.Walls].AddBand(Line, (Upper.Back, Upper.Top), (Upper.Back, 30.4f), new Colour(0.62f, 0.65f, 0.72f, 0.5f));
        site[Fabric.Walls].AddBand(Line, (Upper.Back + 1.5f, 33.2f), (Upper.Back + 1.5f, 0f), new Colour(0.9f, 0.9f, 0.92f));
    }

    private static void BuildRoof(BuildingSite site)
    {
        float back = Upper.Back + 1.5f;
        var roof = site[Fabric.Roof];
        // Clear sheets over the front rows, then metal.
        site[Fabric.Lamps].AddBand(Line, (RoofEdge + 4.2f, 31.1f), (RoofEdge + 0.4f, 31.4f), new Colour(0.74f, 0.84f, 0.95f, 0.36f));
        // The light of the pitch reaches its first sheets, and hardly the back.
        const int Sheets = 6;
        for (int sheet = 0; sheet < Sheets; sheet++)
            roof.AddBand(Line, At(sheet), At(sheet + 1), new Colour(0.95f, 0.97f, 1f, 0.35f + 0.65f * sheet / (Sheets - 1)));
        roof.AddBand(Line, (RoofEdge, 32.9f), (back, 33.4f), Colour.White);
        site[Fabric.Trim].AddBand(Line, (RoofEdge, 31.4f), (RoofEdge, 32.9f), Colour.White);
        site[Fabric.Fittings].AddBand(Line, (RoofEdge + 0.4f, 31.4f), (RoofEdge, 31.4f), Colour.White);

        var steel = new Colour(0.60f, 0.62f, 0.66f, 0.6f);
        for (int post = 0; post < Line.Sections; post++)
        {
            site[Fabric.Concrete].AddStrut(Line, post, (RoofEdge + 0.3f, 31.0f), (Upper.Back, 29.6f), 0.17f, steel);
            site[Fabric.Concrete].AddStrut(Line, post, (Upper.Back, 25.4f), (RoofEdge + 9f, 30.5f), 0.13f, steel);
        }

        (float, float) At(int sheet) => (float.Lerp(back, RoofEdge + 4.2f, sheet / (float)Sheets), float.Lerp(30.2f, 31.1f, sheet / (float)Sheets));
    }
}
