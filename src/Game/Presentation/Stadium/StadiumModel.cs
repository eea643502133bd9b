using System.Numerics;
using Whistlemark.App.Quality;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>One of the two stadiums: shapes that are built once, and the materials it was painted with.</summary>
/// <remarks>The beginnings of the materials' names tell a match's palette what to recolour; see the stadium selector.</remarks>
public sealed class StadiumModel
{
    /// <summary>The object with the flags of the home crowd, below "Fans".</summary>
    public const string FlagsName = "HomeFlags";

    private readonly Lazy<(IReadOnlyList<Part> Parts, Mesh Flags)> shapes;
    private readonly Func<Material[]> paint;

    private StadiumModel(string name, Func<BuildingSite> build, Func<Material[]> paint, RoofOpening opening)
    {
        Name = name;
        Opening = opening;
        this.paint = paint;
        shapes = new(() =>
        {
            var site = build();
            return (Divide(site), new Mesh(FlagsName, site.Flags));
        });
    }

    public static StadiumModel Town { get; } = new("Stadium A", BuildTown, PaintTown, new RoofOpening(Middle, new(50f, 68f), 4f, 13f));

    public static StadiumModel Arena { get; } = new("Stadium B", BowlStadium.Build, PaintArena,
        new RoofOpening(Middle, BowlStadium.HalfSize + new Vector2(BowlStadium.RoofEdge), BowlStadium.CornerRadius + BowlStadium.RoofEdge,
            BowlStadium.RoofHeight));

    /// <summary>From the middle of the pitch to the front walls of the stands, in both stadiums.</summary>
    public static Vector2 HalfSize => BowlStadium.HalfSize;

    public string Name { get; }

    /// <summary>Where its floodlights hang and how wide each of them is.</summary>
    internal IEnumerable<(Vector3 Place, float Width)> LampPlaces => this == Town ? Lamps.TownPlaces : Lamps.ArenaPlaces;

    /// <summary>Where the sun comes in.</summary>
    public RoofOpening Opening { get; }

    private static Vector2 Middle => new(Pitch.Centre.X, Pitch.Centre.Z);

    private sealed record Part(string Name, Mesh Mesh, Fabric? Fabric, Supporters Supporters);

    /// <summary>Builds the shapes, so that the first scene needn't wait for them. May run beside the game.</summary>
    public void Prepare() => _ = shapes.Value;

    /// <summary>Puts the stadium below an object: its structure, and the crowd in blocks under "Fans".</summary>
    public void BuildBelow(SceneObject root)
    {
        var materials = paint();
        var structure = new SceneObject("Structure", root.Transform);
        var fans = new SceneObject("Fans", root.Transform);
        SceneObject[] groups = [new("MatchColorFans", fans.Transform), new("AwayFans", fans.Transform), new("Everybody", fans.Transform)];
        Material[] crowd = [CrowdClothes.All[4], CrowdClothes.Visitors, CrowdClothes.Everybody];
        fans.Add(new CrowdMood { Home = groups[(int)Supporters.Home], Visitors = groups[(int)Supporters.Away] });
        var (parts, flags) = shapes.Value;
        foreach (var part in parts)
        {
            bool isCrowd = part.Fabric is null;
            var parent = isCrowd ? groups[(int)part.Supporters] : structure;
            var thing = new SceneObject(part.Name, parent.Transform);
            thing.Add(new MeshRenderer
            {
                Mesh = part.Mesh,
                SharedMaterial = part.Fabric is { } fabric ? materials[(int)fabric] : crowd[(int)part.Supporters],
            });
            if (isCrowd) thing.Add(new CrowdWaveEffect { frequency = 8f + part.Name.Length % 3 });
        }

        new SceneObject(FlagsName, fans.Transform).Add(new MeshRenderer { Mesh = flags, SharedMaterial = SupporterFlags.Cloth });
    }

    private static IReadOnlyList<Part> Divide(BuildingSite site)
    {
        var found = new List<Part>();
        foreach (var fabric in Enum.GetValues<Fabric>())
            if (site[fabric].Indices.Count > 0) found.Add(new Part(fabric.ToString(), new Mesh(fabric.ToString(), site[fabric]), fabric, default));
        for (int i = 0; i < site.Crowd.Count; i++)
            found.Add(new Part($"Block {i + 1}", new Mesh($"Crowd {i + 1}", site.Crowd[i].Shape), null, site.Crowd[i].Supporters));
        return found;
    }

    private static BuildingSite BuildTown()
    {
        var site = TownGround.Build();
        Art.Stadium.Town.Build(site);
        return site;
    }

    private static Material Paint(string name, string colour, Texture? texture = null, ShaderProgram? shader = null) =>
        new(name, shader ?? (texture is null ? StadiumShaders.Structure : StadiumShaders.Pattern)) { Colour = Colour.Hex(colour), MainTexture = texture };

    private static Material[] PaintTown() =>
    [
        Paint("Seats_Town", "#FFFFFF", Surfaces.TownSeat),
        Paint("Old bricks", "#B5674E", Surfaces.Bricks),
        Paint("stock_02_Fences", "#3F6B55"),
        Paint("concrete_02_Roof", "#71808A", Surfaces.Corrugated),
        Paint("concrete_01_Steps", "#D9D4C8"),
        Paint("vent_Steel", "#4A565C"),
        Paint("signage_Trim", "#245B41"),
        Paint("Glow", "#FFFFFF", null, StadiumShaders.Glow),
        new("Town", StadiumShaders.Structure) { ["_OpenAir"] = 1f },
    ];

    private static Material[] PaintArena() =>
    [
        Paint("Seats_Arena", "#FFFFFF", Surfaces.ArenaSeat),
        Paint("stock_02_Bowl", "#2C4468"),
        Paint("stock_02_Fences", "#2C4468"),
        Paint("concrete_02_Roof", "#7E8894"),
        Paint("concrete_01_Steps", "#D6DADF"),
        Paint("bench_Steel", "#39424E"),
        Paint("stock_01_Trim", "#D7263D"),
        Paint("Glow", "#FFFFFF", null, StadiumShaders.Glow),
        new("Surroundings", StadiumShaders.Structure) { ["_OpenAir"] = 1f },
    ];
}
