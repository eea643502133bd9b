using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>
/// The one body that all persons share, with bare legs or in trousers. Modelling it takes a second or two, so it is done once, away from the game's
/// thread, and kept on the disk.
/// </summary>
public static class BodyModel
{
    private static readonly BodyPiece[] pieces =
    [
        new(BodyPart.Shirt, Ink.Shirt, Clothes.Shirt, new(-0.42f, 0.82f, -0.18f), new(0.42f, 1.56f, 0.18f), 0.0085f, 700, 150, 56),
        new(BodyPart.Shorts, Ink.Shorts, Clothes.Shorts, new(-0.26f, 0.54f, -0.17f), new(0.26f, 1.06f, 0.17f), 0.0085f, 400, 84, 32),
        new(BodyPart.Sock, Ink.Socks, Clothes.Sock, new(-0.24f, 0.05f, -0.12f), new(0.24f, 0.50f, 0.12f), 0.0065f, 240, 48, 24),
        new(BodyPart.Head, Ink.Face, Heads.Head, new(-0.14f, 1.42f, -0.14f), new(0.14f, 1.84f, 0.16f), 0.0044f, 980, 110, 24),
        new(BodyPart.Arm, Ink.Forearms, Clothes.ArmInSleeve, new(-0.75f, 0.80f, -0.10f), new(0.75f, 1.45f, 0.10f), 0.0065f, 260, 48, 24),
        new(BodyPart.Hand, Ink.Hands, Limbs.Hand, new(-0.80f, 0.80f, -0.10f), new(0.80f, 1.18f, 0.13f), 0.0042f, 340, 40, 16),
        new(BodyPart.Knee, Ink.Legs, Limbs.Knee, new(-0.24f, 0.36f, -0.12f), new(0.24f, 0.70f, 0.12f), 0.0065f, 170, 36, 16),
        new(BodyPart.Trousers, Ink.Shorts, Clothes.Trousers, new(-0.28f, 0.04f, -0.17f), new(0.28f, 1.06f, 0.17f), 0.0085f, 620, 120, 48),
        new(BodyPart.Boot, Ink.Boots, Limbs.Boot, new(-0.26f, -0.02f, -0.16f), new(0.26f, 0.16f, 0.26f), 0.0055f, 320, 56, 24),
        new(BodyPart.Boot, Ink.Soles, Limbs.Sole, new(-0.26f, -0.03f, -0.16f), new(0.26f, 0.06f, 0.26f), 0.0035f, 90, 0),
        .. Enum.GetValues<HairStyle>().Where(static style => style != HairStyle.None).Select(static style =>
            new BodyPiece(BodyPart.Hair, Ink.Hair, Hair.Shape(style), new(-0.16f, 1.46f, -0.20f), new(0.16f, 1.90f, 0.15f), 0.0055f,
                style is HairStyle.Crop ? 640 : 420, 44) { Style = style }),
    ];

    private static readonly Lazy<(SkinnedMeshes Bare, SkinnedMeshes InTrousers)> meshes = new(Fetch);

    /// <summary>For players, and everybody else in shorts.</summary>
    public static SkinnedModel Model { get; } = new("Person", static () => meshes.Value.Bare);

    public static SkinnedModel InTrousers { get; } = new("Person in trousers", static () => meshes.Value.InTrousers);

    /// <summary>Makes sure that the first picture needn't wait. Call it while a scene is prepared.</summary>
    public static void Prepare() => _ = meshes.Value;

    private static (SkinnedMeshes Bare, SkinnedMeshes InTrousers) Fetch()
    {
        if (BodyCache.TryRead() is not { } levels)
        {
            var made = new (List<BodyVertex> Corners, List<int> Triangles)[pieces.Length][];
            Parallel.For(0, pieces.Length, i => made[i] = pieces[i].Make());
            levels = [.. Levels(made, static part => part != BodyPart.Trousers), .. Levels(made, static part => part is not (BodyPart.Shorts or BodyPart.Sock or BodyPart.Knee))];
            BodyCache.Write(levels);
        }

        return (ToMeshes("Person", levels), ToMeshes("Person in trousers", levels.AsSpan(BodyPiece.Levels)));
    }

    private static IEnumerable<BodyMesh> Levels((List<BodyVertex> Corners, List<int> Triangles)[][] made, Func<BodyPart, bool> isWorn)
    {
        var worn = made.Where((_, i) => isWorn(pieces[i].Part)).ToArray();
        return Enumerable.Range(0, BodyPiece.Levels).Select(level => Join(worn, level));
    }

    private static SkinnedMeshes ToMeshes(string name, ReadOnlySpan<BodyMesh> levels) =>
        new(ToMesh($"{name}, near", levels[0]), ToMesh(name, levels[1]), ToMesh($"{name}, far", levels[2]), ToMesh($"{name}, outline", levels[3]));

    /// <summary>Each hair style becomes a part of its own: nobody wears two.</summary>
    private static Mesh ToMesh(string name, BodyMesh body)
    {
        // A style that is missing at some level of detail leaves an empty part.
        var starts = Enumerable.Range(0, (int)HairStyle.None)
            .Select(style => Array.FindIndex(body.Triangles, corner => body.Corners[corner].Style is not BodyVertex.EveryStyle and var own && own >= style));
        return Mesh.Create<BodyVertex>(name, BodyVertex.Layout, body.Corners, body.Triangles, starts.Where(static start => start >= 0));
    }

    private static BodyMesh Join((List<BodyVertex> Corners, List<int> Triangles)[][] made, int level)
    {
        List<BodyVertex> corners = [];
        List<int> joined = [];
        foreach (var levels in made)
        {
            var piece = levels[level];
            int first = corners.Count;
            corners.AddRange(piece.Corners);
            joined.AddRange(piece.Triangles.Select(corner => corner + first));
        }

        return new BodyMesh([.. corners], [.. joined]);
    }
}

internal sealed record BodyMesh(BodyVertex[] Corners, int[] Triangles);
