using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The lit boards round the pitch: belts of sponsors that run slowly and celebrate every goal.</summary>
internal static class BoardsPart
{
    private const float FromTouchline = 5.3f;
    private const float FromGoalLine = 4.5f;

    private static readonly Mesh panelMesh = new("Board panel", Pitchside.BuildBoard());
    private static readonly Material steel = new("Board case", StadiumShaders.Structure);
    private static readonly Material[] sponsors = Array.ConvertAll(Sponsors.Boards, Lit);
    private static readonly Material[] goals = Array.ConvertAll(Sponsors.Goals, Lit);

    // The benches and the tunnel need the middle of the main side.
    private static readonly (string Name, Vector3 Middle, float Yaw, int Panels)[] rows =
    [
        ("Home end", new(0f, 0f, Pitch.HalfLength + FromGoalLine), 0f, 12),
        ("Away end", new(0f, 0f, -Pitch.HalfLength - FromGoalLine), 180f, 12),
        ("Popular side", new(-Pitch.HalfWidth - FromTouchline, 0f, 0f), -90f, 19),
        ("Main side, high", new(Pitch.HalfWidth + FromTouchline, 0f, 39f), 90f, 6),
        ("Main side, low", new(Pitch.HalfWidth + FromTouchline, 0f, -39f), 90f, 6),
    ];

    /// <summary>Where the boards stand, from the middle of the pitch, and how long they are.</summary>
    public static IEnumerable<(Vector3 Middle, float Yaw, float Length)> Rows =>
        rows.Select(static row => (row.Middle, row.Yaw, (row.Panels - 1) * Pitchside.BoardLength + 0.2f));

    public static void BuildBelow(SceneObject stadium)
    {
        var boards = new SceneObject("Boards", stadium.Transform);
        boards.Transform.Position = Pitch.Centre;
        foreach (var (name, middle, yaw, panels) in rows) BuildRow(boards, name, middle, yaw, panels);
    }

    /// <summary>The endless board round the arena's upper tier.</summary>
    public static void BuildRibbon(SceneObject stadium)
    {
        var ribbon = new SceneObject("Ribbon", stadium.Transform);
        ribbon.Show(new Mesh("Ribbon", BowlStadium.BuildRibbon()), new Material("Led ribbon", StadiumShaders.Led)
        {
            MainTexture = Sponsors.Ribbon, ["_Tiling"] = 1f / Sponsors.Boards.Length, ["_ScrollSpeed"] = 0.12f,
        });
        ribbon.Add(new BillboardGoalLedDisplay { goalMaterials = goals });
    }

    /// <summary>
    /// A belt of panels. One of them is always on its way round, so that a window as long as all the others is lit
    /// without a gap.
    /// </summary>
    private static void BuildRow(SceneObject boards, string name, Vector3 middle, float yaw, int panels)
    {
        const float Length = Pitchside.BoardLength;
        float window = (panels - 1) * Length;
        var row = new SceneObject(name, boards.Transform);
        row.Transform.LocalPosition = middle;
        row.Transform.LocalRotation = Rotations.Euler(0f, yaw, 0f);
        new SceneObject(name + " case", boards.Transform).At(row.Transform.Position, yaw)
            .Show(new Mesh("Board case", Pitchside.BuildBoardCase(window + 0.2f)), steel);

        var along = row.Transform.Right;
        float at = Vector3.Dot(row.Transform.Position, along);
        for (int i = 0; i < panels; i++)
        {
            var panel = new SceneObject($"Panel {i + 1}", row.Transform);
            panel.Transform.LocalPosition = new Vector3((i - panels / 2f) * Length, 0f, 0f);
            panel.Show(panelMesh, sponsors[i % sponsors.Length])
                .Overrides.SetVector("_Window", new Vector4(along.X, along.Z, at - window / 2f, at + window / 2f));
        }

        row.Add(new BillboardLedScroller { scrollAxis = BillboardLedScroller.ScrollAxis.LocalX, scrollSpeed = -0.6f });
        row.Add(new BillboardGoalLedDisplay { goalMaterials = goals });
    }

    private static Material Lit(Texture picture) => new("Led " + picture.Name, StadiumShaders.Led) { MainTexture = picture };
}
